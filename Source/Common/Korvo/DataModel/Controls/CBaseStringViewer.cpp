#include "Korvo/DataModel/Controls/CBaseStringViewer.h"

#include "Korvo/DataModel/Objects/Infos/DefaultInfos.h"

namespace Korvo::DataModel::Controls {

const Objects::IConstStringInfo& CBaseStringViewer::GetInfo() const {
    return string_ ? string_->GetInfo() : Objects::GetDefaultStringInfo();
}

Objects::IConstStringInfo& CBaseStringViewer::GetInfo() {
    return string_ ? string_->GetInfo() : Objects::GetDefaultStringInfo();
}

void CBaseStringViewer::ConnectString(Objects::IConstCaptureString* string) {
    const Core::CCharString previous(GetValue());
    onValueChanged_.Leave();
    string_ = string;
    if (string_) onValueChanged_.Follow(string_->GetValueChangedEventProvider());
    if (previous != GetValue()) changed_.Notify();
}

} // namespace Korvo::DataModel::Controls
