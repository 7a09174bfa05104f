#include "Korvo/Serialization/NumberText.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstring>
#include <limits>

namespace Korvo::Serialization {

namespace {

// Behind blanks and a plus sign.
const char* SkipToNumber(const char* text) {
    while (*text == ' ' || (*text >= '\t' && *text <= '\r'))
        ++text;
    return *text == '+' && text[1] != '-' ? text + 1 : text;
}

// "1.#INF", "-1.#IND" and the like, as Windows programs print them.
template <class T>
bool ParseWindowsWord(const char* text, T& value) {
    const bool isNegative = *text == '-';
    if (isNegative) ++text;
    if (std::strncmp(text, "1.#", 3) != 0) return false;
    constexpr T Infinity = std::numeric_limits<T>::infinity();
    if (std::strncmp(text + 3, "INF", 3) == 0) value = isNegative ? -Infinity : Infinity;
    return true;
}

template <class T>
void ParseReal(const char* text, T& value) {
    text = SkipToNumber(text);
    if (ParseWindowsWord(text, value)) return;
    T number{};
    const auto result = std::from_chars(text, text + std::strlen(text), number);
    if (result.ec == std::errc()) {
        if (!std::isnan(number)) value = number;
    } else if (result.ec == std::errc::result_out_of_range) {
        // Too small is as good as 0. The exponent's sign tells it from too large.
        const char* exponent = std::find_if(text, result.ptr, [](char c) { return c == 'e' || c == 'E'; });
        const char first = text[*text == '-'];
        if (exponent != result.ptr ? exponent[1] == '-' : first == '0' || first == '.') value = 0;
    }
}

} // namespace

std::string FormatNumber(double value, int digits) {
    char text[64];
    const auto result = std::to_chars(text, text + sizeof text, value, std::chars_format::general, digits);
    return {text, result.ptr};
}

std::string FormatNumber(int value) {
    char text[12];
    return {text, std::to_chars(text, text + sizeof text, value).ptr};
}

void ParseNumber(const char* text, double& value) { ParseReal(text, value); }
void ParseNumber(const char* text, float& value) { ParseReal(text, value); }

void ParseNumber(const char* text, int& value) {
    text = SkipToNumber(text);
    std::from_chars(text, text + std::strlen(text), value);
}

void ParseNumber(const char* text, bool& value) {
    int number = -1;
    ParseNumber(text, number);
    if (number == 0 || number == 1) value = number == 1;
}

} // namespace Korvo::Serialization
