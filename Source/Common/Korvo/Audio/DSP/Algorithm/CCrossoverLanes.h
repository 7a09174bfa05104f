// Runs the filters of a crossover bank over whole blocks, several of them side by side (see LaneKernels.h).
// States and coefficients stay with the bank's filters and are theirs again after each call; the results are
// those of TCrossover::Split and TButterworthFilter::ProcessSample to the bit.
//
// Processors are slow with subnormal numbers: callers hold a CFlushDenormals meanwhile.
#pragma once

#include "Korvo/Audio/DSP/Algorithm/LaneKernels.h"
#include "Korvo/Audio/DSP/Algorithm/TCrossoverBank.h"

#include <vector>

namespace Korvo::Audio::DSP::Algorithm {

// Samples with some room on both sides, which the lanes run into. Keeps the room of the longest block.
class CLaneSamples {
public:
    void SetSamplesCount(int count) {
        const std::size_t size = static_cast<std::size_t>(count) + 2 * LaneGuard;
        if (samples_.size() < size) samples_.resize(size);
    }
    float* GetSamples() { return samples_.data() + LaneGuard; }
    const float* GetSamples() const { return samples_.data() + LaneGuard; }

private:
    std::vector<float> samples_ = std::vector<float>(2 * LaneGuard);
};

// Which slots the filters of one kernel run take together: all second-order sections first.
struct CLaneSlots {
    int biquads = 0;
    bool odd = false;
    bool even = false; // all filters have the same even order

    int GetCount() const { return biquads + odd; }
};

// Best used for a single bank: filters that it still holds from the last block cost nothing to take over.
//
// All bands are CLaneSamples of the length that GetInput was last asked for.
class CCrossoverLanes {
public:
    explicit CCrossoverLanes(const CLaneKernels& kernels = GetLaneKernels()) : kernels_(&kernels) {}

    // Where the input of the next Split goes.
    float* GetInput(int samplesCount);
    // Splits that input into one more band than there are crossovers in use.
    void Split(TCrossoverBank& bank, float* const* bands, int samplesCount);
    // Sums the bands again. The output may be one of them.
    void Merge(TCrossoverBank& bank, const float* const* bands, float* output, int samplesCount);

private:
    bool Holds(const TCrossoverBank::CHolder& holder, unsigned run) const {
        return holder.lanes == this && holder.run == run;
    }

    const CLaneKernels* kernels_;
    CLaneSamples input_;
    CLaneSamples unused_; // for lanes without a band
    CLaneSamples sum_;
    CSplitLanes split_;
    CMergeLanes merge_;
    CLaneSlots splitSlots_, mergeSlots_;
    unsigned splitRun_ = 0, mergeRun_ = 0; // counted
};

// Has the processor take and give zeros for subnormal numbers as long as it lives, on its thread.
class CFlushDenormals {
public:
    CFlushDenormals();
    ~CFlushDenormals();
    CFlushDenormals(const CFlushDenormals&) = delete;
    CFlushDenormals& operator=(const CFlushDenormals&) = delete;

private:
    unsigned previous_;
};

} // namespace Korvo::Audio::DSP::Algorithm
