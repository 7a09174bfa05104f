#include "Korvo/SkinEngine/Builder/ElementProperties.h"

#include "Korvo/DataModel/Objects/Infos/CEnumToText.h"
#include "Korvo/DataModel/Objects/Infos/CParamValueToText.h"
#include "Korvo/SkinEngine/Reader/TextHelpers.h"

namespace Korvo::SkinEngine {

using namespace DataModel::Objects;

CParamInfo MakePropertyInfo(const SPropertyInfo& info, const std::string& id, float value,
                            const SSkinElement::IAttributes& attributes, const std::string& prefix) {
    const auto readLimit = [&](const char* which, float usual) {
        const char* text = attributes.GetValue((prefix + which + info.name).c_str());
        if (info.type == EParamType::Float) return ParseFloatOr(text, usual);
        int limit = 0;
        return ParseLongPrefix(text, limit) ? static_cast<float>(limit) : usual;
    };
    const float min = info.limits == SPropertyInfo::WithBoth ? readLimit("min_", info.min) : info.min;
    const float max = info.limits != SPropertyInfo::Fixed ? readLimit("max_", info.max) : info.max;

    IParamValueToText* formatter = nullptr;
    if (info.text && *info.text == '%')
        formatter = new CParamValueToText(info.text, "{value}");
    else if (info.text)
        formatter = new CEnumToText(info.text, static_cast<int>(info.min));
    // Made as a float: without a text of its own a property prints two decimals, whatever it is.
    CParamInfo description(info.title ? info.title : id.c_str(), EParamType::Float, min, max, value, "", "",
                           formatter);
    description.SetType(info.type);
    return description;
}

} // namespace Korvo::SkinEngine
