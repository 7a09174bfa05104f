#include "Korvo/DataModel/GUIWidgets/Input/CButtonUserControl.h"

#include "Korvo/Core/TruncateToInt.h"
#include "Korvo/GUI/IEvent.h"

namespace Korvo::DataModel::GUIWidgets {

using Core::CLifeMark;

bool IsPressingKey(int key) {
    return key == GUI::KeyReturn || (key >= GUI::KeyUp && key <= GUI::KeyRight) || key == GUI::KeyPageUp ||
           key == GUI::KeyPageDown;
}

bool CButtonUserControl::Press() {
    if (state_.IsPushed()) return true;
    const CLifeMark::CWatch watch(life_);
    if (!gesture_.Begin(CParamGesture::ByMouse)) return false;
    state_.SetPushed(true);
    return watch.IsAlive();
}

bool CButtonUserControl::Release(bool advance) {
    if (!state_.IsPushed()) return true;
    const CLifeMark::CWatch watch(life_);
    if (advance && widget_.IsEnabled() && !Advance()) return false;
    if (!gesture_.End(CParamGesture::ByMouse)) return false;
    state_.SetPushed(false);
    return watch.IsAlive();
}

bool CButtonUserControl::Advance() {
    const Controls::IParamControl& control = gesture_.GetControl();
    const int last = Core::TruncateToInt(control.GetCoarseStepsCount()) - 1;
    if (last < 1) return true;
    const int current = Core::TruncateToInt(control.GetValue() * static_cast<float>(last) + 0.5f);
    if (current >= last) return !loops_ || gesture_.SetPosition(0);
    return gesture_.SetPosition(static_cast<float>(current + 1) / static_cast<float>(last));
}

void CButtonUserControl::OnLeftButtonDown(const GUI::IMouseEvent& event) {
    gesture_.GetControl().SetFineMode(event.IsKeyDown(GUI::ModifierShift));
    if (event.IsKeyDown(GUI::ModifierAlt) ? gesture_.ResetToDefault() : Press()) {
        CMouseTarget::OnLeftButtonDown(event);
    }
}

void CButtonUserControl::OnLeftButtonUp(const GUI::IMouseEvent& event) {
    gesture_.GetControl().SetFineMode(event.IsKeyDown(GUI::ModifierShift));
    wasPushedAtLeave_ = false;
    if (Release(widget_.IsMouseOver())) CMouseTarget::OnLeftButtonUp(event);
}

void CButtonUserControl::OnLeftDoubleClick(const GUI::IMouseEvent& event) {
    const CLifeMark::CWatch watch(life_);
    OnLeftButtonDown(event);
    if (watch.IsAlive()) OnLeftButtonUp(event);
    if (watch.IsAlive()) CMouseTarget::OnLeftDoubleClick(event);
}

void CButtonUserControl::OnRightButtonDown(const GUI::IMouseEvent& event) {
    if (gesture_.Begin(CParamGesture::ByRightButton) && gesture_.ResetToDefault()) {
        CMouseTarget::OnRightButtonDown(event);
    }
}

void CButtonUserControl::OnRightButtonUp(const GUI::IMouseEvent& event) {
    if (gesture_.End(CParamGesture::ByRightButton)) CMouseTarget::OnRightButtonUp(event);
}

void CButtonUserControl::OnMouseLeave(const GUI::IEvent& event) {
    wasPushedAtLeave_ = state_.IsPushed();
    if (Release(false)) CMouseTarget::OnMouseLeave(event);
}

void CButtonUserControl::OnMouseEnter(const GUI::IMouseEvent& event) {
    if (!wasPushedAtLeave_ || Press()) CMouseTarget::OnMouseEnter(event);
}

bool CButtonUserControl::WantsKey(const GUI::IKeyEvent& event) {
    const bool isKnown =
        event.GetKey() == GUI::KeyNone ? event.GetChar() == 'd' : IsPressingKey(event.GetKey());
    return isKnown || CKeyboardTarget::WantsKey(event);
}

void CButtonUserControl::OnKeyDown(const GUI::IKeyEvent& event) {
    bool isAlive = true;
    if (event.GetKey() == GUI::KeyNone && event.GetChar() == 'd') isAlive = gesture_.ResetToDefault();
    if (IsPressingKey(event.GetKey())) isAlive = Press();
    if (isAlive) CKeyboardTarget::OnKeyDown(event);
}

void CButtonUserControl::OnKeyUp(const GUI::IKeyEvent& event) {
    if (IsPressingKey(event.GetKey())) wasPushedAtLeave_ = false;
    if (!IsPressingKey(event.GetKey()) || Release(true)) CKeyboardTarget::OnKeyUp(event);
}

// The release of the key will go elsewhere.
void CButtonUserControl::OnFocusLost(const GUI::IEvent& event) {
    wasPushedAtLeave_ = false;
    if (Release(false)) CKeyboardTarget::OnFocusLost(event);
}

} // namespace Korvo::DataModel::GUIWidgets
