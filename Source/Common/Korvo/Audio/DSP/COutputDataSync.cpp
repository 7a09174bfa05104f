/*
 * Compares a running count of samples with the length of a refresh interval, which is worked out
 * again when either rate changes. At 48000 Hz and 30 refreshes per second the interval is 1600
 * samples.
 */
#include "Korvo/Audio/DSP/COutputDataSync.h"

#include "Korvo/Core/TruncateToInt.h"

#include <limits>

namespace Korvo::Audio::DSP {

void COutputDataSync::SetRefreshRate(double refreshesPerSecond) {
    refreshRate_ = refreshesPerSecond;
    UpdateSamplesPerRefresh();
}

void COutputDataSync::SetSampleRate(double rate) {
    sampleRate_ = rate;
    UpdateSamplesPerRefresh();
    counter_ = samplesPerRefresh_;
}

void COutputDataSync::AddSamples(int count) {
    // A host that never asks must not make the counter wrap.
    constexpr int Highest = std::numeric_limits<int>::max();
    // Compares by subtraction, because counter_ + count could itself overflow. This holds for
    // counts from 0 up.
    counter_ = counter_ > Highest - count ? Highest : counter_ + count;
}

void COutputDataSync::UpdateSamplesPerRefresh() {
    // Read once, so that the test for zero and the division see the same value while another
    // thread sets the rate.
    const double rate = refreshRate_;
    samplesPerRefresh_ = rate == 0.0 ? 0 : Core::TruncateToInt(sampleRate_ / rate);
}

} // namespace Korvo::Audio::DSP
