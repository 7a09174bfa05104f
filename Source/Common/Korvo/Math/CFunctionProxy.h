// Forwards to a function that can be replaced: the named functions of formulas.
#pragma once

#include "Korvo/Core/TOwnership.h"
#include "Korvo/Math/IFunction.h"

namespace Korvo::Math {

class CFunctionProxy : public IFunction {
public:
    static const char* ClassId() { return "{709DCE8B-8C2B-44c4-AF00-EF02D7F53121}"; }

    CFunctionProxy(); // the identity

    void SetTarget(IFunction* target, bool owned) { target_.Reset(target, owned); }

    float Evaluate(float x) const override { return target_.Get()->Evaluate(x); }
    IFunction* Clone() const override { return new CFunctionProxy(*this); }
    const char* GetTypeId() const override { return ClassId(); }
    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

private:
    Core::TOwnershipWithClone<IFunction> target_;
};

} // namespace Korvo::Math
