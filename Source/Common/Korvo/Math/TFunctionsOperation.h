// Sum, difference, product or quotient of any number of functions: the first slot's value, then F with each
// further one. Empty slots are skipped; without a first function the result starts from 0.
#pragma once

#include "Korvo/Math/FunctionsLibrary.h"
#include "Korvo/Math/TNFunctionsAggregate.h"

namespace Korvo::Math {

template <float (*F)(float, float)>
class TFunctionsOperation : public TNFunctionsAggregate<IFunction> {
public:
    static const char* ClassId();

    explicit TFunctionsOperation(bool owned = false) : TNFunctionsAggregate(0, owned) {}
    explicit TFunctionsOperation(int count, bool owned = false) : TNFunctionsAggregate(count, owned) {}

    TFunctionsOperation* Clone() const override { return new TFunctionsOperation(*this); }
    const char* GetTypeId() const override { return ClassId(); }
    float Evaluate(float x) const override {
        const Core::TDynamicVector<IFunction*>& slots = GetSlots();
        const int count = slots.GetSize();
        float result = count > 0 && slots[0] ? slots[0]->Evaluate(x) : 0.0f;
        for (int i = 1; i < count; ++i)
            if (slots[i]) result = F(result, slots[i]->Evaluate(x));
        return result;
    }
};

// clang-format off
template <> inline const char* TFunctionsOperation<FunctionsLibrary::Sum>::ClassId() { return "{B8280134-87FF-44ae-809E-1B645160B214}"; }
template <> inline const char* TFunctionsOperation<FunctionsLibrary::Difference>::ClassId() { return "{F95377FF-6828-4a2d-8CB9-2A63C47EA65D}"; }
template <> inline const char* TFunctionsOperation<FunctionsLibrary::Product>::ClassId() { return "{3D5E106B-C306-476c-8817-24E755168A5C}"; }
template <> inline const char* TFunctionsOperation<FunctionsLibrary::Division>::ClassId() { return "{41B8F3B2-540C-4c85-B874-FFA435C71129}"; }
// clang-format on

} // namespace Korvo::Math
