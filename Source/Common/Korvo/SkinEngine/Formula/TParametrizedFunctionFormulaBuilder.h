// Formulas with named parameters: names and calls that the plain builder of T doesn't know become parameters
// of the result.
//
//     std::unique_ptr<TIParametrizedFunction<IFunction>> curve(
//         CParametrizedFunctionFormulaBuilder("x").Build("g(x) * k"));
//     curve->SetParameter("k", 2.0f);
#pragma once

#include "Korvo/SkinEngine/Formula/CBinaryFunctionFormulaBuilder.h"
#include "Korvo/SkinEngine/Formula/CConstantFormulaBuilder.h"
#include "Korvo/SkinEngine/Formula/CFunctionFormulaBuilder.h"
#include "Korvo/SkinEngine/Formula/TParametrizedFunction.h"

// Takes the names of the variables, as the plain builder does.
template <class T>
class TParametrizedFunctionFormulaBuilder : public TFormulaParts<T>::CBuilder {
    using CPlainBuilder = typename TFormulaParts<T>::CBuilder;

public:
    using CPlainBuilder::CPlainBuilder;

    // A new object, owned by the caller; null when the text is null or no valid formula.
    Korvo::Math::TIParametrizedFunction<T>* Build(const char* text);

protected:
    using Result = typename TLocalFormulaBuilder<T>::Result;

    Result BuildParam(const FormulaNode& node) override;
    Result BuildFunctionCall(const FormulaNode& node) override;
    Result BuildBinaryFunctionCall(const FormulaNode& node) override;

private:
    // Makes a place where the formula uses the parameter that the node names.
    template <class TPlace>
    std::unique_ptr<TPlace> AddPlace(const FormulaNode& name);

    TParametrizedFunction<T>* function_ = nullptr; // under construction
};

using CParametrizedFunctionFormulaBuilder = TParametrizedFunctionFormulaBuilder<Korvo::Math::IFunction>;
using CParametrizedBinaryFunctionFormulaBuilder =
    TParametrizedFunctionFormulaBuilder<Korvo::Math::IBinaryFunction>;
