// Skins draw curves from formulas, one value for each pixel: a graph 1000 pixels wide has to cost far less
// than a millisecond.
#include "Korvo/SkinEngine/Formula/CreateFromFormula.h"

#include <benchmark/benchmark.h>

#include <memory>

namespace {

constexpr char Formula[] = "20 * (x - 0.5) ^ 2 + max(x, 0.2) * sin(3 * x)";

void DrawGraph(benchmark::State& state) {
    const std::unique_ptr<Korvo::Math::IFunction> curve(CreateFunctionFromFormula(Formula, "x"));
    for (auto _ : state)
        for (int pixel = 0; pixel < 1000; ++pixel)
            benchmark::DoNotOptimize(curve->Evaluate(static_cast<float>(pixel) * 0.001f));
}
BENCHMARK(DrawGraph)->Unit(benchmark::kMicrosecond);

// Loading a skin builds thousands of formulas.
void BuildFormula(benchmark::State& state) {
    for (auto _ : state)
        std::unique_ptr<Korvo::Math::IFunction>(CreateFunctionFromFormula(Formula, "x"));
}
BENCHMARK(BuildFormula)->Unit(benchmark::kMicrosecond);

} // namespace
