// Counts samples between refreshes. Due after every block while one of the rates isn't known, and right after
// a change of the sample rate.
#pragma once

#include "Korvo/Audio/DSP/IOutputDataSync.h"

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
    int samplesPerRefresh_ = 0;
    double refreshRate_ = 0.0; // Hz
    double sampleRate_ = 0.0;
};

} // namespace Korvo::Audio::DSP
