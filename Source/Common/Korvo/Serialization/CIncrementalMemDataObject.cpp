#include "Korvo/Serialization/CIncrementalMemDataObject.h"

namespace Korvo::Serialization {

CIncrementalDataBuffer::CIncrementalDataBuffer() = default;
CIncrementalDataBuffer::~CIncrementalDataBuffer() = default;

void CIncrementalDataBuffer::Clear() {
    CPlainDataHolder::Clear();
    object_.reset();
}

bool CIncrementalDataBuffer::GetObject(IDeSerialize& object) const {
    return type_ == DataTypeObject && object_ && object.DeSerialize(*object_);
}

bool CIncrementalDataBuffer::SetObject(const ISerialize& object) {
    bool isUnchanged;
    return SetObject(object, nullptr, isUnchanged);
}

bool CIncrementalDataBuffer::SetObject(const ISerialize& object, const CIncrementalDataBuffer* previous,
                                       bool& isUnchanged) {
    auto nested = std::make_unique<CIncrementalMemDataObject>(previous ? previous->object_.get() : nullptr);
    const bool result = object.Serialize(*nested);
    isUnchanged = nested->IsUnchanged();
    nested->previous_ = nullptr; // it may go before this one does
    Clear();
    type_ = DataTypeObject;
    object_ = std::move(nested);
    return result;
}

CIncrementalMemDataObject::CIncrementalMemDataObject(const CIncrementalMemDataObject* previous)
    : previous_(previous), isUnchanged_(previous) {}

const CIncrementalMemDataObject::CReference* CIncrementalMemDataObject::Find(const char* key) const {
    const auto value = values_.find(key);
    return value == values_.end() ? nullptr : &value->second;
}

bool CIncrementalMemDataObject::Exists(const char* key) const { return Find(key); }
bool CIncrementalMemDataObject::Remove(const char* key) {
    values_.erase(key);
    return true;
}
void CIncrementalMemDataObject::Clear() {
    values_.clear();
    isUnchanged_ = false;
}
void CIncrementalMemDataObject::ForgetPrevious() {
    previous_ = nullptr;
    isUnchanged_ = false;
}
void CIncrementalMemDataObject::Restart() {
    Clear();
    isUnchanged_ = previous_;
}

template <class TGet>
bool CIncrementalMemDataObject::Read(const char* key, TGet get) const {
    const CReference* value = Find(key);
    return value && get(**value);
}

template <class TEquals, class TSet>
bool CIncrementalMemDataObject::Write(const char* key, TEquals equals, TSet set) {
    const CReference* same = previous_ ? previous_->Find(key) : nullptr;
    if (same && equals(**same)) {
        Remove(key);
        values_.emplace(key, *same);
        return true;
    }
    isUnchanged_ = false;
    const CReference value(new CIncrementalDataBuffer);
    const bool isSet = set(*value);
    Remove(key);
    if (isSet) values_.emplace(key, value);
    return isSet;
}

bool CIncrementalMemDataObject::ReadObject(const char* key, IDeSerialize& object) const {
    return Read(key, [&](const CIncrementalDataBuffer& value) { return value.GetObject(object); });
}
bool CIncrementalMemDataObject::ReadData(const char* key, char*& data, int& size) const {
    return Read(key, [&](const CIncrementalDataBuffer& value) { return value.GetData(data, size); });
}
bool CIncrementalMemDataObject::ReadString(const char* key, char*& text) const {
    return Read(key, [&](const CIncrementalDataBuffer& value) { return value.GetString(text); });
}
bool CIncrementalMemDataObject::ReadDouble(const char* key, double& number) const {
    return Read(key, [&](const CIncrementalDataBuffer& value) { return value.GetDouble(number); });
}
bool CIncrementalMemDataObject::ReadFloat(const char* key, float& number) const {
    return Read(key, [&](const CIncrementalDataBuffer& value) { return value.GetFloat(number); });
}
bool CIncrementalMemDataObject::ReadInt(const char* key, int& number) const {
    return Read(key, [&](const CIncrementalDataBuffer& value) { return value.GetInt(number); });
}
bool CIncrementalMemDataObject::ReadBool(const char* key, bool& flag) const {
    return Read(key, [&](const CIncrementalDataBuffer& value) { return value.GetBool(flag); });
}

bool CIncrementalMemDataObject::WriteObject(const char* key, const ISerialize& object) {
    const CReference* same = previous_ ? previous_->Find(key) : nullptr;
    const CReference value(new CIncrementalDataBuffer);
    bool isUnchanged = false;
    const bool result = (*value).SetObject(object, same ? &**same : nullptr, isUnchanged);
    isUnchanged_ = isUnchanged_ && isUnchanged;
    Remove(key);
    if (result) values_.emplace(key, isUnchanged ? *same : value);
    return result;
}

bool CIncrementalMemDataObject::WriteData(const char* key, const char* data, int size) {
    return Write(
        key, [&](const CIncrementalDataBuffer& value) { return value.EqualsData(data, size); },
        [&](CIncrementalDataBuffer& value) { return value.SetData(data, size); });
}
bool CIncrementalMemDataObject::WriteString(const char* key, const char* text) {
    return Write(
        key, [&](const CIncrementalDataBuffer& value) { return value.EqualsString(text); },
        [&](CIncrementalDataBuffer& value) { return value.SetString(text); });
}
bool CIncrementalMemDataObject::WriteDouble(const char* key, const double& number) {
    return Write(
        key, [&](const CIncrementalDataBuffer& value) { return value.EqualsDouble(number); },
        [&](CIncrementalDataBuffer& value) { return value.SetDouble(number); });
}
bool CIncrementalMemDataObject::WriteFloat(const char* key, const float& number) {
    return Write(
        key, [&](const CIncrementalDataBuffer& value) { return value.EqualsFloat(number); },
        [&](CIncrementalDataBuffer& value) { return value.SetFloat(number); });
}
bool CIncrementalMemDataObject::WriteInt(const char* key, const int& number) {
    return Write(
        key, [&](const CIncrementalDataBuffer& value) { return value.EqualsInt(number); },
        [&](CIncrementalDataBuffer& value) { return value.SetInt(number); });
}
bool CIncrementalMemDataObject::WriteBool(const char* key, const bool& flag) {
    return Write(
        key, [&](const CIncrementalDataBuffer& value) { return value.EqualsBool(flag); },
        [&](CIncrementalDataBuffer& value) { return value.SetBool(flag); });
}

} // namespace Korvo::Serialization
