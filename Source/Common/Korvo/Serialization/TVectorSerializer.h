// Vectors in keyed streams: the number of items under the prefix with "Count", the items under the prefix
// with their index. Every item is written and read even after one has failed; the result says whether all
// went well.
#pragma once

#include "Korvo/Serialization/ItemStreams.h"

namespace Korvo::Serialization {

template <class TVector>
class TVectorSerializer : public virtual ISerialize {
public:
    TVectorSerializer(const char* prefix, const TVector& vector) : prefix_(prefix), vector_(vector) {}

    bool Serialize(IWriteDataStream& stream) const override {
        bool result = stream.WriteInt(MakeCountKey(prefix_), vector_.GetSize());
        for (int i = 0; i < vector_.GetSize(); ++i)
            result &= WriteItem(stream, MakeItemKey(prefix_, i), vector_[i]);
        return result;
    }

    // The vector as one object under a key of its own.
    static bool WriteObject(IWriteDataStream& stream, const char* key, const TVector& vector,
                            const char* prefix) {
        return stream.WriteObject(key, TVectorSerializer(prefix, vector));
    }

private:
    const char* prefix_;
    const TVector& vector_;
};

// Reads into the elements that the vector has.
template <class TVector>
class TVectorDeSerializer : public virtual IDeSerialize {
public:
    TVectorDeSerializer(const char* prefix, TVector& vector) : prefix_(prefix), vector_(vector) {}

    bool DeSerialize(const IReadDataStream& stream) override {
        bool result = true;
        for (int i = 0; i < vector_.GetSize(); ++i)
            result &= ReadItem(stream, MakeItemKey(prefix_, i), vector_[i]);
        return result;
    }

    // What TVectorSerializer::WriteObject wrote; resizes the vector.
    static bool ReadObject(const IReadDataStream& stream, const char* key, TVector& vector,
                           const char* prefix);

protected:
    const char* prefix_;
    TVector& vector_;
};

// Gives the vector the stored size first. Without a believable count the vector stays as it is.
template <class TVector>
class TDynamicVectorDeSerializer : public TVectorDeSerializer<TVector> {
public:
    using TVectorDeSerializer<TVector>::TVectorDeSerializer;

    bool DeSerialize(const IReadDataStream& stream) override {
        using TItem = std::remove_reference_t<decltype(this->vector_[0])>;
        int count = 0;
        if (!stream.ReadInt(MakeCountKey(this->prefix_), count)) return false;
        if (!IsCountPlausible<TItem>(stream, this->prefix_, count)) return false;
        this->vector_.SetSize(count, true);
        return TVectorDeSerializer<TVector>::DeSerialize(stream);
    }
};

template <class TVector>
bool TVectorDeSerializer<TVector>::ReadObject(const IReadDataStream& stream, const char* key, TVector& vector,
                                              const char* prefix) {
    TDynamicVectorDeSerializer<TVector> reader(prefix, vector);
    return stream.ReadObject(key, reader);
}

} // namespace Korvo::Serialization
