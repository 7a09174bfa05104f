#include "Korvo/DataModel/Controls/CBaseStringViewer.h"

#include "Korvo/DataModel/Objects/Infos/DefaultInfos.h"

namespace Korvo::DataModel::Controls {

CBaseStringViewer::CBaseStringViewer(Objects::IConstCaptureString* string) { ConnectString(string); }

CBaseStringViewer::~CBaseStringViewer() {
    if (string_) string_->GetValueChangedEventProvider().RemoveListener(&onValueChanged_);
}

const Objects::IConstStringInfo& CBaseStringViewer::GetInfo() const {
    return string_ ? string_->GetInfo() : Objects::GetDefaultStringInfo();
}

Objects::IConstStringInfo& CBaseStringViewer::GetInfo() {
    return string_ ? string_->GetInfo() : Objects::GetDefaultStringInfo();
}

void CBaseStringViewer::ConnectString(Objects::IConstCaptureString* string) {
    const Core::CCharString previous(GetValue());
    if (string_) string_->GetValueChangedEventProvider().RemoveListener(&onValueChanged_);
    string_ = string;
    if (string_) string_->GetValueChangedEventProvider().AddListener(onValueChanged_);
    if (previous != GetValue()) changed_.Notify();
}

} // namespace Korvo::DataModel::Controls
