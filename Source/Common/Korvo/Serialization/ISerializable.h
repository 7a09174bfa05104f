// Objects that save and restore themselves through keyed, typed streams. An object never knows the storage.
#pragma once

namespace Korvo::Serialization {

class IReadDataStream;
class IWriteDataStream;

class ISerialize {
public:
    virtual bool Serialize(IWriteDataStream& stream) const = 0;
    virtual ~ISerialize() = default;
};

class IDeSerialize {
public:
    virtual bool DeSerialize(const IReadDataStream& stream) = 0;
    virtual ~IDeSerialize() = default;
};

class ISerializable : public virtual ISerialize, public virtual IDeSerialize {};

// An object that is created again from the identifier of its class.
class ITypeSerializable : public virtual ISerializable {
public:
    virtual const char* GetTypeId() const = 0;
};

} // namespace Korvo::Serialization
