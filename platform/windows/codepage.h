// The code page of all 8-bit texts inside the system: windows-1252. Outside it, on the disk and on the
// desktop, texts are UTF-8.
#pragma once

#include <optional>
#include <string>

namespace CodePage {

__attribute__((visibility("default"))) char32_t ToUnicode(char character);
// Nothing for a character that the code page lacks.
__attribute__((visibility("default"))) std::optional<char> FromUnicode(char32_t character);
__attribute__((visibility("default"))) char ToLower(char character);
__attribute__((visibility("default"))) std::string ToLower(std::string text);
__attribute__((visibility("default"))) std::string ToUtf8(const std::string& text);
__attribute__((visibility("default"))) bool IsUtf8(const std::string& text);
// Nothing when the text isn't valid UTF-8 or holds a character that the code page lacks.
__attribute__((visibility("default"))) std::optional<std::string> FromUtf8(const std::string& utf8);

} // namespace CodePage
