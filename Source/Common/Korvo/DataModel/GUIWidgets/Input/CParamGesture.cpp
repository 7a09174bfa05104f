/*
 * Keeps the holds on the parameter as bits and turns the first and the last into one BeginCapture
 * and one EndCapture. Writes run inside Write, which adds the ByStep hold: alone that is a whole
 * gesture, during a press or a key it is part of the one under way. Listeners may delete this
 * object meanwhile, so a watch is taken beforehand and asked before members are used again.
 */
#include "Korvo/DataModel/GUIWidgets/Input/CParamGesture.h"

#include "Korvo/GUI/IEvent.h"

#include <algorithm>

namespace Korvo::DataModel::GUIWidgets {

bool CParamGesture::Begin(EHold hold) {
    const Core::CLifeMark::CWatch watch(life_);
    // If the parameter is captured already, holds are still noted, but the capture is neither
    // begun nor ended here.
    if (holds_ == 0) isOwn_ = !control_.IsCaptured();
    const bool isFirst = holds_ == 0 && isOwn_;
    // Set before BeginCapture, so that a call coming back from a listener finds the parameter held
    // and doesn't begin again.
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

// On a rising parameter, a hand going from a shown 0.5 up to 0.6, which stands for 60, moves
// nothing if the value is already 62, as that would lower it.
bool CParamGesture::IsMove(float position) const {
    const float distance = position - control_.GetValue();
    if (distance == 0 || !control_.GetParam()) return false;
    const float chosen = control_.PositionToValue(std::clamp(position, 0.0f, 1.0f));
    const bool isRising = control_.PositionToValue(0) < control_.PositionToValue(1);
    const float value = control_.GetParam()->GetValue();
    return (distance > 0) == isRising ? !(chosen < value) : !(chosen > value);
}

template <class TWrite>
bool CParamGesture::Write(const TWrite& write) {
    const Core::CLifeMark::CWatch watch(life_);
    if (!Begin(ByStep)) return false;
    write();
    return watch.IsAlive() && End(ByStep);
}

bool CParamGesture::SetPosition(float position) {
    return Write([&] { control_.SetPosition(position); });
}

bool CParamGesture::MoveTo(float position) {
    return Write([&] {
        if (IsMove(position)) control_.SetPosition(position);
    });
}

// Writes the value itself, not a position, so one that lies between positions comes back exactly.
bool CParamGesture::PutBack(float value) {
    return Write([&] {
        if (control_.IsEnabled() && control_.GetParam()) control_.GetParam()->SetValue(value);
    });
}

bool CParamGesture::StepBy(float steps, int stepsOfRange) {
    ++stepMark_;
    // With 5 positions a step is 1 / 4. A continuous parameter with 60 steps moves by 1 / 60, or 1
    // / 600 at a fine ratio of 10. Otherwise the step stays 0 and MoveTo leaves the value alone.
    const float positions = control_.GetCoarseStepsCount();
    float step = 0;
    if (positions > 1)
        step = 1 / (positions - 1);
    else if (positions <= 0 && stepsOfRange != 0)
        step = 1 / (static_cast<float>(stepsOfRange) *
                    static_cast<float>(control_.IsFineMode() ? control_.GetFineRatio() : 1));
    return MoveTo(control_.GetValue() + step * steps);
}

bool CParamGesture::TurnWheel(const GUI::IMouseWheelEvent& event, int stepsOfRange) {
    event.GetNativeEvent().SetResult(0); // taken
    control_.SetFineMode(event.IsKeyDown(GUI::ModifierShift));
    if (!StepBy(static_cast<float>(event.GetWheelSteps()), stepsOfRange)) return false;
    control_.SetFineMode(false);
    return true;
}

bool CParamGesture::ResetToDefault() {
    ++stepMark_;
    return Write([&] { control_.ResetToDefault(); });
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
