#include "Korvo/DataModel/GUIWidgets/CImageJoystickGraphics.h"

#include "Korvo/Core/TruncateToInt.h"

namespace Korvo::DataModel::GUIWidgets {

using Core::C2DPoint;
using Core::C2DRectangle;

CImageJoystickGraphics::CImageJoystickGraphics(CPushableWidgetState& state, Controls::IParamViewer& x,
                                               Controls::IParamViewer& y)
    : state_(state), x_(x), y_(y) {}

void CImageJoystickGraphics::SetMargins(const C2DPoint& margins) {
    if (margins == margins_) return;
    margins_ = margins;
    marginsChanged_.Notify();
    Invalidate();
}

C2DPoint CImageJoystickGraphics::GetTravel() const {
    return {GetSize().x - 2 * margins_.x, GetSize().y - 2 * margins_.y};
}

C2DRectangle CImageJoystickGraphics::GetThumb() const {
    const C2DPoint size = thumbs_.GetImageSize(PushableWidget::Normal), travel = GetTravel();
    const auto place = [](float position, int length) {
        return Core::TruncateToInt(position * static_cast<float>(length) + 0.5f);
    };
    return {{place(x_.GetValue(), travel.x) + margins_.x - size.x / 2,
             place(1 - y_.GetValue(), travel.y) + margins_.y - size.y / 2},
            size};
}

void CImageJoystickGraphics::MoveThumb() {
    const C2DRectangle previous = shownThumb_;
    shownThumb_ = GetThumb();
    InvalidatePart(previous);
    InvalidatePart(shownThumb_);
}

void CImageJoystickGraphics::Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion* region) {
    const C2DRectangle thumb = GetThumb();
    C2DRectangle part = C2DRectangle::Intersect(thumb, GetArea(region));
    if (part.IsEmpty()) return;
    const C2DPoint destination = part.GetCorner();
    part.x -= thumb.x;
    part.y -= thumb.y;
    thumbs_.DrawPart(state_.GetValue(), surface, part, destination);
}

bool CImageJoystickGraphics::HitTest(const C2DPoint& point) const {
    return thumbs_.HitTest(state_.GetValue(), point, GetThumb().GetCorner());
}

} // namespace Korvo::DataModel::GUIWidgets
