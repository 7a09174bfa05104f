// Draws with the system's calls into a bitmap that is selected into a context in memory, and knows the
// bitmap.
#pragma once

#include "Korvo/Graphics/Surfaces/CBitmapAdapter.h"
#include "Korvo/Graphics/Surfaces/CDrawSurface.h"

namespace Korvo::Graphics {

class CBitmapSurface : public CDrawSurface {
public:
    // Owns the context but not the bitmap. `previous` is what the context had selected before.
    CBitmapSurface(HBITMAP bitmap, HDC dc, HBITMAP previous = nullptr)
        : bitmap_(bitmap), previous_(previous) {
        SetDC(dc);
    }
    ~CBitmapSurface() override {
        bitmap_.Detach();
        if (previous_) SelectObject(GetDC(), previous_);
    }

    using CDrawSurface::GetBitmap;
    IBitmap* GetBitmap() override { return &bitmap_; }

private:
    CBitmapAdapter bitmap_;
    HBITMAP previous_;
};

} // namespace Korvo::Graphics
