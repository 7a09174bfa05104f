#include "codepage.h"

#include <algorithm>
#include <iterator>

namespace CodePage {

namespace {

// The characters that aren't those of Unicode, from 0x80 on.
constexpr char16_t SPECIAL_CHARACTERS[32] = {0x20AC, 0x0081, 0x201A, 0x0192, 0x201E, 0x2026, 0x2020, 0x2021,
                                             0x02C6, 0x2030, 0x0160, 0x2039, 0x0152, 0x008D, 0x017D, 0x008F,
                                             0x0090, 0x2018, 0x2019, 0x201C, 0x201D, 0x2022, 0x2013, 0x2014,
                                             0x02DC, 0x2122, 0x0161, 0x203A, 0x0153, 0x009D, 0x017E, 0x0178};

// The character at `position`, which moves behind it; nothing where the text isn't valid.
std::optional<char32_t> ReadCharacter(const std::string& utf8, std::size_t& position) {
    const unsigned char first = utf8[position++];
    if (first < 0x80) return first;
    const int following = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
    if (first < 0xC2 || first > 0xF4 || position + following > utf8.size()) return std::nullopt;
    char32_t character = first & (0x3F >> following);
    for (int i = 0; i < following; ++i) {
        const unsigned char next = utf8[position++];
        if ((next & 0xC0) != 0x80) return std::nullopt;
        character = character << 6 | (next & 0x3F);
    }
    constexpr char32_t LEAST[] = {0x80, 0x800, 0x10000}; // less has a shorter form
    const bool isHalf = character >= 0xD800 && character < 0xE000;
    if (character < LEAST[following - 1] || isHalf || character > 0x10FFFF) return std::nullopt;
    return character;
}

// Whether a character is there, as UTF-8, that the code page lacks.
bool HoldsForeign(const std::string& text) {
    for (std::size_t i = 0; i < text.size(); ++i) {
        std::size_t position = i;
        const char32_t character = static_cast<unsigned char>(text[i]) < 0xC4
                                       ? 0 // nothing from 256 on begins so
                                       : ReadCharacter(text, position).value_or(0);
        if (character >= 256 && !FromUnicode(character)) return true;
    }
    return false;
}

void AppendUtf8(std::string& utf8, char32_t code) {
    const int following = code < 0x80 ? 0 : code < 0x800 ? 1 : code < 0x10000 ? 2 : 3;
    constexpr unsigned char MARKS[] = {0, 0xC0, 0xE0, 0xF0};
    utf8 += static_cast<char>(MARKS[following] | code >> 6 * following);
    for (int i = following - 1; i >= 0; --i)
        utf8 += static_cast<char>(0x80 | (code >> 6 * i & 0x3F));
}

} // namespace

std::optional<char> FromUnicode(char32_t character) {
    if (character < 0x80 || (character >= 0xA0 && character <= 0xFF)) return static_cast<char>(character);
    const auto special = std::find(std::begin(SPECIAL_CHARACTERS), std::end(SPECIAL_CHARACTERS), character);
    if (special == std::end(SPECIAL_CHARACTERS)) return std::nullopt;
    return static_cast<char>(0x80 + (special - SPECIAL_CHARACTERS));
}

char32_t ToUnicode(char character) {
    const unsigned char code = character;
    return code >= 0x80 && code < 0xA0 ? SPECIAL_CHARACTERS[code - 0x80] : code;
}

char ToLower(char character) {
    const unsigned char code = character;
    if ((code >= 'A' && code <= 'Z') || (code >= 0xC0 && code <= 0xDE && code != 0xD7)) return code + 0x20;
    if (code == 0x8A || code == 0x8C || code == 0x8E) return code + 0x10;
    return code == 0x9F ? static_cast<char>(0xFF) : character;
}

std::string ToLower(std::string text) {
    for (char& character : text)
        character = ToLower(character);
    return text;
}

std::string ToUtf8(const std::string& text) {
    std::string utf8;
    for (CharacterReader character(text); character.Next();)
        AppendUtf8(utf8,
                   character.code < 256 ? ToUnicode(static_cast<char>(character.code)) : character.code);
    return utf8;
}

std::string ToTerminal(const std::string& text) {
    std::string utf8;
    for (std::size_t position = 0; position < text.size();) {
        const std::size_t begin = position;
        std::optional<char32_t> code = ReadCharacter(text, position);
        if (!code) {
            code = ToUnicode(text[begin]);
            position = begin + 1;
        }
        const bool isControl =
            (code < U' ' && code != U'\n' && code != U'\t') || (code >= 0x7F && code < 0xA0);
        AppendUtf8(utf8, isControl ? U'?' : *code);
    }
    return utf8;
}

CharacterReader::CharacterReader(const std::string& text) : text_(text), isUtf8_(HoldsForeign(text)) {}

bool CharacterReader::Next() {
    if (end == text_.size()) return false;
    begin = end++;
    code = static_cast<unsigned char>(text_[begin]);
    if (!isUtf8_ || code < 0x80) return true;
    std::size_t position = begin;
    const char32_t character = ReadCharacter(text_, position).value_or(0);
    const std::optional<char> known = FromUnicode(character);
    if (character >= 0x80 && (known || character >= 256)) {
        code = known ? static_cast<unsigned char>(*known) : character;
        end = position;
    }
    return true;
}

bool IsUtf8(const std::string& text) {
    for (std::size_t position = 0; position < text.size();)
        if (!ReadCharacter(text, position)) return false;
    return true;
}

std::optional<std::string> FromUtf8(const std::string& utf8) {
    std::string text;
    for (std::size_t position = 0; position < utf8.size();) {
        const std::optional<char32_t> character = ReadCharacter(utf8, position);
        const std::optional<char> converted = character ? FromUnicode(*character) : std::nullopt;
        if (!converted) return std::nullopt;
        text += *converted;
    }
    return text;
}

std::string MakeReadable(const std::string& part, const std::string& whole) {
    return HoldsForeign(whole) ? FromUtf8(part).value_or(part) : part;
}

} // namespace CodePage
