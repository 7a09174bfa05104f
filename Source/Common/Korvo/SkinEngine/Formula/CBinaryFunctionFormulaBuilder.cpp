/*
 * Gives the shared builder its two-variable parts: leaves for the two variable names, and a
 * composition that puts a one-argument function around a built operand, with null passed up when a
 * part fails.
 */
#include "Korvo/SkinEngine/Formula/CBinaryFunctionFormulaBuilder.h"

#include "Korvo/Math/CBinaryFunctionComposition.h"
#include "Korvo/Math/TBinaryFunction.h"

using namespace Korvo::Math;

auto CBinaryFunctionFormulaBuilder::BuildParam(const FormulaNode& node) -> Result {
    // The base class goes first, so "pi" stays the number even when a variable is called pi.
    if (Result constant = TLocalFormulaBuilder::BuildParam(node)) return constant;
    const std::string_view name = node.children[0]->text;
    if (name == static_cast<const char*>(x_)) return std::make_unique<TBinaryFunction<FunctionsLibrary::X>>();
    if (name == static_cast<const char*>(y_)) return std::make_unique<TBinaryFunction<FunctionsLibrary::Y>>();
    return nullptr;
}

auto CBinaryFunctionFormulaBuilder::BuildUnaryFunction(const FormulaNode& node, Function function) -> Result {
    Result operand = Build(*node.children[0]);
    if (!operand) return nullptr;
    return Result(new CBinaryFunctionComposition(true, function.release(), operand.release()));
}
