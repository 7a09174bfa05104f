/*
 * Builds, saves and restores a constant that is made by applying a function to another constant.
 */
#include "Korvo/Math/CConstantComposition.h"

#include "Korvo/Math/CConstant.h"
#include "Korvo/Math/StoredFunctions.h"
#include "Korvo/Math/TFunction.h"

namespace Korvo::Math {
namespace {

using CIdentity = TFunction<FunctionsLibrary::Identity>;

} // namespace

// The delegated constructor takes over both pointers, so it gets a clone of the identity and not
// the shared instance.
CConstantComposition::CConstantComposition()
    : CConstantComposition(CIdentity::Instance().Clone(), new CConstant) {}

bool CConstantComposition::Serialize(Serialization::IWriteDataStream& stream) const {
    const bool result = WriteFunction(stream, "function", function_.Get());
    // The write stands left of &&, so it also happens when the first one failed.
    return WriteFunction(stream, "constFunction", constFunction_.Get()) && result;
}

bool CConstantComposition::DeSerialize(const Serialization::IReadDataStream& stream) {
    // The shared identity is not owned, hence false; the new constant is, hence true.
    function_.Reset(&CIdentity::Instance(), false);
    constFunction_.Reset(new CConstant, true);
    const bool result = ReadFunction(stream, "function", function_);
    return ReadFunction(stream, "constFunction", constFunction_) && result;
}

} // namespace Korvo::Math
