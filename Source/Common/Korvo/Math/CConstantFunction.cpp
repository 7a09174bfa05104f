/*
 * Writes and reads the number of a constant function under the key "value", and returns the
 * stream's own answer unchanged, so the caller has to look at it.
 */
#include "Korvo/Math/CConstantFunction.h"

#include "Korvo/Serialization/IDataStream.h"

namespace Korvo::Math {

IFunction& CConstantFunction::Zero() {
    static CConstantFunction instance(0.0f);
    return instance;
}

IFunction& CConstantFunction::One() {
    static CConstantFunction instance(1.0f);
    return instance;
}

bool CConstantFunction::Serialize(Serialization::IWriteDataStream& stream) const {
    return stream.WriteFloat("value", value_);
}

bool CConstantFunction::DeSerialize(const Serialization::IReadDataStream& stream) {
    return stream.ReadFloat("value", value_);
}

} // namespace Korvo::Math
