#define KERNELS laneKernelsAVX512
#include "Korvo/Audio/DSP/Algorithm/LaneKernelsImpl.h"
