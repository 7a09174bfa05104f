// The inner loops of the crossovers. Filters depend on their own last output, so that one alone leaves a
// processor mostly waiting. Here up to eight of them run side by side, one in each lane of a vector: lane k
// works on what lane k - 1 left of a sample `laneSkew` steps ago. Every lane does exactly what
// TButterworthFilter does, in the same order.
//
// The same source is compiled for several kinds of processor; GetLaneKernels answers the best that this one
// runs.
#pragma once

namespace Korvo::Audio::DSP::Algorithm {

constexpr int lanesCount = 8;
constexpr int laneSkew = 4; // steps from lane to lane; even, since designs change after odd samples
constexpr int laneGuard = 40;
constexpr int maxSlots = 9; // second-order sections, and one more for those of first order

struct alignas(64) CLaneDoubles {
    double lanes[lanesCount];
};

// One section in every lane.
struct CSlotCoefficients {
    CLaneDoubles b0, b1, b2, c1, c2;
};

// The last two values that passed a place, the latest first.
struct CSlotHistory {
    CLaneDoubles last[2];
};

struct CCascadeLanes {
    CSlotCoefficients slots[maxSlots];
    CSlotHistory outputs[maxSlots];
};

// One sample of every lane.
struct alignas(32) CLaneFloats {
    float lanes[lanesCount];
};

struct CSplitLanes {
    CCascadeLanes allPass;
    CCascadeLanes lowPass1; // its coefficients serve both low-passes
    CSlotHistory lowPass2Outputs[maxSlots];
    CSlotHistory input; // of allPass and lowPass1
    CSlotHistory lowPass2Input;
    CLaneFloats high[laneSkew];           // what the last steps left, the oldest first
    alignas(32) int takesLow[lanesCount]; // all bits set: the lane's band is its low part
};

struct CMergeLanes {
    CCascadeLanes allPass;
    CSlotHistory input;
    CLaneFloats sum[laneSkew];
};

struct CLaneKernels {
    // Lane 0 takes input[i] in step i. Row i receives the band of each lane; the lane after the last
    // crossover holds what that one left.
    using Split = void (*)(CSplitLanes& lanes, const float* input, CLaneFloats* rows, int steps);
    // Lane 0 takes input[i]; each lane adds its part of row i, which the sum replaces.
    using Merge = void (*)(CMergeLanes& lanes, const float* input, CLaneFloats* rows, int steps);

    Split split[maxSlots + 1]; // by the number of slots in use
    Merge merge[maxSlots + 1];

    // Between rows and one stream for each lane: sample j of stream i lies in row j + i * laneSkew. Rows come
    // in groups of eight, and streams need laneGuard samples of room on both sides.
    void (*moveToStreams)(const CLaneFloats* rows, int rowsCount, float* const* streams);
    void (*moveToRows)(const float* const* streams, CLaneFloats* rows, int rowsCount);
};

const CLaneKernels& GetLaneKernels();

} // namespace Korvo::Audio::DSP::Algorithm
