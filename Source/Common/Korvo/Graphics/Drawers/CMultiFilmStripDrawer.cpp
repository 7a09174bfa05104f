#include "Korvo/Graphics/Drawers/CMultiFilmStripDrawer.h"

#include <algorithm>

using Korvo::Core::C2DPoint;
using Korvo::Core::C2DRectangle;

namespace Korvo::Graphics {

void CMultiFilmStripDrawer::SetFrameCount(int count) { frameCount_ = std::max(count, 1); }

void CMultiFilmStripDrawer::UpdateSize() { SetSize(GetFrameSize(catalog_.GetMaxImageSize())); }

C2DPoint CMultiFilmStripDrawer::GetFrameSize(C2DPoint strip) const {
    (isVertical_ ? strip.y : strip.x) /= frameCount_;
    return strip;
}

bool CMultiFilmStripDrawer::IsTransparent() const {
    const C2DPoint size = GetSize(), frame = GetFrameSize(catalog_.GetImageSize(strip_));
    return catalog_.IsTransparent(strip_) || frame.x < size.x || frame.y < size.y;
}

void CMultiFilmStripDrawer::SetStrip(int strip) {
    if (strip == strip_) return;
    const bool looksTheSame = catalog_.IsSameImage(strip, strip_);
    strip_ = strip;
    if (!looksTheSame) Invalidate();
}

void CMultiFilmStripDrawer::SetFrame(int frame) {
    if (frame == frame_) return;
    frame_ = frame;
    Invalidate();
}

void CMultiFilmStripDrawer::Draw(IDrawSurface& surface, const ISimple2DRegion* region) {
    const C2DRectangle area = GetArea(region);
    C2DPoint corner = GetFrameCorner();
    corner += area.GetCorner();
    catalog_.DrawPart(strip_, surface, {corner, area.GetSize()}, area.GetCorner());
}

bool CMultiFilmStripDrawer::HitTest(const C2DPoint& point) const {
    C2DPoint corner = GetFrameCorner();
    corner += point;
    return catalog_.HitTest(strip_, corner, {});
}

C2DPoint CMultiFilmStripDrawer::GetFrameCorner() const {
    const C2DPoint size = catalog_.GetImageSize(strip_);
    const long long length = isVertical_ ? size.y : size.x;
    const int offset = static_cast<int>(length * frame_ / frameCount_);
    return isVertical_ ? C2DPoint(0, offset) : C2DPoint(offset, 0);
}

} // namespace Korvo::Graphics
