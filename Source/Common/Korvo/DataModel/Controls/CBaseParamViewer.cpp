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
    ConnectParam(param);
}

void CBaseParamViewer::ConnectParam(Objects::IConstCaptureParam* param) {
    const bool isOther = param != param_;
    param_ = param;
    followParam_.Follow(param_);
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
