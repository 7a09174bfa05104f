// The inner loops of the crossovers. Filters depend on their own last output, so that one alone leaves a
// processor mostly waiting. Here up to eight of them run side by side, one in each lane of a vector: lane k
// works on what lane k - 1 left of a sample `LaneSkew` steps ago. Every lane does exactly what
// TButterworthFilter does, in the same order.
//
// The same source is compiled for several kinds of processor; GetLaneKernels answers the best that this one
// runs.
#pragma once

#include "Korvo/Audio/DSP/Algorithm/HighestOrder.h"

namespace Korvo::Audio::DSP::Algorithm {

constexpr int LanesCount = 8;
constexpr int LaneSkew = 4;                    // steps from lane to lane
constexpr int MaxSlots = HighestOrder / 2 + 1; // second-order sections, and one more for those of first order

struct alignas(64) CLaneDoubles {
    double lanes[LanesCount];
};

// One section in every lane.
struct CSlotCoefficients {
    CLaneDoubles b0, b1, b2, c1, c2;
};

// The last two values that passed a place, the latest first.
struct CSlotHistory {
    CLaneDoubles last[2];
};

// One sample of every lane.
struct alignas(32) CLaneFloats {
    float lanes[LanesCount];
};

constexpr int TileLength = 8; // steps whose samples are read or written together

struct CSplitLanes {
    struct {
        CSlotCoefficients allPass[MaxSlots];
        CSlotCoefficients lowPass[MaxSlots]; // of both low-passes
    } filters;
    struct {
        CSlotHistory input; // of allPass and lowPass1
        CSlotHistory lowPass2Input;
        CSlotHistory allPass[MaxSlots]; // what each section put out
        CSlotHistory lowPass1[MaxSlots];
        CSlotHistory lowPass2[MaxSlots];
        CLaneFloats entering[LaneSkew]; // what the next steps take in
    } state;
    alignas(32) int takesLow[LanesCount]; // all bits set: the lane's band is its low part
};

struct CMergeLanes {
    struct {
        CSlotCoefficients allPass[MaxSlots];
    } filters;
    struct {
        CSlotHistory input;
        CSlotHistory allPass[MaxSlots];
        CLaneFloats sum[LaneSkew];
    } state;
};

struct CLaneKernels {
    // In step i lane 0 takes input[i], and lane k works on sample i - k * LaneSkew of its band. Bands and
    // outputs need LaneGuard samples of room on both sides.

    // A whole block with a filter in each of `count` lanes. The lane after them receives what the last one
    // leaves, in the same step.
    using Split = void (*)(CSplitLanes& lanes, const float* input, float* const* bands, int samplesCount,
                           int count);
    // Each lane adds its band to the sum; the output is that of the last filter.
    using Merge = void (*)(CMergeLanes& lanes, const float* input, const float* const* bands, float* output,
                           int samplesCount, int count);
    struct CKernels {
        Split split;
        Split splitEven; // for filters that all have the same even order
        Merge merge;
    };
    // By the number of slots in use; those of four lanes take half the time.
    CKernels four[MaxSlots + 1];
    CKernels eight[MaxSlots + 1];
};

constexpr int LaneGuard = LanesCount * LaneSkew + TileLength;

const CLaneKernels& GetLaneKernels();

// Those for processors of one generation, the first being 0, which all have; null from the first on that this
// processor doesn't run. All give the same bits.
const CLaneKernels* GetLaneKernels(int generation);

} // namespace Korvo::Audio::DSP::Algorithm
