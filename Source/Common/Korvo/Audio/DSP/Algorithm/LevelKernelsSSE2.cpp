// Compiles the shared meter loops into the table called LevelKernelsSSE2.
#define KERNELS LevelKernelsSSE2
#include "Korvo/Audio/DSP/Algorithm/LevelKernelsImpl.h"
