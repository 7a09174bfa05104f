// Two operands joined by a function of two variables: the inner nodes of formulas. T is the interface of the
// operands and of the result. One flag says whether all three objects are owned; a copy and a combination
// that was read always own them. None of them is ever null.
#pragma once

#include "Korvo/Core/TOwnership.h"
#include "Korvo/Math/IFunction.h"

namespace Korvo::Math {

template <class T>
class TNFunctionsCombination : public T {
public:
    TNFunctionsCombination(T* func1, T* func2, IBinaryFunction* combineFunction, bool owned)
        : func1_(func1, owned), func2_(func2, owned), combineFunction_(combineFunction, owned) {}

    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    // What is missing becomes a default; then the answer is false.
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

protected:
    // Stands in for an operand that is missing in stored data; owned by the caller.
    virtual T* CreateDefaultFunction() const = 0;

    const T& GetFunc1() const { return *func1_.Get(); }
    const T& GetFunc2() const { return *func2_.Get(); }
    float Combine(float value1, float value2) const {
        return combineFunction_.Get()->Evaluate(value1, value2);
    }

private:
    Core::TOwnershipWithClone<T> func1_;
    Core::TOwnershipWithClone<T> func2_;
    Core::TOwnershipWithClone<IBinaryFunction> combineFunction_;
};

} // namespace Korvo::Math
