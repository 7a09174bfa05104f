// Pixels of bitmaps whose form only the system knows, such as the 1-bit masks of hit tests.
#pragma once

#include "Korvo/Graphics/IBitmap.h"
#include "Korvo/Graphics/IDrawSurface.h"

namespace Korvo::Graphics {

class CSysBitmapPixelAccess : public virtual IRGBPixelAccess {
public:
    explicit CSysBitmapPixelAccess(IBitmap& bitmap)
        : surface_(bitmap.CreateDrawSurface()), dc_(surface_ ? surface_->GetDC() : nullptr) {}

    CColor GetPixel(const Core::C2DPoint& point) const override {
        return CColor::FromColorRef(::GetPixel(dc_, point.x, point.y));
    }
    void SetPixel(const Core::C2DPoint& point, const CColor& color) override {
        ::SetPixel(dc_, point.x, point.y, color.GetColorRef());
    }

private:
    std::unique_ptr<IDrawSurface> surface_;
    HDC dc_;
};

} // namespace Korvo::Graphics
