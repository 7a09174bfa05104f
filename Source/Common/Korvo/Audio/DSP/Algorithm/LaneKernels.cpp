#include "Korvo/Audio/DSP/Algorithm/LaneKernels.h"

namespace Korvo::Audio::DSP::Algorithm {

extern const CLaneKernels LaneKernelsSSE2;
extern const CLaneKernels LaneKernelsAVX2;
extern const CLaneKernels LaneKernelsAVX512;

const CLaneKernels* GetLaneKernels(int generation) {
    if (generation == 0) return &LaneKernelsSSE2;
#if defined(__SSE2__)
    if (generation == 1 && __builtin_cpu_supports("avx2")) return &LaneKernelsAVX2;
    if (generation == 2 && __builtin_cpu_supports("avx512f") && __builtin_cpu_supports("avx512vl") &&
        __builtin_cpu_supports("avx512dq"))
        return &LaneKernelsAVX512;
#endif
    return nullptr;
}

const CLaneKernels& GetLaneKernels() {
    static const CLaneKernels* const best = [] {
        int generation = 0;
        while (GetLaneKernels(generation + 1))
            ++generation;
        return GetLaneKernels(generation);
    }();
    return *best;
}

} // namespace Korvo::Audio::DSP::Algorithm
