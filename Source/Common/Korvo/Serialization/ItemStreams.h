// How one item of a list or vector is written and read: numbers as such, everything else as an object of its
// own.
#pragma once

#include "Korvo/Core/CCharString.h"
#include "Korvo/Serialization/IDataStream.h"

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

// Counts come from files that anybody may have damaged or made. One that nobody needs is only believed when
// the last item is really there, before room is made for all of them.
template <class TItem>
bool IsCountPlausible(const IReadDataStream& stream, const char* prefix, int count) {
    constexpr int Generous = 65536;
    if (count < 0) return false;
    if (count <= Generous) return true;
    TItem last{};
    return ReadItem(stream, MakeItemKey(prefix, count - 1), last);
}

} // namespace Korvo::Serialization
