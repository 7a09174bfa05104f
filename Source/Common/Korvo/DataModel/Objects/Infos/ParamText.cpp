#include "Korvo/DataModel/Objects/Infos/ParamText.h"

#include "Korvo/DataModel/Objects/Infos/CParamValueToText.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstring>
#include <string>

#include <strings.h>

namespace Korvo::DataModel::Objects {

namespace {

// Lists of names are short. Parameters with more steps than this count something, and their numbers are read.
constexpr int maxNamedSteps = 1000;

Core::CCharString FormatValue(const IParamValueToText* formatter, float value) {
    char* text = nullptr;
    if (formatter) formatter->ToText(value, text);
    Core::CCharString result;
    result.Attach(text);
    return result;
}

// Templates such as "{text_value} {unit}" leave a blank behind a value without a unit.
Core::CCharString Trim(const char* text) {
    const char* blanks = " \t\r\n";
    text += std::strspn(text, blanks);
    std::size_t length = std::strlen(text);
    while (length > 0 && std::strchr(blanks, text[length - 1]))
        --length;
    Core::CCharString trimmed;
    trimmed.Append(text, static_cast<int>(length), false);
    return trimmed;
}

bool FindStep(const IConstParamInfo& info, const IParamValueToText* formatter, const Core::CCharString& text,
              float& value) {
    if (!formatter || info.GetType() == EParamType::Float) return false;
    const double stepsCount = std::floor(static_cast<double>(info.GetMax()) - info.GetMin()) + 1;
    if (!(stepsCount >= 1 && stepsCount <= maxNamedSteps)) return false;
    for (int i = 0; i < static_cast<int>(stepsCount); ++i) {
        const float step = info.GetMin() + static_cast<float>(i);
        if (Trim(FormatValue(formatter, step)) != text) continue;
        value = step;
        return true;
    }
    return false;
}

bool WritesUnitPrefixes(const IParamValueToText* formatter) {
    const auto* numbers = dynamic_cast<const CParamValueToText*>(formatter);
    return numbers && numbers->HasValueSuffix();
}

bool StartsWith(const char* text, const char* start) {
    return std::strncmp(text, start, std::strlen(start)) == 0;
}

// What follows the number at the start of a text.
const char* SkipNumber(const char* text) {
    if (*text == '+') ++text;
    double number = 0;
    text = std::from_chars(text, text + std::strlen(text), number).ptr;
    return text + std::strspn(text, " ");
}

// By how much the prefix behind a typed number multiplies it. In "5 ms" the letter belongs to the unit when
// that is "ms", and is a prefix when it is "s".
double GetUnitFactor(const char* text, const char* unit) {
    text = SkipNumber(text);
    double factor = 1;
    const char* rest = CParamValueToText::ReadUnitPrefix(text, factor);
    rest += std::strspn(rest, " ");
    const bool hasUnit = unit && *unit;
    if (hasUnit && StartsWith(rest, unit)) return factor;
    return *rest || (hasUnit && StartsWith(text, unit)) ? 1 : factor;
}

// People write "1k", "1.5 kHz" or "2K" for a frequency however it is shown.
bool IsInKilohertz(const char* text, const char* unit) {
    if (!unit || strcasecmp(unit, "Hz") != 0) return false;
    text = SkipNumber(text);
    if (*text != 'k' && *text != 'K') return false;
    ++text;
    text += std::strspn(text, " ");
    return !*text || strcasecmp(text, "Hz") == 0;
}

// Many people write "2,5" for two and a half. Others mean twelve thousand by "12,000", where the parameter
// goes that far.
std::string ReplaceComma(std::string text, bool hasThousands) {
    constexpr char Digits[] = "0123456789";
    const std::size_t comma = text.find(',');
    if (comma == std::string::npos || comma == 0 || !std::strchr(Digits, text[comma - 1])) return text;
    const std::size_t decimals = text.find_first_not_of(Digits, comma + 1);
    const std::size_t count = std::min(decimals, text.size()) - comma - 1;
    if (hasThousands && count == 3 && text[0] != '0')
        text.erase(comma, 1);
    else
        text[comma] = '.';
    return text;
}

} // namespace

Core::CCharString GetParamText(const IConstParamInfo& info, float value) {
    return FormatValue(info.GetValueToText(), value);
}

bool ReadParamText(const IConstParamInfo& info, const char* text, float& value,
                   const IParamValueToText* shownBy) {
    if (!text) return false;
    Core::CCharString typed = Trim(text);
    if (typed.GetLength() == 0) return false;
    if (FindStep(info, info.GetValueToText(), typed, value) || FindStep(info, shownBy, typed, value))
        return true;

    typed = ReplaceComma(static_cast<const char*>(typed), info.GetMax() >= 1000).c_str();
    double number = 0;
    if (!typed.ToDouble(number) || !std::isfinite(number)) return false;
    if (IsInKilohertz(typed, info.GetUnit())) {
        number *= 1000;
    } else if (WritesUnitPrefixes(info.GetValueToText()) || WritesUnitPrefixes(shownBy)) {
        number *= GetUnitFactor(typed, info.GetUnit());
    }
    number = std::max<double>(number, info.GetMin());
    value = static_cast<float>(std::min<double>(number, info.GetMax()));
    return true;
}

} // namespace Korvo::DataModel::Objects
