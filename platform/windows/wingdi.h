// Drawing: device contexts, pens, brushes, fonts, bitmaps, regions and OpenGL contexts.
#pragma once

#include "windef.h"
