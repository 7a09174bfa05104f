// Forwards to a function that can be replaced: the named functions of formulas.
#pragma once

#include "Korvo/Core/TOwnership.h"
#include "Korvo/Math/IFunction.h"

namespace Korvo::Math {

// Whoever holds the proxy can keep the same pointer while SetTarget exchanges what it evaluates.
class CBinaryFunctionProxy : public IBinaryFunction {
public:
    static const char* ClassId() { return "{3F409A8F-20F5-4531-80DA-99441215C125}"; }

    CBinaryFunctionProxy(); // the average

    // The target mustn't be null, since Evaluate calls it without a check. One that isn't owned
    // has to live for as long as the proxy may use it.
    void SetTarget(IBinaryFunction* target, bool owned) { target_.Reset(target, owned); }

    float Evaluate(float x, float y) const override { return target_.Get()->Evaluate(x, y); }
    IBinaryFunction* Clone() const override { return new CBinaryFunctionProxy(*this); }
    const char* GetTypeId() const override { return ClassId(); }
    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

private:
    Core::TOwnershipWithClone<IBinaryFunction> target_;
};

} // namespace Korvo::Math
