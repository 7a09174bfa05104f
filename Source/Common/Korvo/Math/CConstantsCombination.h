// combineFunction(func1, func2) of two constants
#pragma once

#include "Korvo/Math/CConstant.h"
#include "Korvo/Math/TBinaryFunction.h"
#include "Korvo/Math/TNFunctionsCombination.h"

namespace Korvo::Math {

// Combines two constants into one; the result is worked out anew at each GetValue, so nothing is
// cached here that could go stale.
class CConstantsCombination : public TNFunctionsCombination<IConstant> {
public:
    static const char* ClassId() { return "{5145420A-1DCF-449e-8AC4-0006CF96D0F2}"; }

    // The false says that the three shared instances are not owned and must not be deleted.
    CConstantsCombination()
        : CConstantsCombination(&CConstant::Zero(), &CConstant::Zero(),
                                &TBinaryFunction<FunctionsLibrary::Average>::Instance(), false) {}
    using TNFunctionsCombination::TNFunctionsCombination;

    float GetValue() const override {
        // A statement of its own fixes the order: C++ leaves the order of evaluating arguments
        // open.
        const float value1 = GetFunc1().GetValue();
        return Combine(value1, GetFunc2().GetValue());
    }
    IConstant* Clone() const override { return new CConstantsCombination(*this); }
    const char* GetTypeId() const override { return ClassId(); }

protected:
    IConstant* CreateDefaultFunction() const override { return new CConstant; }
};

} // namespace Korvo::Math
