/*
 * Reads a formula from front to back, one token for each call of Next(), and keeps the place in
 * position_ between calls. Next() skips white space, lets the first character choose a reader and
 * cuts the token's text from between the old and the new position. The readers answer Eof for a
 * broken token, which Next() takes as a sign to drop a character and try again, so only its own
 * Eof means the end. The tokens are views into the text, which has to outlive them.
 */
#include "Korvo/SkinEngine/Formula/FormulaLexer.h"

#include <cstdio>

namespace {

struct FixedToken {
    std::string_view text;
    EFormulaToken type;
};

// Longer ones before those that they begin with.
constexpr FixedToken Operators[] = {
    {"||", EFormulaToken::Or},        {"&&", EFormulaToken::And},
    {"==", EFormulaToken::Equals},    {"=", EFormulaToken::Equals},
    {"!=", EFormulaToken::NotEquals}, {"<>", EFormulaToken::NotEquals},
    {"<=", EFormulaToken::LtEq},      {"<", EFormulaToken::Lth},
    {">=", EFormulaToken::GtEq},      {">", EFormulaToken::Gt},
    {"+", EFormulaToken::Plus},       {"-", EFormulaToken::Minus},
    {"*", EFormulaToken::Mult},       {"/", EFormulaToken::Div},
    {"%", EFormulaToken::Mod},        {"^", EFormulaToken::Pow},
    {"!", EFormulaToken::Not},        {"(", EFormulaToken::LeftParenthesis},
    {",", EFormulaToken::Comma},      {")", EFormulaToken::RightParenthesis},
};

// Compared with a whole word, so "order" stays a name although it begins with "or".
constexpr FixedToken Keywords[] = {
    {"or", EFormulaToken::Or},        {"and", EFormulaToken::And},       {"not", EFormulaToken::Not},
    {"true", EFormulaToken::Boolean}, {"false", EFormulaToken::Boolean},
};

bool IsDigit(char c) { return c >= '0' && c <= '9'; }
bool IsHexDigit(char c) { return IsDigit(c) || (c >= 'a' && c <= 'f') || (c >= 'A' && c <= 'F'); }
bool IsSpace(char c) { return c == ' ' || c == '\t' || c == '\n' || c == '\f' || c == '\r'; }
bool StartsWord(char c) { return c == '$' || c == '_' || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }
// A dot or a digit may continue a word but not begin it: "a.b2" is one name, while "2a" is the
// number 2 and the name a.
bool ContinuesWord(char c) { return StartsWord(c) || IsDigit(c) || c == '.'; }
// The cast matters where char is signed: bytes from 128 on would be negative there and count as
// control characters.
bool IsPlainInString(char c) { return static_cast<unsigned char>(c) >= 32 && c != '\\' && c != '\''; }
bool IsInDateTime(char c) { return c != '#'; }

} // namespace

FormulaToken FormulaLexer::Next() {
    while (SkipAll(IsSpace), position_ < text_.size()) {
        const std::size_t start = position_;
        const EFormulaToken type = ReadToken();
        if (type != EFormulaToken::Eof) return {type, text_.substr(start, position_ - start)};
        // One line for each formula: a long one may consist of nothing else.
        if (!isReported_) std::fprintf(stderr, "Formula: unexpected character at %zu\n", position_ + 1);
        isReported_ = true;
        // The reader may have stopped at the very end, as after an open string; another step would
        // put position_ past the text.
        if (position_ < text_.size()) ++position_;
    }
    return {EFormulaToken::Eof, {}};
}

bool FormulaLexer::Skip(char character) {
    if (position_ == text_.size() || text_[position_] != character) return false;
    ++position_;
    return true;
}

int FormulaLexer::SkipAll(bool (*isWanted)(char)) {
    const std::size_t start = position_;
    while (position_ < text_.size() && isWanted(text_[position_]))
        ++position_;
    return static_cast<int>(position_ - start);
}

EFormulaToken FormulaLexer::ReadToken() {
    const char first = text_[position_];
    if (StartsWord(first)) return ReadWord();
    if (IsDigit(first) || first == '.') return ReadNumber();
    if (first == '\'') return ReadString();
    if (first == '#') return ReadDateTime();
    return ReadOperator();
}

EFormulaToken FormulaLexer::ReadOperator() {
    for (const FixedToken& token : Operators) {
        // compare() cuts its range at the end of the text, so a "<" as the last character is
        // simply unequal to "<=".
        if (text_.compare(position_, token.text.size(), token.text) != 0) continue;
        position_ += token.text.size();
        return token.type;
    }
    // Half of a double character.
    if (!Skip('|')) Skip('&');
    return EFormulaToken::Eof;
}

EFormulaToken FormulaLexer::ReadWord() {
    const std::size_t start = position_;
    SkipAll(ContinuesWord);
    const std::string_view word = text_.substr(start, position_ - start);
    for (const FixedToken& keyword : Keywords)
        if (word == keyword.text) return keyword.type;
    return EFormulaToken::Ident;
}

EFormulaToken FormulaLexer::ReadNumber() {
    SkipAll(IsDigit);
    // "12" ends here as an Integer; ".5" has no digit before the dot and goes on to be a Float.
    if (!Skip('.')) return EFormulaToken::Integer;
    return SkipAll(IsDigit) > 0 ? EFormulaToken::Float : EFormulaToken::Eof;
}

EFormulaToken FormulaLexer::ReadString() {
    Skip('\'');
    // Each round takes plain characters and then needs a quote or a valid escape sequence; a bare
    // control character, a wrong escape or the end of the text breaks the string off.
    do {
        SkipAll(IsPlainInString);
        if (Skip('\'')) return EFormulaToken::String;
    } while (SkipEscapeSequence());
    return EFormulaToken::Eof;
}

bool FormulaLexer::SkipEscapeSequence() {
    if (!Skip('\\')) return false;
    for (const char character : {'n', 'r', 't', '\'', '\\'})
        if (Skip(character)) return true;
    if (!Skip('u')) return false;
    for (int i = 0; i < 4; ++i) {
        if (position_ == text_.size() || !IsHexDigit(text_[position_])) return false;
        ++position_;
    }
    return true;
}

EFormulaToken FormulaLexer::ReadDateTime() {
    Skip('#');
    SkipAll(IsInDateTime);
    return Skip('#') ? EFormulaToken::DateTime : EFormulaToken::Eof;
}
