/*
 * Checks how formula text becomes a tree, by printing the tree in prefix form with brackets and
 * comparing strings. Parse runs the parser and hands the root to Print, or returns "invalid" when
 * there is no root. One table covers precedence, names, literals and dropped characters; a second
 * test covers the limits on length and nesting.
 */
#include "Korvo/SkinEngine/Formula/FormulaParser.h"

#include <gtest/gtest.h>

#include <cstring>
#include <string>

namespace {

// A leaf prints bare, but an identifier keeps its brackets even without children. So 2 prints as
// "2", f() as "(f)", and a parameter a as "(PARAM (a))", a node with the name as its child.
std::string Print(const FormulaNode& node) {
    if (node.children.empty() && node.type != EFormulaToken::Ident) return std::string(node.text);
    std::string text = "(" + std::string(node.text);
    for (const FormulaNode* child : node.children)
        text += " " + Print(*child);
    return text + ")";
}

// The tree is turned into a string while the parser and the text are still alive, so nothing of it
// is used after them.
std::string Parse(const std::string& text) {
    FormulaParser parser(text);
    const FormulaNode* root = parser.Parse();
    return root ? Print(*root) : "invalid";
}

TEST(FormulaParser, TreesAndErrors) {
    // Powers group from the left and a sign binds tighter than a power: 2^3^2 is (2^3)^2 and -2^2
    // is (-2)^2. In "5.+2" the plus is dropped together with "5.", since a leading plus as in "+1"
    // would be invalid.
    const struct {
        const char* formula;
        const char* tree;
    } cases[] = {
        // Levels and association.
        {"a - b - c", "(- (- (PARAM (a)) (PARAM (b))) (PARAM (c)))"},
        {"2^3^2", "(^ (^ 2 3) 2)"},
        {"-2^2", "(^ (NEGATE 2) 2)"},
        {"1 or 2 and 3 = 4 < 5 + 6 * 7 ^ 8", "(or 1 (and 2 (= 3 (< 4 (+ 5 (* 6 (^ 7 8)))))))"},
        {"1 ^ 2 / 3 - 4 > 5 <> 6 && 7 || 8", "(|| (&& (<> (> (- (/ (^ 1 2) 3) 4) 5) 6) 7) 8)"},
        {"1 < 2 < 3", "(< (< 1 2) 3)"},
        {"2 % (1 >= 1)", "(% 2 (>= 1 1))"},
        // Prefixes stand before a value only.
        {"not 1", "(not 1)"},
        {"!1 != -(-1)", "(!= (! 1) (NEGATE (NEGATE 1)))"},
        {"--1", "invalid"},
        {"!!x", "invalid"},
        {"+1", "invalid"},
        // Names and calls.
        {"a.b$c_1 == $", "(== (PARAM (a.b$c_1)) (PARAM ($)))"},
        {"f()", "(f)"},
        {"sin (1, 2\t, 3)", "(sin 1 2 3)"},
        {"f(1,)", "invalid"},
        {"(1", "invalid"},
        {"f(1", "invalid"},
        {"1 2", "invalid"},
        {"a b", "invalid"},
        {"a or", "invalid"},
        {"", "invalid"},
        {" \n\f", "invalid"},
        // Keywords are whole words in lower case.
        {"order + trueish * OR", "(+ (PARAM (order)) (* (PARAM (trueish)) (PARAM (OR))))"},
        {"true or(false)", "(or true false)"},
        // Numbers, texts, dates.
        {".5 + 2.25", "(+ .5 2.25)"},
        {"1a", "invalid"},
        {"1e5", "invalid"},
        {R"('it\'s \u00e9')", R"('it\'s \u00e9')"},
        {"#1/2/2003#", "#1/2/2003#"},
        // What fits nowhere is dropped; the rest decides.
        {"2 ?", "2"},
        {"x ? 2", "invalid"},
        {"5.", "invalid"},
        {"5.+2", "2"},
        {"3 'open", "3"},
        {"3 #open", "3"},
        {"3 |", "3"},
        {R"(3 '\u12')", "3"},
        {"3 \x0b", "3"},
    };
    for (const auto& test : cases)
        EXPECT_EQ(Parse(test.formula), test.tree) << test.formula;
}

TEST(FormulaParser, LimitsOfLengthAndNesting) {
    const auto repeat = [](int count, const char* text) {
        std::string result;
        while (count-- > 0)
            result += text;
        return result;
    };
    const int deep = FormulaParser::MaxNesting;
    // The number inside counts as a level too, so MaxNesting - 1 brackets around it just reach the
    // limit.
    EXPECT_EQ(Parse(repeat(deep - 1, "(") + "1" + repeat(deep - 1, ")")), "1");
    EXPECT_NE(Parse(repeat(deep - 1, "1+") + "1"), "invalid");
    // Each piece is repeated to roughly 10000 characters, for example "1+" 5000 times. Chains of
    // operators are refused like brackets, because they also deepen the tree; the short chain
    // above is accepted.
    for (const char* level : {"(", "-(", "f(", "1+(", "1+", "f(1)^", "x or x and "})
        EXPECT_EQ(Parse(repeat(10000 / static_cast<int>(std::strlen(level)), level) + "1"), "invalid")
            << level;
    // Blanks count towards the length: MaxLength - 1 of them and the digit fit exactly, and one
    // more is too many.
    EXPECT_EQ(Parse(std::string(FormulaParser::MaxLength - 1, ' ') + "1"), "1");
    EXPECT_EQ(Parse(std::string(FormulaParser::MaxLength, ' ') + "1"), "invalid");
}

} // namespace
