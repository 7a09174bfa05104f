/*
 * Makes a left press, the drag and the release one hold of the gesture. The press notes where the
 * mouse and the parameter are, drag events place the parameter by the distance from there, and the
 * release lets go. The right button holds the parameter in its own way, while the wheel and the
 * double click leave their work to the gesture.
 */
#include "Korvo/DataModel/GUIWidgets/Input/CParamKnobMouseControl.h"

#include "Korvo/GUI/IEvent.h"
#include "Korvo/GUI/Native/WindowFunctions.h"

namespace Korvo::DataModel::GUIWidgets {

using Core::CLifeMark;

int CParamKnobMouseControl::GetPixel(const GUI::IMouseEvent& event) const {
    // The y of a window grows downwards, so it is negated: from 100 up to 80 is -100 to -80, 20
    // pixels more, a third of a range of 60.
    return isHorizontal_ ? event.GetPosition().x : -event.GetPosition().y;
}

void CParamKnobMouseControl::OnLeftButtonDown(const GUI::IMouseEvent& event) {
    gesture_.GetControl().SetFineMode(event.IsKeyDown(GUI::ModifierShift));
    if (Press(event)) CMouseTarget::OnLeftButtonDown(event);
}

bool CParamKnobMouseControl::Press(const GUI::IMouseEvent& event) {
    // No hold begins here, so dragging on after the reset doesn't turn the parameter.
    if (event.IsKeyDown(GUI::ModifierAlt)) return gesture_.ResetToDefault();
    // Comes before Begin, so that the drag starts from the value that the parameter had before its
    // listeners heard of the touch.
    drag_.Start(gesture_, GetPixel(event), gesture_.GetControl().IsFineMode());
    const CLifeMark::CWatch watch(life_);
    if (!gesture_.Begin(CParamGesture::ByPress)) return false;
    state_.SetPushed(true);
    return watch.IsAlive();
}

void CParamKnobMouseControl::OnLeftButtonUp(const GUI::IMouseEvent& event) {
    // SetPushed may already delete the widget, so the watch is asked before the gesture is
    // touched.
    const CLifeMark::CWatch watch(life_);
    gesture_.GetControl().SetFineMode(event.IsKeyDown(GUI::ModifierShift));
    state_.SetPushed(false);
    if (watch.IsAlive() && gesture_.End(CParamGesture::ByPress)) CMouseTarget::OnLeftButtonUp(event);
}

void CParamKnobMouseControl::OnLeftDoubleClick(const GUI::IMouseEvent& event) {
    if (gesture_.TypeValue(widget_, GUI::WidgetPointToScreen(event.GetPosition(), widget_)))
        CMouseTarget::OnLeftDoubleClick(event);
}

void CParamKnobMouseControl::OnRightButtonDown(const GUI::IMouseEvent& event) {
    if (gesture_.Begin(CParamGesture::ByRightButton) && gesture_.ResetToDefault()) {
        CMouseTarget::OnRightButtonDown(event);
    }
}

void CParamKnobMouseControl::OnRightButtonUp(const GUI::IMouseEvent& event) {
    if (gesture_.End(CParamGesture::ByRightButton)) CMouseTarget::OnRightButtonUp(event);
}

void CParamKnobMouseControl::OnMouseDrag(const GUI::IMouseEvent& event) {
    if (!gesture_.IsHeld(CParamGesture::ByPress) || Turn(event)) CMouseTarget::OnMouseDrag(event);
}

bool CParamKnobMouseControl::Turn(const GUI::IMouseEvent& event) {
    Controls::IParamControl& control = gesture_.GetControl();
    control.SetFineMode(event.IsKeyDown(GUI::ModifierShift));
    return drag_.MoveTo(gesture_, GetPixel(event), pixelRange_, control.IsFineMode());
}

void CParamKnobMouseControl::OnMouseWheel(const GUI::IMouseWheelEvent& event) {
    // The pixel range serves as the number of notches for a continuous parameter: at 60, one notch
    // is 1 / 60.
    if (gesture_.TurnWheel(event, pixelRange_)) CMouseTarget::OnMouseWheel(event);
}

} // namespace Korvo::DataModel::GUIWidgets
