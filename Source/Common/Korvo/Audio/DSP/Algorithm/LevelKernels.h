// The inner loop of the meters: one channel in each lane of the processor's vectors. The same source is
// compiled for several kinds of processor; GetLevelKernels answers the best that this one runs.
#pragma once

namespace Korvo::Audio::DSP::Algorithm {

constexpr int LevelLanesCount = 16; // seven bands of two channels

// The readings of CLevelMeter, whose peaks rise at once and are not held.
struct alignas(64) CLevelStates {
    float peaks[LevelLanesCount];
    float peakReleases[LevelLanesCount];
    float maxima[LevelLanesCount];
    float loudest[LevelLanesCount]; // magnitude of all samples
    float held[LevelLanesCount];
    float heldReleases[LevelLanesCount];
    int holdCounters[LevelLanesCount];
    int holdLengths[LevelLanesCount];
};

struct CLevelKernels {
    using Follow = void (*)(CLevelStates& states, const float* const* channels, int samplesCount);

    Follow follow[3]; // for 4, 8 and 16 lanes, each with a channel
};

const CLevelKernels& GetLevelKernels();

} // namespace Korvo::Audio::DSP::Algorithm
