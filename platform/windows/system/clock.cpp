#include "clock.h"

#include <atomic>
#include <chrono>

namespace {

constexpr LONGLONG kTicksPerMillisecond = Clock::TicksPerSecond / 1000;
constexpr LONGLONG kRunning = -1;

std::atomic<LONGLONG> frozenAt{kRunning};
std::atomic<LONGLONG> behind{0}; // what the clock has lost or gained while it was frozen

LONGLONG GetRealTime() {
    using Ticks = std::chrono::duration<LONGLONG, std::ratio<1, Clock::TicksPerSecond>>;
    return std::chrono::duration_cast<Ticks>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

} // namespace

LONGLONG Clock::GetNow() {
    const LONGLONG frozen = frozenAt;
    return frozen == kRunning ? GetRealTime() - behind : frozen;
}

void Clock::Freeze() { frozenAt = GetNow(); }

void Clock::Step(int milliseconds) {
    if (frozenAt != kRunning) frozenAt += milliseconds * kTicksPerMillisecond;
}

void Clock::Resume() {
    if (frozenAt == kRunning) return;
    behind = GetRealTime() - frozenAt;
    frozenAt = kRunning;
}
