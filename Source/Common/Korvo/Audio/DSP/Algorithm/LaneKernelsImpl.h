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

INLINE Doubles Section(const CSlotCoefficients& c, const Doubles& x, const History& in, const History& out) {
    const Doubles b0 = Load(c.b0), b1 = Load(c.b1), b2 = Load(c.b2), c1 = Load(c.c1), c2 = Load(c.c2);
    Doubles y;
    UNROLL for (int i = 0; i < pieces; ++i) y.p[i] = b1.p[i] * in.last.p[i] + b2.p[i] * in.beforeLast.p[i] +
                                                     c1.p[i] * out.last.p[i] + c2.p[i] * out.beforeLast.p[i] +
                                                     b0.p[i] * x.p[i];
    return y;
}

// One sample through a cascade whose sections share their histories: what one puts out is what the next takes
// in.
template <int slots>
INLINE Doubles Cascade(const CSlotCoefficients* coefficients, Doubles x, History& input, History* outputs) {
    History in = input;
    input.Push(x);
    UNROLL for (int i = 0; i < slots; ++i) {
        const History out = outputs[i];
        x = Section(coefficients[i], x, in, out);
        outputs[i].Push(x);
        in = out;
    }
    return x;
}

template <int slots>
void Split(CSplitLanes& lanes, const float* input, CLaneFloats* rows, int steps) {
    History in(lanes.input), between(lanes.lowPass2Input);
    History all[slots], low1[slots], low2[slots];
    UNROLL for (int i = 0; i < slots; ++i) {
        all[i] = History(lanes.allPass.outputs[i]);
        low1[i] = History(lanes.lowPass1.outputs[i]);
        low2[i] = History(lanes.lowPass2Outputs[i]);
    }
    Floats high[laneSkew];
    UNROLL for (int i = 0; i < laneSkew; ++i) high[i] = Load(lanes.high[i]);

    for (int step = 0; step < steps; ++step) {
        const Floats x = Shift(high[0], input[step]);
        const Doubles wide = Widen(x);
        History sameIn = in;
        const Floats t = Narrow(Cascade<slots>(lanes.lowPass1.slots, wide, sameIn, low1));
        const Floats a = Narrow(Cascade<slots>(lanes.allPass.slots, wide, in, all));
        Floats low = Narrow(Cascade<slots>(lanes.lowPass1.slots, Widen(t), between, low2));
        UNROLL for (int i = 0; i + 1 < laneSkew; ++i) high[i] = high[i + 1];
        // Tiny numbers are zero already, since the processor flushes them; adding zero takes away their sign.
        UNROLL for (int i = 0; i < pieces; ++i) {
            low.p[i] += 0.0f;
            high[laneSkew - 1].p[i] = a.p[i] - low.p[i] + 0.0f;
            const Int takesLow = reinterpret_cast<const Int*>(lanes.takesLow)[i];
            reinterpret_cast<Int*>(rows[step].lanes)[i] =
                ((Int)low.p[i] & takesLow) | ((Int)x.p[i] & ~takesLow);
        }
    }

    in.Save(lanes.input);
    between.Save(lanes.lowPass2Input);
    UNROLL for (int i = 0; i < slots; ++i) {
        all[i].Save(lanes.allPass.outputs[i]);
        low1[i].Save(lanes.lowPass1.outputs[i]);
        low2[i].Save(lanes.lowPass2Outputs[i]);
    }
    UNROLL for (int i = 0; i < laneSkew; ++i) Store(lanes.high[i], high[i]);
}

template <int slots>
void Merge(CMergeLanes& lanes, const float* input, CLaneFloats* rows, int steps) {
    History in(lanes.input);
    History all[slots];
    UNROLL for (int i = 0; i < slots; ++i) all[i] = History(lanes.allPass.outputs[i]);
    Floats sum[laneSkew];
    UNROLL for (int i = 0; i < laneSkew; ++i) sum[i] = Load(lanes.sum[i]);

    for (int step = 0; step < steps; ++step) {
        const Floats passed =
            Narrow(Cascade<slots>(lanes.allPass.slots, Widen(Shift(sum[0], input[step])), in, all));
        const Floats band = Load(rows[step]);
        UNROLL for (int i = 0; i + 1 < laneSkew; ++i) sum[i] = sum[i + 1];
        UNROLL for (int i = 0; i < pieces; ++i) sum[laneSkew - 1].p[i] = passed.p[i] + band.p[i] + 0.0f;
        Store(rows[step], sum[laneSkew - 1]);
    }

    in.Save(lanes.input);
    UNROLL for (int i = 0; i < slots; ++i) all[i].Save(lanes.allPass.outputs[i]);
    UNROLL for (int i = 0; i < laneSkew; ++i) Store(lanes.sum[i], sum[i]);
}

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

void MoveToStreams(const CLaneFloats* rows, int rowsCount, float* const* streams) {
    for (int row = 0; row < rowsCount; row += 8) {
        __m256 x[8];
        UNROLL for (int i = 0; i < 8; ++i) x[i] = _mm256_load_ps(rows[row + i].lanes);
        Transpose(x);
        UNROLL for (int i = 0; i < 8; ++i) _mm256_storeu_ps(streams[i] + row - i * laneSkew, x[i]);
    }
}

void MoveToRows(const float* const* streams, CLaneFloats* rows, int rowsCount) {
    for (int row = 0; row < rowsCount; row += 8) {
        __m256 x[8];
        UNROLL for (int i = 0; i < 8; ++i) x[i] = _mm256_loadu_ps(streams[i] + row - i * laneSkew);
        Transpose(x);
        UNROLL for (int i = 0; i < 8; ++i) _mm256_store_ps(rows[row + i].lanes, x[i]);
    }
}

#else

void MoveToStreams(const CLaneFloats* rows, int rowsCount, float* const* streams) {
    for (int row = 0; row < rowsCount; row += 4)
        for (int lane = 0; lane < lanesCount; lane += 4) {
            __m128 x[4];
            UNROLL for (int i = 0; i < 4; ++i) x[i] = _mm_load_ps(rows[row + i].lanes + lane);
            _MM_TRANSPOSE4_PS(x[0], x[1], x[2], x[3]);
            UNROLL for (int i = 0; i < 4; ++i)
                _mm_storeu_ps(streams[lane + i] + row - (lane + i) * laneSkew, x[i]);
        }
}

void MoveToRows(const float* const* streams, CLaneFloats* rows, int rowsCount) {
    for (int row = 0; row < rowsCount; row += 4)
        for (int lane = 0; lane < lanesCount; lane += 4) {
            __m128 x[4];
            UNROLL for (int i = 0; i < 4; ++i) x[i] =
                _mm_loadu_ps(streams[lane + i] + row - (lane + i) * laneSkew);
            _MM_TRANSPOSE4_PS(x[0], x[1], x[2], x[3]);
            UNROLL for (int i = 0; i < 4; ++i) _mm_store_ps(rows[row + i].lanes + lane, x[i]);
        }
}

#endif

} // namespace

extern const CLaneKernels KERNELS;
const CLaneKernels KERNELS = {
    {nullptr, Split<1>, Split<2>, Split<3>, Split<4>, Split<5>, Split<6>, Split<7>, Split<8>, Split<9>},
    {nullptr, Merge<1>, Merge<2>, Merge<3>, Merge<4>, Merge<5>, Merge<6>, Merge<7>, Merge<8>, Merge<9>},
    MoveToStreams,
    MoveToRows,
};

} // namespace Korvo::Audio::DSP::Algorithm
