#include "Korvo/DataModel/Controls/CBaseParamViewer.h"

#include "Korvo/DataModel/Objects/Infos/DefaultInfos.h"

namespace Korvo::DataModel::Controls {

namespace {

const Objects::IConstParamInfo& GetInfoOf(Objects::IConstCaptureParam* param) {
    return param ? param->GetInfo() : Objects::GetDefaultParamInfo();
}

} // namespace

CBaseParamViewer::CBaseParamViewer(Objects::IConstCaptureParam* param)
    : CParamViewerConfig(GetInfoOf(param)) {
    GetChangedEventProvider().AddListener(onConfigChanged_);
    ConnectParam(param);
}

CBaseParamViewer::~CBaseParamViewer() {
    LeaveParam();
    GetChangedEventProvider().RemoveListener(&onConfigChanged_);
}

void CBaseParamViewer::LeaveParam() {
    if (!param_) return;
    param_->GetValueChangedEventProvider().RemoveListener(&onValueChanged_);
    param_->GetBeginCaptureEventProvider().RemoveListener(&onBeginCapture_);
    param_->GetEndCaptureEventProvider().RemoveListener(&onEndCapture_);
}

void CBaseParamViewer::ConnectParam(Objects::IConstCaptureParam* param) {
    const bool isOther = param != param_;
    LeaveParam();
    param_ = param;
    if (param_) {
        param_->GetValueChangedEventProvider().AddListener(onValueChanged_);
        param_->GetBeginCaptureEventProvider().AddListener(onBeginCapture_);
        param_->GetEndCaptureEventProvider().AddListener(onEndCapture_);
    }
    SetParamInfo(GetInfoOf(param_));
    UpdatePosition();
    if (!isOther) return;
    // The end of the previous parameter's gesture would never be heard.
    if (param_ && param_->IsCaptured())
        paramCapture_.BeginCapture();
    else
        paramCapture_.EndCapture();
}

void CBaseParamViewer::UpdatePosition() {
    const float position = param_ ? ValueToPosition(param_->GetValue(), true) : 0;
    if (position == position_) return;
    position_ = position;
    positionChanged_.Notify();
}

} // namespace Korvo::DataModel::Controls
