/*
 * Reduces the source values to one number with the mux function and writes it to the targets. In
 * normalised mode the sources are brought to a 0 to 1 scale first and the result is spread over
 * each target's own range.
 */
#include "Korvo/DataModel/Objects/Links/CMultipleCaptureParamLink.h"

#include "Korvo/DataModel/Objects/Links/ParamRange.h"

#include <algorithm>

namespace Korvo::DataModel::Objects {

void CMultipleCaptureParamLink::SetMuxFunction(TMuxFunction function) {
    muxFunction_ = function;
    UpdateAfterSetting();
}

void CMultipleCaptureParamLink::SetNormalized(bool normalized) {
    if (normalized == normalized_) return;
    normalized_ = normalized;
    UpdateAfterSetting();
}

void CMultipleCaptureParamLink::SetReverse(bool reverse) {
    if (reverse == reverse_) return;
    reverse_ = reverse;
    UpdateAfterSetting();
    reverseEvents_.Notify();
}

// Both bounds are inclusive, and one that isn't set lets any value pass.
bool CMultipleCaptureParamLink::PassesTrigger(const IConstCaptureParam& param) const {
    const float value = normalized_ ? Normalize(param.GetValue(), param.GetInfo()) : param.GetValue();
    return !(triggerMin_ && value < *triggerMin_) && !(triggerMax_ && value > *triggerMax_);
}

float CMultipleCaptureParamLink::ComputeMux() const {
    std::vector<float> values;
    values.reserve(GetSourcesCount());
    ForEachSource([&](const IConstCaptureParam& source) {
        values.push_back(normalized_ ? Normalize(source.GetValue(), source.GetInfo()) : source.GetValue());
    });
    CMuxValues walk(std::move(values));
    float result = muxFunction_(walk);
    // Negated functions go below 0 and end up at 0 here. Sources at 0.2 and 0.7 with MuxMax give
    // 0.7, reversed 0.3, which is 3 on a target from 0 to 10.
    if (normalized_) result = std::max(std::min(result, 1.0f), 0.0f);
    return reverse_ ? 1 - result : result;
}

void CMultipleCaptureParamLink::Update(IConstCaptureParam* changed) {
    // The window tests only the source that changed; ComputeMux still counts sources outside it.
    if (changed && !PassesTrigger(*changed)) return;
    if (GetSourcesCount() == 0 || !muxFunction_) return;
    const float result = ComputeMux();
    const bool hasWindow = triggerMin_ || triggerMax_;
    ForEachTargetBut(changed, [&](ICaptureParam& target) {
        // Without a changed source, targets already inside the window keep their value.
        if (!changed && hasWindow && PassesTrigger(target)) return;
        SetIfNumber(target, normalized_ ? Denormalize(result, target.GetInfo()) : result);
    });
}

} // namespace Korvo::DataModel::Objects
