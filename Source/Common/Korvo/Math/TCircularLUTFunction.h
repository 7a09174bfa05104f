// Sampled curves whose argument wraps around.
#pragma once

#include "Korvo/Math/TLUTFunction.h"

namespace Korvo::Math {

// Shifted by an offset in positions of the table. The offset only comes with stored curves.
template <class TTable>
class TCircularLUTFunction : public virtual IFunction, public virtual Containers::ICount {
public:
    static const char* ClassId();

    int GetCount() const override { return function_.GetTable().GetCount(); }
    void SetCount(int count) override { function_.GetTable().SetCount(count); }

    float Evaluate(float x) const override;
    IFunction* Clone() const override { return new TCircularLUTFunction(*this); }
    const char* GetTypeId() const override { return ClassId(); }
    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

private:
    TLUTFunction<TTable> function_;
    int offset_ = 0;
};

// Shifted by an offset in units of the argument: the older form, still found in stored curves.
template <class TTable>
class TDeprecatedCircularLUTFunction : public TLUTFunction<TTable> {
public:
    static const char* ClassId();

    float Evaluate(float x) const override;
    IFunction* Clone() const override { return new TDeprecatedCircularLUTFunction(*this); }
    const char* GetTypeId() const override { return ClassId(); }
    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

private:
    float offsetValue_ = 0.0f;
};

template <>
inline const char* TCircularLUTFunction<CSplineTable>::ClassId() {
    return "{AAC13163-0B6E-4a60-A1BE-257878A0B336}";
}
template <>
inline const char* TDeprecatedCircularLUTFunction<CSplineTable>::ClassId() {
    return "{C2D27847-1FD3-461e-9E92-922EAE3D07E2}";
}

} // namespace Korvo::Math
