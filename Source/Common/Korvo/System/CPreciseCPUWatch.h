// A stopwatch on the performance counter, in ticks of the counter; milliseconds are ticks * 1000 / frequency.
#pragma once

namespace Korvo::System {

class CPreciseCPUWatch {
public:
    CPreciseCPUWatch();
    virtual ~CPreciseCPUWatch() = default;

    void Start();
    void Stop();
    bool IsRunning() const { return running_; }
    // 0 for a watch that was never started.
    long long GetElapsed() const;
    long long GetElapsedMs() const { return GetElapsed() * 1000 / frequency_; }
    // Ticks per second.
    long long GetFrequency() const { return frequency_; }

private:
    long long start_ = 0;
    long long stop_ = 0;
    bool running_ = false;
    long long frequency_ = 1;
    bool available_ = false;
    long long readCost_ = 0; // ticks between two reads of the counter
};

} // namespace Korvo::System
