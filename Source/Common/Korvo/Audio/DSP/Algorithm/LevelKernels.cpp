#include "Korvo/Audio/DSP/Algorithm/LevelKernels.h"

namespace Korvo::Audio::DSP::Algorithm {

extern const CLevelKernels levelKernelsSSE2;
extern const CLevelKernels levelKernelsAVX2;

const CLevelKernels& GetLevelKernels() {
    static const CLevelKernels& kernels =
        __builtin_cpu_supports("avx2") ? levelKernelsAVX2 : levelKernelsSSE2;
    return kernels;
}

} // namespace Korvo::Audio::DSP::Algorithm
