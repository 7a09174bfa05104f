#include "Korvo/DataModel/GUIWidgets/CParamKnobMouseControl.h"

#include "Korvo/GUI/IEvent.h"
#include "Korvo/GUI/WindowFunctions.h"

namespace Korvo::DataModel::GUIWidgets {

using Core::C2DPoint;
using Core::CLifeMark;

float GetFineFactor(const Controls::IParamControl& control) {
    return control.IsFineMode() ? 1.0f / static_cast<float>(control.GetFineRatio()) : 1.0f;
}

float GetStep(const Controls::IParamControl& control, float stepsOfRange) {
    const float positions = control.GetCoarseStepsCount();
    if (positions > 1) return 1 / (positions - 1);
    if (positions > 0 || stepsOfRange == 0) return 0;
    return GetFineFactor(control) / stepsOfRange;
}

void CParamKnobMouseControl::OnLeftButtonDown(const GUI::IMouseEvent& event) {
    gesture_.GetControl().SetFineMode(event.IsKeyDown(GUI::ModifierShift));
    if (Press(event)) CMouseTarget::OnLeftButtonDown(event);
}

bool CParamKnobMouseControl::Press(const GUI::IMouseEvent& event) {
    if (event.IsKeyDown(GUI::ModifierAlt)) return gesture_.ResetToDefault();
    const Controls::IParamControl& control = gesture_.GetControl();
    drag_ = {event.GetPosition(), event.GetPosition(), control.GetValue(), control.IsFineMode()};
    const CLifeMark::CWatch watch(life_);
    if (!gesture_.Begin(CParamGesture::ByMouse)) return false;
    state_.SetPushed(true);
    return watch.IsAlive();
}

void CParamKnobMouseControl::OnLeftButtonUp(const GUI::IMouseEvent& event) {
    const CLifeMark::CWatch watch(life_);
    gesture_.GetControl().SetFineMode(event.IsKeyDown(GUI::ModifierShift));
    state_.SetPushed(false);
    if (watch.IsAlive() && gesture_.End(CParamGesture::ByMouse)) CMouseTarget::OnLeftButtonUp(event);
}

void CParamKnobMouseControl::OnLeftDoubleClick(const GUI::IMouseEvent& event) {
    const CLifeMark::CWatch watch(life_);
    dialog_ = std::make_unique<CGUISysParamFineEditDialog>(gesture_.GetControl());
    dialog_->OpenOver(widget_, GUI::WidgetPointToScreen(event.GetPosition(), widget_));
    if (watch.IsAlive()) CMouseTarget::OnLeftDoubleClick(event);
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
    if (!gesture_.IsHeld(CParamGesture::ByMouse) || Turn(event)) CMouseTarget::OnMouseDrag(event);
}

bool CParamKnobMouseControl::Turn(const GUI::IMouseEvent& event) {
    Controls::IParamControl& control = gesture_.GetControl();
    control.SetFineMode(event.IsKeyDown(GUI::ModifierShift));
    if (control.IsFineMode() != drag_.isFine) {
        drag_ = {drag_.last, drag_.last, control.GetValue(), control.IsFineMode()};
    }
    drag_.last = event.GetPosition();
    if (pixelRange_ == 0) return true;
    const int distance = isHorizontal_ ? drag_.last.x - drag_.anchor.x : drag_.anchor.y - drag_.last.y;
    return gesture_.SetPosition(drag_.startPosition +
                                static_cast<float>(distance) * GetFineFactor(control) / pixelRange_);
}

void CParamKnobMouseControl::OnMouseWheel(const GUI::IMouseWheelEvent& event) {
    Controls::IParamControl& control = gesture_.GetControl();
    control.SetFineMode(event.IsKeyDown(GUI::ModifierShift));
    const float step = GetStep(control, pixelRange_) * static_cast<float>(event.GetWheelSteps());
    if (!gesture_.SetPosition(control.GetValue() + step)) return;
    control.SetFineMode(false);
    CMouseTarget::OnMouseWheel(event);
}

} // namespace Korvo::DataModel::GUIWidgets
