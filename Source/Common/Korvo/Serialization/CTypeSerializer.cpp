/*
 * Writes isNull first and stops there for a null object; otherwise the type goes before the
 * content, and a failed write ends the sequence.
 */
#include "Korvo/Serialization/CTypeSerializer.h"

#include "Korvo/Serialization/IDataStream.h"

namespace Korvo::Serialization {

bool CTypeSerializer::Serialize(IWriteDataStream& stream) const {
    if (!stream.WriteBool("isNull", !object_)) return false;
    if (!object_) return true;
    const char* typeId = object_->GetTypeId();
    if (!typeId) return true;
    return stream.WriteString("type", typeId) && stream.WriteObject("content", *object_);
}

} // namespace Korvo::Serialization
