// Linear magnitudes as decibels between two bounds. Stored curves hold this class.
#pragma once

#include "Korvo/Math/IFunction.h"

namespace Korvo::Audio::DSP::Algorithm {

class CTodBFunction : public virtual Math::IFunction {
public:
    static const char* ClassId() { return "{999F366A-274C-4bd8-9E5A-B14A2865C500}"; }

    float Evaluate(float x) const override; // x that isn't positive gives the lower bound
    Math::IFunction* Clone() const override;
    const char* GetTypeId() const override { return ClassId(); }
    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

private:
    float mindB_ = -200.0f;
    float maxdB_ = 200.0f;
};

} // namespace Korvo::Audio::DSP::Algorithm
