// A text of the model. Writing the text that it already has does nothing.
#pragma once

#include "Korvo/DataModel/Objects/CConstCaptureString.h"

namespace Korvo::DataModel::Objects {

class CCaptureString : public CConstCaptureString, public virtual ICaptureString {
public:
    CCaptureString() : CConstCaptureString(nullptr) {}

    void SetValue(const char* text) override;
    void BeginCapture() override { capture_.BeginCapture(); }
    void EndCapture() override { capture_.EndCapture(); }

protected:
    // Keeps the text, before the change is announced; derived strings make something out of it here.
    virtual void StoreValue(const char* text) { text_ = Core::CCharString(text); }
};

} // namespace Korvo::DataModel::Objects
