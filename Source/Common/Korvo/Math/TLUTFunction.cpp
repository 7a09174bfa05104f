/*
 * Stores a sampled curve as an object named "table" that holds its bounds, its count and its
 * samples as one block of bytes. Two small adapters carry the table to and from the stream. The
 * interpolator's guards aren't stored; SetValues fills them again from the first and last sample.
 * Reading changes the table step by step, so a bound that was found stays set even if a later
 * field is missing.
 */
#include "Korvo/Math/TLUTFunction.h"

#include "Korvo/Serialization/IDataStream.h"

#include <cstring>
#include <memory>

namespace Korvo::Math {
namespace {

template <class TTable>
class TTableSerializer : public virtual Serialization::ISerialize {
public:
    explicit TTableSerializer(const TTable& table) : table_(table) {}

    bool Serialize(Serialization::IWriteDataStream& stream) const override {
        const int count = table_.GetCount();
        // Points past the leading guards, so the block written below covers exactly `count`
        // floats, in the machine's own byte layout.
        const char* samples = reinterpret_cast<const char*>(table_.GetSamples());
        bool result = stream.WriteFloat("min", table_.GetMin());
        // Joined with &= and not &&, so a failed field doesn't keep the later ones from being
        // written.
        result &= stream.WriteFloat("max", table_.GetMax());
        result &= stream.WriteInt("valuesCount", count);
        result &= stream.WriteData("values", samples, count * static_cast<int>(sizeof(float)));
        return result;
    }

private:
    const TTable& table_;
};

template <class TTable>
class TTableDeSerializer : public virtual Serialization::IDeSerialize {
public:
    explicit TTableDeSerializer(TTable& table) : table_(table) {}

    bool DeSerialize(const Serialization::IReadDataStream& stream) override {
        float bound = 0.0f;
        const bool hasMin = stream.ReadFloat("min", bound);
        if (hasMin) table_.SetMin(bound);
        const bool hasMax = stream.ReadFloat("max", bound);
        if (hasMax) table_.SetMax(bound);
        // ReadValues comes first in the condition, so the samples are read even when a bound was
        // missing.
        return ReadValues(stream) && hasMin && hasMax;
    }

private:
    bool ReadValues(const Serialization::IReadDataStream& stream) {
        int count = 0;
        char* data = nullptr;
        int size = 0; // an empty block may leave it alone
        const bool hasCount = stream.ReadInt("valuesCount", count);
        const bool hasValues = stream.ReadData("values", data, size);
        // Takes over the block before the first return, so it is freed on each way out.
        const std::unique_ptr<char[]> block(data);
        if (!hasCount || !hasValues) return false;
        // 100 samples must come with 400 bytes. The product is formed in 64 bits because a large
        // count times 4 could overflow an int. A mismatch keeps the old samples and still counts
        // as read.
        if (count < 0 || static_cast<long long>(count) * static_cast<int>(sizeof(float)) != size) return true;
        std::vector<float> values(static_cast<std::size_t>(count));
        // Copied as bytes, since a char block needn't be aligned for floats. An empty block may
        // have no data at all, hence the check.
        if (count > 0) std::memcpy(values.data(), data, static_cast<std::size_t>(size));
        table_.SetValues(values.data(), count);
        return true;
    }

    TTable& table_;
};

} // namespace

template <class TTable>
bool TLUTFunction<TTable>::Serialize(Serialization::IWriteDataStream& stream) const {
    return stream.WriteObject("table", TTableSerializer<TTable>(table_));
}

template <class TTable>
bool TLUTFunction<TTable>::DeSerialize(const Serialization::IReadDataStream& stream) {
    TTableDeSerializer<TTable> table(table_);
    return stream.ReadObject("table", table);
}

// The member functions are defined in this source alone, so each table type in use has to be
// instantiated here.
template class TLUTFunction<CNearestTable>;
template class TLUTFunction<CLinearTable>;
template class TLUTFunction<CSplineTable>;

} // namespace Korvo::Math
