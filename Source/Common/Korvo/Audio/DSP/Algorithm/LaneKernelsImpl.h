// Included once for each kind of processor, by a file that is compiled for it and names KERNELS. Everything
// here is local to that file: were any function shared, the linker could keep the version that old processors
// don't know.
#include "Korvo/Audio/DSP/Algorithm/LaneKernels.h"

#include <immintrin.h>
#include <type_traits>
#include <utility>

namespace Korvo::Audio::DSP::Algorithm {

namespace {

// The sanitizers' checks make so much of unrolled code that compiling it takes minutes.
#if defined(__SANITIZE_ADDRESS__)
#define INLINED
#define UNROLL
#elif defined(__SANITIZE_THREAD__)
#define INLINED __attribute__((always_inline))
#define UNROLL
#else
#define INLINED __attribute__((always_inline))
#define UNROLL _Pragma("GCC unroll 16")
#endif
#define INLINE inline INLINED

#if defined(__AVX512F__)
constexpr int Widest = 8;
#elif defined(__AVX2__)
constexpr int Widest = 4;
#else
constexpr int Widest = 2;
#endif

// A number for each lane, in as few vectors as the processor allows.
template <int lanes>
struct Vectors {
    static constexpr int Width = lanes < Widest ? lanes : Widest;
    static constexpr int Pieces = lanes / Width;
    typedef double Double __attribute__((vector_size(Width * 8)));
    typedef float Float __attribute__((vector_size(Width * 4)));
    typedef int Int __attribute__((vector_size(Width * 4)));
    typedef long long Long __attribute__((vector_size(Width * 8)));
};

// A single lane.
template <int lanes>
struct Lane : Vectors<lanes> {
    using typename Vectors<lanes>::Long;
    Long p[Vectors<lanes>::Pieces];

    explicit INLINE Lane(int lane) {
        UNROLL for (int i = 0; i < this->Pieces; ++i) {
            Long numbers;
            UNROLL for (int j = 0; j < this->Width; ++j) numbers[j] = i * this->Width + j;
            p[i] = numbers == lane;
        }
    }
};

template <int lanes>
struct Doubles : Vectors<lanes> {
    using typename Vectors<lanes>::Double;
    Double p[Vectors<lanes>::Pieces];

    Doubles() = default;
    explicit INLINE Doubles(const CLaneDoubles& source) {
        UNROLL for (int i = 0; i < this->Pieces; ++i) p[i] = reinterpret_cast<const Double*>(source.lanes)[i];
    }
    INLINE void Save(CLaneDoubles& target) const {
        UNROLL for (int i = 0; i < this->Pieces; ++i) reinterpret_cast<Double*>(target.lanes)[i] = p[i];
    }
    INLINE Doubles Replace(const Lane<lanes>& lane, const Doubles& other) const {
        Doubles result;
        UNROLL for (int i = 0; i < this->Pieces; ++i) result.p[i] = lane.p[i] ? other.p[i] : p[i];
        return result;
    }
};

template <int lanes>
struct Floats : Vectors<lanes> {
    using typename Vectors<lanes>::Float;
    Float p[Vectors<lanes>::Pieces];

