#include "Korvo/DataModel/GUIWidgets/Input/CScratchPadMouseControl.h"

#include "Korvo/GUI/IEvent.h"
#include "Korvo/GUI/Native/WindowFunctions.h"

namespace Korvo::DataModel::GUIWidgets {

using Core::CLifeMark;

void CScratchPadMouseControl::SetFineMode(bool fine) {
    axes_.x.control.SetFineMode(fine);
    axes_.y.control.SetFineMode(fine);
}

void CScratchPadMouseControl::OnLeftButtonDown(const GUI::IMouseEvent& event) {
    if (event.IsKeyDown(GUI::ModifierAlt) ? axes_.ResetToDefault() : Press(event)) {
        CMouseTarget::OnLeftButtonDown(event);
    }
}

bool CScratchPadMouseControl::Press(const GUI::IMouseEvent& event) {
    const CLifeMark::CWatch watch(life_);
    SetFineMode(event.IsKeyDown(GUI::ModifierShift));
    xDrag_.Start(axes_.x.gesture, event.GetPosition().x, IsFineMode());
    yDrag_.Start(axes_.y.gesture, -event.GetPosition().y, IsFineMode()); // upwards
    if (!axes_.x.gesture.Begin(CParamGesture::ByPress) || !axes_.y.gesture.Begin(CParamGesture::ByPress))
        return false;
    if (state_) state_->SetPushed(true);
    return watch.IsAlive();
}

void CScratchPadMouseControl::OnLeftButtonUp(const GUI::IMouseEvent& event) {
    const CLifeMark::CWatch watch(life_);
    SetFineMode(event.IsKeyDown(GUI::ModifierShift));
    if (state_) state_->SetPushed(false);
    if (watch.IsAlive() && axes_.x.gesture.End(CParamGesture::ByPress) &&
        axes_.y.gesture.End(CParamGesture::ByPress))
        CMouseTarget::OnLeftButtonUp(event);
}

void CScratchPadMouseControl::OnLeftDoubleClick(const GUI::IMouseEvent& event) {
    if (axes_.TypeZ(widget_, GUI::WidgetPointToScreen(event.GetPosition(), widget_)))
        CMouseTarget::OnLeftDoubleClick(event);
}

void CScratchPadMouseControl::OnRightButtonDown(const GUI::IMouseEvent& event) {
    for (CPadAxis* axis : {&axes_.x, &axes_.y, &axes_.z}) {
        if (!axis->gesture.Begin(CParamGesture::ByRightButton) || !axis->gesture.ResetToDefault()) return;
    }
    CMouseTarget::OnRightButtonDown(event);
}

void CScratchPadMouseControl::OnRightButtonUp(const GUI::IMouseEvent& event) {
    for (CPadAxis* axis : {&axes_.x, &axes_.y, &axes_.z}) {
        if (!axis->gesture.End(CParamGesture::ByRightButton)) return;
    }
    CMouseTarget::OnRightButtonUp(event);
}

void CScratchPadMouseControl::OnMouseDrag(const GUI::IMouseEvent& event) {
    if (!axes_.x.gesture.IsHeld(CParamGesture::ByPress) || Move(event)) CMouseTarget::OnMouseDrag(event);
}

bool CScratchPadMouseControl::Move(const GUI::IMouseEvent& event) {
    SetFineMode(event.IsKeyDown(GUI::ModifierShift));
    const Core::C2DPoint position = event.GetPosition();
    return xDrag_.MoveTo(axes_.x.gesture, position.x, axes_.x.pixelRange, IsFineMode()) &&
           yDrag_.MoveTo(axes_.y.gesture, -position.y, axes_.y.pixelRange, IsFineMode());
}

void CScratchPadMouseControl::OnMouseWheel(const GUI::IMouseWheelEvent& event) {
    if (axes_.z.gesture.TurnWheel(event, axes_.z.pixelRange)) CMouseTarget::OnMouseWheel(event);
}

} // namespace Korvo::DataModel::GUIWidgets
