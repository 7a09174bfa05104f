#include "Korvo/Audio/DSP/Algorithm/SpectrumKernels.h"

namespace Korvo::Audio::DSP::Algorithm {

extern const CSpectrumKernels spectrumKernelsSSE2;
extern const CSpectrumKernels spectrumKernelsAVX2;

const CSpectrumKernels& GetSpectrumKernels() {
    static const CSpectrumKernels& kernels =
        __builtin_cpu_supports("avx2") ? spectrumKernelsAVX2 : spectrumKernelsSSE2;
    return kernels;
}

} // namespace Korvo::Audio::DSP::Algorithm
