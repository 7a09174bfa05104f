// Cuts a formula into tokens. The longest possible token wins; keywords ("or", "and", "not", "true", "false")
// are whole words in lower case.
//
// A character that fits nowhere is dropped, together with the token that it breaks off, and reading goes on:
// the formula is invalid only when what is left is no expression. So "2 ?" is 2, and "5.+2" is 2 as well.
#pragma once

#include "Korvo/SkinEngine/Formula/FormulaNode.h"

class FormulaLexer {
public:
    explicit FormulaLexer(std::string_view text) : text_(text) {}

    FormulaToken Next(); // Eof at the end, again and again
    std::size_t GetPosition() const { return position_; }

private:
    // Each goes behind the token that starts here. When a character breaks the token off, it stops in front
    // of that and answers Eof.
    EFormulaToken ReadToken();
    EFormulaToken ReadOperator();
    EFormulaToken ReadWord();
    EFormulaToken ReadNumber();
    EFormulaToken ReadString();
    EFormulaToken ReadDateTime();

    bool Skip(char character);
    int SkipAll(bool (*isWanted)(char)); // how many
    bool SkipEscapeSequence();

    std::string_view text_;
    std::size_t position_ = 0;
    bool isReported_ = false;
};