    Floats() = default;
    explicit INLINE Floats(const CLaneFloats& source) {
        UNROLL for (int i = 0; i < this->Pieces; ++i) p[i] = reinterpret_cast<const Float*>(source.lanes)[i];
    }
    INLINE void Save(CLaneFloats& target) const {
        UNROLL for (int i = 0; i < this->Pieces; ++i) reinterpret_cast<Float*>(target.lanes)[i] = p[i];
    }
};

template <int lanes>
INLINE Doubles<lanes> Widen(const Floats<lanes>& x) {
    Doubles<lanes> result;
#if defined(__AVX512F__)
    if constexpr (lanes == 8) { // which the compiler would convert in halves
        result.p[0] = (typename Doubles<lanes>::Double)_mm512_maskz_cvtps_pd(0xFF, (__m256)x.p[0]);
        return result;
    }
#endif
    UNROLL for (int i = 0; i < x.Pieces; ++i) result.p[i] =
        __builtin_convertvector(x.p[i], typename Doubles<lanes>::Double);
    return result;
}

template <int lanes>
INLINE Floats<lanes> Narrow(const Doubles<lanes>& x) {
    Floats<lanes> result;
    UNROLL for (int i = 0; i < x.Pieces; ++i) result.p[i] =
        __builtin_convertvector(x.p[i], typename Floats<lanes>::Float);
    return result;
}

// Every lane moves up by one and `first` takes lane 0.
template <int lanes>
INLINE Floats<lanes> Shift(const Floats<lanes>& x, float first) {
    using Float = typename Floats<lanes>::Float;
    const Float entering = first - Float{};
    Floats<lanes> result;
    UNROLL for (int i = 0; i < x.Pieces; ++i) {
        const Float before = i ? x.p[i - 1] : entering;
        if constexpr (Floats<lanes>::Width == 2)
            result.p[i] = __builtin_shufflevector(before, x.p[i], 1, 2);
        else if constexpr (Floats<lanes>::Width == 4)
            result.p[i] = __builtin_shufflevector(before, x.p[i], 3, 4, 5, 6);
        else
            result.p[i] = __builtin_shufflevector(before, x.p[i], 7, 8, 9, 10, 11, 12, 13, 14);
    }
    return result;
}

template <int lanes>
struct History {
    Doubles<lanes> last, beforeLast;

    History() = default;
    explicit INLINE History(const CSlotHistory& source) : last(source.last[0]), beforeLast(source.last[1]) {}
    INLINE void Push(const Doubles<lanes>& x) {
        beforeLast = last;
        last = x;
    }
    INLINE void Save(CSlotHistory& target) const {
        last.Save(target.last[0]);
        beforeLast.Save(target.last[1]);
    }
    // One lane from there, and back.
    INLINE void Take(const Lane<lanes>& lane, const CSlotHistory& source) {
        const History other(source);
        last = last.Replace(lane, other.last);
        beforeLast = beforeLast.Replace(lane, other.beforeLast);
    }
    INLINE void Save(const Lane<lanes>& lane, CSlotHistory& target) const {
        History other(target);
        other.last.Replace(lane, last).Save(target.last[0]);
        other.beforeLast.Replace(lane, beforeLast).Save(target.last[1]);
    }
};

template <int lanes>
struct Coefficients {
    Doubles<lanes> b0, b1, b2, c1, c2;

