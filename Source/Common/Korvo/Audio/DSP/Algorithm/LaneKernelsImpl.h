// Included once for each kind of processor, by a file that is compiled for it and names KERNELS. Everything
// here is local to that file: were any function shared, the linker could keep the version that old processors
// don't know.
#include "Korvo/Audio/DSP/Algorithm/LaneKernels.h"

#include <immintrin.h>

namespace Korvo::Audio::DSP::Algorithm {

namespace {

#if defined(__AVX512F__)
constexpr int width = 8;
#elif defined(__AVX2__)
constexpr int width = 4;
#else
constexpr int width = 2;
#endif
constexpr int pieces = lanesCount / width;

typedef double Double __attribute__((vector_size(width * 8)));
typedef float Float __attribute__((vector_size(width * 4)));
typedef int Int __attribute__((vector_size(width * 4)));

#define INLINE inline __attribute__((always_inline))
#define UNROLL _Pragma("GCC unroll 16")

struct Doubles {
    Double p[pieces];
};

struct Floats {
    Float p[pieces];
};

INLINE Doubles Load(const CLaneDoubles& source) {
    Doubles result;
    UNROLL for (int i = 0; i < pieces; ++i) result.p[i] = reinterpret_cast<const Double*>(source.lanes)[i];
    return result;
}

INLINE void Store(CLaneDoubles& target, const Doubles& source) {
    UNROLL for (int i = 0; i < pieces; ++i) reinterpret_cast<Double*>(target.lanes)[i] = source.p[i];
}

INLINE Floats Load(const CLaneFloats& source) {
    Floats result;
    UNROLL for (int i = 0; i < pieces; ++i) result.p[i] = reinterpret_cast<const Float*>(source.lanes)[i];
    return result;
}

INLINE void Store(CLaneFloats& target, const Floats& source) {
    UNROLL for (int i = 0; i < pieces; ++i) reinterpret_cast<Float*>(target.lanes)[i] = source.p[i];
}

INLINE Doubles Widen(const Floats& x) {
    Doubles result;
#if defined(__AVX512F__)
    result.p[0] =
        (Double)_mm512_maskz_cvtps_pd(0xFF, (__m256)x.p[0]); // the compiler would convert it in halves
#else
    UNROLL for (int i = 0; i < pieces; ++i) result.p[i] = __builtin_convertvector(x.p[i], Double);
#endif
    return result;
}

INLINE Floats Narrow(const Doubles& x) {
    Floats result;
    UNROLL for (int i = 0; i < pieces; ++i) result.p[i] = __builtin_convertvector(x.p[i], Float);
    return result;
}

// Every lane moves up by one and `first` takes lane 0.
INLINE Floats Shift(const Floats& x, float first) {
#if defined(__AVX512F__)
    constexpr Int order = {7, 8, 9, 10, 11, 12, 13, 14};
#elif defined(__AVX2__)
    constexpr Int order = {3, 4, 5, 6};
#else
    constexpr Int order = {1, 2};
#endif
    const Float entering = first - Float{};
    Floats result;
    UNROLL for (int i = 0; i < pieces; ++i) result.p[i] =
        __builtin_shuffle(i ? x.p[i - 1] : entering, x.p[i], order);
    return result;
}

struct History {
    Doubles last, beforeLast;

    explicit INLINE History(const CSlotHistory& source)
        : last(Load(source.last[0])), beforeLast(Load(source.last[1])) {}
    History() = default;
    INLINE void Push(const Doubles& x) {
        beforeLast = last;
        last = x;
    }
    INLINE void Save(CSlotHistory& target) const {
        Store(target.last[0], last);
        Store(target.last[1], beforeLast);
    }
};

struct Coefficients {
    Doubles b0, b1, b2, c1, c2;

