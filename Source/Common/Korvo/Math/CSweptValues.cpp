/*
 * Keeps recent values in slots numbered by a CTimeRing and reads them back with straight lines
 * between them. Values and times share their slot numbers, so both containers must have the same
 * length and are sized and cleared together.
 */
#include "Korvo/Math/CSweptValues.h"

#include "Korvo/Serialization/TStdContainerSerializer.h"

namespace Korvo::Math {

void CSweptValues::SetCapacity(unsigned count) {
    // The size is the ring's answer, not count: asking for 5 points gives 8 slots.
    values_ = std::vector<float>(static_cast<std::size_t>(ring_.SetCapacity(count)));
}

void CSweptValues::Clear() {
    ring_.Clear();
    values_.clear();
}

bool CSweptValues::AddValue(float time, float value) {
    const int slot = ring_.Add(time);
    if (slot < 0) return false;
    values_[slot] = value;
    return true;
}

float CSweptValues::Evaluate(float offset) const {
    const std::optional<CTimeRing::Place> place = ring_.Find(offset);
    if (!place) return defaultValue_;
    const float before = values_[place->before];
    // Find names one slot twice for offsets of 0 and above, which give the newest value.
    if (place->before == place->after) return before;
    // Values 10 and 20 with fraction 0.5 give 10 + 0.5 * 10 = 15.
    return before + place->fraction * (values_[place->after] - before);
}

bool CSweptValues::Serialize(Serialization::IWriteDataStream& stream) const {
    bool result = stream.WriteInt("version", 1);
    result &= stream.WriteObject("values", Serialization::TStdContainerSerializer("value", values_));
    result &= ring_.Serialize(stream);
    result &= stream.WriteFloat("defaultValue", defaultValue_);
    return result;
}

bool CSweptValues::DeSerialize(const Serialization::IReadDataStream& stream) {
    Clear();
    int version = 0;
    bool result = stream.ReadInt("version", version);
    Serialization::TStdContainerDeSerializer values("value", values_);
    result &= stream.ReadObject("values", values);
    result &= ring_.DeSerialize(stream);
    result &= stream.ReadFloat("defaultValue", defaultValue_);
    if (ring_.Fits(values_.size())) return result;
    Clear();
    // Clear leaves the default alone, so one taken from rejected data has to be reset here.
    defaultValue_ = 0.0f;
    return false;
}

} // namespace Korvo::Math