    explicit INLINE Coefficients(const CSlotCoefficients& c)
        : b0(c.b0), b1(c.b1), b2(c.b2), c1(c.c1), c2(c.c2) {}
};

template <int lanes>
INLINE Doubles<lanes> Section(const Coefficients<lanes>& c, const Doubles<lanes>& x, const History<lanes>& in,
                              const History<lanes>& out) {
    Doubles<lanes> y;
    UNROLL for (int i = 0; i < x.Pieces; ++i) y.p[i] =
        c.b1.p[i] * in.last.p[i] + c.b2.p[i] * in.beforeLast.p[i] + c.c1.p[i] * out.last.p[i] +
        c.c2.p[i] * out.beforeLast.p[i] + c.b0.p[i] * x.p[i];
    return y;
}

// Some successive samples through one section.
template <int lanes, int samples>
INLINE void RunSection(const CSlotCoefficients& coefficients, Doubles<lanes> (&x)[samples],
                       History<lanes> input, History<lanes>& output) {
    const Coefficients<lanes> c(coefficients);
    UNROLL for (int i = 0; i < samples; ++i) {
        const Doubles<lanes> y = Section(c, x[i], input, output);
        input.Push(x[i]);
        output.Push(y);
        x[i] = y;
    }
}

// 2 a + b, rounded once whichever way it is computed.
template <int lanes>
INLINE Doubles<lanes> AddTwice(const Doubles<lanes>& a, const Doubles<lanes>& b) {
    Doubles<lanes> result;
#if defined(__AVX512F__)
    if constexpr (lanes == 8) {
        result.p[0] = (typename Doubles<lanes>::Double)_mm512_fmadd_pd((__m512d)a.p[0], _mm512_set1_pd(2.0),
                                                                       (__m512d)b.p[0]);
        return result;
    }
#endif
    UNROLL for (int i = 0; i < a.Pieces; ++i) result.p[i] = a.p[i] + a.p[i] + b.p[i];
    return result;
}

template <int lanes>
INLINE Doubles<lanes> Multiply(const Doubles<lanes>& a, const Doubles<lanes>& b) {
    Doubles<lanes> result;
    UNROLL for (int i = 0; i < a.Pieces; ++i) result.p[i] = a.p[i] * b.p[i];
    return result;
}

// The same for the second-order section of a low-pass. It has b1 = 2 b0 and b2 = b0, so that the product of
// b0 and a sample serves three times.
template <int lanes, int samples>
INLINE void RunLowPassSection(const CSlotCoefficients& coefficients, Doubles<lanes> (&x)[samples],
                              const History<lanes>& input, History<lanes>& output) {
    const Doubles<lanes> b0(coefficients.b0), c1(coefficients.c1), c2(coefficients.c2);
    Doubles<lanes> products[samples + 2] = {Multiply(b0, input.beforeLast), Multiply(b0, input.last)};
    UNROLL for (int i = 0; i < samples; ++i) products[i + 2] = Multiply(b0, x[i]);
    UNROLL for (int i = 0; i < samples; ++i) {
        const Doubles<lanes> taken = AddTwice(products[i + 1], products[i]);
        UNROLL for (int j = 0; j < taken.Pieces; ++j) x[i].p[j] =
            taken.p[j] + c1.p[j] * output.last.p[j] + c2.p[j] * output.beforeLast.p[j] + products[i + 2].p[j];
        output.Push(x[i]);
    }
}

// Some successive samples through a cascade whose sections share their histories: what one puts out is what
// the next takes in. Two samples at a time halve the traffic of coefficients and histories.
template <int slots, bool isEvenLowPass = false, int lanes, int samples>
INLINE void Cascade(const CSlotCoefficients* coefficients, Doubles<lanes> (&x)[samples],
                    History<lanes>& input, History<lanes>* outputs) {
    History<lanes> in = input;
    UNROLL for (int i = 0; i < samples; ++i) input.Push(x[i]);
    UNROLL for (int slot = 0; slot < slots; ++slot) {
        const History<lanes> before = outputs[slot];
        if constexpr (isEvenLowPass)
            RunLowPassSection(coefficients[slot], x, in, outputs[slot]);
        else
            RunSection(coefficients[slot], x, in, outputs[slot]);
        in = before;
    }
}

// Eight rows: one sample of every lane in each. Sample j of lane i lies in row j + i * LaneSkew of all rows,
// `first` of which come before the tile.
struct Tile {
    CLaneFloats rows[TileLength];
};

#if defined(__AVX2__)
// Eight rows of eight floats as eight columns, or back.
INLINE void Transpose(__m256 (&x)[8]) {
    __m256 pairs[8], quads[8];
    UNROLL for (int i = 0; i < 8; i += 2) {
        pairs[i] = _mm256_unpacklo_ps(x[i], x[i + 1]);
        pairs[i + 1] = _mm256_unpackhi_ps(x[i], x[i + 1]);
    }
    UNROLL for (int i = 0; i < 8; i += 4) {
        quads[i] = _mm256_shuffle_ps(pairs[i], pairs[i + 2], _MM_SHUFFLE(1, 0, 1, 0));
        quads[i + 1] = _mm256_shuffle_ps(pairs[i], pairs[i + 2], _MM_SHUFFLE(3, 2, 3, 2));
        quads[i + 2] = _mm256_shuffle_ps(pairs[i + 1], pairs[i + 3], _MM_SHUFFLE(1, 0, 1, 0));
        quads[i + 3] = _mm256_shuffle_ps(pairs[i + 1], pairs[i + 3], _MM_SHUFFLE(3, 2, 3, 2));
    }
    UNROLL for (int i = 0; i < 4; ++i) {
        x[i] = _mm256_permute2f128_ps(quads[i], quads[i + 4], 0x20);
        x[i + 4] = _mm256_permute2f128_ps(quads[i], quads[i + 4], 0x31);
    }
}
#endif

template <int lanes>
INLINE void Write(const Tile& tile, float* const* streams, int first) {
#if defined(__AVX2__)
    if constexpr (lanes == 8) {
        __m256 x[8];
        UNROLL for (int i = 0; i < 8; ++i) x[i] = _mm256_load_ps(tile.rows[i].lanes);
        Transpose(x);
        UNROLL for (int i = 0; i < 8; ++i) _mm256_storeu_ps(streams[i] + first - i * LaneSkew, x[i]);
        return;
    }
#endif
    for (int row = 0; row < TileLength; row += 4)
        for (int lane = 0; lane < lanes; lane += 4) {
            __m128 x[4];
            UNROLL for (int i = 0; i < 4; ++i) x[i] = _mm_load_ps(tile.rows[row + i].lanes + lane);
            _MM_TRANSPOSE4_PS(x[0], x[1], x[2], x[3]);
            UNROLL for (int i = 0; i < 4; ++i)
                _mm_storeu_ps(streams[lane + i] + first + row - (lane + i) * LaneSkew, x[i]);
        }
}

template <int lanes>
INLINE void Read(Tile& tile, const float* const* streams, int first) {
#if defined(__AVX2__)
    if constexpr (lanes == 8) {
        __m256 x[8];
        UNROLL for (int i = 0; i < 8; ++i) x[i] = _mm256_loadu_ps(streams[i] + first - i * LaneSkew);
        Transpose(x);
        UNROLL for (int i = 0; i < 8; ++i) _mm256_store_ps(tile.rows[i].lanes, x[i]);
        return;
    }
#endif
    for (int row = 0; row < TileLength; row += 4)
        for (int lane = 0; lane < lanes; lane += 4) {
            __m128 x[4];
            UNROLL for (int i = 0; i < 4; ++i) x[i] =
                _mm_loadu_ps(streams[lane + i] + first + row - (lane + i) * LaneSkew);
            _MM_TRANSPOSE4_PS(x[0], x[1], x[2], x[3]);
            UNROLL for (int i = 0; i < 4; ++i) _mm_store_ps(tile.rows[row + i].lanes + lane, x[i]);
        }
}

template <int count>
using Samples = std::integral_constant<int, count>;

// All steps of a block, two at a time as far as possible. A lane works on whatever it finds before the
// block's first sample comes to it and after the last one: `filters` takes the lane's state from `state` at
// the one moment and leaves it there at the other.
template <int lanes, class F, class S, class B, class P, class E>
INLINE void RunBlock(F& filters, S& state, int samplesCount, int count, B beginTile, P process, E endTile) {
    const int end = samplesCount + (count - 1) * LaneSkew;
    int entered = 0, left = 0;
    for (int step = 0; step < end;) {
        const int tile = step / TileLength * TileLength;
        if (step == tile) beginTile(tile);
        if (step == entered * LaneSkew && entered < count) filters.Enter(state, Lane<lanes>(entered++));
        if (step == samplesCount + left * LaneSkew) filters.Leave(state, Lane<lanes>(left++));
        int next = tile + TileLength;
        if (entered < count && entered * LaneSkew < next) next = entered * LaneSkew;
        if (samplesCount + left * LaneSkew < next) next = samplesCount + left * LaneSkew;
        for (; step + 2 <= next; step += 2)
            process(Samples<2>(), step);
        if (step < next) process(Samples<1>(), step++);
        if (step == tile + TileLength || step == end) endTile(tile);
    }
    filters.Leave(state, Lane<lanes>(count - 1));
}

// A copy that no stream can overwrite, as the compiler knows.
template <int slots>
struct FixedFilters {
    CSlotCoefficients allPass[slots], lowPass[slots];

