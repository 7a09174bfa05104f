/*
 * Makes a builder for the wanted kind of result, lets it read the text and returns the raw pointer
 * that it gives. Variable names go to the builder's constructor, the text to its build method. The
 * builders are temporaries that end with the return statement, so they carry no state from one
 * call to the next.
 */
#include "Korvo/SkinEngine/Formula/CreateFromFormula.h"

#include "Korvo/SkinEngine/Formula/TParametrizedFunctionFormulaBuilder.h"

using namespace Korvo::Math;

IConstant* CreateConstantFromFormula(const char* text) {
    return CConstantFormulaBuilder().BuildFromText(text);
}

IFunction* CreateFunctionFromFormula(const char* text, const char* variable) {
    return CFunctionFormulaBuilder(variable).BuildFromText(text);
}

TIParametrizedFunction<IConstant>* CreateParametrizedConstantFromFormula(const char* text) {
    return TParametrizedFunctionFormulaBuilder<IConstant>().Build(text);
}

TIParametrizedFunction<IFunction>* CreateParametrizedFunctionFromFormula(const char* text,
                                                                         const char* variable) {
    return CParametrizedFunctionFormulaBuilder(variable).Build(text);
}

TIParametrizedFunction<IBinaryFunction>*
CreateParametrizedBinaryFunctionFromFormula(const char* text, const char* x, const char* y) {
    return CParametrizedBinaryFunctionFormulaBuilder(x, y).Build(text);
}
