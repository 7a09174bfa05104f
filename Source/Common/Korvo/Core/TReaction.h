// A member function that an event calls for as long as this object lives. Nobody has to unregister it. Declare it
// behind what the function uses.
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

namespace Korvo::Core {

template <class T>
class TReaction {
public:
    using Method = typename TCommand<T>::Method;

    TReaction(T* target, Method method) : command_(target, method) {}
    // The events outlive it, or it leaves them before they go.
    TReaction(IEventProvider& events, T* target, Method method) : TReaction(target, method) {
        Follow(events);
    }
    ~TReaction() { Leave(); }
    TReaction(const TReaction&) = delete;
    TReaction& operator=(const TReaction&) = delete;

    void Follow(IEventProvider& events) { // instead of those before
        Leave();
        events_ = &events;
        events_->AddListener(command_);
    }
    void Leave() {
        if (events_) events_->RemoveListener(&command_);
        events_ = nullptr;
    }

private:
    IEventProvider* events_ = nullptr;
    TCommand<T> command_;
};

} // namespace Korvo::Core