    template <class P>
    explicit INLINE FixedFilters(const P& filters) {
        for (int i = 0; i < slots; ++i) {
            allPass[i] = filters.allPass[i];
            lowPass[i] = filters.lowPass[i];
        }
    }
};

template <int lanes, int slots, bool even>
struct Splitter {
    History<lanes> in, between;
    History<lanes> all[slots], low1[slots], low2[slots];
    Floats<lanes> entering[LaneSkew];

    explicit INLINE Splitter(const CSplitLanes& source) {
        ForEach(source, [](auto& history, const CSlotHistory& from) { history = History<lanes>(from); });
        UNROLL for (int i = 0; i < LaneSkew; ++i) entering[i] = Floats<lanes>(source.state.entering[i]);
    }
    // Before the first step: lane 0 takes what comes from outside.
    INLINE void Begin(const float* input) {
        UNROLL for (int i = 0; i < LaneSkew; ++i) entering[i] = Shift(entering[i], input[i]);
    }
    INLINE void Enter(const CSplitLanes& source, const Lane<lanes>& lane) {
        ForEach(source, [&](auto& history, const CSlotHistory& from) { history.Take(lane, from); });
    }
    INLINE void Leave(CSplitLanes& target, const Lane<lanes>& lane) {
        ForEach(target, [&](const auto& history, CSlotHistory& to) { history.Save(lane, to); });
    }

