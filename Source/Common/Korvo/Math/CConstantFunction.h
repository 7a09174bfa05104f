// The same number for every argument: flat curves, and the named parameters of formulas, which are retuned
// through SetValue.
#pragma once

#include "Korvo/Math/IFunction.h"

namespace Korvo::Math {

class CConstantFunction : public virtual IFunction {
public:
    static const char* ClassId() { return "{72E2E475-5248-41cb-BBE2-9E1F1E4BAF30}"; }
    // Shared operands, never deleted by their users.
    static IFunction& Zero();
    static IFunction& One();

    explicit CConstantFunction(float value = 0.0f) : value_(value) {}

    float GetValue() const { return value_; }
    void SetValue(float value) { value_ = value; }

    float Evaluate(float) const override { return value_; }
    IFunction* Clone() const override { return new CConstantFunction(*this); }
    const char* GetTypeId() const override { return ClassId(); }
    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

private:
    float value_;
};

} // namespace Korvo::Math
