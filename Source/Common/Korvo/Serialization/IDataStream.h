// Keyed streams. Within one level a key holds one value of one kind; an object opens a level of its own.
// Reading a key that isn't there answers false and leaves the output alone; writing replaces the key's value.
// Texts and blocks that are read are new[] arrays, freed by the caller.
#pragma once

#include "Korvo/Serialization/ISerializable.h"

#include <string>

namespace Korvo::Serialization {

class IReadDataStream {
public:
    virtual bool ReadObject(const char* key, IDeSerialize& object) const = 0;
    virtual bool ReadData(const char* key, char*& data, int& size) const = 0;
    virtual bool ReadString(const char* key, char*& text) const = 0;
    virtual bool ReadDouble(const char* key, double& value) const = 0;
    virtual bool ReadFloat(const char* key, float& value) const = 0;
    virtual bool ReadInt(const char* key, int& value) const = 0;
    virtual bool ReadBool(const char* key, bool& value) const = 0;
    // For levels that hold one value under a name that the reader may not know. Empty when there is none.
    virtual std::string GetAnyKey() const { return ""; }
    virtual ~IReadDataStream() = default;
};

class IWriteDataStream {
public:
    virtual bool WriteObject(const char* key, const ISerialize& object) = 0;
    virtual bool WriteData(const char* key, const char* data, int size) = 0;
    virtual bool WriteString(const char* key, const char* text) = 0;
    virtual bool WriteDouble(const char* key, const double& value) = 0;
    virtual bool WriteFloat(const char* key, const float& value) = 0;
    virtual bool WriteInt(const char* key, const int& value) = 0;
    virtual bool WriteBool(const char* key, const bool& value) = 0;
    virtual ~IWriteDataStream() = default;
};

class IReadWriteDataStream : public virtual IReadDataStream, public virtual IWriteDataStream {};

} // namespace Korvo::Serialization
