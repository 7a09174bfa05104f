/*
 * Writes a table of names and texts as a count and numbered pairs, and rebuilds it from them. The
 * writer walks two iterators in step, so names and values must come in the same order. Index 0
 * belongs to the first pair on both sides.
 */
#include "Korvo/Serialization/CNamedAttributesSerializer.h"

#include "Korvo/Serialization/ItemStreams.h"
#include "Korvo/Serialization/TSerializableNamedValue.h"

#include <memory>

namespace Korvo::Serialization {

namespace {
using CPair = TSerializableNamedValue<char*>;
} // namespace

bool CNamedAttributesSerializer::Serialize(IWriteDataStream& stream) const {
    using IIterator = Containers::IConstValueIterator<const char*>;
    const std::unique_ptr<IIterator> names(attributes_.CreateNamesIterator());
    const std::unique_ptr<IIterator> values(attributes_.CreateValuesIterator());
    if (!names || !values) return true;
    int count = 0;
    // The count stands before the pairs, so the names are walked once just for it and then again
    // from First.
    for (names->First(); !names->IsEnd(); names->Next())
        ++count;
    stream.WriteInt("count", count);
    int index = 0;
    values->First();
    for (names->First(); !names->IsEnd() && !values->IsEnd(); names->Next(), values->Next())
        stream.WriteObject(MakeItemKey(nullptr, index++), CPair(names->GetValue(), values->GetValue()));
    return true;
}

bool CNamedAttributesDeSerializer::DeSerialize(const IReadDataStream& stream) {
    attributes_.Clear();
    int count = 0;
    if (!stream.ReadInt("count", count)) return true;
    // A negative count makes the result false, and the loop doesn't run.
    bool result = count >= 0;
    CAbsentItems absent;
    for (int i = 0; i < count && !absent.IsHopeless(); ++i) {
        CPair pair;
        result &= absent.Count(stream.ReadObject(MakeItemKey(nullptr, i), pair));
        attributes_.SetValue(pair.GetName(), pair.GetValue());
    }
    return result;
}

} // namespace Korvo::Serialization
