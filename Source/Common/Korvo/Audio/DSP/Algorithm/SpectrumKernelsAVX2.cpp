// Compiles the shared spectrum loops into the table called SpectrumKernelsAVX2.
#define KERNELS SpectrumKernelsAVX2
#include "Korvo/Audio/DSP/Algorithm/SpectrumKernelsImpl.h"
