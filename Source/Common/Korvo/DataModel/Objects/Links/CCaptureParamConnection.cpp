#include "Korvo/DataModel/Objects/Links/CCaptureParamConnection.h"

#include "Korvo/DataModel/CCascade.h"
#include "Korvo/DataModel/Objects/Links/ParamRange.h"
#include "Korvo/Math/ResponseCurves.h"

namespace Korvo::DataModel::Objects {

CCaptureParamConnection::CCaptureParamConnection() {
    Math::GetResponseCurveFunctions(ValueCurveLinear, responseFunction_, inverseResponseFunction_);
}

CCaptureParamConnection::~CCaptureParamConnection() { CCaptureParamConnection::Enable(false); }

void CCaptureParamConnection::OnFirstCaptureBegin() {
    // Only whoever began the other end's gesture may end it: an end that is held already, by its own user or
    // because this is the echo of its own begin, is left alone.
    if (!second_.param->IsCaptured()) first_.gestureToOther.Begin();
}
void CCaptureParamConnection::OnFirstCaptureEnd() { first_.gestureToOther.End(); }
void CCaptureParamConnection::OnSecondCaptureBegin() {
    if (!first_.param->IsCaptured()) second_.gestureToOther.Begin();
}
void CCaptureParamConnection::OnSecondCaptureEnd() { second_.gestureToOther.End(); }

void CCaptureParamConnection::OnFirstValueChanged() { Propagate(first_, second_, first_.lastValue); }
void CCaptureParamConnection::OnSecondValueChanged() { Propagate(second_, first_, second_.lastValue); }

void CCaptureParamConnection::SetEnd(SEnd& end, SEnd& other, ICaptureParam* param) {
    const bool wasEnabled = enabled_;
    Enable(false);
    if (enabled_) SwitchOff(); // a listener has enabled it again
    end.param = param;
    other.gestureToOther.SetTarget(param);
    Enable(wasEnabled);
}

void CCaptureParamConnection::SetFirst(ICaptureParam* param) { SetEnd(first_, second_, param); }
void CCaptureParamConnection::SetSecond(ICaptureParam* param) { SetEnd(second_, first_, param); }

void CCaptureParamConnection::Enable(bool enabled) {
    if (enabled == enabled_) return;
    if (enabled)
        SwitchOn();
    else
        SwitchOff();
    enabledEvents_.Notify();
}

void CCaptureParamConnection::SwitchOn() {
    enabled_ = true;
    if (!first_.param || !second_.param) return;
    followFirst_.Follow(first_.param);
    followSecond_.Follow(second_.param);
    if (first_.param->IsCaptured())
        OnFirstCaptureBegin();
    else if (second_.param->IsCaptured())
        OnSecondCaptureBegin();
    // Whoever heard of the gesture may have switched this off or taken an end away.
    if (!enabled_ || !first_.param || !second_.param) return;
    first_.lastValue = first_.param->GetValue();
    second_.lastValue = second_.param->GetValue();
    Propagate(first_, second_, first_.lastValue);
}

void CCaptureParamConnection::SwitchOff() {
    enabled_ = false;
    if (!first_.param || !second_.param) return;
    followFirst_.Leave();
    followSecond_.Leave();
    first_.gestureToOther.End();
    second_.gestureToOther.End();
}

void CCaptureParamConnection::SetPause(bool paused) {
    if (paused == paused_) return;
    paused_ = paused;
    if (paused_ || !enabled_) return;
    Enable(false);
    Enable(true);
}

void CCaptureParamConnection::Disconnect() {
    SetFirst(nullptr);
    SetSecond(nullptr);
}

void CCaptureParamConnection::Synchronize() {
    if (enabled_) Propagate(first_, second_, first_.lastValue);
}

void CCaptureParamConnection::SetNormalized(bool normalized) {
    if (normalized == normalized_) return;
    normalized_ = normalized;
    Synchronize();
}

void CCaptureParamConnection::SetDiffMode(bool diffMode) {
    if (diffMode == diffMode_) return;
    diffMode_ = diffMode;
    if (!diffMode_) Synchronize();
}

void CCaptureParamConnection::SetReverse(bool reverse) {
    if (reverse == reverse_) return;
    reverse_ = reverse;
    Synchronize();
    reverseEvents_.Notify();
}

void CCaptureParamConnection::SetResponseCurve(EParamValueCurve kind) {
    Math::GetResponseCurveFunctions(kind, responseFunction_, inverseResponseFunction_);
    Synchronize();
}

float CCaptureParamConnection::Transform(const SEnd& from, float value) const {
    const IConstParamInfo& firstInfo = first_.param->GetInfo();
    const IConstParamInfo& secondInfo = second_.param->GetInfo();
    if (&from == &first_)
        return TransformBetweenRanges(value, firstInfo, secondInfo, normalized_, reverse_,
                                      *responseFunction_);
    // The way back undoes the way there, step by step.
    if (normalized_) {
        const float position = Normalize(value, secondInfo);
        return Denormalize(inverseResponseFunction_->Evaluate(reverse_ ? 1 - position : position), firstInfo);
    }
    const float unreversed = reverse_ ? secondInfo.GetMin() + (secondInfo.GetMax() - value) : value;
    return inverseResponseFunction_->Evaluate(unreversed);
}

// A write raises the other end's event, which comes back here one level deeper. Only the constraint lets that
// echo through; it ends when a write no longer changes anything.
void CCaptureParamConnection::Propagate(SEnd& from, SEnd& to, float lastFromValue) {
    const CCascade step;
    if (paused_ || !step.IsWithinLimits()) return;
    struct SDepth {
        explicit SDepth(int& counter) : depth(counter) { ++depth; }
        ~SDepth() { --depth; }
        int& depth;
    } level(depth_);
    const bool isAllowed = depth_ == 1 || (constraint_ && !diffMode_);
    if (!isAllowed || !first_.param || !second_.param) return;

    const float value = from.param->GetValue();
    if (diffMode_) {
        SetIfNumber(*to.param,
                    to.param->GetValue() + Transform(from, value) - Transform(from, lastFromValue));
    } else {
        const float result = Transform(from, value);
        SetIfNumber(*to.param, result);
        const bool isTaken = !to.param || to.param->GetValue() == result;
        if (!isTaken && constraint_ && depth_ == 1) Propagate(to, from, 0);
    }
    if (!first_.param || !second_.param) return; // the change has taken an end away
    first_.lastValue = first_.param->GetValue();
    second_.lastValue = second_.param->GetValue();
}

} // namespace Korvo::DataModel::Objects
