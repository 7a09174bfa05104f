#include "Korvo/DataModel/GUIWidgets/CScratchPadMouseControl.h"

#include "Korvo/DataModel/GUIWidgets/CParamKnobMouseControl.h"
#include "Korvo/GUI/IEvent.h"
#include "Korvo/GUI/WindowFunctions.h"

namespace Korvo::DataModel::GUIWidgets {

using Core::CLifeMark;

void CScratchPadMouseControl::SetFineMode(bool fine) {
    axes_.x.control.SetFineMode(fine);
    axes_.y.control.SetFineMode(fine);
}

void CScratchPadMouseControl::StartDrag(const Core::C2DPoint& position) {
    drag_ = {position, position, axes_.x.control.GetValue(), axes_.y.control.GetValue(), IsFineMode()};
}

void CScratchPadMouseControl::OnLeftButtonDown(const GUI::IMouseEvent& event) {
    if (event.IsKeyDown(GUI::ModifierAlt) ? axes_.ResetToDefault() : Press(event)) {
        CMouseTarget::OnLeftButtonDown(event);
    }
}

bool CScratchPadMouseControl::Press(const GUI::IMouseEvent& event) {
    const CLifeMark::CWatch watch(life_);
    SetFineMode(event.IsKeyDown(GUI::ModifierShift));
    StartDrag(event.GetPosition());
    if (!axes_.x.gesture.Begin(CParamGesture::ByMouse) || !axes_.y.gesture.Begin(CParamGesture::ByMouse))
        return false;
    if (state_) state_->SetPushed(true);
    return watch.IsAlive();
}

void CScratchPadMouseControl::OnLeftButtonUp(const GUI::IMouseEvent& event) {
    const CLifeMark::CWatch watch(life_);
    SetFineMode(event.IsKeyDown(GUI::ModifierShift));
    if (state_) state_->SetPushed(false);
    if (watch.IsAlive() && axes_.x.gesture.End(CParamGesture::ByMouse) &&
        axes_.y.gesture.End(CParamGesture::ByMouse))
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
    if (!axes_.x.gesture.IsHeld(CParamGesture::ByMouse) || Move(event)) CMouseTarget::OnMouseDrag(event);
}

bool CScratchPadMouseControl::Move(const GUI::IMouseEvent& event) {
    SetFineMode(event.IsKeyDown(GUI::ModifierShift));
    if (IsFineMode() != drag_.isFine) StartDrag(drag_.last);
    drag_.last = event.GetPosition();
    const CDrag drag = drag_; // the widget may go
    return MoveAxis(axes_.x, drag.startX, drag.last.x - drag.anchor.x) &&
           MoveAxis(axes_.y, drag.startY, drag.anchor.y - drag.last.y);
}

bool CScratchPadMouseControl::MoveAxis(CPadAxis& axis, float start, int distance) {
    if (axis.pixelRange == 0) return true;
    const float ratio = drag_.isFine ? static_cast<float>(axis.control.GetFineRatio()) : 1;
    return axis.gesture.SetPosition(start + static_cast<float>(distance) /
                                                (static_cast<float>(axis.pixelRange) * ratio));
}

void CScratchPadMouseControl::OnMouseWheel(const GUI::IMouseWheelEvent& event) {
    Controls::IParamControl& control = axes_.z.control;
    control.SetFineMode(event.IsKeyDown(GUI::ModifierShift));
    const float step = GetStep(control, static_cast<float>(axes_.z.pixelRange));
    if (!axes_.z.gesture.SetPosition(control.GetValue() + step * static_cast<float>(event.GetWheelSteps())))
        return;
    control.SetFineMode(false);
    CMouseTarget::OnMouseWheel(event);
}

} // namespace Korvo::DataModel::GUIWidgets
