// What a skinned widget is doing, as one number: it selects the widget's image or colour. Listeners hear of
// real changes only.
#pragma once

#include "Korvo/Core/IConnect.h"
#include "Korvo/Core/TReaction.h"
#include "Korvo/Core/TValue.h"
#include "Korvo/GUI/ILightWidget.h"

namespace Korvo::DataModel::GUIWidgets {

namespace PushableWidget {
enum EStateValue : int { Disabled = 0, Normal = 1, Focused = 2, MouseOver = 3, Pushed = 4, StatesCount = 5 };
}

namespace InactiveWidget {
enum EStateValue : int { Disabled = 0, Enabled = 1, StatesCount = 2 };
}

// Of widgets that can be pressed.
class CPushableWidgetState : public Core::TValue<PushableWidget::EStateValue>, public virtual Core::IUpdate {
public:
    explicit CPushableWidgetState(GUI::ILightWidget& widget); // which owns it

    void Update() override;
    void SetPushed(bool pushed);
    bool IsPushed() const { return isPushed_; } // also while the widget is disabled

private:
    GUI::ILightWidget& widget_;
    bool isPushed_ = false;
    Core::TReaction<CPushableWidgetState> update_{widget_.GetWidgetState().GetValueChangedEventProvider(),
                                                  this, &CPushableWidgetState::Update};
};

// Of widgets that only show something.
class CInactiveWidgetState : public Core::TValue<InactiveWidget::EStateValue>, public virtual Core::IUpdate {
public:
    explicit CInactiveWidgetState(GUI::ILightWidget& widget);

    void Update() override;

private:
    GUI::ILightWidget& widget_;
    Core::TReaction<CInactiveWidgetState> update_{widget_.GetWidgetState().GetValueChangedEventProvider(),
                                                  this, &CInactiveWidgetState::Update};
};

} // namespace Korvo::DataModel::GUIWidgets
