// Joins the texts of several strings, in order, with a separator between them.
#pragma once

#include "Korvo/Core/CCharString.h"
#include "Korvo/DataModel/Objects/CaptureObjects.h"
#include "Korvo/DataModel/Objects/Links/TMultipleCaptureObjectLink.h"

namespace Korvo::DataModel::Objects {

class CMultipleCaptureStringLink : public TMultipleCaptureObjectLink<IConstCaptureString, ICaptureString> {
public:
    void SetSeparator(const char* separator);

protected:
    void Update(IConstCaptureString* changed) override;

private:
    Core::CCharString separator_;
};

} // namespace Korvo::DataModel::Objects
