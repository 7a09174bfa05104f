// What knobs, sliders and texts have in common: a parameter that the mouse drags, the wheel and the keys
// step, and a dialog takes as a number. A kind of widget adds what it shows, and may have a TMouseControl of
// its own, which takes the further arguments.
#pragma once

#include "Korvo/DataModel/Controls/CParamControl.h"
#include "Korvo/DataModel/GUIWidgets/Input/CParamKnobKeyboardControl.h"
#include "Korvo/DataModel/GUIWidgets/Input/CParamKnobMouseControl.h"

namespace Korvo::DataModel::GUIWidgets {

template <class TMouseControl = CParamKnobMouseControl>
class TDraggedParamWidget : public GUI::CLightWidget {
public:
    Controls::CParamControl& GetControl() { return control_; }
    CPushableWidgetState& GetState() { return state_; }
    GUI::IMouseTarget& GetMouseControl() override { return mouse_; }
    GUI::IKeyboardTarget& GetKeyboardControl() override { return keyboard_; }

    // Of a drag over the whole range; also the presses of a key that a continuous parameter takes.
    void SetPixelRange(int pixels) {
        mouse_.SetPixelRange(pixels);
        keyboard_.SetSteps(pixels);
    }
    void SetHorizontal(bool horizontal) { mouse_.SetHorizontal(horizontal); }

protected:
    template <class... TArguments>
    explicit TDraggedParamWidget(Objects::ICaptureParam* param, TArguments&... arguments)
        : control_(param), mouse_(*this, gesture_, state_, arguments...) {
        SetAutoFocus(true);
    }

private:
    Controls::CParamControl control_;
    CPushableWidgetState state_{*this};
    CParamGesture gesture_{control_};
    TMouseControl mouse_;
    CParamKnobKeyboardControl keyboard_{*this, gesture_};
};

} // namespace Korvo::DataModel::GUIWidgets
