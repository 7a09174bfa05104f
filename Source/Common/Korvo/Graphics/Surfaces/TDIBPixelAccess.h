// Pixels of a bitmap in memory, in one of the forms of DIBIterators.h.
#pragma once

#include "Korvo/Graphics/IRGBPixelAccess.h"
#include "Korvo/Graphics/Surfaces/DIBIterators.h"

#include <windows.h>

namespace Korvo::Graphics {

// Keeps the address of the bits, not the bitmap, which must therefore live longer than this.
// Points must lie inside the bitmap, as they go into the address unchecked.
template <class TIterator>
class TDIBPixelAccess : public virtual IRGBPixelAccess {
public:
    explicit TDIBPixelAccess(const BITMAP& bitmap)
        : bits_(static_cast<uint8_t*>(bitmap.bmBits)),
          height_(bitmap.bmHeight),
          stride_(TIterator::GetStride(static_cast<size_t>(bitmap.bmWidth))) {}

    CColor GetPixel(const Core::C2DPoint& point) const override { return TIterator::Read(GetAddress(point)); }
    void SetPixel(const Core::C2DPoint& point, const CColor& color) override {
        TIterator::Write(GetAddress(point), color);
    }

private:
    // The last row in memory is the top one: with a height of 10, y = 0 is row 9 and y = 9 is row
    // 0.
    uint8_t* GetAddress(const Core::C2DPoint& point) const {
        return bits_ + static_cast<size_t>(height_ - 1 - point.y) * stride_ +
               static_cast<size_t>(point.x) * TIterator::PixelBytes;
    }

    uint8_t* bits_;
    int height_;
    size_t stride_;
};

} // namespace Korvo::Graphics
