// How a lookup table reads between its samples. `sample` points at the last sample not above the position,
// `fraction` (0..1) is the way to the next one. The guards are the extra samples that a rule reads beyond
// both ends of a table.
#pragma once

namespace Korvo::Core {

// The nearest sample.
template <class T, class X>
struct TNearestInterpolator {
    static constexpr int LeadingGuards = 0;
    static constexpr int TrailingGuards = 0;
    static T Interpolate(const T* sample, X fraction) { return sample[fraction >= X(0.5) ? 1 : 0]; }
};

// Straight lines.
template <class T, class X>
struct TLinearInterpolator {
    static constexpr int LeadingGuards = 0;
    static constexpr int TrailingGuards = 1;
    static T Interpolate(const T* sample, X fraction) {
        return sample[0] + (sample[1] - sample[0]) * fraction;
    }
};

// A cubic that stays between its two samples. The tangents are the harmonic mean of the neighbouring slopes,
// and zero where the data turns or is flat; the code works with a third of them.
template <class T, class X>
struct TConstrainedSplineInterpolator {
    static constexpr int LeadingGuards = 1;
    static constexpr int TrailingGuards = 2;
    static T Interpolate(const T* sample, X fraction) {
        const T difference = sample[1] - sample[0];
        const T first = GetThirdOfTangent(sample[-1], sample[0], sample[1]);
        const T second = GetThirdOfTangent(sample[0], sample[1], sample[2]);
        const T linear = 3 * first;
        const T square = 3 * difference - 6 * first - 3 * second;
        const T cubic = 3 * first + 3 * second - 2 * difference;
        return sample[0] + fraction * (linear + fraction * (square + fraction * cubic));
    }

private:
    static T GetThirdOfTangent(T before, T at, T after) {
        const T product = (at - before) * (after - at);
        return product > 0 ? product * T(2.0 / 3.0) / (after - before) : T(0);
    }
};

} // namespace Korvo::Core
