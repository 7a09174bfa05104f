// The formula of a FORMULA_PARAM, FORMULA_CURVE or FORMULA_SURFACE, with the names that it leaves open.
#pragma once

#include "Korvo/Containers/INamedAttributes.h"
#include "Korvo/SkinEngine/Formula/CreateFromFormula.h"

#include <memory>

namespace Korvo::SkinEngine {

// F is what the formula yields. Null when it is missing or invalid.
template <class F>
std::unique_ptr<Math::TIParametrizedFunction<F>>
BuildFormula(const Containers::IConstNamedAttributes& attributes) {
    const auto getName = [&](const char* attribute, const char* usual) {
        const char* name = attributes.GetValue(attribute);
        return name ? name : usual;
    };
    const char* formula = attributes.GetValue("formula");
    Math::TIParametrizedFunction<F>* function = nullptr;
    if constexpr (std::is_same_v<F, Math::IConstant>)
        function = CreateParametrizedConstantFromFormula(formula);
    else if constexpr (std::is_same_v<F, Math::IFunction>)
        function = CreateParametrizedFunctionFromFormula(formula, getName("variable", "x"));
    else
        function = CreateParametrizedBinaryFunctionFromFormula(formula, getName("x_variable", "x"),
                                                               getName("y_variable", "y"));
    return std::unique_ptr<Math::TIParametrizedFunction<F>>(function);
}

// Deletes the iterator.
template <class TCall>
void ForEachName(Containers::IConstValueIterator<const char*>* names, const TCall& call) {
    const std::unique_ptr<Containers::IConstValueIterator<const char*>> owned(names);
    for (names->First(); !names->IsEnd(); names->Next())
        call(names->GetValue());
}

} // namespace Korvo::SkinEngine
