// Compiles the shared spectrum loops into the table called SpectrumKernelsSSE2.
#define KERNELS SpectrumKernelsSSE2
#include "Korvo/Audio/DSP/Algorithm/SpectrumKernelsImpl.h"
