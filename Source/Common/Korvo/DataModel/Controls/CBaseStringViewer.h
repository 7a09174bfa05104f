// Shows a text of the model to a widget. Without one it is empty. The text isn't owned: it outlives the
// viewer or is replaced first.
#pragma once

#include "Korvo/Core/CCapture.h"
#include "Korvo/Core/IConnect.h"
#include "Korvo/Core/TCommand.h"
#include "Korvo/DataModel/Objects/CaptureObjects.h"

namespace Korvo::DataModel::Controls {

class CBaseStringViewer : public virtual Objects::IConstCaptureString {
public:
    explicit CBaseStringViewer(Objects::IConstCaptureString* string);
    ~CBaseStringViewer() override;
    CBaseStringViewer(const CBaseStringViewer&) = delete;
    CBaseStringViewer& operator=(const CBaseStringViewer&) = delete;

    const char* GetValue() const override { return string_ ? string_->GetValue() : ""; }
    const Objects::IConstStringInfo& GetInfo() const override;
    Objects::IConstStringInfo& GetInfo() override;
    Core::IEventProvider& GetValueChangedEventProvider() override { return changed_; }

    // The gesture made through this object; the text's own isn't followed.
    Core::IEventProvider& GetBeginCaptureEventProvider() override {
        return capture_.GetBeginCaptureEventProvider();
    }
    Core::IEventProvider& GetEndCaptureEventProvider() override {
        return capture_.GetEndCaptureEventProvider();
    }
    bool IsCaptured() const override { return capture_.IsCaptured(); }

protected:
    void ConnectString(Objects::IConstCaptureString* string);

    Core::CCapture capture_;

private:
    void OnValueChanged() { changed_.Notify(); }

    Objects::IConstCaptureString* string_ = nullptr;
    Core::CEventProvider changed_;
    Core::TCommand<CBaseStringViewer> onValueChanged_{this, &CBaseStringViewer::OnValueChanged};
};

} // namespace Korvo::DataModel::Controls
