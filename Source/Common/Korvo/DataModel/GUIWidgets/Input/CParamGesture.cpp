#include "Korvo/DataModel/GUIWidgets/Input/CParamGesture.h"

#include <algorithm>

namespace Korvo::DataModel::GUIWidgets {

bool CParamGesture::Begin(EHold hold) {
    const Core::CLifeMark::CWatch watch(life_);
    if (holds_ == 0) isOwn_ = !control_.IsCaptured();
    const bool isFirst = holds_ == 0 && isOwn_;
    holds_ |= hold;
    if (isFirst) control_.BeginCapture();
    return watch.IsAlive();
}

bool CParamGesture::End(EHold hold) {
    if (!IsHeld(hold)) return true;
    const Core::CLifeMark::CWatch watch(life_);
    holds_ &= ~hold;
    if (holds_ == 0 && isOwn_) control_.EndCapture();
    return watch.IsAlive();
}

bool CParamGesture::SetPosition(float position) {
    const Core::CLifeMark::CWatch watch(life_);
    if (!Begin(ByStep)) return false;
    const float chosen = control_.PositionToValue(std::clamp(position, 0.0f, 1.0f));
    if (chosen != control_.PositionToValue(control_.GetValue())) control_.SetPosition(position);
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

bool CParamGesture::TypeValue(const GUI::ILightWidget& widget, const Core::C2DPoint& position) {
    const Core::CLifeMark::CWatch watch(life_);
    dialog_ = nullptr;
    if (!watch.IsAlive() || control_.IsCaptured() || control_.GetCapture().IsCaptured())
        return watch.IsAlive();
    dialog_ = std::make_unique<CGUISysParamFineEditDialog>(control_);
    dialog_->OpenOver(widget, position);
    return watch.IsAlive();
}

} // namespace Korvo::DataModel::GUIWidgets
