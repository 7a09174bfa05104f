// Formulas without variables: the numbers in skin attributes.
#pragma once

#include "Korvo/SkinEngine/Formula/TLocalFormulaBuilder.h"

class CConstantFormulaBuilder : public TLocalFormulaBuilder<Korvo::Math::IConstant> {
protected:
    Result BuildUnaryFunction(const FormulaNode& node, Function function) override;
};
