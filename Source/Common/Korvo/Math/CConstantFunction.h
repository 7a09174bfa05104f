// The same number for every argument: flat curves, and the named parameters of formulas, which are retuned
// through SetValue.
#pragma once

#include "Korvo/Math/IFunction.h"
#include "Korvo/Math/TStoredNumber.h"

namespace Korvo::Math {

class CConstantFunction : public TStoredNumber<IFunction> {
public:
    static const char* ClassId() { return "{72E2E475-5248-41cb-BBE2-9E1F1E4BAF30}"; }
    // Shared operands, never deleted by their users.
    static IFunction& Zero() {
        static CConstantFunction instance(0.0f);
        return instance;
    }
    static IFunction& One() {
        static CConstantFunction instance(1.0f);
        return instance;
    }

    explicit CConstantFunction(float value = 0.0f) : TStoredNumber(value) {}

    float Evaluate(float) const override { return GetValue(); }
    IFunction* Clone() const override { return new CConstantFunction(*this); }
    const char* GetTypeId() const override { return ClassId(); }
};

} // namespace Korvo::Math
