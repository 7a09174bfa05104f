#include "Korvo/Serialization/Base64.h"

#include <array>
#include <cstring>

namespace Korvo::Serialization::Base64 {

namespace {

constexpr char Alphabet[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

constexpr std::array<unsigned char, 256> MakeValues() {
    std::array<unsigned char, 256> values{};
    for (auto& value : values)
        value = 255;
    for (int i = 0; i < 64; ++i)
        values[static_cast<unsigned char>(Alphabet[i])] = static_cast<unsigned char>(i);
    values['='] = 64;
    return values;
}

constexpr std::array<unsigned char, 256> Values = MakeValues();

} // namespace

char* Encode(const char* bytes, int size) {
    char* text = new char[(size + 2LL) / 3 * 4 + 1];
    char* out = text;
    for (int i = 0; i < size; i += 3) {
        const int left = size - i;
        const auto byteAt = [&](int offset) -> unsigned {
            return offset < left ? static_cast<unsigned char>(bytes[i + offset]) : 0u;
        };
        const unsigned group = byteAt(0) << 16 | byteAt(1) << 8 | byteAt(2);
        *out++ = Alphabet[group >> 18];
        *out++ = Alphabet[group >> 12 & 63];
        *out++ = left > 1 ? Alphabet[group >> 6 & 63] : '=';
        *out++ = left > 2 ? Alphabet[group & 63] : '=';
    }
    *out = 0;
    return text;
}

int DecodedSize(const char* text, int length) {
    if (!text || length % 4 != 0) return 0;
    int size = 0;
    for (int i = 0; i < length; i += 4)
        size += text[i + 3] != '=' ? 3 : text[i + 2] != '=' ? 2 : 1;
    return size;
}

char* Decode(const char* text, int& size) {
    const int length = text ? static_cast<int>(std::strlen(text)) : 0;
    if (!text || length % 4 != 0) return nullptr;
    size = DecodedSize(text, length);
    char* bytes = new char[size];
    char* out = bytes;
    for (int i = 0; i < length; i += 4) {
        const auto valueAt = [&](int offset) -> unsigned {
            return Values[static_cast<unsigned char>(text[i + offset])];
        };
        *out++ = static_cast<char>(valueAt(0) << 2 | (valueAt(1) >> 4 & 3));
        if (text[i + 2] != '=' || text[i + 3] != '=')
            *out++ = static_cast<char>((valueAt(1) & 15) << 4 | (valueAt(2) >> 2 & 15));
        if (text[i + 3] != '=') *out++ = static_cast<char>((valueAt(2) & 3) << 6 | (valueAt(3) & 63));
    }
    return bytes;
}

} // namespace Korvo::Serialization::Base64
