#define KERNELS laneKernelsSSE2
#include "Korvo/Audio/DSP/Algorithm/LaneKernelsImpl.h"
