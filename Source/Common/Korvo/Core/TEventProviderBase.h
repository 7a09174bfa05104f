// What the event providers with and without an argument share. Used on one thread; CMTEventProvider is the
// form for several. A copy of a provider has no listeners.
#pragma once

#include "Korvo/Core/TListenerList.h"

namespace Korvo::Core {

template <class TProviderInterface, class TListener>
class TEventProviderBase : public virtual TProviderInterface {
public:
    TEventProviderBase() = default;
    TEventProviderBase(const TEventProviderBase&) {}
    TEventProviderBase& operator=(const TEventProviderBase&) { return *this; }

    void AddListener(const TListener& listener) override { AddListener(&listener); }
    void AddListener(const TListener* listener) override {
        if (listener) listeners_.Add(listener);
    }
    void RemoveListener(const TListener* listener) override {
        if (listener) listeners_.Remove(listener);
    }
    void RemoveListener(TListener*& listener, bool deleteListener) override {
        if (!listener) return;
        RemoveListener(static_cast<const TListener*>(listener));
        if (!deleteListener) return;
        delete listener;
        listener = nullptr;
    }

protected:
    // Firing doesn't change the provider for whoever looks at it.
    mutable TListenerList<TListener> listeners_;
};

} // namespace Korvo::Core
