#include "Korvo/Graphics/Drawers/CColorDrawer.h"

#include "Korvo/Graphics/IDrawSurface.h"

namespace Korvo::Graphics {

void CColorDrawer::SetColor(const CColor& color) {
    if (color == color_) return;
    color_ = color;
    Invalidate();
}

void CColorDrawer::Draw(IDrawSurface& surface, const ISimple2DRegion* region) {
    surface.SetBackgroundColor(color_);
    surface.FillRectangle(GetArea(region));
}

} // namespace Korvo::Graphics
