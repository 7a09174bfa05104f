// Holds a parameter at its upper position for as long as the widget or a key is held.
#pragma once

#include "Korvo/DataModel/GUIWidgets/Input/CParamGesture.h"
#include "Korvo/DataModel/GUIWidgets/Input/CPressControl.h"

namespace Korvo::DataModel::GUIWidgets {

class CToggleSwitchUserControl : public CPressControl {
public:
    // All of them belong to the widget, as this object does.
    CToggleSwitchUserControl(GUI::CLightWidget& widget, CParamGesture& gesture, CPushableWidgetState& state)
        : CPressControl(widget, state), gesture_(gesture) {
        gesture_.GetControl().SetStepsCount(2);
    }
    // Nobody could let go of it any more.
    ~CToggleSwitchUserControl() override {
        if (gesture_.IsHeld(CParamGesture::ByPress)) CToggleSwitchUserControl::End(false);
    }

protected:
    void Begin() override {
        if (gesture_.Begin(CParamGesture::ByPress)) gesture_.SetPosition(1);
    }
    void End(bool) override {
        if (gesture_.SetPosition(0)) gesture_.End(CParamGesture::ByPress);
    }

private:
    CParamGesture& gesture_;
};

} // namespace Korvo::DataModel::GUIWidgets
