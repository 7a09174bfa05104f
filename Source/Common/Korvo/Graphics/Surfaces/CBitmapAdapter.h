// A system bitmap that belongs to somebody else, seen as a bitmap. The handle must be detached before the
// adapter is destroyed.
#pragma once

#include "Korvo/Graphics/Surfaces/CBitmap.h"

namespace Korvo::Graphics {

class CBitmapAdapter : public CBitmap {
public:
    using CBitmap::CBitmap;
    virtual HBITMAP Detach() { return bitmap_.Detach(); }
};

} // namespace Korvo::Graphics
