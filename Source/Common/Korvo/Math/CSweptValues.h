// The recent history of a value, read back as a function of the time before the newest point: 0 is now, -2.5
// is two and a half seconds ago. Between points it runs straight; what lies before the oldest is the default.
#pragma once

#include "Korvo/Math/CTimeRing.h"
#include "Korvo/Math/IFunction.h"

namespace Korvo::Math {

class CSweptValues : public IFunction {
public:
    static const char* ClassId() { return "{852FDB81-5DDA-4440-9598-AF98A8CFBC3D}"; }

    // Comes before the first value, and forgets all values. See CTimeRing.
    void SetCapacity(unsigned count);
    void Clear();
    // False when the time is not newer than the newest.
    bool AddValue(float time, float value);
    void ShiftOrigin(float seconds) { ring_.ShiftOrigin(seconds); }
    // The length of the history as its owner wants it: stored with it, and nothing else.
    float GetDuration() const { return ring_.GetDuration(); }
    void SetDuration(float seconds) { ring_.SetDuration(seconds); }
    void SetDefaultValue(float value) { defaultValue_ = value; }

    float Evaluate(float offset) const override;
    IFunction* Clone() const override { return new CSweptValues(*this); }
    const char* GetTypeId() const override { return ClassId(); }
    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    // Leaves the object empty when what it reads doesn't fit together.
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

private:
    CTimeRing ring_;
    std::vector<float> values_;
    float defaultValue_ = 0.0f;
};

} // namespace Korvo::Math
