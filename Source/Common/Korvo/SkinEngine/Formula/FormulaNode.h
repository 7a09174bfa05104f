// What the formula language consists of, and the tree that a formula's text becomes.
#pragma once

#include <string_view>
#include <vector>

// Numbered as in the grammar; the gaps are tokens that never leave the lexer.
enum class EFormulaToken {
    Eof,
    Param = 4, // root of a named reference; its child is the name
    Negate,    // root of a unary minus
    String,
    Or,
    And,
    Equals,
    NotEquals,
    Lth,
    LtEq,
    Gt,
    GtEq,
    Plus,
    Minus,
    Mult,
    Div,
    Mod,
    Pow,
    Not,
    Integer,
    Float,
    DateTime,
    Boolean,
    Ident, // as a node: a call, with the arguments as children
    LeftParenthesis = 31,
    RightParenthesis,
    Comma
};

struct FormulaToken {
    EFormulaToken type;
    std::string_view text; // lies in the formula
};

struct FormulaNode {
    EFormulaToken type;
    std::string_view text;
    std::vector<const FormulaNode*> children;
    int height; // levels of nodes from here down
};
