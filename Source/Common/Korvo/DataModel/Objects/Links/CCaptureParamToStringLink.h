// Writes a parameter's value as text into a string: a text field that shows a knob's value with its unit.
#pragma once

#include "Korvo/DataModel/Objects/CaptureObjects.h"
#include "Korvo/DataModel/Objects/Infos/CParamDataToText.h"
#include "Korvo/DataModel/Objects/Links/TBaseCaptureObjectLink.h"

namespace Korvo::DataModel::Objects {

class CCaptureParamToStringLink : public TBaseCaptureObjectLink<IConstCaptureParam, ICaptureString> {
public:
    // How the text is made. It follows the source's description; every change of its format writes the text
    // anew.
    CParamDataToText& GetFormatter() { return formatter_; }

protected:
    void Update() override;
    void OnSourceChanged() override;

private:
    void OnFormatterChanged();
    void OnSourceInfoChanged();

    CParamDataToText formatter_;
    Core::TReaction<CCaptureParamToStringLink> formatterChanged_{
        formatter_.GetFormatChangedEvents(), this, &CCaptureParamToStringLink::OnFormatterChanged};
    Core::TReaction<CCaptureParamToStringLink> sourceInfoChanged_{
        this, &CCaptureParamToStringLink::OnSourceInfoChanged};
};

} // namespace Korvo::DataModel::Objects
