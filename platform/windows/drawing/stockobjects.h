// Objects that exist once in the process and are never deleted.
#pragma once

#include "gdiobjects.h"

namespace Gdi {

// 1 x 1 monochrome: what a new memory context holds.
std::shared_ptr<Bitmap> GetStockBitmap();

} // namespace Gdi
