/*
 * Runs a meter through its group if that takes the samples, otherwise through lanes of its own.
 * ProcessFrames is the way for settings that the lanes can't handle.
 */
#include "Korvo/Audio/DSP/Algorithm/CLevelMeter.h"

#include "Korvo/Audio/DSP/Algorithm/CLevelGroup.h"
#include "Korvo/Audio/DSP/Algorithm/CLevelLanes.h"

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
        // First the peak level, since both the maxima and the held peak are taken from it and not
        // from the frame.
        peak.Process(frame_.data());
        for (std::size_t i = 0; i < frame_.size(); ++i)
            peak.maxima[i] = std::max(peak.maxima[i], peak.peaks[i]);
        hold.Process(peak.peaks.data());
    }
}

} // namespace Korvo::Audio::DSP::Algorithm
