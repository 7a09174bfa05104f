// The timer of an object that brings itself up to date every so many milliseconds. It runs on the provider's
// thread until this is destroyed.
//
//     TRefreshTimer<CMeter> timer_{timers, this, &CMeter::OnTimer};
#pragma once

#include "Korvo/Core/TCommand.h"
#include "Korvo/System/ITimerProvider.h"

namespace Korvo::System {

template <class T>
class TRefreshTimer {
public:
    TRefreshTimer(ITimerProvider& timers, T* target, void (T::*onTimer)())
        : timers_(timers), target_(target), onTimer_(onTimer) {
        Start(50);
    }
    ~TRefreshTimer() { timers_.RemoveTimer(command_, true); }
    TRefreshTimer(const TRefreshTimer&) = delete;
    TRefreshTimer& operator=(const TRefreshTimer&) = delete;

    // The new period begins now, also when it is the old one.
    void SetRefreshTime(int milliseconds) {
        timers_.RemoveTimer(command_, true);
        Start(milliseconds);
    }
    int GetRefreshTime() const { return refreshTime_; }

private:
    void Start(int milliseconds) {
        command_ = new Core::TCommand<T>(target_, onTimer_);
        timers_.AddTimer(milliseconds, command_);
        refreshTime_ = milliseconds;
    }

    ITimerProvider& timers_;
    T* target_;
    void (T::*onTimer_)();
    Core::ICommand* command_ = nullptr; // owned; providers know timers by their commands
    int refreshTime_ = 0;
};

} // namespace Korvo::System
