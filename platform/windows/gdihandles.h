// What the rest of this layer and the tests need of the objects behind drawing handles.
#pragma once

#include "drawing/region.h"

#include <cstddef>

namespace GdiHandles {

// Live handles of every kind, stock objects left out: back to where it was when nothing leaked. An object
// that was deleted while selected counts until it is deselected.
__attribute__((visibility("default"))) size_t Count();

// The content of a region handle; false for a dead one.
bool GetRegion(HRGN handle, Region& region);
bool SetRegion(HRGN handle, const Region& region);

// A BMP file as a DIB section of its own depth; null for everything else. The path is in Windows form.
__attribute__((visibility("default"))) HBITMAP LoadBitmapFile(const char* path);

} // namespace GdiHandles
