// Where listeners of an event register. Listeners are not owned and must be removed before they are
// destroyed, which Core/TReaction.h sees to, unless the event goes first.
#pragma once

#include "Korvo/Core/INotify.h"

namespace Korvo::Core {

template <class TListener>
class TIListeners {
public:
    virtual void AddListener(const TListener& listener) = 0;
    virtual void AddListener(const TListener* listener) = 0;
    // Removes all registrations of the listener.
    virtual void RemoveListener(const TListener* listener) = 0;
    // Removes it and, when asked, deletes it and clears the caller's pointer. Null is ignored.
    virtual void RemoveListener(TListener*& listener, bool deleteListener) = 0;
    virtual ~TIListeners() = default;
};

class IEventProvider : public TIListeners<INotify> {};

template <class A>
class TIArgEventProvider : public TIListeners<TIArgNotify<A>> {};

} // namespace Korvo::Core
