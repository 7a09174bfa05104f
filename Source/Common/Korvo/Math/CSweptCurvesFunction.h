// The recent history of a curve, as a surface: the first argument is the time before the newest curve (see
// CSweptValues), the second the argument of the curves.
#pragma once

#include "Korvo/Core/TOwnership.h"
#include "Korvo/Math/CTimeRing.h"
#include "Korvo/Math/IFunction.h"

#include <memory>
#include <vector>

namespace Korvo::Math {

class CSweptCurvesFunction : public IBinaryFunction {
public:
    static const char* ClassId() { return "{D4E5AB2C-72BD-446e-BC18-BA7745DCA94A}"; }

    CSweptCurvesFunction();
    CSweptCurvesFunction(const CSweptCurvesFunction& other);

    // Comes before the first curve, and forgets all curves. See CTimeRing.
    void SetCapacity(unsigned count);
    void Clear();
    // Keeps a clone. False when the time is not newer than the newest.
    bool AddCurve(float time, const IFunction& curve);
    void ShiftOrigin(float seconds) { ring_.ShiftOrigin(seconds); }
    // The length of the history as its owner wants it: stored with it, and nothing else.
    void SetDuration(float seconds) { ring_.SetDuration(seconds); }
    void SetDefaultCurve(const IFunction& curve) { defaultCurve_.Reset(curve.Clone(), true); }

    float Evaluate(float offset, float x) const override;
    IBinaryFunction* Clone() const override { return new CSweptCurvesFunction(*this); }
    const char* GetTypeId() const override { return ClassId(); }
    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    // Leaves the object empty when what it reads doesn't fit together.
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

private:
    bool HasAllCurves() const; // whether each point in time has its curve

    CTimeRing ring_;
    std::vector<std::unique_ptr<IFunction>> curves_; // null where there is no point
    Core::TOwnershipWithClone<IFunction> defaultCurve_;
};

} // namespace Korvo::Math