    explicit INLINE Coefficients(const CSlotCoefficients& c)
        : b0(Load(c.b0)), b1(Load(c.b1)), b2(Load(c.b2)), c1(Load(c.c1)), c2(Load(c.c2)) {}
};

INLINE Doubles Section(const Coefficients& c, const Doubles& x, const History& in, const History& out) {
    Doubles y;
    UNROLL for (int i = 0; i < pieces; ++i) y.p[i] =
        c.b1.p[i] * in.last.p[i] + c.b2.p[i] * in.beforeLast.p[i] + c.c1.p[i] * out.last.p[i] +
        c.c2.p[i] * out.beforeLast.p[i] + c.b0.p[i] * x.p[i];
    return y;
}

// What is known of the coefficients of a cascade. In low-passes b1 = 2 b0 and b2 = b0, so that products can
// be shared: 2 (b0 x) is b1 x to the last bit. Processors add and multiply side by side; `lowPassByAdding`
// leaves them more sums, `lowPass` as many of both.
enum class Kind { any, lowPass, lowPassByAdding };

// Two successive samples, which x holds before and after.
template <Kind kind>
INLINE void SectionPair(const Coefficients& c, Doubles (&x)[2], const History& in, History& out) {
    Doubles first, second;
    UNROLL for (int i = 0; i < pieces; ++i) {
        const Double last = c.b0.p[i] * in.last.p[i], beforeLast = c.b0.p[i] * in.beforeLast.p[i];
        const Double x0 = c.b0.p[i] * x[0].p[i], x1 = c.b0.p[i] * x[1].p[i];
        const Double twice = kind == Kind::lowPassByAdding ? last + last : c.b1.p[i] * in.last.p[i];
        first.p[i] = twice + beforeLast + c.c1.p[i] * out.last.p[i] + c.c2.p[i] * out.beforeLast.p[i] + x0;
        second.p[i] = x0 + x0 + last + c.c1.p[i] * first.p[i] + c.c2.p[i] * out.last.p[i] + x1;
    }
    x[0] = first;
    x[1] = second;
    out.Push(first);
    out.Push(second);
}

// Some successive samples through a cascade whose sections share their histories: what one puts out is what
// the next takes in. Two samples at a time halve the traffic of coefficients and histories.
template <int slots, Kind kind, int samples>
INLINE void Cascade(const CSlotCoefficients* coefficients, Doubles (&x)[samples], History& input,
                    History* outputs) {
    History in = input;
    UNROLL for (int i = 0; i < samples; ++i) input.Push(x[i]);
    UNROLL for (int slot = 0; slot < slots; ++slot) {
        const Coefficients c(coefficients[slot]);
        const History before = outputs[slot];
        if constexpr (kind != Kind::any && samples == 2) {
            SectionPair<kind>(c, x, in, outputs[slot]);
        } else {
            UNROLL for (int i = 0; i < samples; ++i) {
                const Doubles y = Section(c, x[i], in, outputs[slot]);
                in.Push(x[i]);
                outputs[slot].Push(y);
                x[i] = y;
            }
        }
        in = before;
    }
}

// Eight rows: one sample of every lane in each.
struct Tile {
    CLaneFloats rows[tileLength];
};

// Sample j of lane i lies in row j + i * laneSkew of all rows, `first` of which come before the tile.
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

INLINE void Write(const Tile& tile, float* const* streams, int first) {
    __m256 x[8];
    UNROLL for (int i = 0; i < 8; ++i) x[i] = _mm256_load_ps(tile.rows[i].lanes);
    Transpose(x);
    UNROLL for (int i = 0; i < 8; ++i) _mm256_storeu_ps(streams[i] + first - i * laneSkew, x[i]);
}

INLINE void Read(Tile& tile, const float* const* streams, int first) {
    __m256 x[8];
    UNROLL for (int i = 0; i < 8; ++i) x[i] = _mm256_loadu_ps(streams[i] + first - i * laneSkew);
    Transpose(x);
    UNROLL for (int i = 0; i < 8; ++i) _mm256_store_ps(tile.rows[i].lanes, x[i]);
}

#else

INLINE void Write(const Tile& tile, float* const* streams, int first) {
    for (int row = 0; row < tileLength; row += 4)
        for (int lane = 0; lane < lanesCount; lane += 4) {
            __m128 x[4];
            UNROLL for (int i = 0; i < 4; ++i) x[i] = _mm_load_ps(tile.rows[row + i].lanes + lane);
            _MM_TRANSPOSE4_PS(x[0], x[1], x[2], x[3]);
            UNROLL for (int i = 0; i < 4; ++i)
                _mm_storeu_ps(streams[lane + i] + first + row - (lane + i) * laneSkew, x[i]);
        }
}

INLINE void Read(Tile& tile, const float* const* streams, int first) {
    for (int row = 0; row < tileLength; row += 4)
        for (int lane = 0; lane < lanesCount; lane += 4) {
            __m128 x[4];
            UNROLL for (int i = 0; i < 4; ++i) x[i] =
                _mm_loadu_ps(streams[lane + i] + first + row - (lane + i) * laneSkew);
            _MM_TRANSPOSE4_PS(x[0], x[1], x[2], x[3]);
            UNROLL for (int i = 0; i < 4; ++i) _mm_store_ps(tile.rows[row + i].lanes + lane, x[i]);
        }
}

#endif

template <int count>
struct Samples {
    static constexpr int value = count;
};

// Calls `process` for the steps of a tile, two at a time as far as possible. Moving filters change between
// pairs, which begin with an even step.
template <bool moving, class P>
INLINE void RunTile(int first, int length, P process) {
    int i = 0;
    if (moving && first % 2 != 0) process(Samples<1>(), i++);
    for (; i + 2 <= length; i += 2)
        process(Samples<2>(), i);
    if (i < length) process(Samples<1>(), i);
}

template <int slots>
struct Splitter {
    History in, between;
    History all[slots], low1[slots], low2[slots];
    Floats high[laneSkew];

