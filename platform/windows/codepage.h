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
// Names of files in the text may be UTF-8: see CharacterReader.
__attribute__((visibility("default"))) std::string ToUtf8(const std::string& text);
// For a terminal, where the text may quote anybody's files and hold both forms of letters: UTF-8 stays so,
// and control characters, which would give it orders, become question marks. Lines and tabs stay.
__attribute__((visibility("default"))) std::string ToTerminal(const std::string& text);
__attribute__((visibility("default"))) bool IsUtf8(const std::string& text);
// Nothing when the text isn't valid UTF-8 or holds a character that the code page lacks.
__attribute__((visibility("default"))) std::optional<std::string> FromUtf8(const std::string& utf8);

// A part of a text that reads by itself as it did there, even without the characters that made the text
// UTF-8.
__attribute__((visibility("default"))) std::string MakeReadable(const std::string& part,
                                                                const std::string& whole);

// Goes through a text as people read it. Names of files may hold characters that the code page lacks, and are
// UTF-8 then; so a text with such a character is UTF-8 wherever that is valid.
//
//     for (CharacterReader character(text); character.Next();)
//         width += GetAdvance(character.code);
class CharacterReader {
public:
    explicit CharacterReader(const std::string& text); // which outlives the reader
    bool Next();                                       // false at the end

    char32_t code = 0;              // below 256 one of the code page, else Unicode's
    std::size_t begin = 0, end = 0; // in the text

private:
    const std::string& text_;
    bool isUtf8_;
};

} // namespace CodePage
