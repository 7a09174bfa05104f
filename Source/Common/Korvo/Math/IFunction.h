// Function objects: curves, surfaces, filter responses and parameter mappings, and the constants of formulas.
// They save themselves and are created again from the identifier of their class. Evaluating allocates
// nothing.
#pragma once

#include "Korvo/Serialization/ISerializable.h"

namespace Korvo::Math {

class IFunction : public virtual Serialization::ITypeSerializable {
public:
    static const char* ClassId() { return "{EC7456EE-AA8C-421c-B49E-3E5CA6519665}"; }
    virtual float Evaluate(float x) const = 0;
    virtual IFunction* Clone() const = 0; // owned by the caller
};

class IBinaryFunction : public virtual Serialization::ITypeSerializable {
public:
    static const char* ClassId() { return "{C3FE0CFA-7AAC-413b-B803-A9B885B86EE1}"; }
    virtual float Evaluate(float x, float y) const = 0;
    virtual IBinaryFunction* Clone() const = 0;
};

class IConstant : public virtual Serialization::ITypeSerializable {
public:
    static const char* ClassId() { return "{EAD44198-7EE3-4880-BC12-476597EF40AA}"; }
    virtual float GetValue() const = 0;
    virtual IConstant* Clone() const = 0;
};

} // namespace Korvo::Math
