#include "Korvo/DataModel/Objects/Infos/ParamText.h"

#include "Korvo/DataModel/Objects/Infos/CParamValueToText.h"

#include <codepage.h>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstring>
#include <string>
#include <string_view>

namespace Korvo::DataModel::Objects {

namespace {

// Lists of names are short. Parameters with more steps than this count something, and their numbers are read.
constexpr int MaxNamedSteps = 1000;

Core::CCharString FormatValue(const IParamValueToText* formatter, float value) {
    char* text = nullptr;
    if (formatter) formatter->ToText(value, text);
    Core::CCharString result;
    result.Attach(text);
    return result;
}

constexpr char Digits[] = "0123456789";
constexpr char Blanks[] = " \t\r\n\xA0"; // the last one is the blank between groups of digits

std::string RemoveBlanks(const char* text) {
    std::string rest;
    for (; *text; ++text)
        if (!std::strchr(Blanks, *text)) rest += *text;
    return rest;
}

bool ReadNumber(const char* text, double& number) { return Core::CCharString(text).ToDouble(number); }

// What follows the number at the start of a text.
const char* SkipNumber(const char* text) {
    if (*text == '+') ++text;
    double number = 0;
    text = std::from_chars(text, text + std::strlen(text), number).ptr;
    return text + std::strspn(text, " ");
}

// One text may say less than the other: "48" and "48 dB" mean "48 dB/oct". Both are small and without blanks.
bool BeginWithSameNumber(const char* text, const char* other) {
    double number = 0, otherNumber = 0;
    if (!ReadNumber(text, number) || !ReadNumber(other, otherNumber) || number != otherNumber) return false;
    text = SkipNumber(text);
    other = SkipNumber(other);
    return std::strncmp(text, other, std::min(std::strlen(text), std::strlen(other))) == 0;
}

struct SStepSearch {
    bool isFound = false;
    bool hasOwnNumbers = false; // the steps' texts are numbers, but not those of their values
};

// Looks for what somebody typed among the texts that a formatter shows for the parameter's steps.
SStepSearch FindStep(const IConstParamInfo& info, const IParamValueToText* formatter, const char* typed,
                     float& value) {
    SStepSearch search;
    if (!formatter || info.GetType() == EParamType::Float) return search;
    const double stepsCount = std::floor(static_cast<double>(info.GetMax()) - info.GetMin()) + 1;
    if (!(stepsCount >= 1 && stepsCount <= MaxNamedSteps)) return search;
    const std::string text = CodePage::ToLower(RemoveBlanks(typed));
    int similarCount = 0;
    float similar = 0;
    for (int i = 0; i < static_cast<int>(stepsCount); ++i) {
        const float step = info.GetMin() + static_cast<float>(i);
        const std::string name = CodePage::ToLower(RemoveBlanks(FormatValue(formatter, step)));
        if (name == text) {
            value = step;
            search.isFound = true;
            return search;
        }
        double number = 0;
        if (ReadNumber(name.c_str(), number) && number != step) search.hasOwnNumbers = true;
        if (!BeginWithSameNumber(text.c_str(), name.c_str())) continue;
        similar = step;
        ++similarCount;
    }
    search.isFound = similarCount == 1;
    if (search.isFound) value = similar;
    return search;
}

bool WritesUnitPrefixes(const IParamValueToText* formatter) {
    const auto* numbers = dynamic_cast<const CParamValueToText*>(formatter);
    return numbers && numbers->HasValueSuffix();
}

bool StartsWith(const char* text, const char* start) {
    return std::strncmp(text, start, std::strlen(start)) == 0;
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
    if (!unit || CodePage::ToLower(unit) != "hz") return false;
    const std::string prefixAndUnit = CodePage::ToLower(RemoveBlanks(SkipNumber(text)));
    return prefixAndUnit == "k" || prefixAndUnit == "khz";
}

// Numbers from other programs may have the minus of well-set texts, as the editor's fonts draw it. The code
// page lacks it: it is the one character that comes as UTF-8 here.
std::string UseHyphens(std::string text) {
    constexpr std::string_view Minus = "\u2212";
    for (std::size_t i = text.find(Minus); i != std::string::npos; i = text.find(Minus, i))
        text.replace(i, Minus.size(), "-");
    return text;
}

// "12 000" is one number.
std::string JoinDigits(const char* typed) {
    std::string text(typed);
    for (std::size_t i = text.find_first_of(Blanks, 1); i < text.size();
         i = text.find_first_of(Blanks, i + 1)) {
        const std::size_t end = std::min(text.find_first_not_of(Digits, i + 1), text.size());
        if (std::strchr(Digits, text[i - 1]) && end == i + 4) text.erase(i, 1);
    }
    return text;
}

// Many people write "2,5" for two and a half. Others mean twelve thousand by "12,000", where the parameter
// goes that far.
std::string ReplaceComma(std::string text, bool hasThousands) {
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
    const std::string plain = UseHyphens(text);
    text = plain.c_str() + std::strspn(plain.c_str(), Blanks);
    if (!*text) return false;
    bool hasOwnNumbers = false;
    const IParamValueToText* const formatters[] = {info.GetValueToText(), shownBy};
    for (const IParamValueToText* formatter : formatters) {
        const SStepSearch search = FindStep(info, formatter, text, value);
        if (search.isFound) return true;
        hasOwnNumbers |= search.hasOwnNumbers;
    }
    if (hasOwnNumbers) return false;

    const std::string typed = ReplaceComma(JoinDigits(text), info.GetMax() >= 1000);
    double number = 0;
    if (!ReadNumber(typed.c_str(), number)) return false;
    if (IsInKilohertz(typed.c_str(), info.GetUnit())) {
        number *= 1000;
    } else if (WritesUnitPrefixes(info.GetValueToText()) || WritesUnitPrefixes(shownBy)) {
        number *= GetUnitFactor(typed.c_str(), info.GetUnit());
    }
    number = std::max<double>(number, info.GetMin());
    value = static_cast<float>(std::min<double>(number, info.GetMax()));
    return true;
}

} // namespace Korvo::DataModel::Objects
