// An image that covers what lies behind it.
#pragma once

#include "Korvo/Graphics/Drawers/CImageElement.h"
#include "Korvo/Graphics/IDrawSurface.h"
#include "Korvo/Graphics/Surfaces/BitmapDrawing.h"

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
