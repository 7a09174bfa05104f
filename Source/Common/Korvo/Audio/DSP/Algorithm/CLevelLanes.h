// Runs the channels of several meters side by side. Every reading waits for its last value, so that one
// channel alone keeps a processor mostly waiting. Lives for one block:
//
//     CLevelLanes lanes(samplesCount);
//     for (int i = 0; i < count; ++i) lanes.Add(meters[i], channels[i]);
//     lanes.Run();
#pragma once

#include "Korvo/Audio/DSP/Algorithm/CLevelMeter.h"
#include "Korvo/Audio/DSP/Algorithm/LevelKernels.h"

namespace Korvo::Audio::DSP::Algorithm {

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
    CSource sources_[LevelLanesCount];
    const float* channels_[LevelLanesCount];
    CLevelStates states_;
};

} // namespace Korvo::Audio::DSP::Algorithm
