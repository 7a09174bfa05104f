// Turns keys into positions of a parameter, for knobs, sliders and texts: the arrows and page keys move it,
// "+" and "-" raise and lower it, "D" goes back to the default and "E" opens a field to type into.
#pragma once

#include "Korvo/DataModel/GUIWidgets/Input/CParamGesture.h"
#include "Korvo/GUI/LightWidgets/CLightWidget.h"

namespace Korvo::DataModel::GUIWidgets {

class CParamKnobKeyboardControl : public GUI::CKeyboardTarget {
public:
    // Both belong to the widget, as this object does. Events go on to the widget's own keyboard target.
    CParamKnobKeyboardControl(GUI::CLightWidget& widget, CParamGesture& gesture)
        : CKeyboardTarget(&widget.GetKeyboardTarget()), widget_(widget), gesture_(gesture) {}

    void SetSteps(int steps) { stepsOfRange_ = steps; } // for the range of a continuous parameter

    void OnKeyDown(const GUI::IKeyEvent& event) override;
    void OnKeyUp(const GUI::IKeyEvent& event) override;
    bool WantsKey(const GUI::IKeyEvent& event) override;
    void OnFocusLost(const GUI::IEvent& event) override;

private:
    // All of them return false when the widget is gone.
    bool HandleCharacter(const GUI::IKeyEvent& event);
    bool HandleKey(const GUI::IKeyEvent& event);

    GUI::CLightWidget& widget_;
    CParamGesture& gesture_;
    int stepsOfRange_ = 60;
    int heldKey_ = 0; // the last one that moved the parameter
};

} // namespace Korvo::DataModel::GUIWidgets
