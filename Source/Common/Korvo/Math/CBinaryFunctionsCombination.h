// combineFunction(func1(x, y), func2(x, y))
#pragma once

#include "Korvo/Math/TBinaryFunction.h"
#include "Korvo/Math/TNFunctionsCombination.h"

namespace Korvo::Math {

class CBinaryFunctionsCombination : public TNFunctionsCombination<IBinaryFunction> {
    using CAverage = TBinaryFunction<FunctionsLibrary::Average>;

public:
    static const char* ClassId() { return "{A8FBFEF4-0FFE-41a6-83AC-D8B94B84AABF}"; }

    // The same shared average serves in all three places, hence not owned. For 2 and 4 both inner
    // functions give 3, and so does their average.
    CBinaryFunctionsCombination()
        : CBinaryFunctionsCombination(&CAverage::Instance(), &CAverage::Instance(), &CAverage::Instance(),
                                      false) {}
    using TNFunctionsCombination::TNFunctionsCombination;

    float Evaluate(float x, float y) const override {
        // A statement of its own makes `func1` run before `func2`; C++ leaves the order of
        // arguments in a call open.
        const float value1 = GetFunc1().Evaluate(x, y);
        return Combine(value1, GetFunc2().Evaluate(x, y));
    }
    IBinaryFunction* Clone() const override { return new CBinaryFunctionsCombination(*this); }
    const char* GetTypeId() const override { return ClassId(); }

protected:
    // Answers a clone, not the shared instance that the default constructor borrows.
    IBinaryFunction* CreateDefaultFunction() const override { return CAverage::Instance().Clone(); }
};

} // namespace Korvo::Math
