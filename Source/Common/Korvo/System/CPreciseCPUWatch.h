// A stopwatch, in ticks of the clock; milliseconds are ticks * 1000 / frequency.
#pragma once

#include <clock.h>

namespace Korvo::System {

class CPreciseCPUWatch {
public:
    CPreciseCPUWatch();
    virtual ~CPreciseCPUWatch() = default;

    // Starts from zero.
    void Start();
    void Stop();
    // The time since the start, up to the stop when there was one; 0 for a watch that was never started.
    long long GetElapsed() const;
    long long GetElapsedMs() const { return GetElapsed() * 1000 / GetFrequency(); }
    // Ticks per second.
    static constexpr long long GetFrequency() { return Clock::TICKS_PER_SECOND; }

private:
    long long start_ = 0;
    long long stop_ = 0;
    bool isRunning_ = false;
    long long readCost_ = 0; // ticks between two reads of the clock
};

} // namespace Korvo::System
