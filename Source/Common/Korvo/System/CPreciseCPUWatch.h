// A stopwatch on the performance counter, in ticks of the counter; milliseconds are ticks * 1000 / frequency.
#pragma once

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
    long long GetElapsedMs() const { return GetElapsed() * 1000 / frequency_; }
    // Ticks per second.
    long long GetFrequency() const { return frequency_; }
    // False on a system without a performance counter, where no time passes.
    bool IsAvailable() const { return isAvailable_; }

private:
    long long start_ = 0;
    long long stop_ = 0;
    bool isRunning_ = false;
    long long frequency_ = 1;
    bool isAvailable_ = false;
    long long readCost_ = 0; // ticks between two reads of the counter
};

} // namespace Korvo::System
