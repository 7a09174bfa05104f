// combineFunction(func1(x), func2(x))
#pragma once

#include "Korvo/Math/TBinaryFunction.h"
#include "Korvo/Math/TFunction.h"
#include "Korvo/Math/TNFunctionsCombination.h"

namespace Korvo::Math {

// Evaluates two functions at the same x and joins their results with a binary function.
class CFunctionsCombination : public TNFunctionsCombination<IFunction> {
    using CIdentity = TFunction<FunctionsLibrary::Identity>;
    using CAverage = TBinaryFunction<FunctionsLibrary::Average>;

public:
    static const char* ClassId() { return "{FA439331-DF20-4e00-8922-1FEEE83F9B39}"; }

    // Shared instances again, so they are not owned. The average of x with itself is x: for 3 it
    // is (3 + 3) * 0.5 = 3.
    CFunctionsCombination()
        : CFunctionsCombination(&CIdentity::Instance(), &CIdentity::Instance(), &CAverage::Instance(),
                                false) {}
    using TNFunctionsCombination::TNFunctionsCombination;

    float Evaluate(float x) const override {
        // Kept apart from the call below so that the first function is evaluated before the
        // second.
        const float value1 = GetFunc1().Evaluate(x);
        return Combine(value1, GetFunc2().Evaluate(x));
    }
    IFunction* Clone() const override { return new CFunctionsCombination(*this); }
    const char* GetTypeId() const override { return ClassId(); }

protected:
    // A clone, since the instance itself is shared.
    IFunction* CreateDefaultFunction() const override { return CIdentity::Instance().Clone(); }
};

} // namespace Korvo::Math
