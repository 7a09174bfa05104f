/*
 * Parses by precedence climbing with one token of look-ahead in token_. ParseOperators() joins the
 * operands that ParseUnary() and ParsePrimary() read, and parentheses and call arguments lead back
 * into it. AddNode() makes the nodes, which nodes_ keeps until the parser dies, so the tree has to
 * be used before that. An error is a null that the callers hand up at once; nothing is put back,
 * nesting_ included, so a parser serves for one Parse() only.
 */
#include "Korvo/SkinEngine/Formula/FormulaParser.h"

#include <algorithm>
#include <cstdio>

namespace {

// Above 0, so that GetLevel()'s 0 for other tokens ends the loop in ParseOperators().
constexpr int LoosestLevel = 1;

// 0 for what is no operator between two operands.
int GetLevel(EFormulaToken type) {
    switch (type) {
    case EFormulaToken::Or:
        return LoosestLevel;
    case EFormulaToken::And:
        return 2;
    case EFormulaToken::Equals:
    case EFormulaToken::NotEquals:
        return 3;
    case EFormulaToken::Lth:
    case EFormulaToken::LtEq:
    case EFormulaToken::Gt:
    case EFormulaToken::GtEq:
        return 4;
    case EFormulaToken::Plus:
    case EFormulaToken::Minus:
        return 5;
    case EFormulaToken::Mult:
    case EFormulaToken::Div:
    case EFormulaToken::Mod:
        return 6;
    case EFormulaToken::Pow:
        return 7;
    default:
        return 0;
    }
}

} // namespace

const FormulaNode* FormulaParser::Parse() {
    if (length_ > MaxLength) return Fail("too long");
    // Fills token_ with the first token; what this returns is only the empty start value.
    Take();
    const FormulaNode* root = ParseOperators(LoosestLevel);
    return root && token_.type != EFormulaToken::Eof ? Fail("unexpected text") : root;
}

const FormulaNode* FormulaParser::ParseOperators(int loosestLevel) {
    if (++nesting_ > MaxNesting) return Fail("too deeply nested");
    const FormulaNode* left = ParseUnary();
    while (left && GetLevel(token_.type) >= loosestLevel) {
        const FormulaToken operation = Take();
        // One level tighter for the right side keeps equal operators out of it: in 8 - 3 - 2 the
        // right side is just 3, and the loop goes on with (8 - 3) - 2. In 1 + 2 * 3 the right side
        // is read from level 6 on, which still lets "*" in, so it becomes 2 * 3.
        const FormulaNode* right = ParseOperators(GetLevel(operation.type) + 1);
        left = right ? AddNode(operation.type, operation.text, {left, right}) : nullptr;
    }
    --nesting_;
    return left;
}

const FormulaNode* FormulaParser::ParseUnary() {
    const FormulaToken prefix = token_;
    if (prefix.type != EFormulaToken::Not && prefix.type != EFormulaToken::Minus) return ParsePrimary();
    Take();
    // Not ParseUnary(), so a second prefix fails. The operator loop runs only after this, so in
    // -2^2 the minus has already taken the 2.
    const FormulaNode* operand = ParsePrimary();
    if (!operand) return nullptr;
    return prefix.type == EFormulaToken::Not ? AddNode(prefix.type, prefix.text, {operand})
                                             : AddNode(EFormulaToken::Negate, "NEGATE", {operand});
}

const FormulaNode* FormulaParser::ParsePrimary() {
    const FormulaToken token = Take();
    switch (token.type) {
    case EFormulaToken::LeftParenthesis: {
        const FormulaNode* inner = ParseOperators(LoosestLevel);
        return inner && !TakeIf(EFormulaToken::RightParenthesis) ? Fail("\")\" expected") : inner;
    }
    case EFormulaToken::Integer:
    case EFormulaToken::Float:
    case EFormulaToken::DateTime:
    case EFormulaToken::Boolean:
    case EFormulaToken::String:
        return AddNode(token.type, token.text);
    case EFormulaToken::Ident:
        if (TakeIf(EFormulaToken::LeftParenthesis)) return ParseCall(token.text);
        return AddNode(EFormulaToken::Param, "PARAM", {AddNode(token.type, token.text)});
    default:
        return Fail("value expected");
    }
}

const FormulaNode* FormulaParser::ParseCall(std::string_view name) {
    std::vector<const FormulaNode*> arguments;
    if (!TakeIf(EFormulaToken::RightParenthesis)) {
        do {
            arguments.push_back(ParseOperators(LoosestLevel));
            if (!arguments.back()) return nullptr;
        } while (TakeIf(EFormulaToken::Comma));
        if (!TakeIf(EFormulaToken::RightParenthesis)) return Fail("\")\" expected");
    }
    return AddNode(EFormulaToken::Ident, name, std::move(arguments));
}

const FormulaNode* FormulaParser::AddNode(EFormulaToken type, std::string_view text,
                                          std::vector<const FormulaNode*> children) {
    int height = 0;
    for (const FormulaNode* child : children)
        height = std::max(height, child->height);
    // nesting_ does not see a chain such as 1 + 1 + 1, whose tree grows by a level with each
    // operator. The builders recurse through that tree, so its height is limited here: 249 such
    // operators give height 250, and one more fails.
    if (height == MaxNesting) return Fail("too deeply nested");
    // A deque leaves its elements in place when it grows at the end, so pointers to earlier nodes
    // stay valid.
    nodes_.push_back({type, text, std::move(children), height + 1});
    return &nodes_.back();
}

const FormulaNode* FormulaParser::Fail(const char* reason) {
    std::fprintf(stderr, "Formula: %s before character %zu\n", reason, lexer_.GetPosition() + 1);
    return nullptr;
}

FormulaToken FormulaParser::Take() {
    const FormulaToken taken = token_;
    token_ = lexer_.Next();
    return taken;
}

bool FormulaParser::TakeIf(EFormulaToken type) {
    if (token_.type != type) return false;
    Take();
    return true;
}
