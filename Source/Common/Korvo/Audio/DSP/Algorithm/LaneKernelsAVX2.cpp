#define KERNELS laneKernelsAVX2
#include "Korvo/Audio/DSP/Algorithm/LaneKernelsImpl.h"
