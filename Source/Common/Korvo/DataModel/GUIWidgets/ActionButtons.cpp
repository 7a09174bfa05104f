#include "Korvo/DataModel/GUIWidgets/ActionButtons.h"

#include "Korvo/GUI/IEvent.h"

#include <utility>

namespace Korvo::DataModel::GUIWidgets {

using Core::CLifeMark;

bool CActionButtonUserControl::Release(bool run) {
    if (!state_.IsPushed()) return true;
    const CLifeMark::CWatch watch(life_);
    state_.SetPushed(false);
    if (run && watch.IsAlive() && widget_.IsEnabled()) action_.Get()->Execute();
    return watch.IsAlive();
}

void CActionButtonUserControl::OnLeftButtonDown(const GUI::IMouseEvent& event) {
    state_.SetPushed(true);
    CMouseTarget::OnLeftButtonDown(event);
}

void CActionButtonUserControl::OnLeftButtonUp(const GUI::IMouseEvent& event) {
    wasPushedAtLeave_ = false;
    if (Release(widget_.IsMouseOver())) CMouseTarget::OnLeftButtonUp(event);
}

// Two clicks run the action twice.
void CActionButtonUserControl::OnLeftDoubleClick(const GUI::IMouseEvent& event) {
    const CLifeMark::CWatch watch(life_);
    OnLeftButtonDown(event);
    if (watch.IsAlive()) OnLeftButtonUp(event);
    if (watch.IsAlive()) CMouseTarget::OnLeftDoubleClick(event);
}

// The press counts again when the mouse comes back with it.
void CActionButtonUserControl::OnMouseLeave(const GUI::IEvent& event) {
    wasPushedAtLeave_ = state_.IsPushed();
    state_.SetPushed(false);
    CMouseTarget::OnMouseLeave(event);
}

void CActionButtonUserControl::OnMouseEnter(const GUI::IMouseEvent& event) {
    if (std::exchange(wasPushedAtLeave_, false)) state_.SetPushed(true);
    CMouseTarget::OnMouseEnter(event);
}

bool CActionButtonUserControl::WantsKey(const GUI::IKeyEvent& event) {
    return event.GetKey() == GUI::KeyReturn || CKeyboardTarget::WantsKey(event);
}

void CActionButtonUserControl::OnKeyDown(const GUI::IKeyEvent& event) {
    if (event.GetKey() == GUI::KeyReturn) state_.SetPushed(true);
    CKeyboardTarget::OnKeyDown(event);
}

void CActionButtonUserControl::OnKeyUp(const GUI::IKeyEvent& event) {
    const bool isReturn = event.GetKey() == GUI::KeyReturn;
    if (isReturn) wasPushedAtLeave_ = false;
    if (!isReturn || Release(true)) CKeyboardTarget::OnKeyUp(event);
}

// The release of the key will go elsewhere.
void CActionButtonUserControl::OnFocusLost(const GUI::IEvent& event) {
    wasPushedAtLeave_ = false;
    state_.SetPushed(false);
    CKeyboardTarget::OnFocusLost(event);
}

CActionButtonBase::CActionButtonBase(Objects::IConstAction& action) {
    SetAutoFocus(true);
    action_.Connect(action);
    EnterAction();
    action_.GetConnectingEventProvider().AddListener(leave_);
    action_.GetConnectedEventProvider().AddListener(enter_);
}

void CActionButtonBase::LeaveAction() {
    action_.Get()->GetEnabledEventProvider().RemoveListener(&followEnabled_);
}

void CActionButtonBase::EnterAction() {
    action_.Get()->GetEnabledEventProvider().AddListener(followEnabled_);
    FollowEnabled();
}

} // namespace Korvo::DataModel::GUIWidgets
