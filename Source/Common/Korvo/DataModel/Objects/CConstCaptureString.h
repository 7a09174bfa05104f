// A text of the model that only its creator sets.
#pragma once

#include "Korvo/DataModel/Objects/CaptureObjects.h"
#include "Korvo/DataModel/Objects/Infos/CStringInfo.h"
#include "Korvo/DataModel/TCaptureEvents.h"

namespace Korvo::DataModel::Objects {

// Has no public setter: derived classes change text_ and must fire the change event themselves.
class CConstCaptureString : public TCaptureEvents<const char*>, public virtual IConstCaptureString {
public:
    explicit CConstCaptureString(const char* text) : text_(text) {}

    const CStringInfo& GetInfo() const override { return info_; }
    CStringInfo& GetInfo() override { return info_; }
    // Points into text_, so callers should not keep it across a change of the text.
    const char* GetValue() const override { return text_; }

protected:
    // CCaptureString writes this in StoreValue and notifies afterwards.
    Core::CCharString text_;

private:
    CStringInfo info_;
};

} // namespace Korvo::DataModel::Objects
