// Included once for each kind of processor, by a file that is compiled for it and names KERNELS. Everything
// here is local to that file: were any function shared, the linker could keep the version that old processors
// don't know.
#include "Korvo/Audio/DSP/Algorithm/LevelKernels.h"

#include <immintrin.h>

namespace Korvo::Audio::DSP::Algorithm {

namespace {

#define INLINE inline __attribute__((always_inline))
// The loops marked so run over a few vectors or rows, a number fixed when compiling, and become
// straight code.
#define UNROLL _Pragma("GCC unroll 16")

// A vector of four lanes, which every processor has.
struct Four {
    static constexpr int Width = 4;
    using Floats = __m128;
    using Ints = __m128i;

    // Needs an address aligned to the vector. The arrays of CLevelStates are 64 bytes each in a
    // struct aligned to 64, so every lane that is a multiple of Width qualifies.
    static INLINE Floats Load(const float* source) { return _mm_load_ps(source); }
    static INLINE void Store(float* target, Floats x) { _mm_store_ps(target, x); }
    static INLINE Ints Load(const int* source) {
        return _mm_load_si128(reinterpret_cast<const __m128i*>(source));
    }
    static INLINE void Store(int* target, Ints x) { _mm_store_si128(reinterpret_cast<__m128i*>(target), x); }
    // Four samples of each lane, starting at `sample`; row i takes sample i.
    static INLINE void Gather(const float* const* channels, int sample, Floats* rows) {
        // Channels may start anywhere and `sample` needn't be a multiple of the width, hence the
        // unaligned load.
        UNROLL for (int i = 0; i < 4; ++i) rows[i] = _mm_loadu_ps(channels[i] + sample);
        _MM_TRANSPOSE4_PS(rows[0], rows[1], rows[2], rows[3]);
    }
    static INLINE Floats Set(float x) { return _mm_set1_ps(x); }
    static INLINE Ints Set(int x) { return _mm_set1_epi32(x); }
    static INLINE Floats Max(Floats a, Floats b) { return _mm_max_ps(a, b); }
    static INLINE Floats And(Floats a, Floats b) { return _mm_and_ps(a, b); }
    // An ordered comparison: a lane where either side isn't a number gives false, which Rectify
    // depends on.
    static INLINE Floats NotGreater(Floats a, Floats b) { return _mm_cmple_ps(a, b); }
    static INLINE Ints Greater(Ints a, Ints b) { return _mm_cmpgt_epi32(a, b); }
    // Each lane of `first` must be all ones or all zeros, as comparisons leave it, because the
    // bits are mixed one by one.
    static INLINE Floats Choose(Ints first, Floats a, Floats b) {
        const Floats mask = _mm_castsi128_ps(first);
        return _mm_or_ps(_mm_and_ps(mask, a), _mm_andnot_ps(mask, b));
    }
    static INLINE Ints Subtract(Ints a, Ints b) { return _mm_sub_epi32(a, b); }
    static INLINE Ints And(Floats a, Ints b) { return _mm_and_si128(_mm_castps_si128(a), b); }
};

#if defined(__AVX2__)
// The same operations on eight lanes, so that Follower and FollowPart work with either type. Where
// AVX2 is missing, the name stands for Four and the templates just use twice as many vectors.
struct Eight {
    static constexpr int Width = 8;
    using Floats = __m256;
    using Ints = __m256i;

