#define KERNELS levelKernelsSSE2
#include "Korvo/Audio/DSP/Algorithm/LevelKernelsImpl.h"
