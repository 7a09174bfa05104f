// The same number everywhere: a flat surface.
#pragma once

#include "Korvo/Math/IFunction.h"

namespace Korvo::Math {

class CConstantBinaryFunction : public IBinaryFunction {
public:
    static const char* ClassId() { return "{D21815E0-885C-4996-B493-90E08E953055}"; }

    explicit CConstantBinaryFunction(float value = 0.0f) : value_(value) {}

    void SetValue(float value) { value_ = value; }

    float Evaluate(float, float) const override { return value_; }
    IBinaryFunction* Clone() const override { return new CConstantBinaryFunction(*this); }
    const char* GetTypeId() const override { return ClassId(); }
    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

private:
    float value_;
};

} // namespace Korvo::Math
