// A member function that an event calls for as long as this object lives. Nobody has to unregister it.
// Declare it behind what the function uses. For what is a listener already, there is
// CoreUtilities/CCallbackHelper.h.
//
//     TReaction<CMeter> refresh_{level_.GetValueChangedEventProvider(), this, &CMeter::Refresh};
//
// Where what it listens to comes later or changes:
//
//     TReaction<CMeter> refresh_{this, &CMeter::Refresh};
//     ...
//     refresh_.Follow(level->GetValueChangedEventProvider());
#pragma once

#include "Korvo/Core/IEventProvider.h"
#include "Korvo/Core/TCommand.h"

#include <type_traits>

namespace Korvo::Core {

// A is what the event tells, if it tells anything.
template <class T, class A = void>
class TReaction {
    using TListener = std::conditional_t<std::is_void_v<A>, TCommand<T>, TArgCommand<T, A>>;
    using TEvents = std::conditional_t<std::is_void_v<A>, IEventProvider, TIArgEventProvider<A>>;

public:
    using Method = typename TListener::Method;

    TReaction(T* target, Method method) : command_(target, method) {}
    // The events outlive it, or it leaves them before they go.
    TReaction(TEvents& events, T* target, Method method) : TReaction(target, method) { Follow(events); }
    ~TReaction() { Leave(); }
    TReaction(const TReaction&) = delete;
    TReaction& operator=(const TReaction&) = delete;

    void Follow(TEvents& events) { // instead of those before
        Leave();
        events_ = &events;
        events_->AddListener(command_);
    }
    void Leave() {
        if (events_) events_->RemoveListener(&command_);
        events_ = nullptr;
    }

    bool IsFollowing() const { return events_; }

private:
    TEvents* events_ = nullptr;
    TListener command_;
};

} // namespace Korvo::Core
