// A name with a value, as states keep them: "name" and "value". T is float, int or char* (a text).
#pragma once

#include "Korvo/Core/CCharString.h"
#include "Korvo/Core/TOwnership.h"
#include "Korvo/Serialization/CTypeSerializer.h"
#include "Korvo/Serialization/IDataStream.h"
#include "Korvo/Serialization/TRuntimeDeSerializer.h"

#include <type_traits>

namespace Korvo::Serialization {

// Takes the text over when it is there.
inline bool ReadText(const IReadDataStream& stream, const char* key, Core::CCharString& text) {
    char* read = nullptr;
    if (!stream.ReadString(key, read)) return false;
    text.Attach(read);
    return true;
}

template <class T>
class TSerializableNamedValue : public virtual ISerializable {
public:
    using TStored = std::conditional_t<std::is_same_v<T, char*>, Core::CCharString, T>;

    TSerializableNamedValue() = default;
    TSerializableNamedValue(const char* name, const TStored& value) : name_(name), value_(value) {}

    const char* GetName() const { return name_; }
    const TStored& GetValue() const { return value_; }

    bool Serialize(IWriteDataStream& stream) const override {
        const bool hasName = stream.WriteString("name", name_);
        return Write(stream, value_) && hasName;
    }
    // The value is taken only behind a name.
    bool DeSerialize(const IReadDataStream& stream) override {
        return ReadText(stream, "name", name_) && Read(stream, value_);
    }

private:
    static bool Write(IWriteDataStream& stream, float value) { return stream.WriteFloat("value", value); }
    static bool Write(IWriteDataStream& stream, int value) { return stream.WriteInt("value", value); }
    static bool Write(IWriteDataStream& stream, const Core::CCharString& value) {
        return stream.WriteString("value", value);
    }
    static bool Read(const IReadDataStream& stream, float& value) { return stream.ReadFloat("value", value); }
    static bool Read(const IReadDataStream& stream, int& value) { return stream.ReadInt("value", value); }
    static bool Read(const IReadDataStream& stream, Core::CCharString& value) {
        return ReadText(stream, "value", value);
    }

    Core::CCharString name_;
    TStored value_{};
};

// A name with an object of any class behind the interface I. Owns the object.
template <class I>
class TSerializableNamedTypedPointer : public virtual ISerializable {
public:
    TSerializableNamedTypedPointer() = default;
    TSerializableNamedTypedPointer(const char* name, I* object) : name_(name), object_(object, true) {}

    const char* GetName() const { return name_; }
    const I* GetObject() const { return object_.Get(); } // may be null

    bool Serialize(IWriteDataStream& stream) const override {
        const bool hasName = stream.WriteString("name", name_);
        return stream.WriteObject("value", CTypeSerializer(object_.Get())) && hasName;
    }
    // An entry without an object counts as failed.
    bool DeSerialize(const IReadDataStream& stream) override {
        const bool hasName = ReadText(stream, "name", name_);
        TRuntimeDeSerializer<I> reader;
        stream.ReadObject("value", reader);
        object_.Reset(reader.Get(), true);
        return hasName && object_.Get();
    }

private:
    Core::CCharString name_;
    Core::TOwnershipWithClone<I> object_;
};

} // namespace Korvo::Serialization
