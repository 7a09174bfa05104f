// A formula with named parameters: values, functions of one variable and functions of two variables. Setting
// one changes the built function in place. Values start at 0, functions of one variable as the identity,
// those of two as the average.
#pragma once

#include "Korvo/Containers/IIterator.h"
#include "Korvo/Math/IFunction.h"

namespace Korvo::Math {

template <class T>
class TIParametrizedFunction {
public:
    using INames = Containers::IConstValueIterator<const char*>;

    virtual T* GetFunction() = 0; // lives as long as this object

    // False when the formula has no such parameter. Functions are cloned.
    virtual bool SetParameter(const char* name, float value) = 0;
    virtual bool SetFunctionParameter(const char* name, const IFunction& function) = 0;
    virtual bool SetBinaryFunctionParameter(const char* name, const IBinaryFunction& function) = 0;

    // New iterators, deleted by the caller before this object goes.
    virtual INames* GetParameterNames() const = 0;
    virtual INames* GetFunctionParameterNames() const = 0;
    virtual INames* GetBinaryFunctionParameterNames() const = 0;

    virtual ~TIParametrizedFunction() = default;
};

} // namespace Korvo::Math
