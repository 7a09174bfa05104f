// Compiles the shared meter loops into the table called LevelKernelsAVX2.
#define KERNELS LevelKernelsAVX2
#include "Korvo/Audio/DSP/Algorithm/LevelKernelsImpl.h"
