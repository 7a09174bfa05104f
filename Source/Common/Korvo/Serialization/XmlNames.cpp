#include "Korvo/Serialization/XmlNames.h"

namespace Korvo::Serialization {

namespace {

bool IsDigit(char character) { return character >= '0' && character <= '9'; }

bool IsHex(char character) { return IsDigit(character) || (character >= 'A' && character <= 'F'); }

bool CanStart(unsigned char character) {
    return (character >= 'a' && character <= 'z') || (character >= 'A' && character <= 'Z') ||
           character == '_' || character >= 127;
}

bool CanFollow(char character) {
    return CanStart(character) || IsDigit(character) || character == '-' || character == '.' ||
           character == ':';
}

// What reads like one of our own escapes is escaped too, so that no two keys share a name.
bool IsEscape(const char* text) {
    return text[0] == '_' && text[1] == 'x' && IsHex(text[2]) && IsHex(text[3]) && text[4] == '_';
}

} // namespace

std::string MakeXmlName(const char* key) {
    static constexpr char Hex[] = "0123456789ABCDEF";
    if (!*key) return "_x00_";
    std::string name;
    for (const char* from = key; *from; ++from) {
        const unsigned char character = *from;
        if ((from == key ? CanStart(character) : CanFollow(character)) && !IsEscape(from)) {
            name += *from;
        } else {
            name += {'_', 'x', Hex[character >> 4], Hex[character & 15], '_'};
        }
    }
    return name;
}

std::string ReadXmlName(const std::string& name) {
    std::string key;
    for (std::size_t i = 0; i < name.size(); ++i) {
        const bool isEscape = IsEscape(&name[i]);
        key += isEscape ? static_cast<char>(std::stoi(name.substr(i + 2, 2), nullptr, 16)) : name[i];
        if (isEscape) i += 4;
    }
    return key;
}

} // namespace Korvo::Serialization
