#define KERNELS LaneKernelsAVX512
#include "Korvo/Audio/DSP/Algorithm/LaneKernelsImpl.h"
