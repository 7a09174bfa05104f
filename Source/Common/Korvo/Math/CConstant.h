// A number in a constant formula. Named parameters of formulas are retuned through SetValue.
#pragma once

#include "Korvo/Math/IFunction.h"

namespace Korvo::Math {

class CConstant : public IConstant {
public:
    static const char* ClassId() { return "{8794ACBA-1CC8-4ab8-902F-3A2C352E66CE}"; }
    static IConstant& Zero(); // shared, never deleted by its users

    explicit CConstant(float value = 0.0f) : value_(value) {}

    void SetValue(float value) { value_ = value; }

    float GetValue() const override { return value_; }
    IConstant* Clone() const override { return new CConstant(*this); }
    const char* GetTypeId() const override { return ClassId(); }
    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

private:
    float value_;
};

} // namespace Korvo::Math
