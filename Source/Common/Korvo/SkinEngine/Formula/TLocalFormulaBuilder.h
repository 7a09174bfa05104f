// Builds a function object from formula text. T is what the formula gives: IConstant, IFunction or
// IBinaryFunction. Builders keep no state between formulas; make one where you need it:
//
//     std::unique_ptr<IFunction> gain(CFunctionFormulaBuilder("x").BuildFromText("2 * x + 1"));
//
// What is built owns all its parts and shares nothing.
#pragma once

#include "Korvo/Math/IFunction.h"
#include "Korvo/SkinEngine/Formula/FormulaNode.h"

#include <memory>

template <class T>
class TLocalFormulaBuilder {
public:
    // A new object, owned by the caller; null when the text is null or no valid formula.
    T* BuildFromText(const char* text);

    virtual ~TLocalFormulaBuilder() = default;

protected:
    using Result = std::unique_ptr<T>; // null when a part of the formula means nothing here
    using Function = std::unique_ptr<Korvo::Math::IFunction>;
    using BinaryFunction = std::unique_ptr<Korvo::Math::IBinaryFunction>;

    // A name that stands for itself; here only "pi".
    virtual Result BuildParam(const FormulaNode& node);
    // `function` applied to the node's only child.
    virtual Result BuildUnaryFunction(const FormulaNode& node, Function function) = 0;
    // Calls with one and with two arguments; here only those of the library.
    virtual Result BuildFunctionCall(const FormulaNode& node);
    virtual Result BuildBinaryFunctionCall(const FormulaNode& node);

    Result Build(const FormulaNode& node);
    Result BuildCall(const FormulaNode& node);
    // `function` applied to the node's two children.
    Result BuildBinaryOperation(const FormulaNode& node, BinaryFunction function);
};
