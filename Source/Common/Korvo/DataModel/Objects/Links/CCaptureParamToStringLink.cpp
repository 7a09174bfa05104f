/*
 * Formats the source's value and writes the text to the target, again when the source's
 * description or the format changes.
 */
#include "Korvo/DataModel/Objects/Links/CCaptureParamToStringLink.h"

namespace Korvo::DataModel::Objects {

void CCaptureParamToStringLink::Update() {
    if (!source_ || !target_) return;
    char* text = nullptr;
    formatter_.ToText(source_->GetValue(), text);
    Core::CCharString holder;
    holder.Attach(text);
    target_->SetValue(holder);
}

void CCaptureParamToStringLink::OnSourceChanged() {
    // Comes first so that a null source doesn't leave the link following the former one's
    // description.
    sourceInfoChanged_.Leave();
    if (source_) sourceInfoChanged_.Follow(source_->GetInfo().GetEventProvider());
    OnSourceInfoChanged();
}

void CCaptureParamToStringLink::OnSourceInfoChanged() {
    if (source_)
        formatter_.SetInfo(source_->GetInfo());
    else
        formatter_.SetInfo(CParamInfo());
}

void CCaptureParamToStringLink::OnFormatterChanged() {
    // Calls Update directly, so a disabled link writes too.
    if (!triggerOnModify_) Update();
}

} // namespace Korvo::DataModel::Objects
