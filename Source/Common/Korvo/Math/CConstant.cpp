/*
 * Writes a constant's number to a data stream as "value" and reads it back under the same name,
 * passing on the stream's answer.
 */
#include "Korvo/Math/CConstant.h"

#include "Korvo/Serialization/IDataStream.h"

namespace Korvo::Math {

IConstant& CConstant::Zero() {
    static CConstant instance;
    return instance;
}

bool CConstant::Serialize(Serialization::IWriteDataStream& stream) const {
    return stream.WriteFloat("value", value_);
}

bool CConstant::DeSerialize(const Serialization::IReadDataStream& stream) {
    return stream.ReadFloat("value", value_);
}

} // namespace Korvo::Math
