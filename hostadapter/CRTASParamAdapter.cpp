/*
 * Holds one parameter value and carries changes between the plug-in and the host. The three ways
 * to write it, SetValue, SetFromHost and SetOutputValue, all pass through Store, and only a value
 * that differs from the last goes on to the host or to listeners. That keeps an answer from the
 * host from going round in circles.
 */
#include "hostadapter/CRTASParamAdapter.h"

#include "hostadapter/HostValue.h"

#include <algorithm>
#include <cmath>

namespace KorvoExt::RTASPlugin {

CRTASParamAdapter::CRTASParamAdapter(CEffectProcess& effect, int controlIndex,
                                     const Korvo::DataModel::Objects::IConstParamInfo& info, float value)
    : effect_(effect), controlIndex_(controlIndex), info_(info), value_(value) {}

// Answers whether the value is a new one. What is no number never gets in.
bool CRTASParamAdapter::Store(float value) {
    if (std::isnan(value) || value_.exchange(value) == value) return false;
    if (info_.GetType() == Korvo::DataModel::Objects::EParamType::Trigger) hasTriggered_ = true;
    return true;
}

float CRTASParamAdapter::TakeValue(float value, float previous) {
    // The plain load comes first so that a block without a click costs no atomic write.
    const bool hasTriggered = hasTriggered_.load(std::memory_order_relaxed) && hasTriggered_.exchange(false);
    // An unchanged value with the flag set means that the click came and went between two blocks.
    // With a range of 0 to 1 and a value of 0, the block gets 0 + 1 - 0 = 1.
    return hasTriggered && value == previous ? info_.GetMin() + info_.GetMax() - value : value;
}

void CRTASParamAdapter::SetValue(float value) {
    // A description may have its minimum above its maximum, and std::clamp needs them in order.
    const auto [lowest, highest] = std::minmax({info_.GetMin(), info_.GetMax()});
    value = RoundToStep(std::clamp(value, lowest, highest), info_);
    if (!Store(value)) return;
    effect_.SetControlValue(controlIndex_, ToHostValue(value, info_));
    changed_.Notify();
}

void CRTASParamAdapter::SetFromHost(int32_t value) {
    // Compared in the host's steps, since the way to an integer and back can change the float
    // slightly. Otherwise the host's echo of SetValue could replace the exact value and notify
    // again.
    if (ToHostValue(GetValue(), info_) == value) return;
    if (Store(FromHostValue(value, info_))) changed_.Notify();
}

void CRTASParamAdapter::SetOutputValue(float value) {
    if (!Store(value)) return;
    effect_.OnControlValueChanged(controlIndex_, ToHostValue(value, info_));
    changed_.Notify();
}

void CRTASParamAdapter::BeginCapture() {
    // Captures aren't counted: a second begin does nothing, and the first end releases the
    // control.
    if (isCaptured_.exchange(true)) return;
    effect_.TouchControl(controlIndex_);
    begin_.Notify();
}

void CRTASParamAdapter::EndCapture() {
    if (!isCaptured_.exchange(false)) return;
    effect_.ReleaseControl(controlIndex_);
    end_.Notify();
}

} // namespace KorvoExt::RTASPlugin
