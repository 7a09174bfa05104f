// Lets the meters of different filters run side by side. Meters that belong to a group leave their samples
// with it while it is open and are up to date once it is closed. Whoever runs the filters opens it for each
// block:
//
//     group_.Open(block.samplesCount);
//     CFilterChain::Process(block);
//     group_.Close();
//
// Two sets of the same filters may share their readings: one opens its group for that of the other.
//
// Lives at least as long as the meters that belong to it.
#pragma once

#include "Korvo/Audio/DSP/Algorithm/CLevelLanes.h"

#include <optional>
#include <vector>

namespace Korvo::Audio::DSP::Algorithm {

class CLevelGroup {
public:
    void Add(CLevelMeter& meter);

    void Open(int samplesCount) { Open(samplesCount, this); }
    // With the meters of a group in which the same ones stand in the same order; none of them when it is
    // null.
    void Open(int samplesCount, CLevelGroup* readers);
    void Close();

    // False when the meter has to run by itself. Samples are copied: filters go on with their streams.
    bool Take(CLevelMeter& meter, const float* const* channels, int samplesCount);

private:
    std::vector<CLevelMeter*> meters_;
    std::optional<CLevelLanes> lanes_; // while it is open
    CLevelGroup* readers_ = nullptr;
    int samplesCount_ = 0;
    int channelsCount_ = 0; // of all meters
    int taken_ = 0;         // of these since it was opened
    std::vector<float> samples_;
};

} // namespace Korvo::Audio::DSP::Algorithm
