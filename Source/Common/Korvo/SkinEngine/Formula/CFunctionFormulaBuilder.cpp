/*
 * Gives the shared builder its one-variable parts: the identity as the leaf for the variable's
 * name, and a chain of two functions for a function around an operand.
 */
#include "Korvo/SkinEngine/Formula/CFunctionFormulaBuilder.h"

#include "Korvo/Math/CFunctionsComposition.h"
#include "Korvo/Math/TFunction.h"

using namespace Korvo::Math;

auto CFunctionFormulaBuilder::BuildParam(const FormulaNode& node) -> Result {
    if (Result constant = TLocalFormulaBuilder::BuildParam(node)) return constant;
    const bool isVariable = node.children[0]->text == static_cast<const char*>(variable_);
    return isVariable ? std::make_unique<TFunction<FunctionsLibrary::Identity>>() : nullptr;
}

auto CFunctionFormulaBuilder::BuildUnaryFunction(const FormulaNode& node, Function function) -> Result {
    Result operand = Build(*node.children[0]);
    if (!operand) return nullptr;
    auto composition = std::make_unique<CFunctionsComposition>(2, true);
    // The operand goes into slot 0 and the outer function into slot 1: sin(2 * x) has 2 * x in 0
    // and sin in 1, and swapped it would be 2 * sin(x).
    composition->SetFunction(0, operand.release());
    composition->SetFunction(1, function.release());
    return composition;
}
