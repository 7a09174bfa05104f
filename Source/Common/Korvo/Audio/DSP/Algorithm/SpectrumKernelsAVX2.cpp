#define KERNELS spectrumKernelsAVX2
#include "Korvo/Audio/DSP/Algorithm/SpectrumKernelsImpl.h"
