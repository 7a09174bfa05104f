#include "Korvo/Core/CCharString.h"

#include <runtime.h>

#include <algorithm>
#include <cctype>
#include <charconv>
#include <clocale>
#include <cmath>
#include <cstdarg>
#include <string>

namespace Korvo::Core {

namespace {

// The host may have set a locale with a decimal comma.
_locale_t GetClassicLocale() {
    static const _locale_t classic = _create_locale(LC_ALL, "C");
    return classic;
}

int LengthOf(const char* text) { return static_cast<int>(std::strlen(text)); }

char ToLower(char character) {
    return static_cast<char>(std::tolower(static_cast<unsigned char>(character)));
}

} // namespace

char* DuplicateText(const char* text) {
    if (!text) return nullptr;
    const std::size_t size = std::strlen(text) + 1;
    char* copy = new char[size];
    std::memcpy(copy, text, size);
    return copy;
}

CCharString::CCharString(const char* text) { Assign(text, true); }
CCharString::CCharString(const CCharString& other) : TDynamicVector() { Assign(other, true); }

CCharString& CCharString::operator=(const char* text) {
    Assign(text, true);
    return *this;
}

CCharString& CCharString::operator=(const CCharString& other) {
    Assign(other, true);
    return *this;
}

void CCharString::Assign(const char* text, bool shrink) {
    if (!text) {
        SetSize(0, true);
        return;
    }
    const std::string copy(text); // the text may lie in this string
    SetSize(static_cast<int>(copy.size()) + 1, shrink);
    std::memcpy(GetData(), copy.c_str(), copy.size() + 1);
}

void CCharString::Assign(const CCharString& text, bool shrink) {
    if (&text != this) Assign(static_cast<const char*>(text), shrink);
}

void CCharString::Attach(char* text) {
    const int size = text ? LengthOf(text) + 1 : 0;
    Install(text, size);
    SetSizeOnly(size);
}

char* CCharString::Detach() { return Release(); }
char* CCharString::Duplicate() const { return DuplicateText(*this); }

CCharString::operator const char*() const { return GetSize() < 2 ? "" : GetData(); }
int CCharString::GetLength() const { return std::max(GetSize() - 1, 0); }

const char* CCharString::GetTextAt(int index) const {
    if (index < 0 || index > GetLength()) return nullptr;
    return static_cast<const char*>(*this) + index;
}

void CCharString::Reserve(int count, bool shrink) {
    const int size = std::max(GetSize(), 1);
    const bool wasEmpty = GetSize() < 1;
    SetSize(std::max(count + 1, size), shrink);
    if (wasEmpty) GetData()[0] = 0;
    SetSize(size, false);
}

void CCharString::Append(const char* text, bool shrink) {
    if (text && *text) Append(text, LengthOf(text), shrink);
}
void CCharString::Append(const CCharString& text, bool shrink) { Append(text, text.GetLength(), shrink); }

void CCharString::Append(const char* bytes, int count, bool shrink) {
    if (count < 0) return;
    const std::string copy(bytes, count); // the bytes may lie in this string
    const int length = GetLength();
    SetSize(length + count + 1, shrink);
    std::memcpy(GetData() + length, copy.data(), count);
    GetData()[length + count] = 0;
}

void CCharString::Insert(const char* text, int index) {
    if (!text || index < 0 || index > GetLength()) return;
    const std::string tail = GetTextAt(index);
    const std::string inserted = text;
    const int length = GetLength();
    SetSize(length + static_cast<int>(inserted.size()) + 1, false);
    char* position = GetData() + index;
    std::memcpy(position, inserted.data(), inserted.size());
    std::memcpy(position + inserted.size(), tail.c_str(), tail.size() + 1);
}

void CCharString::Truncate(int index, bool shrink) {
    index = std::max(index, 0);
    if (index >= GetLength()) return;
    GetData()[index] = 0;
    SetSize(index + 1, shrink);
}

int CCharString::Replace(const char* pattern, const char* replacement) {
    const int count = CountOccurrences(pattern);
    if (count == 0) return 0;
    const std::string source(static_cast<const char*>(*this)), sought(pattern), inserted(replacement);
    std::string result;
    std::size_t position = 0;
    for (int i = 0; i < count; ++i) {
        const std::size_t found = source.find(sought, position);
        result.append(source, position, found - position).append(inserted);
        position = found + sought.size();
    }
    result.append(source, position, std::string::npos);
    Attach(result.empty() ? nullptr : DuplicateText(result.c_str()));
    return count;
}

void CCharString::MakeLower() {
    for (int i = 0; i < GetLength(); ++i)
        GetData()[i] = ToLower(GetData()[i]);
}

void CCharString::Format(const char* format, ...) {
    va_list arguments, again;
    va_start(arguments, format);
    va_copy(again, arguments);
    // Made beside this string, in which an argument may lie.
    std::string text(std::max(_vscprintf_l(format, GetClassicLocale(), arguments), 0), 0);
    _vsnprintf_l(text.data(), text.size() + 1, format, GetClassicLocale(), again);
    va_end(again);
    va_end(arguments);
    Assign(text.c_str(), false);
}

void CCharString::Mid(CCharString& destination, int start, int end) const {
    end = std::min(end, GetLength() - 1);
    if (start >= GetLength() || end < start) {
        destination.Assign(nullptr, true);
        return;
    }
    const std::string part(GetTextAt(start), end - start + 1);
    destination.Assign(part.c_str(), true);
}

void CCharString::Left(CCharString& destination, int count) const { Mid(destination, 0, count - 1); }

int CCharString::Find(const char* pattern, int start) const {
    if (start >= GetLength()) return -1;
    const char* text = *this;
    const char* found = std::strstr(text + start, pattern);
    return found ? static_cast<int>(found - text) : -1;
}

int CCharString::Find(char character, int start) const {
    for (int i = start; i < GetLength(); ++i)
        if (GetData()[i] == character) return i;
    return -1;
}

int CCharString::ReverseFind(char character, int start) const {
    if (start < 0 || start > GetLength()) start = GetLength();
    for (int i = std::min(start, GetLength() - 1); i >= 0; --i)
        if (GetData()[i] == character) return i;
    return -1;
}

int CCharString::CountOccurrences(const char* pattern) const {
    if (!pattern || !*pattern) return 0;
    int count = 0;
    const int length = LengthOf(pattern);
    for (int i = Find(pattern, 0); i >= 0; i = Find(pattern, i + length))
        ++count;
    return count;
}

bool CCharString::ToDouble(double& value) const {
    value = 0;
    const char* text = *this;
    while (std::isspace(static_cast<unsigned char>(*text)))
        ++text;
    if (*text == '+' && text[1] != '-') ++text;
    // Words such as "nan" are no numbers here.
    const char* digits = *text == '-' ? text + 1 : text;
    if (!std::isdigit(static_cast<unsigned char>(*digits)) && *digits != '.') return false;
    const auto result = std::from_chars(text, text + std::strlen(text), value);
    if (result.ec == std::errc::result_out_of_range) {
        // Too large or too small; the C library tells which.
        const double limit = _strtod_l(text, nullptr, GetClassicLocale());
        if (std::isfinite(limit)) value = limit;
        return std::isfinite(limit);
    }
    return result.ec == std::errc();
}

bool CCharString::operator==(const char* text) const { return std::strcmp(*this, text ? text : "") == 0; }
bool CCharString::operator==(const CCharString& text) const { return std::strcmp(*this, text) == 0; }
bool CCharString::operator<(const CCharString& text) const { return std::strcmp(*this, text) < 0; }

void ToString(CCharString& text, int number, bool shrink) {
    char digits[12];
    *std::to_chars(digits, digits + sizeof digits, number).ptr = 0;
    text.Assign(digits, shrink);
}

std::size_t CCharStringHash::operator()(const char* text) const {
    unsigned hash = 0;
    for (; *text; ++text)
        hash = hash * 5 + static_cast<unsigned>(static_cast<signed char>(*text));
    return hash;
}

bool CCharEquals::operator()(const char* a, const char* b) const { return std::strcmp(a, b) == 0; }

} // namespace Korvo::Core
