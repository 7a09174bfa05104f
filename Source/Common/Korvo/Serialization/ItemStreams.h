// How one item of a list or vector is written and read: numbers as such, everything else as an object of its
// own.
#pragma once

#include "Korvo/Core/CCharString.h"
#include "Korvo/Serialization/IDataStream.h"

#include <type_traits>

namespace Korvo::Serialization {

// The keys of a list: a prefix, which may be null, with "Count" or the index behind it.
inline Core::CCharString MakeItemKey(const char* prefix, int index) {
    Core::CCharString key(prefix), number;
    Core::ToString(number, index, false);
    key.Append(number, false);
    return key;
}
inline Core::CCharString MakeCountKey(const char* prefix) {
    Core::CCharString key(prefix);
    key.Append("Count", false);
    return key;
}

inline bool WriteItem(IWriteDataStream& stream, const char* key, float item) {
    return stream.WriteFloat(key, item);
}
inline bool WriteItem(IWriteDataStream& stream, const char* key, const ISerialize& item) {
    return stream.WriteObject(key, item);
}
inline bool ReadItem(const IReadDataStream& stream, const char* key, float& item) {
    return stream.ReadFloat(key, item);
}
inline bool ReadItem(const IReadDataStream& stream, const char* key, IDeSerialize& item) {
    return stream.ReadObject(key, item);
}

// Whether there is an item, without making anything of it.
template <class TItem>
bool HasItem(const IReadDataStream& stream, const char* key) {
    if constexpr (std::is_convertible_v<TItem*, IDeSerialize*>) {
        struct CProbe : IDeSerialize {
            bool DeSerialize(const IReadDataStream&) override { return true; }
        } probe;
        return stream.ReadObject(key, probe);
    } else {
        TItem item{};
        return ReadItem(stream, key, item);
    }
}

// Counts come from files that anybody may have damaged or made. Before room is made for more items than
// anybody needs, they must all be there.
template <class TItem>
bool IsCountPlausible(const IReadDataStream& stream, const char* prefix, int count) {
    constexpr int Generous = 65536;
    if (count <= Generous) return count >= 0;
    if (!HasItem<TItem>(stream, MakeItemKey(prefix, count - 1))) return false;
    int index = Generous;
    while (index < count && HasItem<TItem>(stream, MakeItemKey(prefix, index)))
        ++index;
    return index == count;
}

// For readers that make room item by item, and may thus keep what is there: says when to stop looking for
// more.
class CAbsentItems {
public:
    bool Count(bool isThere) {
        inARow_ = isThere ? 0 : inARow_ + 1;
        return isThere;
    }
    bool IsHopeless() const { return inARow_ > 1000; }

private:
    int inARow_ = 0;
};

} // namespace Korvo::Serialization
