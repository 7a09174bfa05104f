#include "Korvo/DataModel/GUIWidgets/CMultiBitmapLinearDrawer.h"

#include "Korvo/Core/TruncateToInt.h"

#include <algorithm>

namespace Korvo::DataModel::GUIWidgets {

using Core::C2DPoint;
using Core::C2DRectangle;

C2DPoint CMultiBitmapLinearDrawer::GetMaxImageSize() const {
    const C2DPoint normal = normal_.GetMaxImageSize();
    const C2DPoint selected = selected_.GetMaxImageSize();
    return {std::max(normal.x, selected.x), std::max(normal.y, selected.y)};
}

void CMultiBitmapLinearDrawer::Draw(Graphics::IDrawSurface& surface,
                                    const Graphics::ISimple2DRegion* region) {
    const C2DPoint size = GetSize();
    const int whole = isHorizontal_ ? size.x : size.y;
    const int length = whole - marginBefore_ - marginAfter_;
    const int filled = Core::TruncateToInt(length * fraction_ + 0.5f);
    const C2DRectangle area = GetArea(region);
    // `from` counts from the end where the fill begins.
    const auto drawPart = [&](int from, int partLength, bool covered) {
        const C2DRectangle part = isHorizontal_
                                      ? C2DRectangle(from, 0, partLength, size.y)
                                      : C2DRectangle(0, whole - from - partLength, size.x, partLength);
        const C2DRectangle visible = C2DRectangle::Intersect(part, area);
        if (!visible.IsEmpty()) {
            GetCatalog(covered).DrawPart(stateIndex_, surface, visible, visible.GetCorner());
        }
    };
    drawPart(0, marginBefore_, fraction_ != 0);
    drawPart(marginBefore_, filled, true);
    drawPart(marginBefore_ + filled, length - filled, false);
    drawPart(whole - marginAfter_, marginAfter_, fraction_ == 1);
}

bool CMultiBitmapLinearDrawer::HitTest(const C2DPoint& point) const {
    const C2DPoint size = normal_.GetImageSize(stateIndex_);
    const bool isCovered = isHorizontal_ ? point.x < Core::TruncateToInt(size.x * fraction_ + 0.5f)
                                         : point.y >= size.y - Core::TruncateToInt(size.y * fraction_ + 0.5f);
    return GetCatalog(isCovered).HitTest(stateIndex_, point, {});
}

bool CMultiBitmapLinearDrawer::IsTransparent() const {
    return normal_.IsTransparentIn(GetSize(), stateIndex_) ||
           selected_.IsTransparentIn(GetSize(), stateIndex_);
}

} // namespace Korvo::DataModel::GUIWidgets
