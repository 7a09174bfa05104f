#include "Korvo/DataModel/Objects/Links/CCaptureParamToStringLink.h"

namespace Korvo::DataModel::Objects {

CCaptureParamToStringLink::CCaptureParamToStringLink() {
    formatter_.GetFormatChangedEvents().AddListener(formatterChanged_);
}

CCaptureParamToStringLink::~CCaptureParamToStringLink() {
    if (sourceInfoEvents_) sourceInfoEvents_->RemoveListener(&sourceInfoChanged_);
    formatter_.GetFormatChangedEvents().RemoveListener(&formatterChanged_);
}

void CCaptureParamToStringLink::Update() {
    if (!source_ || !target_) return;
    char* text = nullptr;
    formatter_.ToText(source_->GetValue(), text);
    Core::CCharString holder;
    holder.Attach(text);
    target_->SetValue(holder);
}

void CCaptureParamToStringLink::OnSourceChanged() {
    if (sourceInfoEvents_) sourceInfoEvents_->RemoveListener(&sourceInfoChanged_);
    sourceInfoEvents_ = source_ ? &source_->GetInfo().GetEventProvider() : nullptr;
    if (sourceInfoEvents_) sourceInfoEvents_->AddListener(sourceInfoChanged_);
    OnSourceInfoChanged();
}

void CCaptureParamToStringLink::OnSourceInfoChanged() {
    if (source_)
        formatter_.SetInfo(source_->GetInfo());
    else
        formatter_.SetInfo(CParamInfo());
}

void CCaptureParamToStringLink::OnFormatterChanged() {
    if (!triggerOnModify_) Update();
}

} // namespace Korvo::DataModel::Objects
