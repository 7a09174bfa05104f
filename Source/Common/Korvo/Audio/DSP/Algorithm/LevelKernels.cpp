/*
 * Chooses the table of meter loops. The processor is asked once, on the first call, and later
 * calls reuse the answer.
 */
#include "Korvo/Audio/DSP/Algorithm/LevelKernels.h"

namespace Korvo::Audio::DSP::Algorithm {

extern const CLevelKernels LevelKernelsSSE2;
extern const CLevelKernels LevelKernelsAVX2;

const CLevelKernels& GetLevelKernels() {
#if defined(__SSE2__)
    static const bool hasAVX2 = __builtin_cpu_supports("avx2");
    if (hasAVX2) return LevelKernelsAVX2;
#endif
    return LevelKernelsSSE2;
}

} // namespace Korvo::Audio::DSP::Algorithm
