// Functions one after the other: slots f, g give g(f(x)). Empty slots are skipped, so without any function
// the result is x.
#pragma once

#include "Korvo/Math/TNFunctionsAggregate.h"

namespace Korvo::Math {

class CFunctionsComposition : public TNFunctionsAggregate<IFunction> {
public:
    static const char* ClassId() { return "{C6B18AB7-10C4-46c3-975E-91255060ECA9}"; }

    explicit CFunctionsComposition(int count = 0, bool owned = false) : TNFunctionsAggregate(count, owned) {}

    CFunctionsComposition* Clone() const override { return new CFunctionsComposition(*this); }
    const char* GetTypeId() const override { return ClassId(); }
    float Evaluate(float x) const override {
        for (const IFunction* function : GetSlots())
            if (function) x = function->Evaluate(x);
        return x;
    }
};

} // namespace Korvo::Math
