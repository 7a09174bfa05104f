// The graph of a mixer repaints in less than 5 ms: its spectrum moves all the time.
#include "tests/DataModel/GUIWidgets/BandGraphs.h"

#include "Korvo/GUI/LightWidgets/CLightWidgetAdapter.h"
#include "Korvo/GUI/Native/CWidgetAdapter.h"

#include <desktop.h>

#include <benchmark/benchmark.h>

namespace {

void RepaintBandGraphs(benchmark::State& state) {
    CBandGraphs graphs({1000, 250});
    const HWND frame = CreateWindowExA(0, "STATIC", "", WS_POPUP | WS_VISIBLE | WS_CLIPCHILDREN, 0, 0, 1000,
                                       250, nullptr, nullptr, nullptr, nullptr);
    {
        Korvo::GUI::CLightWidgetAdapter adapter(graphs.GetPage(), false);
        adapter.CreateChild(*Korvo::GUI::CWidgetAdapter::FromHandle(frame));
        Desktop::ProcessMessages();
        for (auto _ : state) {
            adapter.InvalidateAll();
            UpdateWindow(adapter.GetHandle());
        }
    }
    DestroyWindow(frame);
}
BENCHMARK(RepaintBandGraphs)->Unit(benchmark::kMillisecond);

} // namespace
