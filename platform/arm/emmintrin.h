// The vector instructions that the sources name, on processors of the ARM family: by libsimde-dev.
#pragma once

#define SIMDE_ENABLE_NATIVE_ALIASES
#include <simde/x86/sse2.h>
