// What the constants among the function objects share: a number that can be changed, and that is stored as
// "value". I is the interface of the function object.
#pragma once

#include "Korvo/Serialization/IDataStream.h"

namespace Korvo::Math {

template <class I>
class TStoredNumber : public virtual I {
public:
    float GetValue() const { return value_; } // of an IConstant too
    void SetValue(float value) { value_ = value; }

    bool Serialize(Serialization::IWriteDataStream& stream) const override {
        return stream.WriteFloat("value", value_);
    }
    bool DeSerialize(const Serialization::IReadDataStream& stream) override {
        return stream.ReadFloat("value", value_);
    }

protected:
    explicit TStoredNumber(float value) : value_(value) {}

private:
    float value_;
};

} // namespace Korvo::Math
