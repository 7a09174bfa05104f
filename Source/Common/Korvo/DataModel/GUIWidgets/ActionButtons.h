// Buttons that run an action of the model, with a picture for each state, or invisible over whatever else
// shows the action. They are enabled while their action is.
#pragma once

#include "Korvo/Core/IConnect.h"
#include "Korvo/DataModel/GUIWidgets/CPushableImageWidgetGraphics.h"
#include "Korvo/DataModel/GUIWidgets/Input/CPressControl.h"
#include "Korvo/DataModel/Objects/IAction.h"
#include "Korvo/Graphics/Drawers/C2DEmptyGraphics.h"
#include "Korvo/GUI/LightWidgets/CLightWidget.h"

namespace Korvo::DataModel::GUIWidgets {

// The action may do anything, also end the widget: a restored state closes the editor, or changes its skin.
class CActionButtonUserControl : public CPressControl {
public:
    // All of them belong to the widget, as this object does.
    CActionButtonUserControl(GUI::CLightWidget& widget,
                             const Core::TConnectablePointer<Objects::IConstAction>& action,
                             CPushableWidgetState& state)
        : CPressControl(widget, state), action_(action) {}

protected:
    void End(bool counts) override {
        if (counts) action_.Get()->Execute();
    }
    bool IsPressingKey(int key) const override;

private:
    const Core::TConnectablePointer<Objects::IConstAction>& action_;
};

// What both have in common.
class CActionButtonBase : public GUI::CLightWidget {
public:
    Core::TIConnect<Objects::IConstAction>& GetAction() { return action_; } // it outlives the widget
    CPushableWidgetState& GetState() { return state_; }
    GUI::IMouseTarget& GetMouseControl() override { return user_; }
    GUI::IKeyboardTarget& GetKeyboardControl() override { return user_; }

protected:
    explicit CActionButtonBase(Objects::IConstAction& action);

    CPushableWidgetState state_{*this};

private:
    void EnterAction();
    void FollowEnabled() { Enable(action_.Get()->IsEnabled()); }

    Core::TConnectablePointer<Objects::IConstAction> action_;
    CActionButtonUserControl user_{*this, action_, state_};
    Core::TReaction<CActionButtonBase> followEnabled_{this, &CActionButtonBase::FollowEnabled};
    Core::TReaction<CActionButtonBase> enter_{action_.GetConnectedEventProvider(), this,
                                              &CActionButtonBase::EnterAction};
};

class CGUIImageActionButton : public CActionButtonBase {
public:
    explicit CGUIImageActionButton(Objects::IConstAction& action) : CActionButtonBase(action) {}

    CPushableImageWidgetGraphics& GetGraphics() override { return graphics_; }

private:
    CPushableImageWidgetGraphics graphics_{state_};
    CGraphicsConnection connection_{*this};
};

class CGUIInvisibleActionButton : public CActionButtonBase {
public:
    explicit CGUIInvisibleActionButton(Objects::IConstAction& action) : CActionButtonBase(action) {}

    Graphics::C2DEmptyGraphics& GetGraphics() override { return graphics_; }

private:
    Graphics::C2DEmptyGraphics graphics_;
    CGraphicsConnection connection_{*this};
};

} // namespace Korvo::DataModel::GUIWidgets
