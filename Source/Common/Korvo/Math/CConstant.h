// A number in a constant formula. Named parameters of formulas are retuned through SetValue.
#pragma once

#include "Korvo/Math/IFunction.h"
#include "Korvo/Math/TStoredNumber.h"

namespace Korvo::Math {

class CConstant : public TStoredNumber<IConstant> {
public:
    static const char* ClassId() { return "{8794ACBA-1CC8-4ab8-902F-3A2C352E66CE}"; }
    static IConstant& Zero() { // shared, never deleted by its users
        static CConstant instance;
        return instance;
    }

    explicit CConstant(float value = 0.0f) : TStoredNumber(value) {}

    IConstant* Clone() const override { return new CConstant(*this); }
    const char* GetTypeId() const override { return ClassId(); }
};

} // namespace Korvo::Math
