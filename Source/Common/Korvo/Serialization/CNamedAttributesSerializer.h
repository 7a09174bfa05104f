// Tables from names to texts in keyed streams: "count", then a pair under each index.
#pragma once

#include "Korvo/Containers/INamedAttributes.h"
#include "Korvo/Serialization/ISerializable.h"

namespace Korvo::Serialization {

class CNamedAttributesSerializer : public virtual ISerialize {
public:
    explicit CNamedAttributesSerializer(const Containers::IConstNamedAttributes& attributes)
        : attributes_(attributes) {}
    bool Serialize(IWriteDataStream& stream) const override;

private:
    const Containers::IConstNamedAttributes& attributes_;
};

class CNamedAttributesDeSerializer : public virtual IDeSerialize {
public:
    explicit CNamedAttributesDeSerializer(Containers::INamedAttributes& attributes)
        : attributes_(attributes) {}
    // Clears the table first. A stream without a count gives an empty one.
    bool DeSerialize(const IReadDataStream& stream) override;

private:
    Containers::INamedAttributes& attributes_;
};

} // namespace Korvo::Serialization
