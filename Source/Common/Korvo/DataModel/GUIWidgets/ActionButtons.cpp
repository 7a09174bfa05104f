#include "Korvo/DataModel/GUIWidgets/ActionButtons.h"

#include "Korvo/GUI/IEvent.h"

namespace Korvo::DataModel::GUIWidgets {

bool CActionButtonUserControl::IsPressingKey(int key) const { return key == GUI::KeyReturn; }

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
