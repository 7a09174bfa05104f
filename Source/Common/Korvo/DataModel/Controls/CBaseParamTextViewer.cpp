#include "Korvo/DataModel/Controls/CBaseParamTextViewer.h"

#include "Korvo/DataModel/Objects/Infos/DefaultInfos.h"

namespace Korvo::DataModel::Controls {

CBaseParamTextViewer::CBaseParamTextViewer(Objects::IConstCaptureParam* param) {
    CBaseParamTextViewer::ConnectParam(param);
    if (formatter_.GetInfo().GetType() != Objects::EParamType::Float) formatter_.SetNumberFormat("%.0f");
    formatter_.GetFormatChangedEvents().AddListener(onChanged_);
    CBaseParamTextViewer::Update();
}

CBaseParamTextViewer::~CBaseParamTextViewer() { LeaveParam(); }

void CBaseParamTextViewer::LeaveParam() {
    if (!param_) return;
    param_->GetValueChangedEventProvider().RemoveListener(&onChanged_);
    param_->GetBeginCaptureEventProvider().RemoveListener(&onBeginCapture_);
    param_->GetEndCaptureEventProvider().RemoveListener(&onEndCapture_);
    param_->GetInfo().GetEventProvider().RemoveListener(&onInfoChanged_);
}

void CBaseParamTextViewer::ConnectParam(Objects::IConstCaptureParam* param) {
    const bool wasCaptured = IsCaptured();
    LeaveParam();
    param_ = param;
    if (param_) {
        param_->GetValueChangedEventProvider().AddListener(onChanged_);
        param_->GetBeginCaptureEventProvider().AddListener(onBeginCapture_);
        param_->GetEndCaptureEventProvider().AddListener(onEndCapture_);
        param_->GetInfo().GetEventProvider().AddListener(onInfoChanged_);
    }
    OnInfoChanged();
    // Listeners hear a begin and an end for each gesture, also when the parameter is replaced within one.
    if (IsCaptured() != wasCaptured) (wasCaptured ? end_ : begin_).Notify();
}

void CBaseParamTextViewer::OnInfoChanged() {
    formatter_.SetInfo(param_ ? param_->GetInfo() : Objects::GetDefaultParamInfo());
    Update();
}

void CBaseParamTextViewer::Update() {
    Core::CCharString text;
    if (param_) {
        char* formatted = nullptr;
        formatter_.ToText(param_->GetValue(), formatted);
        text.Attach(formatted);
    }
    if (text == text_) return;
    text_ = text;
    changed_.Notify();
}

} // namespace Korvo::DataModel::Controls
