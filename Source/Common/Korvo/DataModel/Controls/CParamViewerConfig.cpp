#include "Korvo/DataModel/Controls/CParamViewerConfig.h"

#include "Korvo/Core/TruncateToInt.h"
#include "Korvo/Math/FunctionsLibrary.h"
#include "Korvo/Math/ResponseCurves.h"
#include "Korvo/Math/TFunction.h"

#include <cmath>

namespace Korvo::DataModel::Controls {

using Core::TruncateToInt;
using Objects::EParamType;

namespace {

// A NaN, which wild values and formulas can give, lands at 0.
float ClampPosition(float position) { return position > 0 ? (position < 1 ? position : 1) : 0; }

} // namespace

CParamViewerConfig::CParamViewerConfig(const Objects::IConstParamInfo& info)
    : info_(&info),
      forward_(&Math::TFunction<Math::FunctionsLibrary::Identity>::Instance()),
      inverse_(forward_) {
    SetParamInfo(info);
}

void CParamViewerConfig::SetParamInfo(const Objects::IConstParamInfo& info) {
    info_ = &info;
    onInfoChanged_.Follow(info_->GetEventProvider());
    OnParamInfoChanged();
    infoChanged_.Notify();
}

void CParamViewerConfig::OnParamInfoChanged() {
    stepsCount_ = LimitStepsCount(wantedStepsCount_);
    min_ = info_->GetMin();
    max_ = info_->GetMax();
    invRange_ = max_ != min_ ? 1 / (max_ - min_) : 0;
    // No logarithm leads from a minimum to a maximum of the other sign.
    ratio_ = min_ != 0 ? max_ / min_ : 0;
    if (!(ratio_ > 0) || !std::isfinite(ratio_)) ratio_ = 1;
    invLogRatio_ = ratio_ != 1 ? 1 / std::log(ratio_) : 0;
    changed_.Notify();
}

void CParamViewerConfig::SetReverse(bool reverse) {
    if (reverse == reverse_) return;
    reverse_ = reverse;
    reverseChanged_.Notify();
    changed_.Notify();
}

void CParamViewerConfig::SetResponseFunctions(const Math::IFunction& forward,
                                              const Math::IFunction& inverse) {
    forward_ = &forward;
    inverse_ = &inverse;
    changed_.Notify();
}

void CParamViewerConfig::SetResponseCurve(Objects::EParamValueCurve kind) {
    Math::IFunction* forward = nullptr;
    Math::IFunction* inverse = nullptr;
    Math::GetResponseCurveFunctions(kind, forward, inverse);
    SetResponseFunctions(*forward, *inverse);
}

void CParamViewerConfig::SetLogarithmic(bool logarithmic) {
    if (logarithmic == logarithmic_) return;
    logarithmic_ = logarithmic;
    changed_.Notify();
}

void CParamViewerConfig::SetZoom(float zoom) {
    if (zoom == zoom_) return;
    zoom_ = zoom > 1 ? zoom : 1;
    UpdateZoom();
    zoomChanged_.Notify();
    changed_.Notify();
}

void CParamViewerConfig::SetOffset(float offset) {
    if (offset == offset_) return;
    offset_ = offset;
    UpdateZoom();
    offsetChanged_.Notify();
    changed_.Notify();
}

void CParamViewerConfig::UpdateZoom() {
    zoomShift_ = (zoom_ - 1) * offset_;
    invZoom_ = 1 / zoom_;
}

void CParamViewerConfig::SetZoomPositions(bool zoomPositions) {
    if (zoomPositions == zoomPositions_) return;
    zoomPositions_ = zoomPositions;
    changed_.Notify();
}

void CParamViewerConfig::SetStepsCount(int count) {
    const int previous = stepsCount_;
    DoSetStepsCount(count);
    if (stepsCount_ != previous) changed_.Notify();
}

void CParamViewerConfig::DoSetStepsCount(int count) {
    stepsCount_ = LimitStepsCount(count);
    wantedStepsCount_ = stepsCount_ == GetNaturalStepsCount() ? -1 : stepsCount_;
}

int CParamViewerConfig::LimitStepsCount(int count) const {
    const int natural = GetNaturalStepsCount();
    if (info_->GetType() != EParamType::Float && (count < 0 || count > natural)) count = natural;
    if (count == 0) return 1;
    return count < 0 ? -1 : count;
}

int CParamViewerConfig::GetNaturalStepsCount() const {
    switch (info_->GetType()) {
    case EParamType::Boolean:
    case EParamType::Trigger:
        return 2;
    case EParamType::Integer:
        return TruncateToInt(static_cast<double>(info_->GetMax()) - info_->GetMin() + 1);
    default:
        return -1;
    }
}

int CParamViewerConfig::GetStepsCount() const {
    if (zoomPositions_ || stepsCount_ < 0) return stepsCount_;
    return TruncateToInt((stepsCount_ - 1) * static_cast<double>(zoom_) + 1);
}

float CParamViewerConfig::GetCoarseStepsCount() const {
    return stepsCount_ < 0 ? -1 : static_cast<float>(GetStepsCount() - 1) * invZoom_ + 1;
}

float CParamViewerConfig::GetDefaultPosition(bool clamp) const {
    // Grids and scales begin there. A value without a default has 0, which lies on no logarithmic axis.
    const float value = info_->GetDefault();
    return ValueToPosition(!logarithmic_ || value / min_ > 0 ? value : min_, clamp);
}

float CParamViewerConfig::GetStartPosition(bool clamp) const {
    return ValueToPosition(reverse_ ? max_ : min_, clamp);
}

float CParamViewerConfig::GetEndPosition(bool clamp) const {
    return ValueToPosition(reverse_ ? min_ : max_, clamp);
}

float CParamViewerConfig::ValueToPosition(float value, bool clamp) const {
    float position = inverse_->Evaluate(Normalize(value));
    if (reverse_) position = 1 - position;
    if (stepsCount_ >= 0) {
        const int last = GetStepsCount() - 1;
        position = static_cast<float>(TruncateToInt(static_cast<double>(last) * position + 0.5));
        if (last > 0) position /= static_cast<float>(last);
    }
    position = zoom_ * position - zoomShift_;
    return clamp ? ClampPosition(position) : position;
}

float CParamViewerConfig::PositionToValue(float position) const {
    position = (position + zoomShift_) * invZoom_;
    const int last = GetStepsCount() - 1;
    if (last > 0)
        position = static_cast<float>(TruncateToInt(static_cast<double>(last) * position + 0.5)) / last;
    else if (last == 0)
        position = 0;
    return FitToType(Denormalize(forward_->Evaluate(reverse_ ? 1 - position : position)));
}

float CParamViewerConfig::Normalize(float value) const {
    if (!logarithmic_) return (value - min_) * invRange_;
    return invLogRatio_ != 0 ? std::log(value / min_) * invLogRatio_ : 0;
}

float CParamViewerConfig::Denormalize(float normalized) const {
    return logarithmic_ ? min_ * std::pow(ratio_, normalized) : min_ + (max_ - min_) * normalized;
}

float CParamViewerConfig::FitToType(float value) const {
    switch (info_->GetType()) {
    case EParamType::Float:
        return value;
    case EParamType::Boolean:
    case EParamType::Trigger:
        return value > (max_ - min_) * 0.5f ? max_ : min_; // half the width, wherever the range begins
    default:
        return static_cast<float>(TruncateToInt(value > 0 ? value + 0.5 : value - 0.5));
    }
}

} // namespace Korvo::DataModel::Controls
