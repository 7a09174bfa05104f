#include "Korvo/DataModel/Objects/Infos/CParamValueToText.h"

#include "Korvo/Math/RoundToSignificantDigits.h"

#include <cmath>
#include <cstring>

namespace Korvo::DataModel::Objects {

namespace {

constexpr int LongestNumber = 511; // what comes behind is cut off

// Reads a width or a precision. False when the printed number can't fit with it.
bool SkipNumber(const char*& format) {
    int number = 0;
    for (; *format >= '0' && *format <= '9'; ++format) {
        number = number * 10 + (*format - '0');
        if (number > LongestNumber) return false;
    }
    return true;
}

// Formats come from skins: only texts around exactly one conversion of a floating-point number are printed,
// since anything else would read arguments that aren't there.
bool PrintsOneNumber(const char* format) {
    int conversions = 0;
    while ((format = std::strchr(format, '%'))) {
        if (*++format == '%') {
            ++format;
            continue;
        }
        format += std::strspn(format, "-+ #0");
        if (!SkipNumber(format)) return false;
        if (*format == '.' && !SkipNumber(++format)) return false;
        if (!*format || !std::strchr("fFeEgG", *format)) return false;
        ++format;
        ++conversions;
    }
    return conversions == 1;
}

Core::CCharString PrintNumber(const char* format, double value) {
    Core::CCharString text;
    text.Format(format, value);
    text.Truncate(LongestNumber, false);
    return text;
}

struct SUnitPrefix {
    int group; // of three decimal digits
    const char* text;
};
const SUnitPrefix UnitPrefixes[] = {
    {4, "T"}, {3, "G"}, {2, "M"}, {1, "k"}, {-1, "m"}, {-2, "\xB5"}, {-3, "n"},
};

// Scales the value by thousands, towards 1, and answers the prefix that makes up for it. Only positive values
// have one.
const char* TakeUnitPrefix(float& value) {
    if (!(value > 0) || !std::isfinite(value)) return "";
    const float exponent = static_cast<float>(std::log10(static_cast<double>(value)));
    const int group = static_cast<int>(exponent) / 3;
    for (const SUnitPrefix& prefix : UnitPrefixes) {
        if (prefix.group != group) continue;
        value *= static_cast<float>(std::pow(10.0, -3 * group));
        return prefix.text;
    }
    return "";
}

} // namespace

CParamValueToText::CParamValueToText(const char* numberFormat, const char* textTemplate)
    : textTemplate_(textTemplate), numberFormat_(numberFormat) {}

CParamValueToText::CParamValueToText(const CParamValueToText& other)
    : textTemplate_(other.textTemplate_),
      numberFormat_(other.numberFormat_),
      valueSuffix_(other.valueSuffix_),
      significantDigits_(other.significantDigits_) {}

const char* CParamValueToText::ReadUnitPrefix(const char* text, double& factor) {
    factor = 1;
    for (const SUnitPrefix& prefix : UnitPrefixes) {
        if (*text != *prefix.text) continue;
        factor = std::pow(10.0, 3 * prefix.group);
        return text + 1;
    }
    return text;
}

IParamValueToText* CParamValueToText::Clone() const { return new CParamValueToText(*this); }

void CParamValueToText::ToText(float value, char*& text) const {
    Core::CCharString output;
    const char* rest = textTemplate_;
    while (const char* brace = std::strchr(rest, '{')) {
        output.Append(rest, static_cast<int>(brace - rest), false);
        rest = brace;
        if (brace[1] == '{') {
            output.Append("{", false);
            rest += 2;
            continue;
        }
        const char* end = std::strchr(brace, '}');
        if (!end) break;
        rest = end + 1;
        Core::CCharString token;
        token.Append(brace, static_cast<int>(rest - brace), false);
        if (!ExpandToken(token, value, output)) output.Append(token, false);
    }
    output.Append(rest, false);
    text = output.Duplicate();
}

bool CParamValueToText::ExpandToken(const Core::CCharString& token, float value,
                                    Core::CCharString& output) const {
    if (token != "{value}") return false;
    FormatNumber(output, value);
    return true;
}

void CParamValueToText::SetTextTemplate(const char* textTemplate) {
    const Core::CCharString text(textTemplate);
    if (text == textTemplate_) return;
    textTemplate_ = text;
    formatChanged_.Notify();
}

void CParamValueToText::SetNumberFormat(const char* numberFormat) {
    const Core::CCharString text(numberFormat);
    if (text == numberFormat_) return;
    numberFormat_ = text;
    formatChanged_.Notify();
}

void CParamValueToText::SetValueSuffix(bool on) {
    if (on == valueSuffix_) return;
    valueSuffix_ = on;
    formatChanged_.Notify();
}

void CParamValueToText::SetSignificantDigits(int digits) {
    if (digits == significantDigits_) return;
    significantDigits_ = digits;
    formatChanged_.Notify();
}

void CParamValueToText::FormatNumber(Core::CCharString& output, float value) const {
    if (significantDigits_ > 0 && value != 0)
        value = Math::RoundToSignificantDigits(value, significantDigits_);
    const char* unitPrefix = valueSuffix_ ? TakeUnitPrefix(value) : "";
    if (PrintsOneNumber(numberFormat_)) {
        // What is rounded to 0 looks like 0, without a minus.
        const bool isZero = std::signbit(value) && value > -1 &&
                            PrintNumber(numberFormat_, -value) == PrintNumber(numberFormat_, 0);
        output.Append(PrintNumber(numberFormat_, isZero ? 0 : value), false);
    }
    output.Append(unitPrefix, false);
}

} // namespace Korvo::DataModel::Objects
