#include "Korvo/DataModel/GUIWidgets/Input/CToggleSwitchUserControl.h"

#include "Korvo/DataModel/GUIWidgets/Input/CButtonUserControl.h"
#include "Korvo/GUI/IEvent.h"

namespace Korvo::DataModel::GUIWidgets {

using Core::CLifeMark;

// Nobody could let go of it any more.
CToggleSwitchUserControl::~CToggleSwitchUserControl() { SetPressed(false); }

bool CToggleSwitchUserControl::SetPressed(bool pressed) {
    if (pressed == isPressed_) return true;
    const CLifeMark::CWatch watch(life_);
    isPressed_ = pressed;
    if (pressed) {
        if (!gesture_.Begin(CParamGesture::ByMouse) || !gesture_.SetPosition(1)) return false;
    } else {
        if (!gesture_.SetPosition(0) || !gesture_.End(CParamGesture::ByMouse)) return false;
    }
    state_.SetPushed(pressed);
    return watch.IsAlive();
}

void CToggleSwitchUserControl::OnLeftButtonDown(const GUI::IMouseEvent& event) {
    if (SetPressed(true)) CMouseTarget::OnLeftButtonDown(event);
}

void CToggleSwitchUserControl::OnLeftButtonUp(const GUI::IMouseEvent& event) {
    wasPressedAtLeave_ = false;
    if (SetPressed(false)) CMouseTarget::OnLeftButtonUp(event);
}

void CToggleSwitchUserControl::OnLeftDoubleClick(const GUI::IMouseEvent& event) {
    const CLifeMark::CWatch watch(life_);
    OnLeftButtonDown(event);
    if (watch.IsAlive()) OnLeftButtonUp(event);
    if (watch.IsAlive()) CMouseTarget::OnLeftDoubleClick(event);
}

void CToggleSwitchUserControl::OnMouseLeave(const GUI::IEvent& event) {
    wasPressedAtLeave_ = isPressed_;
    if (SetPressed(false)) CMouseTarget::OnMouseLeave(event);
}

void CToggleSwitchUserControl::OnMouseEnter(const GUI::IMouseEvent& event) {
    if (!wasPressedAtLeave_ || SetPressed(true)) CMouseTarget::OnMouseEnter(event);
}

bool CToggleSwitchUserControl::WantsKey(const GUI::IKeyEvent& event) {
    return IsPressingKey(event.GetKey()) || CKeyboardTarget::WantsKey(event);
}

void CToggleSwitchUserControl::OnKeyDown(const GUI::IKeyEvent& event) {
    if (!IsPressingKey(event.GetKey()) || SetPressed(true)) CKeyboardTarget::OnKeyDown(event);
}

void CToggleSwitchUserControl::OnKeyUp(const GUI::IKeyEvent& event) {
    if (IsPressingKey(event.GetKey())) wasPressedAtLeave_ = false;
    if (!IsPressingKey(event.GetKey()) || SetPressed(false)) CKeyboardTarget::OnKeyUp(event);
}

// The release of the key will go elsewhere.
void CToggleSwitchUserControl::OnFocusLost(const GUI::IEvent& event) {
    wasPressedAtLeave_ = false;
    if (SetPressed(false)) CKeyboardTarget::OnFocusLost(event);
}

} // namespace Korvo::DataModel::GUIWidgets
