// An event that tells its listeners something.
#pragma once

#include "Korvo/Core/IEventProvider.h"
#include "Korvo/Core/TEventProviderBase.h"

namespace Korvo::Core {

template <class A>
class TArgEventProvider : public TEventProviderBase<TIArgEventProvider<A>, TIArgNotify<A>>,
                          public virtual TIArgNotify<A> {
public:
    void Notify(A argument) const override {
        this->listeners_.ForEach([&](const TIArgNotify<A>& listener) { listener.Notify(argument); });
    }
};

} // namespace Korvo::Core
