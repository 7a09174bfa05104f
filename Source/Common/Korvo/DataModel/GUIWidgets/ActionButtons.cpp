/*
 * Connecting an action, at construction or later, makes the button take over its enabled state and
 * follow it.
 */
#include "Korvo/DataModel/GUIWidgets/ActionButtons.h"

#include "Korvo/GUI/IEvent.h"

namespace Korvo::DataModel::GUIWidgets {

bool CActionButtonUserControl::IsPressingKey(int key) const { return key == GUI::KeyReturn; }

CActionButtonBase::CActionButtonBase(Objects::IConstAction& action) {
    SetAutoFocus(true);
    action_.Connect(action);
}

void CActionButtonBase::EnterAction() {
    followEnabled_.Follow(action_.Get()->GetEnabledEventProvider());
    // The reaction only hears later changes, so the present state is read here.
    FollowEnabled();
}

} // namespace Korvo::DataModel::GUIWidgets
