// The three readings of every meter: the peak level, the largest peak so far, and the held peak, which
// follows the peak level and not the signal.
#pragma once

#include "Korvo/Audio/DSP/Algorithm/TPeakEnvelopeFollower.h"

namespace Korvo::Audio::DSP::Algorithm {

class CLevelGroup;

class CLevelMeter {
public:
    explicit CLevelMeter(int channels)
        : peak(channels), hold(channels), frame_(static_cast<std::size_t>(channels)) {}
    // Only readings are copied; the group stays with the meter.
    CLevelMeter(const CLevelMeter& other) : peak(other.peak), hold(other.hold), frame_(other.frame_) {}
    CLevelMeter& operator=(const CLevelMeter& other) {
        peak = other.peak;
        hold = other.hold;
        frame_ = other.frame_;
        return *this;
    }

    int GetChannels() const { return static_cast<int>(frame_.size()); }
    // A block of each channel. In an open group the meter is up to date once that is closed.
    void Process(const float* const* channels, int samplesCount);
    bool LeaveToGroup(const float* const* channels, int samplesCount); // false when there is none
    // Keeps maxima and clips.
    void Reset() {
        peak.Reset();
        hold.Reset();
    }

    TMemPeakEnvelopeFollower<float> peak;
    TPeakEnvelopeFollower<float> hold;

private:
    friend class CLevelLanes;
    friend class CLevelGroup;
    void ProcessFrames(const float* const* channels, int samplesCount);

    std::vector<float> frame_;
    CLevelGroup* group_ = nullptr;
    std::size_t place_ = 0; // there
};

} // namespace Korvo::Audio::DSP::Algorithm
