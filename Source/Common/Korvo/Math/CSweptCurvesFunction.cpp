/*
 * Keeps clones of recent curves in slots whose numbers come from a CTimeRing. The ring decides
 * which slot a new curve takes and which two curves surround a moment; this code owns the curves
 * and blends their results. SetCapacity or a successful DeSerialize has to come first, because
 * without storage the ring refuses each curve. curves_ and the ring must have the same number of
 * slots, so they are sized and cleared together.
 */
#include "Korvo/Math/CSweptCurvesFunction.h"

#include "Korvo/Math/CConstantFunction.h"
#include "Korvo/Math/StoredFunctions.h"

namespace Korvo::Math {

CSweptCurvesFunction::CSweptCurvesFunction() : defaultCurve_(new CConstantFunction, true) {}

CSweptCurvesFunction::CSweptCurvesFunction(const CSweptCurvesFunction& other)
    : ring_(other.ring_), curves_(other.curves_.size()), defaultCurve_(other.defaultCurve_) {
    // The pointers can't be copied, so each curve is cloned; empty slots stay null.
    for (std::size_t i = 0; i < curves_.size(); ++i)
        if (other.curves_[i]) curves_[i].reset(other.curves_[i]->Clone());
}

void CSweptCurvesFunction::SetCapacity(unsigned count) {
    curves_ = std::vector<std::unique_ptr<IFunction>>(static_cast<std::size_t>(ring_.SetCapacity(count)));
}

void CSweptCurvesFunction::Clear() {
    ring_.Clear();
    curves_.clear();
}

bool CSweptCurvesFunction::AddCurve(float time, const IFunction& curve) {
    // Cloned before the ring changes: if cloning throws, no point is left without its curve. A
    // refused clone is freed on return.
    std::unique_ptr<IFunction> clone(curve.Clone());
    const int slot = ring_.Add(time);
    if (slot < 0) return false;
    // In a full ring this also deletes the oldest curve, whose slot is used again.
    curves_[static_cast<std::size_t>(slot)] = std::move(clone);
    return true;
}

float CSweptCurvesFunction::Evaluate(float offset, float x) const {
    const std::optional<CTimeRing::Place> place = ring_.Find(offset);
    if (!place) return defaultCurve_.Get()->Evaluate(x);
    const float before = curves_[static_cast<std::size_t>(place->before)]->Evaluate(x);
    if (place->before == place->after) return before;
    const float after = curves_[static_cast<std::size_t>(place->after)]->Evaluate(x);
    // With before 2, after 6 and fraction 0.25 this gives 2 + 4 * 0.25 = 3.
    return before + (after - before) * place->fraction;
}

bool CSweptCurvesFunction::Serialize(Serialization::IWriteDataStream& stream) const {
    bool result = stream.WriteInt("version", 1);
    result &= WriteFunctions(stream, "values", "value", curves_);
    result &= ring_.Serialize(stream);
    result &= WriteFunction(stream, "defaultValue", defaultCurve_.Get());
    return result;
}

bool CSweptCurvesFunction::DeSerialize(const Serialization::IReadDataStream& stream) {
    Clear();
    defaultCurve_.Reset(new CConstantFunction, true);
    int version = 0;
    bool result = stream.ReadInt("version", version);
    result &= ReadFunctions(stream, "values", "value", curves_);
    result &= ring_.DeSerialize(stream);
    result &= ReadFunction(stream, "defaultValue", defaultCurve_);
    // Fits comes first because HasAllCurves relies on a consistent ring. When both hold, the data
    // stays, even if a key failed and the answer is false.
    if (ring_.Fits(curves_.size()) && HasAllCurves()) return result;
    Clear();
    defaultCurve_.Reset(new CConstantFunction, true);
    return false;
}

bool CSweptCurvesFunction::HasAllCurves() const {
    // A null is allowed only where the ring has no point, since Evaluate uses the curves without
    // checking them.
    for (std::size_t i = 0; i < curves_.size(); ++i)
        if (!curves_[i] && ring_.IsValidSlot(static_cast<int>(i))) return false;
    return true;
}

} // namespace Korvo::Math
