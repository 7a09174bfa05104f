// Formulas of two variables: surfaces.
#pragma once

#include "Korvo/Core/CCharString.h"
#include "Korvo/SkinEngine/Formula/TLocalFormulaBuilder.h"

class CBinaryFunctionFormulaBuilder : public TLocalFormulaBuilder<Korvo::Math::IBinaryFunction> {
public:
    explicit CBinaryFunctionFormulaBuilder(const char* x = "x", const char* y = "y") : x_(x), y_(y) {}

protected:
    Result BuildParam(const FormulaNode& node) override;
    Result BuildUnaryFunction(const FormulaNode& node, Function function) override;

private:
    // The names are compared whole and with their case in BuildParam(); when both are equal, x_
    // wins and y_ is never reached.
    Korvo::Core::CCharString x_;
    Korvo::Core::CCharString y_;
};
