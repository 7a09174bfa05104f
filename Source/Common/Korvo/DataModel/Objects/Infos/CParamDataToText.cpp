#include "Korvo/DataModel/Objects/Infos/CParamDataToText.h"

#include "Korvo/DataModel/Objects/Infos/ParamText.h"

namespace Korvo::DataModel::Objects {

void CParamDataToText::SetInfo(const IConstParamInfo& info) {
    info_.CopyFrom(info);
    NotifyFormatChanged();
}

bool CParamDataToText::ExpandToken(const Core::CCharString& token, float value,
                                   Core::CCharString& output) const {
    if (CParamValueToText::ExpandToken(token, value, output)) return true;
    if (token == "{unit}") {
        output.Append(info_.GetUnit(), false);
    } else if (token == "{min}") {
        FormatNumber(output, info_.GetMin());
    } else if (token == "{max}") {
        FormatNumber(output, info_.GetMax());
    } else if (token == "{default}") {
        FormatNumber(output, info_.GetDefault());
    } else if (token == "{comment}") {
        output.Append(info_.GetComment(), false);
    } else if (token == "{name}") {
        output.Append(info_.GetName(), false);
    } else if (token == "{text_value}") {
        output.Append(GetParamText(info_, value), false);
    } else {
        return false;
    }
    return true;
}

} // namespace Korvo::DataModel::Objects
