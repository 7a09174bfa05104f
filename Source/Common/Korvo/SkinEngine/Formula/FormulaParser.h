// Turns a formula into its tree. From the loosest to the tightest:
//
//     ||   &&   == !=   < <= > >=   + -   * / %   ^   ! and the minus sign
//
// Operators of one level associate to the left, also "^". The prefixes stand before a value, a call or a
// parenthesis only: -2^2 is 4, and --1 is invalid. What names and calls mean is up to the builders.
//
// Formulas come from skins that anybody may write. Reading one takes linear time, and what is too long or too
// deeply nested for the stack is invalid.
#pragma once

#include "Korvo/SkinEngine/Formula/FormulaLexer.h"

#include <deque>

class FormulaParser {
public:
    static constexpr std::size_t MaxLength = 65536;
    static constexpr int MaxNesting = 250; // of parentheses and calls, and of operators in a chain

    explicit FormulaParser(std::string_view text) : lexer_(text), length_(text.size()) {}

    // Null when the formula is invalid. The tree belongs to the parser and points into the text.
    const FormulaNode* Parse();

private:
    // Each answers null after an error, which ends the parsing.
    const FormulaNode* ParseOperators(int loosestLevel);
    const FormulaNode* ParseUnary();
    const FormulaNode* ParsePrimary();
    const FormulaNode* ParseCall(std::string_view name);

    const FormulaNode* AddNode(EFormulaToken type, std::string_view text,
                               std::vector<const FormulaNode*> children = {});
    const FormulaNode* Fail(const char* reason);
    FormulaToken Take(); // the current token; the next one becomes current
    bool TakeIf(EFormulaToken type);

    FormulaLexer lexer_;
    std::size_t length_;
    FormulaToken token_ = {};
    int nesting_ = 0;
    std::deque<FormulaNode> nodes_;
};
