#include "Korvo/Audio/DSP/Algorithm/LaneKernels.h"

namespace Korvo::Audio::DSP::Algorithm {

extern const CLaneKernels laneKernelsSSE2;
extern const CLaneKernels laneKernelsAVX2;
extern const CLaneKernels laneKernelsAVX512;

const CLaneKernels& GetLaneKernels() {
    static const CLaneKernels& kernels = __builtin_cpu_supports("avx512f") &&
                                                 __builtin_cpu_supports("avx512vl") &&
                                                 __builtin_cpu_supports("avx512dq")
                                             ? laneKernelsAVX512
                                         : __builtin_cpu_supports("avx2") ? laneKernelsAVX2
                                                                          : laneKernelsSSE2;
    return kernels;
}

} // namespace Korvo::Audio::DSP::Algorithm
