// Takes parameters to their new values within 10 ms, however short the blocks are, or within one longer
// block, so that nobody hears steps. What counts something or triggers something is there at once.
//
//     ramp_.GlideTo(values);
//     ...
//     block.variations = ramp_.Advance(block.samplesCount);  // for each block
//
// Audio thread only. Start takes the memory.
#pragma once

#include "Korvo/Audio/DSP/IFilter.h"

#include <vector>

namespace Korvo::Audio::DSP {

class CParamsRamp {
public:
    // Starts at the parameters' defaults.
    void Start(const IParamsInfos& infos, double sampleRate);
    void JumpTo(const IConstParamsValues& values); // filters have to be told
    void GlideTo(const IConstParamsValues& values);
    void GoOnFrom(const CParamsRamp& other); // of the same parameters
    // Only what triggers something. Answers all values as they are now, for the filters; null when nothing
    // did.
    const IConstParamsValues* JumpToTriggers(const IConstParamsValues& values);
    bool IsGoingTo(const IConstParamsValues& values) const;
    // How many parameters would move so far that it takes the whole time.
    int CountJumps(const IConstParamsValues& values) const;

    // How they move within the next block; null when the filters have all values already.
    const IParamsVariations* Advance(int samplesCount);

private:
    struct CParam {
        float value, target;
        float farthest; // a step of this size takes the whole time, smaller ones less; 0: none does
        int left;       // samples
        bool triggers;
    };

    std::vector<CParam> params_;
    int length_ = 0;       // of the longest ramp, in samples
    bool hasNews_ = false; // for the filters
    CDynamicParamsVariations variations_;
};

} // namespace Korvo::Audio::DSP
