// A keyed data stream in memory. Keeps the kind of every value: an int can't be read as a float. Can itself
// be written into any other stream.
#pragma once

#include "Korvo/Core/CCharString.h"
#include "Korvo/Serialization/CDataBuffer.h"
#include "Korvo/Serialization/IDataStream.h"

#include <unordered_map>

namespace Korvo::Serialization {

class CMemDataObject : public virtual IReadWriteDataStream, public virtual ISerializable {
public:
    bool Exists(const char* key) const;
    bool Remove(const char* key);
    void Clear();

    bool ReadObject(const char* key, IDeSerialize& object) const override;
    bool ReadData(const char* key, char*& data, int& size) const override;
    bool ReadString(const char* key, char*& text) const override;
    bool ReadDouble(const char* key, double& value) const override;
    bool ReadFloat(const char* key, float& value) const override;
    bool ReadInt(const char* key, int& value) const override;
    bool ReadBool(const char* key, bool& value) const override;

    bool WriteObject(const char* key, const ISerialize& object) override;
    bool WriteData(const char* key, const char* data, int size) override;
    bool WriteString(const char* key, const char* text) override;
    bool WriteDouble(const char* key, const double& value) override;
    bool WriteFloat(const char* key, const float& value) override;
    bool WriteInt(const char* key, const int& value) override;
    bool WriteBool(const char* key, const bool& value) override;

    bool Serialize(IWriteDataStream& stream) const override;
    bool DeSerialize(const IReadDataStream& stream) override;

private:
    template <class TGet>
    bool Read(const char* key, TGet get) const;
    template <class TSet>
    bool Write(const char* key, TSet set);

    std::unordered_map<Core::CCharString, std::unique_ptr<CDataBuffer>, Core::CCharStringHash,
                       Core::CCharStringEquals>
        values_;
};

} // namespace Korvo::Serialization
