#include "Korvo/Math/TNFunctionsCombination.h"

#include "Korvo/Math/StoredFunctions.h"
#include "Korvo/Math/TBinaryFunction.h"

namespace Korvo::Math {
namespace {

// The holder gets the new `fallback` when there is nothing to read; then the answer is false.
template <class I>
bool ReadOwned(const Serialization::IReadDataStream& stream, const char* key,
               Core::TOwnershipWithClone<I>& holder, I* fallback) {
    holder.Reset(fallback, true);
    return ReadFunction(stream, key, holder);
}

} // namespace

template <class T>
bool TNFunctionsCombination<T>::Serialize(Serialization::IWriteDataStream& stream) const {
    bool result = WriteFunction(stream, "func1", func1_.Get());
    result &= WriteFunction(stream, "func2", func2_.Get());
    result &= WriteFunction(stream, "combineFunction", combineFunction_.Get());
    return result;
}

template <class T>
bool TNFunctionsCombination<T>::DeSerialize(const Serialization::IReadDataStream& stream) {
    bool result = ReadOwned(stream, "func1", func1_, CreateDefaultFunction());
    result &= ReadOwned(stream, "func2", func2_, CreateDefaultFunction());
    result &= ReadOwned(stream, "combineFunction", combineFunction_,
                        TBinaryFunction<FunctionsLibrary::Average>::Instance().Clone());
    return result;
}

template class TNFunctionsCombination<IFunction>;
template class TNFunctionsCombination<IBinaryFunction>;
template class TNFunctionsCombination<IConstant>;

} // namespace Korvo::Math
