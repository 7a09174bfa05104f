/*
 * Splits a block into bands and sums them again, with one filter of the bank in each lane of a
 * kernel. A call first runs some samples through the bank's own filters where the lanes can't
 * start yet, then loads coefficients and histories into the lanes, runs the kernel, and saves the
 * histories back. Loading is skipped when the lanes still hold this bank from their last run.
 * GetInput comes before both Split and Merge, as it sizes the buffers that they use.
 */
#include "Korvo/Audio/DSP/Algorithm/CCrossoverLanes.h"

#include <algorithm>
#include <cstring>
#if defined(__SSE2__)
#include <xmmintrin.h>
#endif

namespace Korvo::Audio::DSP::Algorithm {

namespace {

using Filter = TButterworthFilter<float>;

// The processor's register for arithmetic, and its bits for subnormal results and operands.
#if defined(__SSE2__)
constexpr unsigned FlushAll = 0x8000 | 0x0040;
unsigned GetControl() { return _mm_getcsr(); }
void SetControl(unsigned control) { _mm_setcsr(control); }
#else
// One bit covers results and operands here.
constexpr unsigned FlushAll = 1 << 24;
unsigned GetControl() { return __builtin_aarch64_get_fpcr(); }
void SetControl(unsigned control) { __builtin_aarch64_set_fpcr(control); }
#endif

// Below this the lanes would spend their time on getting started.
constexpr int ShortBlock = 12;

// What a lane does in a slot that its own filter doesn't have.
const CSection PassThrough = [] {
    CSection section;
    section.b0 = 1.0;
    return section;
}();

// Widens the layout until the filter fits. Orders 4 and 3 together need two second-order slots and
// the odd one: the first filter passes through slot 2, the second through slot 1.
void Include(CLaneSlots& slots, const Filter& filter) {
    slots.biquads = std::max(slots.biquads, filter.GetCount());
    slots.odd |= filter.IsOdd();
}

// Null where the filter has nothing.
template <class F>
auto GetSection(const CLaneSlots& slots, F& filter, int slot) -> decltype(&filter.GetSection(0)) {
    if (slot == slots.biquads) return filter.IsOdd() ? &filter.GetFirstOrderSection() : nullptr;
    return slot < filter.GetCount() ? &filter.GetSection(slot) : nullptr;
}

void SetHistory(CSlotHistory& history, int lane, double last, double beforeLast) {
    history.last[0].lanes[lane] = last;
    history.last[1].lanes[lane] = beforeLast;
}

// Fills every slot of the layout for one lane, as the kernel runs them all. A null filter gets the
// missing section throughout.
void LoadCoefficients(CSlotCoefficients* slots, int lane, const Filter* filter, const CLaneSlots& layout,
                      const CSection& missing = PassThrough) {
    for (int i = 0; i < layout.GetCount(); ++i) {
        const CSection* section = filter ? GetSection(layout, *filter, i) : nullptr;
        if (!section) section = &missing;
        slots[i].b0.lanes[lane] = section->b0;
        slots[i].b1.lanes[lane] = section->b1;
        slots[i].b2.lanes[lane] = section->b2;
        slots[i].c1.lanes[lane] = section->c1;
        slots[i].c2.lanes[lane] = section->c2;
    }
}

// In the lanes, what a section puts out is also the history of what the next one took in.
void LoadState(CSlotHistory& input, CSlotHistory* outputs, int lane, const Filter& filter,
               const CLaneSlots& layout) {
    // The lane's input history is that of the first section the filter has, which needn't be in
    // slot 0: a filter of order 1 has its only section in the last slot. Slots in front of it pass
    // that history on.
    double last = 0.0, beforeLast = 0.0;
    for (int i = 0; i < layout.GetCount(); ++i)
        if (const CSection* section = GetSection(layout, filter, i)) {
            last = section->x1;
            beforeLast = section->x2;
            break;
        }
    SetHistory(input, lane, last, beforeLast);
    for (int i = 0; i < layout.GetCount(); ++i) {
        if (const CSection* section = GetSection(layout, filter, i)) {
            last = section->y1;
            // Without a section the values stay as they were, because a slot that passes through
            // puts out what it took in.
            beforeLast = section->y2;
        }
        SetHistory(outputs[i], lane, last, beforeLast);
    }
}

// The reverse of LoadState: a section's input history is read from the slot before it. That slot
// may be one that passes through, which by then holds the output of the last real section.
void SaveState(const CSlotHistory& input, const CSlotHistory* outputs, int lane, Filter& filter,
               const CLaneSlots& layout) {
    const CSlotHistory* taken = &input;
    for (int i = 0; i < layout.GetCount(); ++i) {
        if (CSection* section = GetSection(layout, filter, i)) {
            section->x1 = taken->last[0].lanes[lane];
            section->x2 = taken->last[1].lanes[lane];
            section->y1 = outputs[i].last[0].lanes[lane];
            section->y2 = outputs[i].last[1].lanes[lane];
        }
        taken = &outputs[i];
    }
}

bool Follows(const CSection& section, double last, double beforeLast) {
    return section.x1 == last && section.x2 == beforeLast;
}

// False for the first two samples after a change of the order, when a new section doesn't know yet what the
// one before it put out.
bool IsInStep(const Filter& filter) {
    const CSection* previous = nullptr;
    for (int i = 0; i < filter.GetCount(); ++i) {
        const CSection& section = filter.GetSection(i);
        if (previous && !Follows(section, previous->y1, previous->y2)) return false;
        previous = &section;
    }
    return !filter.IsOdd() || !previous || Follows(filter.GetFirstOrderSection(), previous->y1, previous->y2);
}

const CSection& GetFirstSection(const Filter& filter) {
    return filter.GetCount() > 0 ? filter.GetSection(0) : filter.GetFirstOrderSection();
}

// The first low-pass and the all-pass share one input history in the lanes, so theirs have to
// agree. The second low-pass has its own and needs to be in step only within itself.
bool IsInStep(const TCrossover& crossover) {
    const CSection& lowPass = GetFirstSection(crossover.lowPass1);
    return IsInStep(crossover.lowPass1) && IsInStep(crossover.lowPass2) && IsInStep(crossover.allPass) &&
           Follows(GetFirstSection(crossover.allPass), lowPass.x1, lowPass.x2);
}

// How many samples have to run one by one before the lanes can take over.
template <class T>
int GetPlainSamples(const std::vector<T>& filters, int count, int samplesCount) {
    // Every crossover needs a lane and the last band one more, hence the limit on count. Of 12
    // samples either none or 2 run plain; of 11 all do. Two are enough because a section looks
    // back no further.
    if (samplesCount < ShortBlock || count >= LanesCount) return samplesCount;
    for (int i = 0; i < count; ++i)
        if (!IsInStep(filters[static_cast<std::size_t>(i)])) return 2;
    return 0;
}

// Split asks for one lane more than it has crossovers, Merge for one per all-pass. Three
// crossovers still fit the kernels with four lanes, four crossovers take those with eight.
const CLaneKernels::CKernels& GetKernels(const CLaneKernels& kernels, int lanes, const CLaneSlots& layout) {
    return (lanes <= 4 ? kernels.four : kernels.eight)[layout.GetCount()];
}

} // namespace

// Split and Merge use all three buffers without checking their length. A block longer than any
// before may move the samples, so a pointer from an earlier call is no longer valid then.
float* CCrossoverLanes::GetInput(int samplesCount) {
    input_.SetSamplesCount(samplesCount);
    unused_.SetSamplesCount(samplesCount);
    sum_.SetSamplesCount(samplesCount);
    return input_.GetSamples();
}

void CCrossoverLanes::Split(TCrossoverBank& bank, float* const* bands, int samplesCount) {
    const int count = bank.crossoversInUse;
    // Lanes that hold the bank load neither coefficients nor states again, so a changed
    // coefficient reaches them only once the holder no longer matches.
    const bool holds = Holds(bank.crossoversHolder, splitRun_) && samplesCount >= ShortBlock;
    // Cleared before anything runs: plain samples move the filters on without the lanes, and an
    // early return has to leave the bank unheld.
    bank.crossoversHolder = {};
    const int plain = holds       ? 0
                      : count > 0 ? GetPlainSamples(bank.crossovers, count, samplesCount)
                                  : samplesCount;
    for (int i = 0; i < plain; ++i) {
        float rest = input_.GetSamples()[i];
        // Each crossover keeps its low part as a band and hands the high part to the next one.
        // Without crossovers the input becomes band 0 unchanged.
        for (int k = 0; k < count; ++k) {
            TCrossover& crossover = bank.crossovers[static_cast<std::size_t>(k)];
            const TCrossover::CBands split = crossover.Split(rest);
            bands[k][i] = split.low;
            rest = split.high;
        }
        bands[count][i] = rest;
    }
    if (plain == samplesCount) return;

    CLaneSlots& layout = splitSlots_;
    if (!holds) {
        layout = CLaneSlots();
        for (int i = 0; i < count; ++i)
            Include(layout, bank.crossovers[static_cast<std::size_t>(i)].lowPass1);
        // Two filters of order 4 qualify. Orders 4 and 2 don't, since the second one passes
        // through a slot.
        layout.even = !layout.odd && std::all_of(bank.crossovers.begin(), bank.crossovers.begin() + count,
                                                 [&](const TCrossover& crossover) {
                                                     return crossover.lowPass1.GetCount() == layout.biquads;
                                                 });
    }
    if (!holds) std::memset(&split_.state, 0, sizeof split_.state);
    for (int lane = 0; !holds && lane < LanesCount; ++lane) {
        const TCrossover* crossover =
            lane < count ? &bank.crossovers[static_cast<std::size_t>(lane)] : nullptr;
        LoadCoefficients(split_.filters.allPass, lane, crossover ? &crossover->allPass : nullptr, layout);
        // Lanes without a crossover have no low part.
        LoadCoefficients(split_.filters.lowPass, lane, crossover ? &crossover->lowPass1 : nullptr, layout,
                         crossover ? PassThrough : CSection());
        split_.takesLow[lane] = crossover ? -1 : 0;
    }

    samplesCount -= plain;
    const float* input = input_.GetSamples() + plain;
    // Lanes write in front of their first sample too, where the plain samples are.
    float* streams[LanesCount];
    // Two are enough: whoever gets here has run either no plain samples or two. They are put back
    // at the end, after the lanes have written over them.
    float first[LanesCount][2];
    for (int i = 0; i < LanesCount; ++i) {
        float* stream = i <= count ? bands[i] : unused_.GetSamples();
        std::copy(stream, stream + plain, first[i]);
        streams[i] = stream + plain;
    }
    streams[count] += LaneSkew; // the last band comes with what the last filter leaves
    auto& state = split_.state;
    const CLaneKernels::CKernels& kernels = GetKernels(*kernels_, count + 1, layout);
    // Only now, as the plain samples have changed the histories. Lanes without a crossover keep
    // the zeros from above.
    for (int lane = 0; !holds && lane < count; ++lane) {
        const TCrossover& crossover = bank.crossovers[static_cast<std::size_t>(lane)];
        LoadState(state.input, state.lowPass1, lane, crossover.lowPass1, layout);
        LoadState(state.input, state.allPass, lane, crossover.allPass, layout);
        LoadState(state.lowPass2Input, state.lowPass2, lane, crossover.lowPass2, layout);
    }
    (layout.even ? kernels.splitEven : kernels.split)(split_, input, streams, samplesCount, count);
    for (int lane = 0; lane < count; ++lane) {
        TCrossover& crossover = bank.crossovers[static_cast<std::size_t>(lane)];
        SaveState(state.input, state.lowPass1, lane, crossover.lowPass1, layout);
        SaveState(state.input, state.allPass, lane, crossover.allPass, layout);
        SaveState(state.lowPass2Input, state.lowPass2, lane, crossover.lowPass2, layout);
    }
    // A new number for each run, so that a bank which these lanes held earlier no longer matches
    // once another one has been through.
    bank.crossoversHolder = {this, ++splitRun_};

    for (int i = 0; i <= count; ++i)
        std::copy(first[i], first[i] + plain, bands[i]);
}

void CCrossoverLanes::Merge(TCrossoverBank& bank, const float* const* bands, float* output,
                            int samplesCount) {
    // Crossover 0 needs no all-pass: only band 0 lies below it. The last band is added as it is.
    const int count = bank.mergeAllPassesInUse;
    const int bandsCount = bank.crossoversInUse + 1;
    const bool holds = Holds(bank.mergeAllPassesHolder, mergeRun_) && samplesCount >= ShortBlock;
    bank.mergeAllPassesHolder = {};
    const int plain = holds       ? 0
                      : count > 0 ? GetPlainSamples(bank.mergeAllPasses, count, samplesCount)
                                  : samplesCount;
    for (int i = 0; i < plain; ++i) {
        // With four bands and two all-passes: band 0 runs through the first and band 1 is added,
        // the sum runs through the second and band 2 is added, then band 3 is added unfiltered.
        float sum = bands[0][i];
        for (int band = 1; band < bandsCount; ++band) {
            if (band <= count)
                sum = bank.mergeAllPasses[static_cast<std::size_t>(band - 1)].ProcessSample(sum);
            sum = FlushSubnormal(sum + bands[band][i]);
        }
        output[i] = sum;
    }
    if (plain == samplesCount) return;

    CLaneSlots& layout = mergeSlots_;
    if (!holds) {
        layout = CLaneSlots();
        for (int i = 0; i < count; ++i)
            Include(layout, bank.mergeAllPasses[static_cast<std::size_t>(i)]);
    }
    if (!holds) std::memset(&merge_.state, 0, sizeof merge_.state);
    for (int lane = 0; !holds && lane < LanesCount; ++lane)
        LoadCoefficients(merge_.filters.allPass, lane,
                         lane < count ? &bank.mergeAllPasses[static_cast<std::size_t>(lane)] : nullptr,
                         layout);

    samplesCount -= plain;
    const float* input = bands[0] + plain;
    const float* added[LanesCount];
    for (int i = 0; i < LanesCount; ++i)
        added[i] = (i < count ? bands[i + 1] : unused_.GetSamples()) + plain;
    auto& state = merge_.state;
    const CLaneKernels::CKernels& kernels = GetKernels(*kernels_, count, layout);
    // The lanes don't write to the output directly, because it may be a band that is still to be
    // read.
    float* sum = sum_.GetSamples();
    for (int lane = 0; !holds && lane < count; ++lane)
        LoadState(state.input, state.allPass, lane, bank.mergeAllPasses[static_cast<std::size_t>(lane)],
                  layout);
    kernels.merge(merge_, input, added, sum, samplesCount, count);
    for (int lane = 0; lane < count; ++lane)
        SaveState(state.input, state.allPass, lane, bank.mergeAllPasses[static_cast<std::size_t>(lane)],
                  layout);
    bank.mergeAllPassesHolder = {this, ++mergeRun_};

    const float* last = bands[count + 1] + plain;
    for (int i = 0; i < samplesCount; ++i)
        output[plain + i] = sum[i] + last[i] + 0.0f; // never a negative zero
}

// Reading the register is cheap, writing it is not.
CFlushDenormals::CFlushDenormals() : previous_(GetControl()) {
    // Inside another such object the bits are already set, and only the read is paid for.
    if ((previous_ & FlushAll) != FlushAll) SetControl(previous_ | FlushAll);
}
CFlushDenormals::~CFlushDenormals() {
    // Writes only if the constructor did. It puts back the whole register, so that other modes
    // changed in the meantime are undone too, and nested objects have to end in reverse order.
    if ((previous_ & FlushAll) != FlushAll) SetControl(previous_);
}

} // namespace Korvo::Audio::DSP::Algorithm
