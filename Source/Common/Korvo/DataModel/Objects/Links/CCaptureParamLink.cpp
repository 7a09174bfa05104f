/*
 * Writes a source parameter's value to a target after a transform. The setters run Update at once
 * unless the link only follows source changes. Update works with the value it saw before, which
 * SyncSourceValue sets anew when the base class switches the link on.
 */
#include "Korvo/DataModel/Objects/Links/CCaptureParamLink.h"

#include "Korvo/DataModel/Objects/Links/ParamRange.h"
#include "Korvo/Math/ResponseCurves.h"
#include "Korvo/Math/TFunction.h"

namespace Korvo::DataModel::Objects {

// The identity function is a shared instance, so it is held without ownership.
CCaptureParamLink::CCaptureParamLink(IConstCaptureParam* source)
    : TCaptureObjectLink(source),
      responseFunction_(&Math::TFunction<Math::FunctionsLibrary::Identity>::Instance(), false) {}

CCaptureParamLink::~CCaptureParamLink() = default;

void CCaptureParamLink::UpdateAfterSetting() {
    const CCascade step; // the target may be the very setting
    if (!triggerOnModify_ && step.IsWithinLimits()) Update();
}

void CCaptureParamLink::SetNormalized(bool normalized) {
    if (normalized == normalized_) return;
    normalized_ = normalized;
    UpdateAfterSetting();
}

void CCaptureParamLink::SetDiffMode(bool diffMode) {
    if (diffMode == diffMode_) return;
    diffMode_ = diffMode;
    // Leaving difference mode writes the absolute value again; entering it has nothing to write
    // yet.
    if (!diffMode_) UpdateAfterSetting();
}

void CCaptureParamLink::SetReverse(bool reverse) {
    if (reverse == reverse_) return;
    reverse_ = reverse;
    UpdateAfterSetting();
    reverseEvents_.Notify();
}

void CCaptureParamLink::SetResponseCurve(EParamValueCurve kind) {
    Math::IFunction* forward = nullptr;
    Math::IFunction* inverse = nullptr;
    Math::GetResponseCurveFunctions(kind, forward, inverse);
    responseFunction_.Reset(forward, false);
    UpdateAfterSetting();
}

void CCaptureParamLink::SetResponseCurveFunction(Math::IFunction* function) {
    responseFunction_.Reset(function, true);
    UpdateAfterSetting();
}

void CCaptureParamLink::SyncSourceValue() {
    if (source_) lastSourceValue_ = source_->GetValue();
}

// Needs both ends; Update checks them first.
float CCaptureParamLink::Transform(float value) const {
    return TransformBetweenRanges(value, source_->GetInfo(), target_->GetInfo(), normalized_, reverse_,
                                  *responseFunction_.Get());
}

void CCaptureParamLink::Update() {
    if (!source_) return;
    const float value = source_->GetValue();
    const float last = lastSourceValue_;
    // Stored before the early returns, so that a change that writes nothing isn't added to a later
    // difference.
    lastSourceValue_ = value;
    if (triggerOnModify_ && value == last) return;
    if (!target_) return;
    // In raw mode with the identity function, a source going from 2 to 5 moves a target from 10 to
    // 13, or to 7 when reversed.
    const float result =
        diffMode_ ? target_->GetValue() + Transform(value) - Transform(last) : Transform(value);
    SetIfNumber(*target_, result);
}

} // namespace Korvo::DataModel::Objects