    static INLINE Floats Load(const float* source) { return _mm256_load_ps(source); }
    static INLINE void Store(float* target, Floats x) { _mm256_store_ps(target, x); }
    static INLINE Ints Load(const int* source) {
        return _mm256_load_si256(reinterpret_cast<const __m256i*>(source));
    }
    static INLINE void Store(int* target, Ints x) {
        _mm256_store_si256(reinterpret_cast<__m256i*>(target), x);
    }
    // Unpacking and shuffling stay within each half of a vector. With channels 0 to 3 in the lower
    // halves and 4 to 7 in the upper ones, this is two 4 by 4 transposes at once, and rows[0] ends
    // as sample 0 of channels 0 to 7 in order.
    static INLINE void Gather(const float* const* channels, int sample, Floats* rows) {
        Floats x[4];
        UNROLL for (int i = 0; i < 4; ++i) x[i] =
            _mm256_loadu2_m128(channels[i + 4] + sample, channels[i] + sample);
        const Floats a = _mm256_unpacklo_ps(x[0], x[1]), b = _mm256_unpackhi_ps(x[0], x[1]);
        const Floats c = _mm256_unpacklo_ps(x[2], x[3]), d = _mm256_unpackhi_ps(x[2], x[3]);
        rows[0] = _mm256_shuffle_ps(a, c, 0x44);
        rows[1] = _mm256_shuffle_ps(a, c, 0xEE);
        rows[2] = _mm256_shuffle_ps(b, d, 0x44);
        rows[3] = _mm256_shuffle_ps(b, d, 0xEE);
    }
    static INLINE Floats Set(float x) { return _mm256_set1_ps(x); }
    static INLINE Ints Set(int x) { return _mm256_set1_epi32(x); }
    static INLINE Floats Max(Floats a, Floats b) { return _mm256_max_ps(a, b); }
    static INLINE Floats And(Floats a, Floats b) { return _mm256_and_ps(a, b); }
    static INLINE Floats NotGreater(Floats a, Floats b) { return _mm256_cmp_ps(a, b, _CMP_LE_OQ); }
    static INLINE Ints Greater(Ints a, Ints b) { return _mm256_cmpgt_epi32(a, b); }
    static INLINE Floats Choose(Ints first, Floats a, Floats b) {
        return _mm256_blendv_ps(b, a, _mm256_castsi256_ps(first));
    }
    static INLINE Ints Subtract(Ints a, Ints b) { return _mm256_sub_epi32(a, b); }
    static INLINE Ints And(Floats a, Ints b) { return _mm256_and_si256(_mm256_castps_si256(a), b); }
};
#else
using Eight = Four;
#endif

// The states of one vector of lanes, kept in local variables while a part is processed. Load has
// to come first and Save last; the releases and hold lengths are only read, so Save leaves them
// out.
template <class V>
struct Follower {
    typename V::Floats peak, peakRelease, maximum, loudest, held, heldRelease;
    typename V::Ints counter, holdLength;

    INLINE void Load(const CLevelStates& states, int lane) {
        peak = V::Load(states.peaks + lane);
        peakRelease = V::Load(states.peakReleases + lane);
        maximum = V::Load(states.maxima + lane);
        loudest = V::Load(states.loudest + lane);
        held = V::Load(states.held + lane);
        heldRelease = V::Load(states.heldReleases + lane);
        counter = V::Load(states.holdCounters + lane);
        holdLength = V::Load(states.holdLengths + lane);
    }
    INLINE void Save(CLevelStates& states, int lane) const {
        V::Store(states.peaks + lane, peak);
        V::Store(states.maxima + lane, maximum);
        V::Store(states.loudest + lane, loudest);
        V::Store(states.held + lane, held);
        V::Store(states.holdCounters + lane, counter);
    }

    // Clears the sign bit, then zeroes what exceeds the largest float or isn't a number, so that
    // one bad sample can't stay in the peaks: -0.5 gives 0.5, infinity gives 0.
    static INLINE typename V::Floats Rectify(typename V::Floats sample) {
        const typename V::Floats x = V::And(sample, V::Set(__builtin_bit_cast(float, 0x7FFFFFFF)));
        return V::And(x, V::NotGreater(x, V::Set(__FLT_MAX__)));
    }

    // Falling towards a signal that is louder ends below it, so the larger of the two is right either way.
    INLINE void Process(typename V::Floats sample) {
        const typename V::Floats x = Rectify(sample);
        loudest = V::Max(loudest, x);
        // With a release of 0.9, a peak of 1 falls to 0.95 at a sample of 0.5. From 0.2 towards a
        // sample of 1 the formula gives 0.28, and Max takes the 1.
        peak = V::Max(x, (peak - x) * peakRelease + x);
        maximum = V::Max(maximum, peak);

        // A true lane is all ones, which is -1 as an integer, so subtracting `holds` below counts
        // up by one and stops at holdLength.
        const typename V::Ints holds = V::Greater(holdLength, counter);
        const typename V::Floats fallen = (held - peak) * heldRelease + peak;
        // Has to precede the new `held`: a peak above the old one sets the counter to 0, an equal
        // one doesn't. With a holdLength of 2, the held peak stays for two samples after it was
        // set and falls from the third on.
        counter = V::And(V::NotGreater(peak, held), V::Subtract(counter, holds));
        held = V::Max(peak, V::Choose(holds, held, fallen));
    }

