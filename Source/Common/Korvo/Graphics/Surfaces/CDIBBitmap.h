// A bitmap with its bits in memory: all 0 at first.
//
//     CDIBBitmap buffer(32, size);
//     const std::unique_ptr<IDrawSurface> surface = buffer.CreateDrawSurface();
#pragma once

#include "Korvo/Graphics/Surfaces/CSharedBitmap.h"
#include "Korvo/Graphics/Surfaces/DIBSections.h"

namespace Korvo::Graphics {

class CDIBBitmap : public CSharedBitmap {
public:
    CDIBBitmap(int bitsPerPixel, const Core::C2DPoint& size)
        : CSharedBitmap(CreateDIBSectionBitmap(size, bitsPerPixel)), bitsPerPixel_(bitsPerPixel) {}

    // While there is no bitmap: the depth of the next one.
    int GetBitsPerPixel() const override { return GetHandle() ? CBitmap::GetBitsPerPixel() : bitsPerPixel_; }

private:
    int bitsPerPixel_;
};

} // namespace Korvo::Graphics
