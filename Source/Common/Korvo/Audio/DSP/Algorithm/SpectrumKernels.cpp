/*
 * Chooses the table of spectrum loops. The processor is asked once, on the first call, and later
 * calls reuse the answer.
 */
#include "Korvo/Audio/DSP/Algorithm/SpectrumKernels.h"

namespace Korvo::Audio::DSP::Algorithm {

extern const CSpectrumKernels SpectrumKernelsSSE2;
extern const CSpectrumKernels SpectrumKernelsAVX2;

const CSpectrumKernels& GetSpectrumKernels() {
#if defined(__SSE2__)
    static const bool hasAVX2 = __builtin_cpu_supports("avx2");
    if (hasAVX2) return SpectrumKernelsAVX2;
#endif
    return SpectrumKernelsSSE2;
}

} // namespace Korvo::Audio::DSP::Algorithm
