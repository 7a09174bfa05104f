/*
 * Applies a function to a built constant by wrapping both in a composition, and hands up null when
 * the operand fails.
 */
#include "Korvo/SkinEngine/Formula/CConstantFormulaBuilder.h"

#include "Korvo/Math/CConstantComposition.h"

auto CConstantFormulaBuilder::BuildUnaryFunction(const FormulaNode& node, Function function) -> Result {
    Result operand = Build(*node.children[0]);
    if (!operand) return nullptr;
    return Result(new Korvo::Math::CConstantComposition(function.release(), operand.release()));
}
