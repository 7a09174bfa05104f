#include "Korvo/Audio/DSP/Algorithm/LaneKernels.h"

namespace Korvo::Audio::DSP::Algorithm {

bool HasAVX2() { return __builtin_cpu_supports("avx2"); }

bool HasAVX512() {
    return __builtin_cpu_supports("avx512f") && __builtin_cpu_supports("avx512vl") &&
           __builtin_cpu_supports("avx512dq");
}

const CLaneKernels& GetLaneKernels() {
    static const CLaneKernels& kernels = HasAVX512() ? laneKernelsAVX512
                                         : HasAVX2() ? laneKernelsAVX2
                                                     : laneKernelsSSE2;
    return kernels;
}

} // namespace Korvo::Audio::DSP::Algorithm
