// An image through which something shows.
#pragma once

#include "Korvo/Graphics/Drawers/CImageElement.h"
#include "Korvo/Graphics/IDrawSurface.h"
#include "Korvo/Graphics/Surfaces/BitmapDrawing.h"

namespace Korvo::Graphics {

class CAlphaImageElement : public CImageElement {
public:
    using CImageElement::CImageElement;

    void DrawPart(IDrawSurface& surface, const Core::C2DRectangle& part,
                  const Core::C2DPoint& destination) const override {
        AlphaBlendImagePart(GetImage(), surface, part, destination, 255);
    }
    void Draw(IDrawSurface& surface, const Core::C2DPoint& destination) const override {
        surface.AlphaBlendWholeImage(GetImage(), destination, 255);
    }
    bool IsTransparent() const override { return true; }
};

} // namespace Korvo::Graphics
