/*
 * Turns jumps of parameters into straight ramps. GlideTo notes the targets and how many samples
 * each way takes; Advance then moves the values on by one block and describes the movement in two
 * steps, the values at its start and their change per sample. Start has to come first: it creates
 * one entry for each description, and all values passed in later are read in that order.
 */
#include "Korvo/Audio/DSP/CParamsRamp.h"

#include <algorithm>
#include <cmath>

namespace Korvo::Audio::DSP {

using DataModel::Objects::EParamType;

void CParamsRamp::Start(const IParamsInfos& infos, double sampleRate) {
    length_ = static_cast<int>(std::ceil(0.01 * sampleRate));
    params_.clear();
    for (int i = 0; i < infos.GetCount(); ++i) {
        const DataModel::Objects::IConstParamInfo& info = *infos.GetAt(i);
        // All other types get a farthest of 0 and so reach their targets at once.
        const bool glides = info.GetType() == EParamType::Float || info.GetType() == EParamType::Boolean;
        // 3 dB of a gain.
        const float farthest = glides ? (info.GetMax() - info.GetMin()) / 40 : 0.0f;
        params_.push_back(
            {info.GetDefault(), info.GetDefault(), farthest, 0, info.GetType() == EParamType::Trigger});
    }
    variations_ = CDynamicParamsVariations(2, infos.GetCount());
    hasNews_ = false;
}

void CParamsRamp::JumpTo(const IConstParamsValues& values) {
    int index = 0;
    for (CParam& param : params_)
        param.value = param.target = values.GetValue(index++);
    hasNews_ = false;
}

// Takes over ramps in the middle of their way. The filters behind this ramp haven't heard these
// values yet, so the next Advance has to report them. length_ stays as it is.
void CParamsRamp::GoOnFrom(const CParamsRamp& other) {
    params_ = other.params_;
    hasNews_ = true;
}

void CParamsRamp::GlideTo(const IConstParamsValues& values) {
    int index = 0;
    for (CParam& param : params_) {
        const float target = values.GetValue(index++);
        // A ramp that is already on its way to this target goes on and doesn't start again.
        if (target == param.target) continue;
        param.target = target;
        const float distance = std::fabs(target - param.value);
        // With farthest 3 and a length of 480 samples, a step of 1.5 takes 240 samples, and one of
        // 3 or more takes all 480.
        param.left = distance < param.farthest
                         ? static_cast<int>(distance / param.farthest * static_cast<float>(length_))
                         : length_;
        if (param.farthest == 0.0f) param.value = target;
    }
    hasNews_ = true;
}

// The answer points into variations_, so it holds only until the next Advance writes there.
const IConstParamsValues* CParamsRamp::JumpToTriggers(const IConstParamsValues& values) {
    bool hasTriggered = false;
    int index = 0;
    for (CParam& param : params_) {
        const float value = values.GetValue(index);
        if (param.triggers && param.value != value) {
            param.value = param.target = value;
            hasTriggered = true;
        }
        variations_.GetStep(0).SetValue(index++, param.value);
    }
    return hasTriggered ? &variations_.GetStep(0) : nullptr;
}

// Compares targets, not current values, so it is true while the ramps are still under way.
bool CParamsRamp::IsGoingTo(const IConstParamsValues& values) const {
    int index = 0;
    for (const CParam& param : params_)
        if (param.target != values.GetValue(index++)) return false;
    return true;
}

int CParamsRamp::CountJumps(const IConstParamsValues& values) const {
    int count = 0, index = 0;
    for (const CParam& param : params_) {
        // Measured from the old target, wherever the value is at the moment.
        const float distance = std::fabs(values.GetValue(index++) - param.target);
        count += param.farthest > 0.0f && distance >= param.farthest;
    }
    return count;
}

const IParamsVariations* CParamsRamp::Advance(int samplesCount) {
    if (!hasNews_) return nullptr;
    hasNews_ = false;
    variations_.SetStepsCount(2);
    variations_.SetValuesCount(static_cast<int>(params_.size()));
    int index = 0;
    for (CParam& param : params_) {
        variations_.GetStep(0).SetValue(index, param.value);
        float change = 0.0f;
        if (param.value != param.target) {
            hasNews_ = true; // the next block hears where it has arrived
            // With 480 samples left, a block of 256 covers 256/480 of the way and leaves 224. The
            // next block of 256 is longer than that, so the rest is spread over all of it and ends
            // with the block.
            change = (param.target - param.value) / static_cast<float>(std::max(param.left, samplesCount));
            param.left -= samplesCount;
            // The last step sets the target itself. A rounded sum might miss it, and then value
            // and target would never compare equal.
            param.value =
                param.left > 0 ? param.value + change * static_cast<float>(samplesCount) : param.target;
        }
        variations_.GetStep(1).SetValue(index++, change);
    }
    variations_.TrimZeroSteps();
    return &variations_;
}

} // namespace Korvo::Audio::DSP
