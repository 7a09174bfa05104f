// A timer provider whose time passes when the test says so.
//
//     ManualTimerProvider timers;
//     CFade fade(timers);
//     timers.Advance(100); // runs what is due in these 100 ms, in order
#pragma once

#include "Korvo/System/ITimerProvider.h"
#include "platform/windows/clock.h"

#include <algorithm>
#include <memory>
#include <vector>

class ManualTimerProvider : public virtual Korvo::System::ITimerProvider {
public:
    void AddTimer(int milliseconds, Korvo::Core::ICommand* command) override {
        Remove(command);
        timers_.push_back(std::make_shared<Timer>(Timer{command, std::max(milliseconds, 1)}));
    }
    void RemoveTimer(Korvo::Core::ICommand*& command, bool deleteCommand) override {
        Remove(command);
        if (!deleteCommand) return;
        delete command;
        command = nullptr;
    }

    // Steps the process's clock as well while a ManualClock holds it.
    void Advance(int milliseconds) {
        for (int i = 0; i < milliseconds; ++i) {
            Clock::Step(1);
            RunTimers([](Timer& timer) { return ++timer.elapsed >= timer.period; });
        }
    }
    // Runs every timer once, whatever its period.
    void Tick() {
        RunTimers([](Timer&) { return true; });
    }

    int GetCount() const { return static_cast<int>(timers_.size()); }
    // -1 for a command without a timer.
    int GetPeriod(const Korvo::Core::ICommand* command) const {
        for (const auto& timer : timers_)
            if (timer->command == command) return timer->period;
        return -1;
    }

private:
    struct Timer {
        Korvo::Core::ICommand* command; // null once removed
        int period;
        int elapsed = 0;
    };

    void Remove(const Korvo::Core::ICommand* command) {
        for (auto it = timers_.begin(); it != timers_.end(); ++it) {
            if ((*it)->command != command) continue;
            (*it)->command = nullptr;
            timers_.erase(it);
            return;
        }
    }

    template <class IsDue>
    void RunTimers(const IsDue& isDue) {
        const auto timers = timers_; // commands may add and remove timers
        for (const auto& timer : timers) {
            if (!timer->command || !isDue(*timer)) continue;
            timer->elapsed = 0;
            timer->command->Execute();
        }
    }

    std::vector<std::shared_ptr<Timer>> timers_;
};