    template <class S, class F>
    INLINE void ForEach(S& stored, F call) {
        call(in, stored.state.input);
        call(between, stored.state.lowPass2Input);
        UNROLL for (int i = 0; i < slots; ++i) {
            call(all[i], stored.state.allPass[i]);
            call(low1[i], stored.state.lowPass1[i]);
            call(low2[i], stored.state.lowPass2[i]);
        }
    }

    template <int samples, class P>
    INLINE void Process(const P& coefficients, const int* takesLow, const float* input, CLaneFloats* rows) {
        using Int = typename Floats<lanes>::Int;
        Doubles<lanes> a[samples], low[samples];
        UNROLL for (int i = 0; i < samples; ++i) a[i] = low[i] = Widen(entering[i]);
        History<lanes> sameIn = in;
        Cascade<slots, even>(coefficients.lowPass, low, sameIn, low1);
        UNROLL for (int i = 0; i < samples; ++i) low[i] = Widen(Narrow(low[i]));
        Cascade<slots>(coefficients.allPass, a, in, all);
        Cascade<slots, even>(coefficients.lowPass, low, between, low2);
        UNROLL for (int i = 0; i + samples < LaneSkew; ++i) entering[i] = entering[i + samples];
        // Tiny numbers are zero already, since the processor flushes them; adding zero takes away their sign.
        UNROLL for (int i = 0; i < samples; ++i) {
            const Floats<lanes> allBands = Narrow(a[i]), lowBand = Narrow(low[i]);
            Floats<lanes> high;
            UNROLL for (int j = 0; j < high.Pieces; ++j) high.p[j] = allBands.p[j] - lowBand.p[j] + 0.0f;
            const Floats<lanes>& next = entering[LaneSkew - samples + i] = Shift(high, input[LaneSkew + i]);
            UNROLL for (int j = 0; j < high.Pieces; ++j) {
                const Int mask = reinterpret_cast<const Int*>(takesLow)[j];
                reinterpret_cast<Int*>(rows[i].lanes)[j] =
                    ((Int)(lowBand.p[j] + 0.0f) & mask) | ((Int)next.p[j] & ~mask);
            }
        }
    }
};

template <int lanes, int slots, bool even>
void Split(CSplitLanes& state, const float* input, float* const* bands, int samplesCount, int count) {
    Splitter<lanes, slots, even> splitter(state);
    splitter.Begin(input);
    const FixedFilters<slots> filters(state.filters);
    Tile tile;
    RunBlock<lanes>(
        splitter, state, samplesCount, count, [](int) {},
        [&](auto samples, int step) INLINED {
            splitter.template Process<samples.value>(filters, state.takesLow, input + step,
                                                     tile.rows + step % TileLength);
        },
        [&](int first) INLINED { Write<lanes>(tile, bands, first); });
}

template <int lanes, int slots>
struct Merger {
    History<lanes> in;
    History<lanes> all[slots];
    Floats<lanes> sum[LaneSkew];

