#include "Korvo/Audio/DSP/Algorithm/CLevelMeter.h"

#include "Korvo/Audio/DSP/Algorithm/CCrossoverLanes.h"
#include "Korvo/Audio/DSP/Algorithm/CLevelGroup.h"

namespace Korvo::Audio::DSP::Algorithm {

bool CLevelMeter::LeaveToGroup(const float* const* channels, int samplesCount) {
    return group_ && group_->Take(*this, channels, samplesCount);
}

void CLevelMeter::Process(const float* const* channels, int samplesCount) {
    if (LeaveToGroup(channels, samplesCount)) return;
    CLevelLanes lanes(samplesCount);
    lanes.Add(*this, channels);
    lanes.Run();
}

void CLevelMeter::ProcessFrames(const float* const* channels, int samplesCount) {
    for (int sample = 0; sample < samplesCount; ++sample) {
        for (std::size_t i = 0; i < frame_.size(); ++i)
            frame_[i] = channels[i][sample];
        peak.Process(frame_.data());
        for (std::size_t i = 0; i < frame_.size(); ++i)
            peak.maxima[i] = std::max(peak.maxima[i], peak.peaks[i]);
        hold.Process(peak.peaks.data());
    }
}

void CLevelLanes::Add(CLevelMeter& meter, const float* const* channels) {
    if (meter.peak.attackCoefficient != 0.0f || meter.peak.holdLength > 0 ||
        meter.hold.attackCoefficient != 0.0f) {
        meter.ProcessFrames(channels, samplesCount_);
        return;
    }
    for (int channel = 0; channel < meter.GetChannels(); ++channel) {
        if (count_ == levelLanesCount) Run();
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
    if (states_.loudest[lane] > 1.0f) meter.peak.clips[channel] = 1;
    meter.hold.peaks[channel] = states_.held[lane];
    meter.hold.holdCounters[channel] = states_.holdCounters[lane];
}

void CLevelLanes::Run() {
    if (count_ == 0) return;
    const int size = count_ <= 4 ? 0 : count_ <= 8 ? 1 : 2;
    const int used = count_;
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
