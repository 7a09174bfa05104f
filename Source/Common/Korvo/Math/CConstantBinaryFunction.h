// The same number everywhere: a flat surface.
#pragma once

#include "Korvo/Math/IFunction.h"
#include "Korvo/Math/TStoredNumber.h"

namespace Korvo::Math {

// Evaluate ignores both of its arguments and hands back the number kept by the TStoredNumber base.
class CConstantBinaryFunction : public TStoredNumber<IBinaryFunction> {
public:
    static const char* ClassId() { return "{D21815E0-885C-4996-B493-90E08E953055}"; }

    explicit CConstantBinaryFunction(float value = 0.0f) : TStoredNumber(value) {}

    float Evaluate(float, float) const override { return GetValue(); }
    // The copy is a separate heap object, so changing its number later leaves this one alone.
    IBinaryFunction* Clone() const override { return new CConstantBinaryFunction(*this); }
    const char* GetTypeId() const override { return ClassId(); }
};

} // namespace Korvo::Math
