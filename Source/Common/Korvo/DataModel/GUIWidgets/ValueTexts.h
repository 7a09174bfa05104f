// What a formatter makes of a value, without the blank that stands before a missing unit.
#pragma once

#include "Korvo/DataModel/Objects/Infos/CParamDataToText.h"

#include <string>

namespace Korvo::DataModel::GUIWidgets {

inline std::string GetValueText(const Objects::CParamDataToText& formatter, float value) {
    char* formatted = nullptr;
    formatter.ToText(value, formatted);
    Core::CCharString owned;
    owned.Attach(formatted);
    std::string text(owned);
    text.erase(text.find_last_not_of(' ') + 1);
    return text;
}

} // namespace Korvo::DataModel::GUIWidgets
