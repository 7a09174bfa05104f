#include "Korvo/Graphics/Drawers/C2DGraphicsBase.h"

#include "Korvo/Graphics/ISimple2DRegion.h"

#include <algorithm>

namespace Korvo::Graphics {

void C2DGraphicsBase::SetSize(const Core::C2DPoint& size) {
    if (size == size_) return;
    size_ = {std::max(size.x, 0), std::max(size.y, 0)};
    sizeChanged_.Notify();
}

void C2DGraphicsBase::Invalidate() { redraw_.Notify({{}, size_}); }

Core::C2DRectangle C2DGraphicsBase::GetArea(const ISimple2DRegion* region) const {
    return region ? region->GetBoundingBox() : Core::C2DRectangle({}, size_);
}

} // namespace Korvo::Graphics
