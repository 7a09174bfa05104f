// Writes an object together with the identifier of its class, so that TRuntimeDeSerializer can create it
// again: "isNull", "type" and "content".
#pragma once

#include "Korvo/Serialization/ISerializable.h"

namespace Korvo::Serialization {

class CTypeSerializer : public virtual ISerialize {
public:
    // Not owned; may be null.
    explicit CTypeSerializer(const ITypeSerializable* object = nullptr) : object_(object) {}

    bool Serialize(IWriteDataStream& stream) const override;

private:
    const ITypeSerializable* object_;
};

} // namespace Korvo::Serialization
