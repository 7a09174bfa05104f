#include "Korvo/DataModel/GUIWidgets/Input/CParamGesture.h"

namespace Korvo::DataModel::GUIWidgets {

bool CParamGesture::Begin(EHold hold) {
    const Core::CLifeMark::CWatch watch(life_);
    const bool isFirst = holds_ == 0;
    holds_ |= hold;
    if (isFirst) control_.BeginCapture();
    return watch.IsAlive();
}

bool CParamGesture::End(EHold hold) {
    if (!IsHeld(hold)) return true;
    const Core::CLifeMark::CWatch watch(life_);
    holds_ &= ~hold;
    if (holds_ == 0) control_.EndCapture();
    return watch.IsAlive();
}

bool CParamGesture::SetPosition(float position) {
    const Core::CLifeMark::CWatch watch(life_);
    if (!Begin(ByStep)) return false;
    control_.SetPosition(position);
    return watch.IsAlive() && End(ByStep);
}

bool CParamGesture::StepBy(float steps, int stepsOfRange) {
    const float positions = control_.GetCoarseStepsCount();
    float step = 0;
    if (positions > 1)
        step = 1 / (positions - 1);
    else if (positions <= 0 && stepsOfRange != 0)
        step = 1 / (static_cast<float>(stepsOfRange) *
                    static_cast<float>(control_.IsFineMode() ? control_.GetFineRatio() : 1));
    return SetPosition(control_.GetValue() + step * steps);
}

bool CParamGesture::ResetToDefault() {
    const Core::CLifeMark::CWatch watch(life_);
    if (!Begin(ByStep)) return false;
    control_.ResetToDefault();
    return watch.IsAlive() && End(ByStep);
}

bool CParamGesture::ResetUntouched() {
    const Core::CLifeMark::CWatch watch(life_);
    control_.ResetToDefault();
    return watch.IsAlive();
}

} // namespace Korvo::DataModel::GUIWidgets
