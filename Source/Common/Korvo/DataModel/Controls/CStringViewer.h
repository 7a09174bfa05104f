// For texts that are only shown.
#pragma once

#include "Korvo/DataModel/Controls/CBaseStringViewer.h"

namespace Korvo::DataModel::Controls {

class CStringViewer : public CBaseStringViewer, public virtual Core::TIConnect<Objects::IConstCaptureString> {
public:
    explicit CStringViewer(Objects::IConstCaptureString* string) : CBaseStringViewer(string) {}
    void Connect(Objects::IConstCaptureString& string) override { ConnectString(&string); }
    void Connect(Objects::IConstCaptureString* string) { ConnectString(string); } // null: to none
};

} // namespace Korvo::DataModel::Controls
