#include "Korvo/System/CPreciseCPUWatch.h"

#include <algorithm>

namespace Korvo::System {

CPreciseCPUWatch::CPreciseCPUWatch() {
    // The least of a few: a thread that is interrupted between two reads would seem to have a slow clock.
    long long previous = Clock::GetNow();
    for (int i = 0; i < 3; ++i) {
        const long long now = Clock::GetNow();
        readCost_ = i == 0 ? now - previous : std::min(readCost_, now - previous);
        previous = now;
    }
    stop_ = readCost_;
}

void CPreciseCPUWatch::Start() {
    isRunning_ = true;
    start_ = Clock::GetNow();
}

void CPreciseCPUWatch::Stop() {
    stop_ = Clock::GetNow();
    isRunning_ = false;
}

long long CPreciseCPUWatch::GetElapsed() const {
    const long long end = isRunning_ ? Clock::GetNow() : stop_;
    return std::max(end - readCost_ - start_, 0LL);
}

} // namespace Korvo::System
