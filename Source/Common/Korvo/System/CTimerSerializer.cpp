#include "Korvo/System/CTimerSerializer.h"

#include <algorithm>
#include <limits>
#include <numeric>

namespace Korvo::System {

namespace {

constexpr int Grain = 10;

int RoundPeriod(int milliseconds) {
    // A period of days is as good as none, and sums stay in range.
    const int limited = std::clamp(milliseconds, Grain, std::numeric_limits<int>::max() / 2);
    return (limited + Grain - 1) / Grain * Grain;
}

} // namespace

struct CTimerSerializer::STimer {
    Core::ICommand* command;
    int period;
    int elapsed = 0;
    int runs = 0; // calls under way
    bool isRemoved = false;
    std::unique_ptr<Core::ICommand> owned = nullptr; // the command, when it had itself deleted
};

CTimerSerializer::~CTimerSerializer() {
    Unregister();
    for (const auto& timer : timers_)
        timer->isRemoved = true;
}

void CTimerSerializer::AddTimer(int milliseconds, Core::ICommand* command) {
    if (!command) return;
    const int period = RoundPeriod(milliseconds);
    timers_.push_back(std::make_shared<STimer>(STimer{command, period}));
    SetTick(tick_ == -1 ? period : std::gcd(tick_, period));
}

void CTimerSerializer::RemoveTimer(Core::ICommand*& command, bool deleteCommand) {
    std::unique_ptr<Core::ICommand> owned(deleteCommand ? command : nullptr);
    for (auto it = timers_.begin(); it != timers_.end();) {
        STimer& timer = **it;
        if (timer.command != command) {
            ++it;
            continue;
        }
        timer.isRemoved = true;
        // Whoever runs the command keeps its timer until the command has returned.
        if (timer.runs > 0 && owned) timer.owned = std::move(owned);
        it = timers_.erase(it);
        if (!deleteCommand) break;
    }
    if (deleteCommand) command = nullptr;

    int tick = timers_.empty() ? -1 : 0;
    for (const auto& timer : timers_)
        tick = std::gcd(tick, timer->period);
    SetTick(tick);
}

void CTimerSerializer::RestartTimers() {
    for (const auto& timer : timers_)
        timer->elapsed = 0;
}

void CTimerSerializer::Execute() {
    const int tick = tick_;
    const auto timers = timers_; // those that are added meanwhile start with the next tick
    for (const auto& timer : timers) {
        // A timer that is still there says that the serializer is, too.
        if (timer->isRemoved) continue;
        if (!isEnabled_) return;
        timer->elapsed += tick;
        if (timer->elapsed < timer->period) continue;
        timer->elapsed = 0;
        ++timer->runs;
        timer->command->Execute();
        --timer->runs;
    }
}

void CTimerSerializer::Enable(bool enabled) {
    if (enabled == isEnabled_) return;
    isEnabled_ = enabled;
    if (enabled)
        Register();
    else
        Unregister();
    enabledChanged_.Notify();
}

void CTimerSerializer::SetTimerProvider(ITimerProvider& provider) {
    Enable(false);
    provider_ = &provider;
    Enable(true);
}

void CTimerSerializer::SetTick(int milliseconds) {
    if (milliseconds == tick_) return;
    tick_ = milliseconds;
    if (tick_ == -1) {
        Unregister();
    } else if (isEnabled_) {
        Enable(false);
        Enable(true);
    }
}

void CTimerSerializer::Register() {
    if (tick_ == -1) return;
    provider_->AddTimer(tick_, this);
    isRegistered_ = true;
}

void CTimerSerializer::Unregister() {
    if (!isRegistered_) return;
    Core::ICommand* tick = this;
    provider_->RemoveTimer(tick, false);
    isRegistered_ = false;
}

} // namespace Korvo::System
