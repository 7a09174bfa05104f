#define KERNELS LaneKernelsAVX2
#include "Korvo/Audio/DSP/Algorithm/LaneKernelsImpl.h"
