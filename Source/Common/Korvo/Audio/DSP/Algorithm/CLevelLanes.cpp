/*
 * Spreads the channels of meters over the lanes of a kernel that follows their levels. Add loads
 * one lane per channel and runs the kernel whenever all lanes are taken; Run handles the rest and
 * saves the readings. Until then the channels have to stay valid, and a meter must not be added
 * twice, as its state is copied on Add.
 */
#include "Korvo/Audio/DSP/Algorithm/CLevelLanes.h"

#include "Korvo/Audio/DSP/Algorithm/CCrossoverLanes.h"

namespace Korvo::Audio::DSP::Algorithm {

void CLevelLanes::Add(CLevelMeter& meter, const float* const* channels) {
    // The lanes have no place for an attack or for a hold of the peak level, so such meters run at
    // once.
    if (meter.peak.attackCoefficient != 0.0f || meter.peak.holdLength > 0 ||
        meter.hold.attackCoefficient != 0.0f) {
        meter.ProcessFrames(channels, samplesCount_);
        return;
    }
    for (int channel = 0; channel < meter.GetChannels(); ++channel) {
        if (count_ == LevelLanesCount) Run();
        sources_[count_] = {&meter, static_cast<std::size_t>(channel)};
        channels_[count_] = channels[channel];
        Load(count_++);
    }
}

void CLevelLanes::Load(int lane) {
    const CLevelMeter& meter = *sources_[lane].meter;
    const std::size_t channel = sources_[lane].channel;
    states_.peaks[lane] = meter.peak.peaks[channel];
    states_.peakReleases[lane] = meter.peak.releaseCoefficient;
    states_.maxima[lane] = meter.peak.maxima[channel];
    states_.loudest[lane] = 0.0f;
    states_.held[lane] = meter.hold.peaks[channel];
    states_.heldReleases[lane] = meter.hold.releaseCoefficient;
    states_.holdCounters[lane] = meter.hold.holdCounters[channel];
    states_.holdLengths[lane] = meter.hold.holdLength;
}

void CLevelLanes::Save(int lane) const {
    CLevelMeter& meter = *sources_[lane].meter;
    const std::size_t channel = sources_[lane].channel;
    meter.peak.peaks[channel] = states_.peaks[lane];
    meter.peak.maxima[channel] = states_.maxima[lane];
    // Only ever set here. A sample of exactly 1.0 is no clip.
    if (states_.loudest[lane] > 1.0f) meter.peak.clips[channel] = 1;
    meter.hold.peaks[channel] = states_.held[lane];
    meter.hold.holdCounters[channel] = states_.holdCounters[lane];
}

void CLevelLanes::Run() {
    if (count_ == 0) return;
    const int size = count_ <= 4 ? 0 : count_ <= 8 ? 1 : 2;
    const int used = count_;
    // Five channels run in eight lanes: three repeat the first channel, and their results are not
    // saved.
    for (; count_ < 4 << size; ++count_) {
        sources_[count_] = sources_[0];
        channels_[count_] = channels_[0];
        Load(count_);
    }
    const CFlushDenormals flush;
    GetLevelKernels().follow[size](states_, channels_, samplesCount_);
    for (int lane = 0; lane < used; ++lane)
        Save(lane);
    count_ = 0;
}

} // namespace Korvo::Audio::DSP::Algorithm
