/*
 * Moves a parameter one position on when a press that counts ends. CPressControl decides when a
 * press begins and ends and calls back Begin and End, while resets go straight to the gesture. A
 * handler passes its event on only while the widget is still there, since a change of the
 * parameter may delete it.
 */
#include "Korvo/DataModel/GUIWidgets/Input/CButtonUserControl.h"

#include "Korvo/Core/TruncateToInt.h"
#include "Korvo/GUI/IEvent.h"

namespace Korvo::DataModel::GUIWidgets {

namespace {

bool IsResetKey(const GUI::IKeyEvent& event) {
    return event.GetKey() == GUI::KeyNone && (event.GetChar() == 'd' || event.GetChar() == 'D');
}

} // namespace

bool CButtonUserControl::Advance() {
    const Controls::IParamControl& control = gesture_.GetControl();
    const int last = Core::TruncateToInt(control.GetCoarseStepsCount()) - 1;
    // With fewer than two positions there is nothing to step to, and the widget is still there.
    if (last < 1) return true;
    // Adding a half rounds to the nearest position. With 5 positions last is 4: a value of 0.5
    // gives 2, and the next position is 3 / 4 = 0.75.
    const int current = Core::TruncateToInt(control.GetValue() * static_cast<float>(last) + 0.5f);
    if (current >= last) return !loops_ || gesture_.SetPosition(0);
    return gesture_.SetPosition(static_cast<float>(current + 1) / static_cast<float>(last));
}

void CButtonUserControl::OnLeftButtonDown(const GUI::IMouseEvent& event) {
    gesture_.GetControl().SetFineMode(event.IsKeyDown(GUI::ModifierShift));
    if (!event.IsKeyDown(GUI::ModifierAlt)) return CPressControl::OnLeftButtonDown(event);
    // Goes past CPressControl, so no press begins that could advance the parameter on release.
    if (gesture_.ResetToDefault()) CMouseTarget::OnLeftButtonDown(event);
}

void CButtonUserControl::OnLeftButtonUp(const GUI::IMouseEvent& event) {
    gesture_.GetControl().SetFineMode(event.IsKeyDown(GUI::ModifierShift));
    CPressControl::OnLeftButtonUp(event);
}

void CButtonUserControl::OnRightButtonDown(const GUI::IMouseEvent& event) {
    if (gesture_.Begin(CParamGesture::ByRightButton) && gesture_.ResetToDefault()) {
        CMouseTarget::OnRightButtonDown(event);
    }
}

void CButtonUserControl::OnRightButtonUp(const GUI::IMouseEvent& event) {
    if (gesture_.End(CParamGesture::ByRightButton)) CMouseTarget::OnRightButtonUp(event);
}

bool CButtonUserControl::WantsKey(const GUI::IKeyEvent& event) {
    return IsResetKey(event) || CPressControl::WantsKey(event);
}

void CButtonUserControl::OnKeyDown(const GUI::IKeyEvent& event) {
    if (!IsResetKey(event) || gesture_.ResetToDefault()) CPressControl::OnKeyDown(event);
}

} // namespace Korvo::DataModel::GUIWidgets