    explicit INLINE Splitter(const CSplitLanes& lanes)
        : in(lanes.state.input), between(lanes.state.lowPass2Input) {
        UNROLL for (int i = 0; i < slots; ++i) {
            all[i] = History(lanes.state.allPass[i]);
            low1[i] = History(lanes.state.lowPass1[i]);
            low2[i] = History(lanes.state.lowPass2[i]);
        }
        UNROLL for (int i = 0; i < laneSkew; ++i) high[i] = Load(lanes.state.high[i]);
    }
    INLINE void Save(CSplitLanes& lanes) const {
        in.Save(lanes.state.input);
        between.Save(lanes.state.lowPass2Input);
        UNROLL for (int i = 0; i < slots; ++i) {
            all[i].Save(lanes.state.allPass[i]);
            low1[i].Save(lanes.state.lowPass1[i]);
            low2[i].Save(lanes.state.lowPass2[i]);
        }
        UNROLL for (int i = 0; i < laneSkew; ++i) Store(lanes.state.high[i], high[i]);
    }

    template <int samples, bool uniform, class P>
    INLINE void Process(const P& coefficients, const int* takesLow, const float* input, CLaneFloats* rows) {
        Floats x[samples];
        Doubles a[samples], low[samples];
        UNROLL for (int i = 0; i < samples; ++i) {
            x[i] = Shift(high[i], input[i]);
            a[i] = low[i] = Widen(x[i]);
        }
        History sameIn = in;
        constexpr Kind first = uniform ? Kind::lowPassByAdding : Kind::any,
                       second = uniform ? Kind::lowPass : Kind::any;
        Cascade<slots, first>(coefficients.lowPass, low, sameIn, low1);
        UNROLL for (int i = 0; i < samples; ++i) low[i] = Widen(Narrow(low[i]));
        Cascade<slots, Kind::any>(coefficients.allPass, a, in, all);
        Cascade<slots, second>(coefficients.lowPass, low, between, low2);
        UNROLL for (int i = 0; i + samples < laneSkew; ++i) high[i] = high[i + samples];
        // Tiny numbers are zero already, since the processor flushes them; adding zero takes away their sign.
        UNROLL for (int i = 0; i < samples; ++i) {
            const Floats allBands = Narrow(a[i]), lowBand = Narrow(low[i]);
            UNROLL for (int j = 0; j < pieces; ++j) {
                const Float l = lowBand.p[j] + 0.0f;
                high[laneSkew - samples + i].p[j] = allBands.p[j] - l + 0.0f;
                const Int mask = reinterpret_cast<const Int*>(takesLow)[j];
                reinterpret_cast<Int*>(rows[i].lanes)[j] = ((Int)l & mask) | ((Int)x[i].p[j] & ~mask);
            }
        }
    }
};

template <int slots, bool moving, bool uniform>
void Split(CSplitLanes& lanes, const float* input, float* const* bands, int first, int steps) {
    Splitter<slots> splitter(lanes);
    Tile tile;
    for (const int end = first + steps; first < end; first += tileLength) {
        const int length = end - first < tileLength ? end - first : tileLength;
        const auto process = [&](auto samples, int i) __attribute__((always_inline)) {
            splitter.template Process<samples.value, uniform>(lanes.pairs[moving ? (first % 2 + i) / 2 : 0],
                                                              lanes.takesLow, input + first + i,
                                                              tile.rows + i);
        };
        RunTile<moving>(first, length, process);
        Write(tile, bands, first);
    }
    splitter.Save(lanes);
}

template <int slots>
struct Merger {
    History in;
    History all[slots];
    Floats sum[laneSkew];

