#define KERNELS levelKernelsAVX2
#include "Korvo/Audio/DSP/Algorithm/LevelKernelsImpl.h"
