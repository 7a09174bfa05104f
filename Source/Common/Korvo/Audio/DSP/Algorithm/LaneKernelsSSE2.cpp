// Sets the name KERNELS before including the shared lane kernel source.
#define KERNELS LaneKernelsSSE2
#include "Korvo/Audio/DSP/Algorithm/LaneKernelsImpl.h"
