/*
 * Writes a parameter's value as text into a string object, with a formatter that is described by
 * the source. A change of the format leads to a new text unless triggerOnModify_ is set.
 */
#include "Korvo/DataModel/Objects/CCaptureParamToStringLink.h"

namespace Korvo::DataModel::Objects {

CCaptureParamToStringLink::CCaptureParamToStringLink()
    : formatterChanged_(this, &CCaptureParamToStringLink::OnFormatterChanged) {
    formatter_.GetFormatChangedEvents().AddListener(formatterChanged_);
}

CCaptureParamToStringLink::~CCaptureParamToStringLink() {
    formatter_.GetFormatChangedEvents().RemoveListener(&formatterChanged_);
}

void CCaptureParamToStringLink::Update() {
    if (!source_ || !target_) return;
    char* text = nullptr;
    formatter_.ToText(source_->GetValue(), text);
    // Takes over the buffer from ToText and keeps it until the target has been written.
    Core::CCharString holder;
    holder.Attach(text);
    target_->SetValue(holder);
}

void CCaptureParamToStringLink::OnSourceChanged() {
    if (source_)
        formatter_.SetInfo(source_->GetInfo());
    else
        formatter_.SetInfo(CParamInfo());
}

void CCaptureParamToStringLink::OnFormatterChanged() {
    if (!triggerOnModify_) Update();
}

} // namespace Korvo::DataModel::Objects
