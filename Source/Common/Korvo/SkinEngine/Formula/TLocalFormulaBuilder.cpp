/*
 * Turns the parser's tree into function objects, from the leaves up. BuildFromText() parses and
 * starts Build(), which picks by node type: numbers become leaves, while operators and calls build
 * their operands through Build() again and then join them. What differs between the kinds of
 * result comes from TFormulaParts and from the virtual methods. Null from a part makes the whole
 * formula null, and the unique_ptrs delete what was built until then.
 */
#include "Korvo/SkinEngine/Formula/TLocalFormulaBuilder.h"

#include "Korvo/Math/TBinaryFunction.h"
#include "Korvo/Math/TFunction.h"
#include "Korvo/SkinEngine/Formula/FormulaLibrary.h"
#include "Korvo/SkinEngine/Formula/FormulaParser.h"
#include "Korvo/SkinEngine/Formula/TFormulaParts.h"

#include <charconv>
#include <exception>

using namespace Korvo::Math;

namespace {

constexpr float Pi = 3.14159274f;

template <float (*F)(float)>
std::unique_ptr<IFunction> Unary() {
    return std::make_unique<TFunction<F>>();
}

template <float (*F)(float, float)>
std::unique_ptr<IBinaryFunction> Binary() {
    return std::make_unique<TBinaryFunction<F>>();
}

} // namespace

template <class T>
T* TLocalFormulaBuilder<T>::BuildFromText(const char* text) {
    // Has to come first, as a string_view must not be made from null.
    if (!text) return nullptr;
    try {
        // The parser owns the tree, so it has to live until Build() is done.
        FormulaParser parser(text);
        const FormulaNode* root = parser.Parse();
        return root ? Build(*root).release() : nullptr;
    } catch (const std::exception&) {
        return nullptr;
    }
}

template <class T>
auto TLocalFormulaBuilder<T>::Build(const FormulaNode& node) -> Result {
    using namespace FunctionsLibrary;
    using CLeaf = typename TFormulaParts<T>::CLeaf;
    switch (node.type) {
    case EFormulaToken::Param:
        return BuildParam(node);
    case EFormulaToken::Negate:
        return BuildUnaryFunction(node, Unary<Negate>());
    case EFormulaToken::Not:
        return BuildUnaryFunction(node, Unary<Not>());
    case EFormulaToken::Or:
        return BuildBinaryOperation(node, Binary<Or>());
    case EFormulaToken::And:
        return BuildBinaryOperation(node, Binary<And>());
    case EFormulaToken::Equals:
        return BuildBinaryOperation(node, Binary<Equality>());
    case EFormulaToken::NotEquals:
        return BuildBinaryOperation(node, Binary<NotEqual>());
    case EFormulaToken::Lth:
        return BuildBinaryOperation(node, Binary<LowerThan>());
    case EFormulaToken::LtEq:
        return BuildBinaryOperation(node, Binary<LowerThanEqual>());
    case EFormulaToken::Gt:
        return BuildBinaryOperation(node, Binary<GreaterThan>());
    case EFormulaToken::GtEq:
        return BuildBinaryOperation(node, Binary<GreaterThanEqual>());
    case EFormulaToken::Plus:
        return BuildBinaryOperation(node, Binary<Sum>());
    case EFormulaToken::Minus:
        return BuildBinaryOperation(node, Binary<Difference>());
    case EFormulaToken::Mult:
        return BuildBinaryOperation(node, Binary<Product>());
    case EFormulaToken::Div:
        return BuildBinaryOperation(node, Binary<Division>());
    case EFormulaToken::Pow:
        return BuildBinaryOperation(node, Binary<Power>());
    case EFormulaToken::Integer:
    case EFormulaToken::Float: {
        // Unlike strtod, this knows no locale.
        double value = 0.0;
        // The token lies within the formula and has no terminator of its own, so from_chars needs
        // its end.
        const char* end = node.text.data() + node.text.size();
        const auto [last, error] = std::from_chars(node.text.data(), end, value, std::chars_format::fixed);
        // A number beyond the range of double is an error and fails the formula.
        return error == std::errc() ? std::make_unique<CLeaf>(static_cast<float>(value)) : nullptr;
    }
    case EFormulaToken::Boolean:
        return std::make_unique<CLeaf>(node.text == "true" ? 1.0f : 0.0f);
    case EFormulaToken::Ident:
        return BuildCall(node);
    default:
        // String and date literals pass the parser but have no value here, so they fail the
        // formula.
        return nullptr;
    }
}

template <class T>
auto TLocalFormulaBuilder<T>::BuildCall(const FormulaNode& node) -> Result {
    // The number of arguments alone picks the library: min(1, 2) is looked up among the
    // two-argument functions, min(1) among the others, where it is not found.
    switch (node.children.size()) {
    case 1:
        return BuildFunctionCall(node);
    case 2:
        return BuildBinaryFunctionCall(node);
    default:
        return nullptr;
    }
}

template <class T>
auto TLocalFormulaBuilder<T>::BuildParam(const FormulaNode& node) -> Result {
    const bool isPi = node.children[0]->text == "pi";
    return isPi ? std::make_unique<typename TFormulaParts<T>::CLeaf>(Pi) : nullptr;
}

template <class T>
auto TLocalFormulaBuilder<T>::BuildFunctionCall(const FormulaNode& node) -> Result {
    const IFunction* function = FindLibraryFunction(node.text);
    // Cloned, because the library's object is shared while the result owns its parts.
    return function ? BuildUnaryFunction(node, Function(function->Clone())) : nullptr;
}

template <class T>
auto TLocalFormulaBuilder<T>::BuildBinaryFunctionCall(const FormulaNode& node) -> Result {
    const IBinaryFunction* function = FindLibraryBinaryFunction(node.text);
    return function ? BuildBinaryOperation(node, BinaryFunction(function->Clone())) : nullptr;
}

template <class T>
auto TLocalFormulaBuilder<T>::BuildBinaryOperation(const FormulaNode& node, BinaryFunction function)
    -> Result {
    // Null is returned before anything is released, so a left side that was built is deleted when
    // the right side fails.
    Result left = Build(*node.children[0]);
    if (!left) return nullptr;
    Result right = Build(*node.children[1]);
    if (!right) return nullptr;
    using CCombination = typename TFormulaParts<T>::CCombination;
    // The order of left and right counts, as in 5 - 3. After the release() calls the unique_ptrs
    // are empty, and the combination alone holds the three objects.
    return Result(new CCombination(left.release(), right.release(), function.release(), true));
}

// The method bodies are in this file only, so a builder for another T links only after that T is
// added here.
template class TLocalFormulaBuilder<IConstant>;
template class TLocalFormulaBuilder<IFunction>;
template class TLocalFormulaBuilder<IBinaryFunction>;