    explicit INLINE Merger(const CMergeLanes& lanes) : in(lanes.state.input) {
        UNROLL for (int i = 0; i < slots; ++i) all[i] = History(lanes.state.allPass[i]);
        UNROLL for (int i = 0; i < laneSkew; ++i) sum[i] = Load(lanes.state.sum[i]);
    }
    INLINE void Save(CMergeLanes& lanes) const {
        in.Save(lanes.state.input);
        UNROLL for (int i = 0; i < slots; ++i) all[i].Save(lanes.state.allPass[i]);
        UNROLL for (int i = 0; i < laneSkew; ++i) Store(lanes.state.sum[i], sum[i]);
    }

    // The rows hold the bands and receive the sums.
    template <int samples, class P>
    INLINE void Process(const P& coefficients, const float* input, CLaneFloats* rows) {
        Doubles x[samples];
        UNROLL for (int i = 0; i < samples; ++i) x[i] = Widen(Shift(sum[i], input[i]));
        Cascade<slots, Kind::any>(coefficients.allPass, x, in, all);
        UNROLL for (int i = 0; i + samples < laneSkew; ++i) sum[i] = sum[i + samples];
        UNROLL for (int i = 0; i < samples; ++i) {
            const Floats passed = Narrow(x[i]), band = Load(rows[i]);
            Floats& result = sum[laneSkew - samples + i];
            UNROLL for (int j = 0; j < pieces; ++j) result.p[j] = passed.p[j] + band.p[j] + 0.0f;
            Store(rows[i], result);
        }
    }
};

template <int slots, bool moving>
void Merge(CMergeLanes& lanes, const float* input, const float* const* bands, float* output, int first,
           int steps) {
    Merger<slots> merger(lanes);
    Tile tile;
    const int last = lanes.lastLane;
    for (const int end = first + steps; first < end; first += tileLength) {
        const int length = end - first < tileLength ? end - first : tileLength;
        const auto process = [&](auto samples, int i) __attribute__((always_inline)) {
            merger.template Process<samples.value>(lanes.pairs[moving ? (first % 2 + i) / 2 : 0],
                                                   input + first + i, tile.rows + i);
        };
        Read(tile, bands, first);
        RunTile<moving>(first, length, process);
        for (int i = 0; i < length; ++i)
            output[first + i - last * laneSkew] = tile.rows[i].lanes[last];
    }
    merger.Save(lanes);
}

} // namespace

#define KERNELS_OF(slots)                                                                                    \
    {                                                                                                        \
        Split<slots, false, false>, Split<slots, false, true>, Merge<slots, false>,                          \
            Split<slots, true, false>, Merge<slots, true>                                                    \
    }

extern const CLaneKernels KERNELS;
const CLaneKernels KERNELS = {{{},
                               KERNELS_OF(1),
                               KERNELS_OF(2),
                               KERNELS_OF(3),
                               KERNELS_OF(4),
                               KERNELS_OF(5),
                               KERNELS_OF(6),
                               KERNELS_OF(7),
                               KERNELS_OF(8),
                               KERNELS_OF(9)}};

} // namespace Korvo::Audio::DSP::Algorithm
