// Shows a text of the model to a widget. Without one it is empty. The text isn't owned: it outlives the
// viewer or is replaced first. The viewer's gesture is the one made through it; the text's own isn't
// followed.
#pragma once

#include "Korvo/Core/IConnect.h"
#include "Korvo/Core/TReaction.h"
#include "Korvo/DataModel/Objects/CaptureObjects.h"
#include "Korvo/DataModel/TCaptureEvents.h"

namespace Korvo::DataModel::Controls {

class CBaseStringViewer : public TCaptureEvents<const char*>, public virtual Objects::IConstCaptureString {
public:
    explicit CBaseStringViewer(Objects::IConstCaptureString* string) { ConnectString(string); }

    const char* GetValue() const override { return string_ ? string_->GetValue() : ""; }
    const Objects::IConstStringInfo& GetInfo() const override;
    Objects::IConstStringInfo& GetInfo() override;

protected:
    void ConnectString(Objects::IConstCaptureString* string);

private:
    void OnValueChanged() { changed_.Notify(); }

    Objects::IConstCaptureString* string_ = nullptr;
    Core::TReaction<CBaseStringViewer> onValueChanged_{this, &CBaseStringViewer::OnValueChanged};
};

} // namespace Korvo::DataModel::Controls
