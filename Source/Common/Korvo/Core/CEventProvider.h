// An event: keeps its listeners and calls each of them when it fires. It is a listener itself, so that one
// event can follow another.
#pragma once

#include "Korvo/Core/IEventProvider.h"
#include "Korvo/Core/TEventProviderBase.h"

namespace Korvo::Core {

class CEventProvider : public TEventProviderBase<IEventProvider, INotify>, public virtual INotify {
public:
    void Notify() const override {
        listeners_.ForEach([](const INotify& listener) { listener.Notify(); });
    }
};

} // namespace Korvo::Core
