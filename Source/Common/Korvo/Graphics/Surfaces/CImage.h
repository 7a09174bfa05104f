// An image over a system bitmap, which it owns together with all that share it.
#pragma once

#include "Korvo/Graphics/IImage.h"
#include "Korvo/Graphics/Surfaces/CBitmapReference.h"

namespace Korvo::Graphics {

class CImage : public virtual IImage {
public:
    explicit CImage(HBITMAP bitmap) : bitmap_(bitmap) {} // takes it over
    explicit CImage(const CBitmapReference& bitmap) : bitmap_(bitmap) {}

    HBITMAP GetHandle() const override { return bitmap_.GetHandle(); }
    Core::C2DPoint GetSize() const override { return bitmap_.GetSize(); }
    int GetBitsPerPixel() const override { return bitmap_.GetDescription().bmBitsPixel; }

protected:
    CBitmapReference bitmap_;
};

} // namespace Korvo::Graphics
