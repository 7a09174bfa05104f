#include "Korvo/DataModel/Controls/CParamTextControl.h"

#include "Korvo/DataModel/Objects/Infos/ParamText.h"

namespace Korvo::DataModel::Controls {

CParamTextControl::CParamTextControl(Objects::ICaptureParam* param)
    : CBaseParamTextViewer(param), param_(param), gesture_(param) {}

CParamTextControl::~CParamTextControl() { LeaveParam(); }

void CParamTextControl::Connect(Objects::ICaptureParam* param) {
    param_ = param;
    ConnectParam(param_);
    gesture_.SetTarget(param_);
}

void CParamTextControl::SetValue(const char* text) {
    const Core::CCharString typed(text);
    if (typed == text_) return;
    text_ = typed;
    const Core::CLifeMark::CWatch watch(life_);
    float value = 0;
    if (param_ && Objects::ReadParamText(param_->GetInfo(), typed, value, &formatter_))
        param_->SetValue(value);
    if (watch.IsAlive()) changed_.Notify();
    if (watch.IsAlive()) Update();
}

} // namespace Korvo::DataModel::Controls
