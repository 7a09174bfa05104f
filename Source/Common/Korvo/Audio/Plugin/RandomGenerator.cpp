#include "Korvo/Audio/Plugin/RandomGenerator.h"

#include <algorithm>
#include <cstdint>
#include <ctime>

namespace Korvo::Audio::Plugin {

namespace {

constexpr int Highest = 32767;
thread_local std::uint64_t state = 1;

int GetNextNumber() {
    state = state * 6364136223846793005u + 1442695040888963407u;
    return static_cast<int>(state >> 49);
}

} // namespace

// Neighbouring times give neighbouring seeds: the first numbers are used up to drive them apart.
void InitRandomGenerator() {
    state = static_cast<std::uint64_t>(std::clock());
    state = static_cast<std::uint64_t>(GetNextNumber());
    for (int count = GetNextNumber() % 10; count > 0; --count)
        GetNextNumber();
}

float RandomFloat(float a, float b) {
    const float value = a + static_cast<float>(GetNextNumber()) * (1.0f / Highest) * (b - a);
    return std::clamp(value, std::min(a, b), std::max(a, b));
}

} // namespace Korvo::Audio::Plugin
