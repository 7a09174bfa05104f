#include "Korvo/Graphics/Drawers/CMultiImageDrawer.h"

namespace Korvo::Graphics {

void CMultiImageDrawer::SetIndex(int index) {
    if (index == index_) return;
    index_ = index;
    Invalidate();
}

void CMultiImageDrawer::Draw(IDrawSurface& surface, const ISimple2DRegion* region) {
    const Core::C2DRectangle area = GetArea(region);
    catalog_.DrawPart(index_, surface, area, area.GetCorner());
}

} // namespace Korvo::Graphics
