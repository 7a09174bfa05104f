/*
 * Collects values of a parameter in a history that reads as a curve over time. The parameter
 * describes the y axis, and its default becomes the history's default value.
 */
#include "Korvo/DataModel/Objects/CCurveFromParamOverTime.h"

namespace Korvo::DataModel::Objects {

CCurveFromParamOverTime::CCurveFromParamOverTime(IConstCaptureParam* param,
                                                 System::ITimerProvider* timerProvider)
    : THistoryOverTime(timerProvider) {
    SetParam(param);
    SetRefreshTime(50);
    SetDurationMs(10000);
}

void CCurveFromParamOverTime::SetParam(IConstCaptureParam* param) {
    // Resets the default value to 0, which stays if param is null.
    Disconnect();
    if (!param) return;
    param_ = param;
    history_.SetDefaultValue(param->GetInfo().GetDefault());
    info_.GetYInfo()->CopyFrom(param->GetInfo());
}

void CCurveFromParamOverTime::Disconnect() {
    param_ = nullptr;
    history_.SetDefaultValue(0);
}

bool CCurveFromParamOverTime::AddSample(float time) {
    // Without a parameter nothing is added, and false reports that.
    if (!param_) return false;
    history_.AddValue(time, param_->GetValue());
    return true;
}

} // namespace Korvo::DataModel::Objects
