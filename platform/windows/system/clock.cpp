#include "clock.h"

#include <atomic>
#include <chrono>

namespace {

constexpr LONGLONG TICKS_PER_MILLISECOND = Clock::TICKS_PER_SECOND / 1000;
constexpr LONGLONG RUNNING = -1;

std::atomic<LONGLONG> frozenAt{RUNNING};
std::atomic<LONGLONG> behind{0}; // what the clock has lost or gained while it was frozen

LONGLONG GetRealTime() {
    using Ticks = std::chrono::duration<LONGLONG, std::ratio<1, Clock::TICKS_PER_SECOND>>;
    return std::chrono::duration_cast<Ticks>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

} // namespace

LONGLONG Clock::GetNow() {
    const LONGLONG frozen = frozenAt;
    return frozen == RUNNING ? GetRealTime() - behind : frozen;
}

void Clock::Freeze() { frozenAt = GetNow(); }

void Clock::Step(int milliseconds) {
    if (frozenAt != RUNNING) frozenAt += milliseconds * TICKS_PER_MILLISECOND;
}

void Clock::Resume() {
    if (frozenAt == RUNNING) return;
    behind = GetRealTime() - frozenAt;
    frozenAt = RUNNING;
}
