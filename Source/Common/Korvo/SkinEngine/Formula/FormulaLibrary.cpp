/*
 * Maps the names that formulas call to function objects, by comparing them one after the other.
 * The table holds pointers to Instance functions, not objects, so it is a compile-time constant
 * and an object is asked for only when its name was found. The builders clone what they get, since
 * the objects are shared.
 */
#include "Korvo/SkinEngine/Formula/FormulaLibrary.h"

#include "Korvo/Math/TBinaryFunction.h"
#include "Korvo/Math/TFunction.h"

using namespace Korvo::Math;

namespace {

template <float (*F)(float)>
constexpr auto Unary = &TFunction<F>::Instance;
template <float (*F)(float, float)>
constexpr auto Binary = &TBinaryFunction<F>::Instance;

struct NamedFunction {
    std::string_view name;
    IFunction& (*getInstance)();
};

// Whole names are compared, with their case, so "cosh" and "cos" can stand in any order.
constexpr NamedFunction Functions[] = {
    {"exp", Unary<FunctionsLibrary::Exp>},   {"log", Unary<FunctionsLibrary::Log>},
    {"cosh", Unary<FunctionsLibrary::Cosh>}, {"sinh", Unary<FunctionsLibrary::Sinh>},
    {"tanh", Unary<FunctionsLibrary::Tanh>}, {"sqrt", Unary<FunctionsLibrary::SquareRoot>},
    {"cos", Unary<FunctionsLibrary::Cos>},   {"sin", Unary<FunctionsLibrary::Sin>},
    {"tan", Unary<FunctionsLibrary::Tan>},   {"floor", Unary<FunctionsLibrary::Floor>},
    {"ceil", Unary<FunctionsLibrary::Ceil>}, {"round", Unary<FunctionsLibrary::Round>},
    {"abs", Unary<FunctionsLibrary::Abs>},
};

} // namespace

const IFunction* FindLibraryFunction(std::string_view name) {
    for (const NamedFunction& function : Functions)
        if (name == function.name) return &function.getInstance();
    return nullptr;
}

const IBinaryFunction* FindLibraryBinaryFunction(std::string_view name) {
    if (name == "min") return &Binary<FunctionsLibrary::Min>();
    if (name == "max") return &Binary<FunctionsLibrary::Max>();
    return nullptr;
}
