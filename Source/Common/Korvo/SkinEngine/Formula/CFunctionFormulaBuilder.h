// Formulas of one variable: curves and parameter mappings.
#pragma once

#include "Korvo/Core/CCharString.h"
#include "Korvo/SkinEngine/Formula/TLocalFormulaBuilder.h"

// With the variable named "t", 2 * t is a valid formula, but 2 * x gives null, because
// BuildParam() then knows "t" and "pi" only.
class CFunctionFormulaBuilder : public TLocalFormulaBuilder<Korvo::Math::IFunction> {
public:
    explicit CFunctionFormulaBuilder(const char* variable = "x") : variable_(variable) {}

protected:
    Result BuildParam(const FormulaNode& node) override;
    Result BuildUnaryFunction(const FormulaNode& node, Function function) override;

private:
    Korvo::Core::CCharString variable_;
};
