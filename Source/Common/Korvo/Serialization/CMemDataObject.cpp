#include "Korvo/Serialization/CMemDataObject.h"

#include "Korvo/Serialization/ItemStreams.h"
#include "Korvo/Serialization/TSerializableNamedValue.h"

namespace Korvo::Serialization {

bool CMemDataObject::Exists(const char* key) const { return values_.count(key) != 0; }
bool CMemDataObject::Remove(const char* key) {
    values_.erase(key);
    return true;
}
void CMemDataObject::Clear() { values_.clear(); }

template <class TGet>
bool CMemDataObject::Read(const char* key, TGet get) const {
    const auto value = values_.find(key);
    return value != values_.end() && get(*value->second);
}

// A value that can't be set leaves the key absent.
template <class TSet>
bool CMemDataObject::Write(const char* key, TSet set) {
    auto value = std::make_unique<CDataBuffer>();
    const bool isSet = set(*value);
    Remove(key);
    if (isSet) values_.emplace(key, std::move(value));
    return isSet;
}

bool CMemDataObject::ReadObject(const char* key, IDeSerialize& object) const {
    return Read(key, [&](const CDataBuffer& value) { return value.GetObject(object); });
}
bool CMemDataObject::ReadData(const char* key, char*& data, int& size) const {
    return Read(key, [&](const CDataBuffer& value) { return value.GetData(data, size); });
}
bool CMemDataObject::ReadString(const char* key, char*& text) const {
    return Read(key, [&](const CDataBuffer& value) { return value.GetString(text); });
}
bool CMemDataObject::ReadDouble(const char* key, double& number) const {
    return Read(key, [&](const CDataBuffer& value) { return value.GetDouble(number); });
}
bool CMemDataObject::ReadFloat(const char* key, float& number) const {
    return Read(key, [&](const CDataBuffer& value) { return value.GetFloat(number); });
}
bool CMemDataObject::ReadInt(const char* key, int& number) const {
    return Read(key, [&](const CDataBuffer& value) { return value.GetInt(number); });
}
bool CMemDataObject::ReadBool(const char* key, bool& flag) const {
    return Read(key, [&](const CDataBuffer& value) { return value.GetBool(flag); });
}

bool CMemDataObject::WriteObject(const char* key, const ISerialize& object) {
    return Write(key, [&](CDataBuffer& value) { return value.SetObject(object); });
}
bool CMemDataObject::WriteData(const char* key, const char* data, int size) {
    return Write(key, [&](CDataBuffer& value) { return value.SetData(data, size); });
}
bool CMemDataObject::WriteString(const char* key, const char* text) {
    return Write(key, [&](CDataBuffer& value) { return value.SetString(text); });
}
bool CMemDataObject::WriteDouble(const char* key, const double& number) {
    return Write(key, [&](CDataBuffer& value) { return value.SetDouble(number); });
}
bool CMemDataObject::WriteFloat(const char* key, const float& number) {
    return Write(key, [&](CDataBuffer& value) { return value.SetFloat(number); });
}
bool CMemDataObject::WriteInt(const char* key, const int& number) {
    return Write(key, [&](CDataBuffer& value) { return value.SetInt(number); });
}
bool CMemDataObject::WriteBool(const char* key, const bool& flag) {
    return Write(key, [&](CDataBuffer& value) { return value.SetBool(flag); });
}

bool CMemDataObject::Serialize(IWriteDataStream& stream) const {
    bool result = stream.WriteInt("ItemsCount", static_cast<int>(values_.size()));
    int index = 0;
    for (const auto& [key, value] : values_) {
        result &= stream.WriteString(MakeItemKey("ItemName", index), key);
        result &= stream.WriteObject(MakeItemKey("Item", index), *value);
        ++index;
    }
    return result;
}

bool CMemDataObject::DeSerialize(const IReadDataStream& stream) {
    constexpr int MissingAtMost = 1000; // in a row: a damaged count isn't followed to its end
    Clear();
    int count = 0;
    bool result = stream.ReadInt("ItemsCount", count) && count >= 0;
    int missing = 0;
    for (int i = 0; i < count && missing < MissingAtMost; ++i) {
        auto value = std::make_unique<CDataBuffer>();
        Core::CCharString key;
        const bool hasValue = stream.ReadObject(MakeItemKey("Item", i), *value);
        const bool hasKey = ReadText(stream, MakeItemKey("ItemName", i), key);
        if (hasValue && hasKey) values_[key] = std::move(value);
        result &= hasValue && hasKey;
        missing = hasValue || hasKey ? 0 : missing + 1;
    }
    return result;
}

} // namespace Korvo::Serialization
