/*
 * Saves the target of the proxy under the key "value" and restores it, with the shared identity as
 * the target to start from.
 */
#include "Korvo/Math/CFunctionProxy.h"

#include "Korvo/Math/StoredFunctions.h"
#include "Korvo/Math/TFunction.h"

namespace Korvo::Math {
namespace {

IFunction& GetDefaultTarget() { return TFunction<FunctionsLibrary::Identity>::Instance(); }

} // namespace

CFunctionProxy::CFunctionProxy() : target_(&GetDefaultTarget(), false) {}

bool CFunctionProxy::Serialize(Serialization::IWriteDataStream& stream) const {
    return WriteFunction(stream, "value", target_.Get());
}

bool CFunctionProxy::DeSerialize(const Serialization::IReadDataStream& stream) {
    // Lets go of the former target before reading; false, because the identity instance is shared.
    target_.Reset(&GetDefaultTarget(), false);
    return ReadFunction(stream, "value", target_);
}

} // namespace Korvo::Math
