#define KERNELS spectrumKernelsSSE2
#include "Korvo/Audio/DSP/Algorithm/SpectrumKernelsImpl.h"
