// A sampled curve as a function object.
#pragma once

#include "Korvo/Math/IFunction.h"
#include "Korvo/Math/TLookupTable.h"

namespace Korvo::Math {

template <class TTable>
class TLUTFunction : public virtual IFunction {
public:
    static const char* ClassId();

    // Gives the table itself, not a copy: writing through it changes what Evaluate returns from
    // then on, and there is no lock around it.
    TTable& GetTable() { return table_; }
    const TTable& GetTable() const { return table_; }

    float Evaluate(float x) const override { return table_.Evaluate(x); }
    // The table is a plain member that keeps its samples in a vector, so the clone gets samples of
    // its own.
    IFunction* Clone() const override { return new TLUTFunction(*this); }
    const char* GetTypeId() const override { return ClassId(); }
    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    // A block of samples that doesn't fit its count is ignored.
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

private:
    TTable table_;
};

using CNearestTable = Core::TLookupTable<float, Core::TNearestInterpolator<float, float>>;
using CLinearTable = Core::TLookupTable<float, Core::TLinearInterpolator<float, float>>;
using CSplineTable = Core::TLookupTable<float, Core::TConstrainedSplineInterpolator<float, float>>;

// The three kinds store the same fields and differ only in how they read between samples. The
// identifier is thus the one thing in stored data that tells them apart.
template <>
inline const char* TLUTFunction<CNearestTable>::ClassId() {
    return "{231C870E-FE12-41c6-8C0D-922CA68AD4F4}";
}
template <>
inline const char* TLUTFunction<CLinearTable>::ClassId() {
    return "{1AB22102-22F5-45b9-BDAF-54B85C61968F}";
}
template <>
inline const char* TLUTFunction<CSplineTable>::ClassId() {
    return "{CBE364D9-829B-4dd4-91B0-69DE39D28923}";
}

} // namespace Korvo::Math