    explicit INLINE Merger(const CMergeLanes& source) {
        ForEach(source, [](auto& history, const CSlotHistory& from) { history = History<lanes>(from); });
        UNROLL for (int i = 0; i < LaneSkew; ++i) sum[i] = Floats<lanes>(source.state.sum[i]);
    }
    INLINE void Enter(const CMergeLanes& source, const Lane<lanes>& lane) {
        ForEach(source, [&](auto& history, const CSlotHistory& from) { history.Take(lane, from); });
    }
    INLINE void Leave(CMergeLanes& target, const Lane<lanes>& lane) {
        ForEach(target, [&](const auto& history, CSlotHistory& to) { history.Save(lane, to); });
    }

    template <class S, class F>
    INLINE void ForEach(S& stored, F call) {
        call(in, stored.state.input);
        UNROLL for (int i = 0; i < slots; ++i) call(all[i], stored.state.allPass[i]);
    }

    // The rows hold the bands and receive the sums.
    template <int samples, class P>
    INLINE void Process(const P& coefficients, const float* input, CLaneFloats* rows) {
        Doubles<lanes> x[samples];
        UNROLL for (int i = 0; i < samples; ++i) x[i] = Widen(Shift(sum[i], input[i]));
        Cascade<slots>(coefficients.allPass, x, in, all);
        UNROLL for (int i = 0; i + samples < LaneSkew; ++i) sum[i] = sum[i + samples];
        UNROLL for (int i = 0; i < samples; ++i) {
            const Floats<lanes> passed = Narrow(x[i]), band(rows[i]);
            Floats<lanes>& result = sum[LaneSkew - samples + i];
            UNROLL for (int j = 0; j < band.Pieces; ++j) result.p[j] = passed.p[j] + band.p[j] + 0.0f;
            result.Save(rows[i]);
        }
    }
};

template <int lanes, int slots>
void Merge(CMergeLanes& state, const float* input, const float* const* bands, float* output, int samplesCount,
           int count) {
    Merger<lanes, slots> merger(state);
    Tile tile;
    RunBlock<lanes>(
        merger, state, samplesCount, count, [&](int first) INLINED { Read<lanes>(tile, bands, first); },
        [&](auto samples, int step) INLINED {
            merger.template Process<samples.value>(state.filters, input + step,
                                                   tile.rows + step % TileLength);
        },
        [&](int first) INLINED {
            for (int i = 0; i < TileLength; ++i)
                output[first + i - (count - 1) * LaneSkew] = tile.rows[i].lanes[count - 1];
        });
}

template <int lanes, int slots>
constexpr CLaneKernels::CKernels Kernels = {Split<lanes, slots, false>, Split<lanes, slots, true>,
                                            Merge<lanes, slots>};

// From one slot to `MaxSlots`.
template <int... before>
constexpr CLaneKernels MakeKernels(std::integer_sequence<int, before...>) {
    return {{{}, Kernels<4, before + 1>...}, {{}, Kernels<8, before + 1>...}};
}

} // namespace

extern const CLaneKernels KERNELS;
constexpr CLaneKernels KERNELS = MakeKernels(std::make_integer_sequence<int, MaxSlots>());

} // namespace Korvo::Audio::DSP::Algorithm
