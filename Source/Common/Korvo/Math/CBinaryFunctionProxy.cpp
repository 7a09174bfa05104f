/*
 * Stores the function that a proxy forwards to and reads it back, starting from the shared
 * average.
 */
#include "Korvo/Math/CBinaryFunctionProxy.h"

#include "Korvo/Math/StoredFunctions.h"
#include "Korvo/Math/TBinaryFunction.h"

namespace Korvo::Math {
namespace {

// Shared, so a target that points here must be set as not owned.
IBinaryFunction& GetDefaultTarget() { return TBinaryFunction<FunctionsLibrary::Average>::Instance(); }

} // namespace

CBinaryFunctionProxy::CBinaryFunctionProxy() : target_(&GetDefaultTarget(), false) {}

bool CBinaryFunctionProxy::Serialize(Serialization::IWriteDataStream& stream) const {
    return WriteFunction(stream, "value", target_.Get());
}

bool CBinaryFunctionProxy::DeSerialize(const Serialization::IReadDataStream& stream) {
    // Drops the former target even if the read then fails.
    target_.Reset(&GetDefaultTarget(), false);
    return ReadFunction(stream, "value", target_);
}

} // namespace Korvo::Math
