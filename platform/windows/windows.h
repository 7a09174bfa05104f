// The Windows calls that the system uses, under their own names, on Linux. Code above this layer reads as it
// would on Windows; what the calls do here is written in the .cpp files beside the headers.
#pragma once

#include "winbase.h"
#include "windef.h"
#include "wingdi.h"
#include "winuser.h"
