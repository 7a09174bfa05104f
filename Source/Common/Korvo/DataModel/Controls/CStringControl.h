// Behind text fields that edit a text of the model.
#pragma once

#include "Korvo/DataModel/CForwardedGesture.h"
#include "Korvo/DataModel/Controls/CBaseStringViewer.h"

namespace Korvo::DataModel::Controls {

class CStringControl : public CBaseStringViewer,
                       public virtual Objects::ICaptureString,
                       public virtual Core::TIConnect<Objects::ICaptureString> {
public:
    explicit CStringControl(Objects::ICaptureString* string) // null: writes do nothing
        : CBaseStringViewer(string), string_(string), stringGesture_(string) {}

    void Connect(Objects::ICaptureString& string) override { Connect(&string); }
    void Connect(Objects::ICaptureString* string) { // null: to none
        string_ = string;
        ConnectString(string_);
        stringGesture_.SetTarget(string_);
    }
    void SetValue(const char* text) override {
        if (string_) string_->SetValue(text);
    }
    void BeginCapture() override {
        capture_.BeginCapture();
        if (IsCaptured()) stringGesture_.Begin(); // unless a listener ended it already
    }
    void EndCapture() override {
        capture_.EndCapture();
        stringGesture_.End();
    }

private:
    Objects::ICaptureString* string_;
    CForwardedGesture stringGesture_; // what the text was told of capture_
};

} // namespace Korvo::DataModel::Controls
