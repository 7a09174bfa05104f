// Included once for each kind of processor, by a file that is compiled for it and names KERNELS. Everything
// here is local to that file: were any function shared, the linker could keep the version that old processors
// don't know. The loops are plain; the compiler turns them into vectors.
#include "Korvo/Audio/DSP/Algorithm/SpectrumKernels.h"

#include <cstring>

namespace Korvo::Audio::DSP::Algorithm {

namespace {

#define INLINE inline __attribute__((always_inline))
#define INDEPENDENT _Pragma("GCC ivdep")

struct Complex {
    double re, im;
};

INLINE Complex Get(const CComplexNumbers& numbers, int i) { return {numbers.re[i], numbers.im[i]}; }
INLINE void Set(const CComplexNumbers& numbers, int i, Complex x) {
    numbers.re[i] = x.re;
    numbers.im[i] = x.im;
}
INLINE Complex operator+(Complex a, Complex b) { return {a.re + b.re, a.im + b.im}; }
INLINE Complex operator-(Complex a, Complex b) { return {a.re - b.re, a.im - b.im}; }
INLINE Complex operator*(Complex a, Complex b) {
    return {a.re * b.re - a.im * b.im, a.re * b.im + a.im * b.re};
}
INLINE Complex TurnLeft(Complex a) { return {-a.im, a.re}; }

// One pass over `rows` rows, which leaves transforms of a quarter of them. Rows are `width` numbers wide.
void PassBy4(const CTransform& t, const CComplexNumbers& from, const CComplexNumbers& to, int rows,
             int width) {
    const int quarter = rows / 4, step = t.rows / rows;
    for (int row = 0; row < quarter; ++row) {
        const Complex w1 = Get(t.circle, row * step), w2 = Get(t.circle, 2 * row * step),
                      w3 = Get(t.circle, 3 * row * step);
        const int source = row * width, next = quarter * width, target = 4 * row * width;
        const auto run = [&](auto turn) {
            INDEPENDENT for (int i = 0; i < width; ++i) {
                const Complex a = Get(from, source + i), b = Get(from, source + next + i),
                              c = Get(from, source + 2 * next + i), d = Get(from, source + 3 * next + i);
                const Complex even = a + c, odd = b + d, evenRest = a - c, oddRest = TurnLeft(b - d);
                Set(to, target + i, even + odd);
                Set(to, target + width + i, turn(evenRest + oddRest, w1));
                Set(to, target + 2 * width + i, turn(even - odd, w2));
                Set(to, target + 3 * width + i, turn(evenRest - oddRest, w3));
            }
        };
        if (row == 0)
            run([](Complex x, Complex) { return x; });
        else
            run([](Complex x, Complex w) { return x * w; });
    }
}

void PassBy2(const CComplexNumbers& from, const CComplexNumbers& to, int width) {
    INDEPENDENT for (int i = 0; i < width; ++i) {
        const Complex a = Get(from, i), b = Get(from, width + i);
        Set(to, i, a + b);
        Set(to, width + i, a - b);
    }
}

// Transforms all columns. The result lies in `from`, which changes places with `to` on the way.
void TransformColumns(const CTransform& t, CComplexNumbers& from, CComplexNumbers& to, int rows, int width) {
    while (rows > 1) {
        if (rows == 2)
            PassBy2(from, to, width);
        else
            PassBy4(t, from, to, rows, width);
        const int radix = rows == 2 ? 2 : 4;
        rows /= radix;
        width *= radix;
        const CComplexNumbers previous = from;
        from = to;
        to = previous;
    }
}

void TurnAndTranspose(const CTransform& t, const CComplexNumbers& from, const CComplexNumbers& to) {
    for (int row = 0; row < t.rows; ++row)
        for (int column = 0; column < t.columns; ++column) {
            const int place = row * t.columns + column;
            Set(to, column * t.rows + row, Get(from, place) * Get(t.turns, place));
        }
}

void Transform(const CTransform& t, double* samples) {
    const int half = t.length / 2;
    CComplexNumbers from = t.numbers, to = {samples, samples + half}; // who have left their place
    for (int i = 0; i < half; ++i)
        Set(from, i, {samples[2 * i], samples[2 * i + 1]});
    TransformColumns(t, from, to, t.rows, t.columns);
    TurnAndTranspose(t, from, to);
    TransformColumns(t, to, from, t.columns, t.rows);
    if (from.re == samples) { // the result goes there number by number, so it can't be made there
        std::memcpy(samples, to.re, sizeof(double) * half);
        std::memcpy(samples + half, to.im, sizeof(double) * half);
        const CComplexNumbers previous = from;
        from = to;
        to = previous;
    }

    // Even and odd samples were transformed as real and imaginary parts.
    const CComplexNumbers &z = to, &result = from;
    INDEPENDENT for (int i = 1; i <= half / 2; ++i) {
        const Complex a = Get(z, i), b = {z.re[half - i], -z.im[half - i]};
        const Complex even = {(a.re + b.re) * 0.5, (a.im + b.im) * 0.5};
        const Complex odd = Complex{(a.im - b.im) * 0.5, (b.re - a.re) * 0.5} * Get(t.halfCircle, i);
        result.re[i] = even.re + odd.re;
        result.im[i] = even.im + odd.im;
        result.re[half - i] = even.re - odd.re;
        result.im[half - i] = odd.im - even.im;
    }
    result.re[0] = z.re[0] + z.im[0];
    result.im[0] = z.re[0] - z.im[0];
    INDEPENDENT for (int i = 0; i < half; ++i) {
        samples[2 * i] = result.re[i];
        samples[2 * i + 1] = result.im[i];
    }
}

void ApplyWindow(const float* samples, const double* window, double* target, int count) {
    INDEPENDENT for (int i = 0; i < count; ++i) {
        const float x = __builtin_fabsf(samples[i]) <= __FLT_MAX__ ? samples[i] : 0.0f;
        target[i] = static_cast<double>(x) * window[i];
    }
}

void Smooth(const double* transformed, float* powers, int count, const CPowerSmoothing& smoothing) {
    INDEPENDENT for (int i = 0; i < count; ++i) {
        const double re = transformed[2 * i], im = transformed[2 * i + 1];
        const double sum = re * re + im * im;
        const double power = static_cast<float>(sum < 1e30 ? sum : 1e30) * smoothing.scale;
        const double old = powers[i];
        const float next =
            static_cast<float>((old - power) * (old > power ? smoothing.release : smoothing.attack) + power);
        powers[i] = next < __FLT_MIN__ ? 0.0f : next;
    }
}

void ToDecibels(const float* powers, float* decibels, int count, float threshold, float floor) {
    INDEPENDENT for (int i = 0; i < count; ++i) {
        // power = (1 + x) * 2^exponent, with x between -0.3 and 0.42.
        int bits;
        std::memcpy(&bits, &powers[i], sizeof bits);
        const int exponent = (bits - 0x3F3504F3) >> 23;
        bits -= exponent * (1 << 23);
        float mantissa;
        std::memcpy(&mantissa, &bits, sizeof mantissa);
        const float x = mantissa - 1.0f, xx = x * x;
        // ln(1 + x) = x - x^2 / 2 + x^3 * series, right to the last bits of a float.
        float series = 7.0376836292e-2f;
        series = series * x - 1.1514610310e-1f;
        series = series * x + 1.1676998740e-1f;
        series = series * x - 1.2420140846e-1f;
        series = series * x + 1.4249322787e-1f;
        series = series * x - 1.6668057665e-1f;
        series = series * x + 2.0000714765e-1f;
        series = series * x - 2.4999993993e-1f;
        series = series * x + 3.3333331174e-1f;
        const float logarithm = x - 0.5f * xx + x * xx * series;
        const float dB = 4.3429448190f * logarithm + 3.0102999566f * static_cast<float>(exponent);
        decibels[i] = powers[i] >= threshold ? dB : floor;
    }
}

} // namespace

extern const CSpectrumKernels KERNELS;
const CSpectrumKernels KERNELS = {Transform, ApplyWindow, Smooth, ToDecibels};

} // namespace Korvo::Audio::DSP::Algorithm
