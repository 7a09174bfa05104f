/*
 * Turns the table of keyed buffers into a numbered list and back, so that it can pass through
 * another stream. Serialize writes the count, then a name and an item under each index;
 * DeSerialize empties the table and rebuilds it from the same keys. The index only pairs names
 * with items and isn't kept in the table.
 */
#include "Korvo/Serialization/CMemDataObject.h"

#include "Korvo/Serialization/ItemStreams.h"
#include "Korvo/Serialization/TSerializableNamedValue.h"

namespace Korvo::Serialization {

bool CMemDataObject::WriteObject(const char* key, const ISerialize& object) {
    Remove(key);
    auto buffer = std::make_shared<CDataBuffer>();
    if (!buffer->SetObject(object)) return false;
    values_[key] = std::move(buffer);
    return true;
}

bool CMemDataObject::Serialize(IWriteDataStream& stream) const {
    bool result = stream.WriteInt("ItemsCount", static_cast<int>(values_.size()));
    int index = 0;
    for (const auto& [key, buffer] : values_) {
        result &= stream.WriteString(MakeItemKey("ItemName", index), key.c_str());
        result &= stream.WriteObject(MakeItemKey("Item", index), *buffer);
        ++index;
    }
    return result;
}

bool CMemDataObject::DeSerialize(const IReadDataStream& stream) {
    Clear();
    int count = 0;
    bool result = stream.ReadInt("ItemsCount", count) && count >= 0;
    CAbsentItems absent;
    for (int i = 0; i < count && !absent.IsHopeless(); ++i) {
        auto buffer = std::make_shared<CDataBuffer>();
        // Name and item are both read even if one fails. An incomplete pair is dropped and makes
        // the result false, but pairs that were complete stay.
        const bool hasItem = absent.Count(stream.ReadObject(MakeItemKey("Item", i), *buffer));
        Core::CCharString name;
        const bool hasName = ReadText(stream, MakeItemKey("ItemName", i), name);
        if (hasItem && hasName) values_[static_cast<const char*>(name)] = std::move(buffer);
        result &= hasItem && hasName;
    }
    return result;
}

} // namespace Korvo::Serialization
