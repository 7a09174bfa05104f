/*
 * Saves and restores the number of a constant surface under the key "value" and passes the
 * stream's answer on.
 */
#include "Korvo/Math/CConstantBinaryFunction.h"

#include "Korvo/Serialization/IDataStream.h"

namespace Korvo::Math {

bool CConstantBinaryFunction::Serialize(Serialization::IWriteDataStream& stream) const {
    return stream.WriteFloat("value", value_);
}

bool CConstantBinaryFunction::DeSerialize(const Serialization::IReadDataStream& stream) {
    return stream.ReadFloat("value", value_);
}

} // namespace Korvo::Math
