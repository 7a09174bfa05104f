/*
 * Parses numbers and colours, fills $name$ references from a table, joins paths and writes floats
 * without an exponent. The number parsers share FindNumber and return the length they used, so 0
 * tells ParseFloatOr and GetIntAttribute to take the default. SubstituteVariablesInAttributes runs
 * SubstituteVariables over the values that contain a '$'. Numbers go through from_chars and
 * to_chars, which ignore the locale.
 */
#include "Korvo/SkinEngine/Reader/TextHelpers.h"

#include <charconv>
#include <climits>
#include <cmath>
#include <cstdlib>
#include <iterator>
#include <memory>
#include <string>
#include <vector>

namespace Korvo::SkinEngine {

namespace {

bool IsSpace(char character) { return character == ' ' || (character >= '\t' && character <= '\r'); }

// Skips blanks and a plus sign.
const char* FindNumber(const char* text) {
    while (IsSpace(*text))
        ++text;
    // from_chars accepts no plus sign, so it is skipped here. In "+-5" it stays, which makes the
    // text no number instead of -5.
    return *text == '+' && text[1] != '-' ? text + 1 : text;
}

} // namespace

int ParseDoublePrefix(const char* text, double& value) {
    if (!text) return 0;
    value = 0;
    const char* number = FindNumber(text);
    const char* digits = *number == '-' ? number + 1 : number;
    if (*digits != '.' && (*digits < '0' || *digits > '9'))
        return 0; // words such as "nan" are no numbers here
    double parsed = 0;
    const auto result = std::from_chars(number, number + std::strlen(number), parsed);
    // Only this error means that there is no number; one that is out of range still yields its
    // length.
    if (result.ec == std::errc::invalid_argument) return 0;
    value = parsed;
    return static_cast<int>(result.ptr - text);
}

int ParseLongPrefix(const char* text, int& value) {
    if (!text) return 0;
    value = 0;
    const char* number = FindNumber(text);
    const auto result = std::from_chars(number, number + std::strlen(number), value);
    if (result.ec == std::errc::invalid_argument) return 0;
    // from_chars leaves the value alone on overflow, so the limit is set here: "99999999999" gives
    // INT_MAX.
    if (result.ec == std::errc::result_out_of_range) value = *number == '-' ? INT_MIN : INT_MAX;
    // Counted from the start of the text, not of the digits: " +12px" gives 4.
    return static_cast<int>(result.ptr - text);
}

float ParseFloatOr(const char* text, float defaultValue) {
    double value = 0;
    return ParseDoublePrefix(text, value) ? static_cast<float>(value) : defaultValue;
}

int FindLastPercent(const char* text) {
    const char* found = text ? std::strrchr(text, '%') : nullptr;
    return found ? static_cast<int>(found - text) : -1;
}

int FindCharIndex(const char* text, char character) {
    const char* found = text ? std::strchr(text, character) : nullptr;
    return found ? static_cast<int>(found - text) : -1;
}

int GetIntAttribute(const Containers::IConstNamedAttributes& attributes, const char* name, int defaultValue) {
    int value = 0;
    // The length decides, not the value, so an attribute "0" yields 0 and not the default.
    return ParseLongPrefix(attributes.GetValue(name), value) ? value : defaultValue;
}

bool AttributeEquals(const Containers::IConstNamedAttributes& attributes, const char* name,
                     const char* text) {
    const char* value = attributes.GetValue(name);
    return value && std::strcmp(value, text) == 0;
}

void ParseColor(const char* text, unsigned char (&rgb)[3]) {
    const char* sign = text ? std::strchr(text, '#') : nullptr;
    if (!sign) return;
    const unsigned long long color = std::strtoull(sign + 1, nullptr, 16);
    // The shifts are 16, 8 and 0: "#1A2B3C" gives 0x1A, 0x2B and 0x3C. With fewer digits the front
    // bytes become 0, so "#FF" gives 0, 0 and 255.
    for (int i = 0; i < 3; ++i)
        rgb[i] = static_cast<unsigned char>(color >> (16 - 8 * i));
}

bool SubstituteVariables(const Containers::IConstNamedAttributes& table, Core::CCharString& text) {
    int opening = text.Find('$', 0);
    if (opening < 0) return false;
    const char* source = text;
    std::string output;
    int copied = 0; // how far the source stands in the output
    while (opening >= 0) {
        const int closing = text.Find('$', opening + 1);
        if (closing < 0) break;
        const std::string name(source + opening + 1, closing - opening - 1);
        const char* value = table.GetValue(name.c_str());
        if (!value) {
            // The closing sign of an unknown name may open the next reference: in "$x$name$" with
            // x unknown, $name$ is still found.
            opening = closing;
            continue;
        }
        const std::size_t length = output.size() + (opening - copied) + std::strlen(value);
        // Stops before the value would take the output past the limit. What has been replaced so
        // far is kept, and the rest is copied unchanged below.
        if (length > static_cast<std::size_t>(MaxSubstitutedLength)) break;
        output.append(source + copied, opening - copied).append(value);
        copied = closing + 1;
        opening = text.Find('$', copied);
    }
    // After a replacement this is at least 2, the length of "$$", so 0 means that nothing was
    // replaced.
    if (copied == 0) return false;
    output.append(source + copied);
    // Assigned last, because source points to the old text until here.
    text = output.c_str();
    return true;
}

bool SubstituteVariablesInAttributes(const Containers::IConstNamedAttributes& table,
                                     Containers::INamedAttributes& attributes) {
    // Collected first: whether a table may be changed while it is walked is its own affair.
    std::vector<std::pair<Core::CCharString, Core::CCharString>> changed;
    const std::unique_ptr<Containers::IConstValueIterator<const char*>> names(
        attributes.CreateNamesIterator());
    const std::unique_ptr<Containers::IConstValueIterator<const char*>> values(
        attributes.CreateValuesIterator());
    // Both iterators move in step, which relies on names and values coming in the same order.
    values->First();
    for (names->First(); !names->IsEnd() && !values->IsEnd(); names->Next(), values->Next()) {
        if (!std::strchr(values->GetValue(), '$')) continue;
        Core::CCharString text(values->GetValue());
        if (SubstituteVariables(table, text)) changed.emplace_back(names->GetValue(), text);
    }
    for (const auto& [name, value] : changed)
        attributes.SetValue(name, value);
    return !changed.empty();
}

char* JoinPath(const char* folder, const char* file) {
    Core::CCharString path(folder);
    path.AppendPathComponent(file);
    path.NormalizePath();
    return path.Duplicate();
}

void FormatFormulaValue(float value, Core::CCharString& text) {
    char digits[128]; // the smallest floats have 44 zeros in front
    const auto format = [&](std::chars_format notation, int decimals) {
        return std::string(digits,
                           std::to_chars(digits, std::end(digits), double{value}, notation, decimals).ptr);
    };
    if (!std::isfinite(value) || value == std::trunc(value)) {
        // Zero has its own case, since negative zero would come out as "-0".
        text = value == 0 ? "0" : format(std::chars_format::fixed, 0).c_str();
        return;
    }
    const std::string scientific = format(std::chars_format::scientific, 10);
    const int exponent = std::atoi(scientific.c_str() + scientific.find('e') + 1);
    // One digit before the point and 10 behind it make 11 in scientific form, and the exponent
    // shifts that count. For 0.1f it is -1, so 11 decimals give "0.10000000149". A float with a
    // fraction is below 2^23, so the exponent is at most 6 and at least 4 decimals remain.
    std::string fixed = format(std::chars_format::fixed, 10 - exponent);
    fixed.erase(fixed.find_last_not_of('0') + 1);
    text = fixed.c_str();
}

} // namespace Korvo::SkinEngine
