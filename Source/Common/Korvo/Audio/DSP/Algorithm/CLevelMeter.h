// The three readings of every meter: the peak level, the largest peak so far, and the held peak, which
// follows the peak level and not the signal.
//
// Every reading waits for its last value, so that one channel keeps a processor mostly waiting. CLevelLanes
// runs the channels of several meters side by side:
//
//     CLevelLanes lanes(samplesCount);
//     for (int i = 0; i < count; ++i) lanes.Add(meters[i], channels[i]);
//     lanes.Run();
#pragma once

#include "Korvo/Audio/DSP/Algorithm/LevelKernels.h"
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
};

// Lives for one block.
class CLevelLanes {
public:
    explicit CLevelLanes(int samplesCount) : samplesCount_(samplesCount) {}

    // The meter is up to date after Run.
    void Add(CLevelMeter& meter, const float* const* channels);
    void Run();

private:
    struct CSource {
        CLevelMeter* meter;
        std::size_t channel;
    };
    void Load(int lane);
    void Save(int lane) const;

    int samplesCount_;
    int count_ = 0;
    CSource sources_[levelLanesCount];
    const float* channels_[levelLanesCount];
    CLevelStates states_;
};

} // namespace Korvo::Audio::DSP::Algorithm
