/*
 * Stores the outer and the inner function under names of their own and reads them back, with the
 * identity and the average as defaults.
 */
#include "Korvo/Math/CBinaryFunctionComposition.h"

#include "Korvo/Math/StoredFunctions.h"
#include "Korvo/Math/TBinaryFunction.h"
#include "Korvo/Math/TFunction.h"

namespace Korvo::Math {
namespace {

using CIdentity = TFunction<FunctionsLibrary::Identity>;
using CAverage = TBinaryFunction<FunctionsLibrary::Average>;

} // namespace

// Not owned, because the instances are shared.
CBinaryFunctionComposition::CBinaryFunctionComposition()
    : CBinaryFunctionComposition(false, &CIdentity::Instance(), &CAverage::Instance()) {}

bool CBinaryFunctionComposition::Serialize(Serialization::IWriteDataStream& stream) const {
    const bool result = WriteFunction(stream, "function", function_.Get());
    // The call stands before `&&`, so the second function is written even if the first one failed.
    return WriteFunction(stream, "binaryFunction", binaryFunction_.Get()) && result;
}

bool CBinaryFunctionComposition::DeSerialize(const Serialization::IReadDataStream& stream) {
    // The old functions go first, so none of them outlasts a read that finds no replacement.
    function_.Reset(&CIdentity::Instance(), false);
    binaryFunction_.Reset(&CAverage::Instance(), false);
    const bool result = ReadFunction(stream, "function", function_);
    return ReadFunction(stream, "binaryFunction", binaryFunction_) && result;
}

} // namespace Korvo::Math
