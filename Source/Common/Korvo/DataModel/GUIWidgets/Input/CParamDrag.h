// One parameter under the dragging mouse, along one line of pixels.
#pragma once

#include "Korvo/DataModel/GUIWidgets/Input/CParamGesture.h"

namespace Korvo::DataModel::GUIWidgets {

class CParamDrag {
public:
    void Start(const CParamGesture& gesture, int pixel, bool fine) {
        const Controls::IParamControl& control = gesture.GetControl();
        stepMark_ = gesture.GetStepMark();
        param_ = control.GetParam();
        startValue_ = param_ ? param_->GetValue() : 0;
        startPosition_ = control.GetValue();
        anchor_ = last_ = pixel;
        isFine_ = fine;
    }

    // Moves the parameter to where the mouse is; not while the mouse rests, whoever else moves the parameter.
    // Back where it began, the value is the same as before, which may lie between the positions. A change of
    // the sensitivity begins anew from where the mouse was, and so do another parameter and a step or a reset
    // by the same hand: nothing jumps. False when the widget is gone.
    bool MoveTo(CParamGesture& gesture, int pixel, int pixelRange, bool fine) {
        const Controls::IParamControl& control = gesture.GetControl();
        if (fine != isFine_ || control.GetParam() != param_ || gesture.GetStepMark() != stepMark_)
            Start(gesture, last_, fine);
        if (pixel == last_ || pixelRange == 0) return true;
        last_ = pixel;
        if (pixel == anchor_) return gesture.PutBack(startValue_);
        const float range =
            static_cast<float>(pixelRange) * static_cast<float>(fine ? control.GetFineRatio() : 1);
        return gesture.MoveTo(startPosition_ + static_cast<float>(pixel - anchor_) / range);
    }

private:
    const Objects::ICaptureParam* param_ = nullptr; // only to be compared
    float startValue_ = 0;
    float startPosition_ = 0;
    int stepMark_ = 0;
    int anchor_ = 0;
    int last_ = 0;
    bool isFine_ = false;
};

} // namespace Korvo::DataModel::GUIWidgets
