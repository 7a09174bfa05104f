// The inner loops of the spectrum analyzer. The same source is compiled for several kinds of processor;
// GetSpectrumKernels answers the best that this one runs.
#pragma once

namespace Korvo::Audio::DSP::Algorithm {

struct CComplexNumbers {
    double* re;
    double* im;
};

// A transform of real samples is one of half as many complex numbers. They form a table: all its columns are
// transformed side by side, every number is turned by an angle that depends on its place, and then the same
// happens to the rows.
struct CTransform {
    int length; // samples
    int rows;   // as many as columns, or twice as many
    int columns;
    CComplexNumbers circle;     // `rows` points of the unit circle
    CComplexNumbers turns;      // one for each place in the table
    CComplexNumbers halfCircle; // the first of `length` points
    CComplexNumbers numbers;    // room to work in; the samples' own place is the rest
};

struct CPowerSmoothing {
    double scale;   // of the new powers
    double attack;  // what stays of the distance to a larger power
    double release; // and to a smaller one
};

struct CSpectrumKernels {
    void (*transform)(const CTransform& transform, double* samples);
    // target = samples * window; what isn't a finite number counts as silence.
    void (*applyWindow)(const float* samples, const double* window, double* target, int count);
    // Moves each power towards that of its real and imaginary part in `transformed`.
    void (*smooth)(const double* transformed, float* powers, int count, const CPowerSmoothing& smoothing);
    // 10 log10 of each power, and `floor` below the threshold, which is a normal number above 0.
    void (*toDecibels)(const float* powers, float* decibels, int count, float threshold, float floor);
};

const CSpectrumKernels& GetSpectrumKernels();

} // namespace Korvo::Audio::DSP::Algorithm
