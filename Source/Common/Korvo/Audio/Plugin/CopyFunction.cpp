#include "Korvo/Audio/Plugin/CopyFunction.h"

#include "Korvo/Audio/DSP/Algorithm/CBandGain.h"
#include "Korvo/Audio/DSP/Algorithm/CTodBFunction.h"
#include "Korvo/Audio/DSP/Algorithm/FilterResponses.h"
#include "Korvo/Math/CConstantFunction.h"
#include "Korvo/Math/TLUTFunction.h"
#include "Korvo/Math/TNFunctionsAggregate.h"

#include <typeinfo>

namespace Korvo::Audio::Plugin {

using Math::IFunction;

namespace {

using CAggregate = Math::TNFunctionsAggregate<IFunction>;

// Both are of the same class. Vectors that keep their size keep their memory.
template <class T>
bool CopyAs(IFunction& target, const IFunction& source) {
    auto* copy = dynamic_cast<T*>(&target);
    if (copy) *copy = dynamic_cast<const T&>(source);
    return copy;
}

template <>
bool CopyAs<CAggregate>(IFunction& target, const IFunction& source) {
    auto* copy = dynamic_cast<CAggregate*>(&target);
    if (!copy) return false;
    const auto& parts = dynamic_cast<const CAggregate&>(source).GetSlots();
    copy->SetCount(parts.GetSize());
    for (int i = 0; i < parts.GetSize(); ++i) {
        IFunction* part = copy->GetSlots()[i];
        if (!parts[i])
            copy->SetFunction(i, nullptr);
        else if (!part || !CopyFunction(*part, *parts[i]))
            copy->SetFunction(i, parts[i]->Clone());
    }
    return true;
}

// What the curves of filters are made of. Others are cloned.
template <class... TClasses>
bool CopyAsOneOf(IFunction& target, const IFunction& source) {
    return (CopyAs<TClasses>(target, source) || ...);
}

} // namespace

bool CopyFunction(IFunction& target, const IFunction& source) {
    return typeid(target) == typeid(source) &&
           CopyAsOneOf<CAggregate, DSP::Algorithm::CBandGain, DSP::Algorithm::CFilterCascadeGainResponse,
                       Math::CConstantFunction, DSP::Algorithm::CTodBFunction,
                       Math::TLUTFunction<Math::CSplineTable>>(target, source);
}

} // namespace Korvo::Audio::Plugin
