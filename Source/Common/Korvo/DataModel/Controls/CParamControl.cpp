#include "Korvo/DataModel/Controls/CParamControl.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace Korvo::DataModel::Controls {

CParamControl::CParamControl(Objects::ICaptureParam* param)
    : CBaseParamViewer(param), param_(param), paramGesture_(param) {}

CParamControl::~CParamControl() {
    LeaveParam(); // the widget isn't told of the end of a gesture that is cut off here, but the parameter is
}

void CParamControl::Connect(Objects::ICaptureParam* param) {
    // Steps are set up anew for the new parameter.
    const bool wasFine = fineMode_;
    SetFineMode(false);
    // Value dialogs ask for the parameter when they hear that it was replaced.
    param_ = param;
    ConnectParam(param_);
    SetFineMode(wasFine);
    paramGesture_.SetTarget(param_);
}

void CParamControl::SetPosition(float position) {
    if (!IsEnabled() || std::isnan(position)) return;
    Write(PositionToValue(std::clamp(position, 0.0f, 1.0f)));
}

void CParamControl::ResetToDefault() {
    if (IsEnabled()) Write(GetParamInfo()->GetDefault());
}

void CParamControl::Write(float value) {
    // Response functions made from formulas can give anything.
    if (!param_ || std::isnan(value)) return;
    param_->SetValue(std::min(std::max(value, GetParamInfo()->GetMin()), GetParamInfo()->GetMax()));
}

void CParamControl::BeginCapture() {
    capture_.BeginCapture();
    if (IsCaptured()) paramGesture_.Begin(); // unless a listener ended it already
}

void CParamControl::EndCapture() {
    capture_.EndCapture();
    paramGesture_.End();
}

void CParamControl::SetFineMode(bool fine) {
    if (fine == fineMode_) return;
    fineMode_ = fine;
    const int count = GetStoredStepsCount();
    if (count < 0) return;
    if (!fine) {
        DoSetStepsCount((count - 1) / fineRatio_ + 1);
        return;
    }
    const long long fineCount = static_cast<long long>(fineRatio_) * (count - 1) + 1;
    if (fineCount <= std::numeric_limits<int>::max()) SetStepsCount(static_cast<int>(fineCount));
    if (GetStoredStepsCount() == fineCount) return;
    // The parameter has no positions in between.
    SetStepsCount(count);
    fineMode_ = false;
}

void CParamControl::SetFineRatio(int ratio) {
    ratio = std::max(ratio, 1);
    if (ratio == fineRatio_) return;
    const bool wasFine = fineMode_;
    SetFineMode(false);
    fineRatio_ = ratio;
    SetFineMode(wasFine);
}

} // namespace Korvo::DataModel::Controls
