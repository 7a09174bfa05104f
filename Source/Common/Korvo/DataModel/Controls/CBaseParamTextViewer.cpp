#include "Korvo/DataModel/Controls/CBaseParamTextViewer.h"

#include "Korvo/DataModel/Objects/Infos/DefaultInfos.h"

namespace Korvo::DataModel::Controls {

CBaseParamTextViewer::CBaseParamTextViewer(Objects::IConstCaptureParam* param) {
    CBaseParamTextViewer::ConnectParam(param);
    if (formatter_.GetInfo().GetType() != Objects::EParamType::Float) formatter_.SetNumberFormat("%.0f");
}

void CBaseParamTextViewer::LeaveParam() {
    followParam_.Leave();
    onInfoChanged_.Leave();
}

void CBaseParamTextViewer::ConnectParam(Objects::IConstCaptureParam* param) {
    const bool wasCaptured = IsCaptured();
    LeaveParam();
    param_ = param;
    followParam_.Follow(param_);
    if (param_) onInfoChanged_.Follow(param_->GetInfo().GetEventProvider());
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