    // Four samples while all held peaks are held: the same with less waiting. Each step is monotonic, so that
    // the peaks from before and those of these samples can fall side by side, the larger of the two being
    // the reading.
    INLINE void ProcessHolding(const typename V::Floats* samples) {
        // `before` may sink below a sample, since `recent` covers that one. With peak 1, release
        // 0.5 and samples 0 and 0.8, `before` goes to 0.5 and 0.65, `recent` to 0 and 0.8, and the
        // peak is 0.8, as in Process.
        typename V::Floats before = peak, recent{};
        UNROLL for (int i = 0; i < 4; ++i) {
            const typename V::Floats x = Rectify(samples[i]);
            loudest = V::Max(loudest, x);
            before = (before - x) * peakRelease + x;
            recent = i == 0 ? x : V::Max(x, (recent - x) * peakRelease + x);
            peak = V::Max(recent, before);
            maximum = V::Max(maximum, peak);
            // Counts up without asking for holdLength; Follow has made sure that no lane reaches
            // the end of its hold too early.
            counter = V::And(V::NotGreater(peak, held), V::Subtract(counter, V::Set(-1)));
            held = V::Max(peak, held);
        }
    }
};

// Runs samples `first` to `end` through all lanes, with the states loaded once before and saved
// once after.
template <class V, int lanes, bool holding>
void FollowPart(CLevelStates& states, const float* const* channels, int first, int end) {
    constexpr int Count = lanes / V::Width;
    Follower<V> followers[Count];
    UNROLL for (int i = 0; i < Count; ++i) followers[i].Load(states, i * V::Width);
    int sample = first;
    for (; sample + 4 <= end; sample += 4) {
        typename V::Floats rows[Count][4];
        UNROLL for (int i = 0; i < Count; ++i) V::Gather(channels + i * V::Width, sample, rows[i]);
        if constexpr (holding) {
            UNROLL for (int i = 0; i < Count; ++i) followers[i].ProcessHolding(rows[i]);
        } else {
            // Rows outside, followers inside: samples stay in order for each follower, and the
            // independent followers can overlap while each waits for its own last result.
            UNROLL for (int row = 0; row < 4; ++row) UNROLL for (int i = 0; i < Count; ++i) followers[i]
                .Process(rows[i][row]);
        }
    }
    // The up to three samples left over. Process suits both cases, as it holds by itself while the
    // counters are below their lengths.
    for (; sample < end; ++sample) {
        // Aligned because V::Load demands it.
        alignas(64) float row[lanes];
        for (int i = 0; i < lanes; ++i)
            row[i] = channels[i][sample];
        UNROLL for (int i = 0; i < Count; ++i) followers[i].Process(V::Load(row + i * V::Width));
    }
    UNROLL for (int i = 0; i < Count; ++i) followers[i].Save(states, i * V::Width);
}

// Reads a pointer for each of the `lanes` lanes, so `channels` must have that many, all with
// samplesCount samples. With no samples the states stay as they are.
template <class V, int lanes>
void Follow(CLevelStates& states, const float* const* channels, int samplesCount) {
    // Short parts let the quicker loop return soon after a hold has ended, as the choice is made
    // anew for each part from the saved counters.
    constexpr int PartLength = 64;
    for (int first = 0; first < samplesCount; first += PartLength) {
        const int end = first + PartLength < samplesCount ? first + PartLength : samplesCount;
        // A counter grows by at most one a sample, so a lane holds throughout if what is left of
        // its hold covers the part. With a length of 100 and a counter of 40, 60 are left, too few
        // for 64 samples, and this one lane sends all of them to the general loop.
        bool holding = true;
        for (int i = 0; i < lanes; ++i)
            holding &= states.holdLengths[i] - states.holdCounters[i] >= end - first;
        (holding ? FollowPart<V, lanes, true> : FollowPart<V, lanes, false>)(states, channels, first, end);
    }
}

} // namespace

// Without this declaration the constant would be local to its file, and GetLevelKernels couldn't
// link to it.
extern const CLevelKernels KERNELS;
const CLevelKernels KERNELS = {{Follow<Four, 4>, Follow<Eight, 8>, Follow<Eight, 16>}};

} // namespace Korvo::Audio::DSP::Algorithm
