// A text that can be written and held, without a description, such as the path of the current skin. Every
// write fires, also one of the same text.
#pragma once

#include "Korvo/Core/CCharString.h"
#include "Korvo/DataModel/TCaptureEvents.h"

namespace Korvo::DataModel {

class CCaptureText : public TCaptureEvents<const char*>, public virtual TICaptureValue<const char*> {
public:
    explicit CCaptureText(const char* text) : text_(text) {}

    const char* GetValue() const override { return text_; }
    void SetValue(const char* text) override {
        text_ = Core::CCharString(text); // the given text may be this one
        changed_.Notify();
    }
    void BeginCapture() override { capture_.BeginCapture(); }
    void EndCapture() override { capture_.EndCapture(); }

private:
    Core::CCharString text_;
};

} // namespace Korvo::DataModel
