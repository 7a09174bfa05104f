// Formula text as it stands in skins and model files, turned into function objects. All answer a new object,
// owned by the caller, or null when the text is null or no valid formula; error messages are up to the
// caller.
#pragma once

#include "Korvo/Math/TIParametrizedFunction.h"

Korvo::Math::IConstant* CreateConstantFromFormula(const char* text);
Korvo::Math::IFunction* CreateFunctionFromFormula(const char* text, const char* variable);

// Unknown names become parameters of the result.
Korvo::Math::TIParametrizedFunction<Korvo::Math::IConstant>*
CreateParametrizedConstantFromFormula(const char* text);
Korvo::Math::TIParametrizedFunction<Korvo::Math::IFunction>*
CreateParametrizedFunctionFromFormula(const char* text, const char* variable);
Korvo::Math::TIParametrizedFunction<Korvo::Math::IBinaryFunction>*
CreateParametrizedBinaryFunctionFromFormula(const char* text, const char* x, const char* y);
