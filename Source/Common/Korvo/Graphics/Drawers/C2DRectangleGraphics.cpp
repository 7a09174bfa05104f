#include "Korvo/Graphics/Drawers/C2DRectangleGraphics.h"

#include "Korvo/Graphics/IDrawSurface.h"

namespace Korvo::Graphics {

void C2DRectangleGraphics::SetColor(const CColor& color) {
    if (color == color_) return;
    color_ = color;
    Invalidate();
}

void C2DRectangleGraphics::Draw(IDrawSurface& surface, const ISimple2DRegion*) {
    if (GetSize() == Core::C2DPoint()) return;
    surface.SetTransparentTextBackground(true);
    surface.SetColor(color_);
    surface.SetLineStyle(0);
    surface.DrawRectangle({{}, GetSize()});
}

} // namespace Korvo::Graphics
