// The functions that every formula can call. Both answer a shared object, or null for other names.
#pragma once

#include "Korvo/Math/IFunction.h"

#include <string_view>

const Korvo::Math::IFunction* FindLibraryFunction(std::string_view name);
const Korvo::Math::IBinaryFunction* FindLibraryBinaryFunction(std::string_view name);
