// An image that covers what lies behind it.
#pragma once

#include "Korvo/Graphics/BitmapDrawing.h"
#include "Korvo/Graphics/CImageElement.h"
#include "Korvo/Graphics/IDrawSurface.h"

namespace Korvo::Graphics {

class CNormalImageElement : public CImageElement {
public:
    using CImageElement::CImageElement;

    void DrawPart(IDrawSurface& surface, const Core::C2DRectangle& part,
                  const Core::C2DPoint& destination) const override {
        DrawImagePart(GetImage(), surface, part, destination);
    }
    void Draw(IDrawSurface& surface, const Core::C2DPoint& destination) const override {
        surface.DrawWholeImage(GetImage(), destination);
    }
    bool IsTransparent() const override { return false; }
};

} // namespace Korvo::Graphics
