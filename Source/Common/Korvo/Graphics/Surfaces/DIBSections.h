// System bitmaps with their bits in memory. Callers own what they are given.
#pragma once

#include "Korvo/Core/C2DPoint.h"

#include <windows.h>

namespace Korvo::Graphics {

// Depths of 1, 8, 16, 24 and 32 bits, all 0, bottom row first. Null for sizes below 1 and when memory runs
// out.
HBITMAP CreateDIBSectionBitmap(const Core::C2DPoint& size, int bitsPerPixel);

// Turns a bitmap of 24 bits into an opaque one of 32 and deletes the old one; others are returned as they
// are.
HBITMAP ConvertToDIB32(HBITMAP bitmap);

// Multiplies the colours of a 32-bit bitmap by their alpha. Answers whether any pixel is not opaque.
bool PremultiplyAlpha(HBITMAP bitmap);

} // namespace Korvo::Graphics
