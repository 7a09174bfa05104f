/*
 * Evaluates sampled curves with a shift that wraps around the table. The newer class lets the
 * table turn the argument into a position and wraps that; the older one wraps the argument itself
 * before the table sees it. Both store their shift beside the table's data.
 */
#include "Korvo/Math/TCircularLUTFunction.h"

#include "Korvo/Serialization/IDataStream.h"

#include <cmath>

namespace Korvo::Math {

template <class TTable>
float TCircularLUTFunction<TTable>::Evaluate(float x) const {
    const TTable& table = function_.GetTable();
    const float count = static_cast<float>(table.GetCount());
    float position = table.GetPosition(x) + static_cast<float>(offset_);
    // With 8 samples and an offset of 3, position 7 becomes 10 and wraps to 2. The period is the
    // count, so positions between 7 and 8 read the last sample. A stored offset of -20 takes
    // position 2 to -18, which the floor step below lifts by 24 to 6.
    if (position >= count) position -= count;
    // Stored offsets may lie outside the table.
    if (position < 0.0f || position >= count) position -= std::floor(position / count) * count;
    return table.EvaluateAt(position);
}

template <class TTable>
bool TCircularLUTFunction<TTable>::Serialize(Serialization::IWriteDataStream& stream) const {
    const bool result = function_.Serialize(stream);
    // The call stands before the earlier result so that the offset is written even if the table
    // failed.
    return stream.WriteInt("offset", offset_) && result;
}

template <class TTable>
bool TCircularLUTFunction<TTable>::DeSerialize(const Serialization::IReadDataStream& stream) {
    const bool result = function_.DeSerialize(stream);
    return stream.ReadInt("offset", offset_) && result;
}

template <class TTable>
float TDeprecatedCircularLUTFunction<TTable>::Evaluate(float x) const {
    const TTable& table = this->GetTable();
    x += offsetValue_;
    // An argument equal to the maximum stays on the last sample. One range is taken off at most;
    // the table holds whatever is still outside at its nearer end.
    if (x > table.GetMax()) x -= table.GetMax() - table.GetMin();
    return table.Evaluate(x);
}

template <class TTable>
bool TDeprecatedCircularLUTFunction<TTable>::Serialize(Serialization::IWriteDataStream& stream) const {
    const bool result = TLUTFunction<TTable>::Serialize(stream);
    return stream.WriteFloat("offsetValue", offsetValue_) && result;
}

template <class TTable>
bool TDeprecatedCircularLUTFunction<TTable>::DeSerialize(const Serialization::IReadDataStream& stream) {
    const bool result = TLUTFunction<TTable>::DeSerialize(stream);
    return stream.ReadFloat("offsetValue", offsetValue_) && result;
}

template class TCircularLUTFunction<CSplineTable>;
template class TDeprecatedCircularLUTFunction<CSplineTable>;

} // namespace Korvo::Math
