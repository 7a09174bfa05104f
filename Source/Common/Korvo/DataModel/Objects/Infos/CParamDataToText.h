// A formatter that knows the parameter it shows: its template may hold "{text_value}" (the parameter's own
// text), "{unit}", "{min}", "{max}", "{default}", "{comment}" and "{name}" besides "{value}". The owner keeps
// the description in step with the parameter through SetInfo.
#pragma once

#include "Korvo/DataModel/Objects/Infos/CParamInfo.h"
#include "Korvo/DataModel/Objects/Infos/CParamValueToText.h"

namespace Korvo::DataModel::Objects {

class CParamDataToText : public CParamValueToText {
public:
    CParamDataToText() : CParamValueToText("%.1f", "{text_value} {unit}") {}
    // Copies the format; the copy starts with a default description.
    CParamDataToText(const CParamDataToText& other) : CParamValueToText(other) {}

    IParamValueToText* Clone() const override { return new CParamDataToText(*this); }
    const IConstParamInfo& GetInfo() const { return info_; }
    void SetInfo(const IConstParamInfo& info); // copies it and tells of the new format

protected:
    bool ExpandToken(const Core::CCharString& token, float value, Core::CCharString& output) const override;

private:
    CParamInfo info_;
};

} // namespace Korvo::DataModel::Objects
