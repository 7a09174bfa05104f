// function(binaryFunction(x, y))
#pragma once

#include "Korvo/Core/TOwnership.h"
#include "Korvo/Math/IFunction.h"

namespace Korvo::Math {

// Both functions have to be there whenever Evaluate runs, as it checks neither for null.
class CBinaryFunctionComposition : public IBinaryFunction {
public:
    static const char* ClassId() { return "{D9BEEC6F-C530-46c7-A19C-FF009E5E2C26}"; }

    CBinaryFunctionComposition(); // the average of x and y
    // One flag holds for both: either the two functions are owned here or neither is.
    CBinaryFunctionComposition(bool owned, IFunction* function, IBinaryFunction* binaryFunction)
        : function_(function, owned), binaryFunction_(binaryFunction, owned) {}

    // Only the inner function sees x and y. With the defaults, 2 and 4 become 3, which the
    // identity passes on unchanged.
    float Evaluate(float x, float y) const override {
        return function_.Get()->Evaluate(binaryFunction_.Get()->Evaluate(x, y));
    }
    IBinaryFunction* Clone() const override { return new CBinaryFunctionComposition(*this); }
    const char* GetTypeId() const override { return ClassId(); }
    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    // What is missing becomes a default; then the answer is false.
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

private:
    Core::TOwnershipWithClone<IFunction> function_;
    Core::TOwnershipWithClone<IBinaryFunction> binaryFunction_;
};

} // namespace Korvo::Math
