// What formulas are assembled from, for each kind of result: constants, functions of one variable and
// functions of two variables.
#pragma once

#include "Korvo/Math/CBinaryFunctionsCombination.h"
#include "Korvo/Math/CConstant.h"
#include "Korvo/Math/CConstantBinaryFunction.h"
#include "Korvo/Math/CConstantFunction.h"
#include "Korvo/Math/CConstantsCombination.h"
#include "Korvo/Math/CFunctionsCombination.h"

// Declared only, since an alias needs no complete type; whoever makes a CBuilder has to include
// that builder's header.
class CConstantFormulaBuilder;
class CFunctionFormulaBuilder;
class CBinaryFunctionFormulaBuilder;

// Left undefined, so that a T without a specialization below fails to compile. A new kind of
// result needs one here, with a leaf that can be made from a float and a combination that takes
// two operands and a function, and also an instantiation in TLocalFormulaBuilder.cpp.
template <class T>
struct TFormulaParts;

template <>
struct TFormulaParts<Korvo::Math::IConstant> {
    using CLeaf = Korvo::Math::CConstant;
    using CCombination = Korvo::Math::CConstantsCombination;
    using CBuilder = CConstantFormulaBuilder;
};

template <>
struct TFormulaParts<Korvo::Math::IFunction> {
    using CLeaf = Korvo::Math::CConstantFunction;
    using CCombination = Korvo::Math::CFunctionsCombination;
    using CBuilder = CFunctionFormulaBuilder;
};

template <>
struct TFormulaParts<Korvo::Math::IBinaryFunction> {
    using CLeaf = Korvo::Math::CConstantBinaryFunction;
    using CCombination = Korvo::Math::CBinaryFunctionsCombination;
    using CBuilder = CBinaryFunctionFormulaBuilder;
};
