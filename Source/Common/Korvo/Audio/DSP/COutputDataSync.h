// Counts samples between refreshes. Due after every block while one of the rates isn't known, and right after
// a change of the sample rate. The refresh rate may be set on any thread; everything else belongs to the
// audio thread, or happens while that thread is kept away.
#pragma once

#include "Korvo/Audio/DSP/IOutputDataSync.h"

#include <atomic>

namespace Korvo::Audio::DSP {

class COutputDataSync : public virtual IOutputDataSync {
public:
    bool IsRefreshDue() const override { return counter_ >= samplesPerRefresh_; }
    void ResetCounter() override { counter_ = 0; }
    void SetRefreshRate(double refreshesPerSecond) override;
    double GetRefreshRate() const override { return refreshRate_; }

    void SetSampleRate(double rate);
    void AddSamples(int count);
    void UpdateSamplesPerRefresh();

private:
    int counter_ = 0;
    std::atomic<int> samplesPerRefresh_{0};
    std::atomic<double> refreshRate_{0.0}; // Hz
    std::atomic<double> sampleRate_{0.0};
};

} // namespace Korvo::Audio::DSP
