#include "Korvo/DataModel/GUIWidgets/CSkinLinearParamSlider.h"

#include "Korvo/GUI/IEvent.h"

namespace Korvo::DataModel::GUIWidgets {

float CParamSliderMouseTarget::GetPositionAt(const Core::C2DPoint& point) const {
    CMultiBitmapLinearDrawer& track = graphics_.GetTrack();
    const Core::C2DPoint origin = graphics_.GetTrackOrigin();
    const int before = track.GetMarginBefore(), after = track.GetMarginAfter();
    const int length = (IsHorizontal() ? track.GetSize().x : track.GetSize().y) - before - after;
    if (length <= 0) return 0;
    const int distance = IsHorizontal() ? point.x - before - origin.x : point.y - after - origin.y;
    const float position = static_cast<float>(distance) / static_cast<float>(length);
    return IsHorizontal() ? position : 1 - position;
}

bool CParamSliderMouseTarget::Press(const GUI::IMouseEvent& event) {
    if (!graphics_.IsOnThumb(event.GetPosition()) && !event.IsKeyDown(GUI::ModifierAlt)) {
        // The jump and the drag that follows are one gesture.
        if (!gesture_.Begin(CParamGesture::ByPress)) return false;
        if (!gesture_.MoveTo(GetPositionAt(event.GetPosition()))) return false;
    }
    return CParamKnobMouseControl::Press(event);
}

CSkinLinearParamSlider::CSkinLinearParamSlider(Objects::ICaptureParam* param)
    : TDraggedParamWidget(param, graphics_) {}

void CSkinLinearParamSlider::SetHorizontal(bool horizontal) {
    graphics_.GetTrack().SetHorizontal(horizontal);
    TDraggedParamWidget::SetHorizontal(horizontal);
}

void CSkinLinearParamSlider::UpdatePixelRange() {
    const CMultiBitmapLinearDrawer& track = graphics_.GetTrack();
    const Core::C2DPoint size = track.GetSize();
    SetPixelRange((track.IsHorizontal() ? size.x : size.y) - track.GetMarginBefore() -
                  track.GetMarginAfter());
}

} // namespace Korvo::DataModel::GUIWidgets
