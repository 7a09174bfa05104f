// function(constFunction): a function applied to a constant.
#pragma once

#include "Korvo/Core/TOwnership.h"
#include "Korvo/Math/IFunction.h"

namespace Korvo::Math {

class CConstantComposition : public IConstant {
public:
    static const char* ClassId() { return "{83F37E7C-0ABF-4083-9F35-DD6310CC0951}"; }

    CConstantComposition(); // 0
    // Takes over both.
    CConstantComposition(IFunction* function, IConstant* constFunction)
        : function_(function, true), constFunction_(constFunction, true) {}

    float GetValue() const override { return function_.Get()->Evaluate(constFunction_.Get()->GetValue()); }
    IConstant* Clone() const override { return new CConstantComposition(*this); }
    const char* GetTypeId() const override { return ClassId(); }
    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    // What is missing becomes a default; then the answer is false.
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

private:
    Core::TOwnershipWithClone<IFunction> function_;
    Core::TOwnershipWithClone<IConstant> constFunction_;
};

} // namespace Korvo::Math
