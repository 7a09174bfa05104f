// Butterworth low-passes and all-passes as cascades of second-order sections, with one of first order behind
// them when the order is odd. States and coefficients are double, samples T.
//
// A filter works after SetOrder and a design. Designs leave the states alone, so that a filter can move while
// it plays; sections that come into use with a higher order start from zero.
//
// These are the filters sample by sample: they hold what a crossover knows, and they say what its sound is.
// CCrossoverLanes runs whole blocks of them side by side with the same results to the bit.
#pragma once

#include "Korvo/Audio/DSP/Algorithm/HighestOrder.h"

#include <algorithm>
#include <cstdint>
#include <cstring>
#include <vector>

namespace Korvo::Audio::DSP::Algorithm {

// y = b1 x1 + b2 x2 + c1 y1 + c2 y2 + b0 x, summed in this order. The feedback coefficients carry their sign.
struct CSection {
    double b0 = 0.0, b1 = 0.0, b2 = 0.0, c1 = 0.0, c2 = 0.0;
    double x1 = 0.0, x2 = 0.0, y1 = 0.0, y2 = 0.0; // the last two inputs and outputs

    double Process(double x) {
        const double y = FlushTiny(b1 * x1 + b2 * x2 + c1 * y1 + c2 * y2 + b0 * x);
        x2 = x1;
        x1 = x;
        y2 = y1;
        y1 = y;
        return y;
    }
    void ClearState() { x1 = x2 = y1 = y2 = 0.0; }
    void CopyCoefficients(const CSection& other) {
        b0 = other.b0;
        b1 = other.b1;
        b2 = other.b2;
        c1 = other.c1;
        c2 = other.c2;
    }

    // A filter that fades out ends at zero instead of lingering in numbers that processors are slow with.
    static double FlushTiny(double y) {
        std::uint64_t bits;
        std::memcpy(&bits, &y, sizeof bits);
        return (bits >> 52 & 0x7FF) <= 1 ? 0.0 : y;
    }
};

// Zero instead of a subnormal number or a negative zero.
inline float FlushSubnormal(float y) {
    std::uint32_t bits;
    std::memcpy(&bits, &y, sizeof bits);
    return (bits & 0x7F800000) == 0 ? 0.0f : y;
}

constexpr double Pi = 3.14159265358979323846;

// Sine and cosine of the angle that a filter is designed for, in radians for each sample. From half the
// sample rate on the filters would be unstable, so the angle stops a little below.
struct CDesignAngle {
    static constexpr double Highest = 0.999 * Pi;

    CDesignAngle() = default;
    explicit CDesignAngle(float w);

    double sine = 0.0;
    double cosine = 1.0;
};

// sin((k + 0.5) pi / order) for each section k: its 1 / (2 Q).
const double* GetPoleSines(int order);

template <class T>
class TFiltersCascade {
public:
    explicit TFiltersCascade(int order)
        : odd_(order % 2 != 0),
          sections_(static_cast<std::size_t>(order / 2)),
          count_(order / 2),
          poleSines_(GetPoleSines(order)) {}
    virtual ~TFiltersCascade() = default;

    // Room for this order; SetOrder has to follow.
    void Reserve(int maxOrder) { sections_.assign(static_cast<std::size_t>(maxOrder / 2), CSection()); }

    void ClearState() {
        for (CSection& section : sections_)
            section.ClearState();
        firstOrder_.ClearState();
    }

    bool IsOdd() const { return odd_; }
    int GetCount() const { return count_; } // second-order sections in use
    CSection& GetSection(int index) { return sections_[static_cast<std::size_t>(index)]; }
    const CSection& GetSection(int index) const { return sections_[static_cast<std::size_t>(index)]; }
    CSection& GetFirstOrderSection() { return firstOrder_; } // its b2 and c2 are 0
    const CSection& GetFirstOrderSection() const { return firstOrder_; }

protected:
    bool odd_;
    std::vector<CSection> sections_;
    CSection firstOrder_;
    int count_;
    const double* poleSines_;
};

template <class T>
class TButterworthFilter : public TFiltersCascade<T> {
public:
    explicit TButterworthFilter(int order = 4) : TFiltersCascade<T>(order) {}

    // 1 to the reserved order, at most `HighestOrder`.
    void SetOrder(int order) {
        const int count = std::min(static_cast<int>(sections_.size()), order / 2);
        for (int i = count_; i < count; ++i)
            this->GetSection(i).ClearState();
        const bool odd = order % 2 != 0;
        if (odd && !odd_) firstOrder_.ClearState();
        count_ = count;
        odd_ = odd;
        poleSines_ = GetPoleSines(order);
    }

    void DesignLowPass(const CDesignAngle& angle) {
        const double sine = angle.sine, cosine = angle.cosine;
        for (int i = 0; i < count_; ++i) {
            const double alpha = poleSines_[i] * sine;
            const double g = 1.0 / (1.0 + alpha);
            CSection& section = this->GetSection(i);
            section.b1 = g * (1.0 - cosine);
            section.b0 = section.b2 = section.b1 * 0.5;
            section.c1 = g * (2.0 * cosine);
            section.c2 = (alpha - 1.0) * g;
        }
        if (!odd_) return;
        const double h = 1.0 / (cosine + sine + 1.0);
        firstOrder_.b0 = firstOrder_.b1 = h * sine;
        firstOrder_.c1 = (cosine - sine + 1.0) * h;
    }

    // Same poles as the low-pass, magnitude 1 everywhere.
    void DesignAllPass(const CDesignAngle& angle) {
        const double sine = angle.sine, cosine = angle.cosine;
        for (int i = 0; i < count_; ++i) {
            const double alpha = poleSines_[i] * sine;
            const double a0 = 1.0 + alpha;
            const double g = 1.0 / a0;
            CSection& section = this->GetSection(i);
            section.c1 = g * (2.0 * cosine);
            section.c2 = (alpha - 1.0) * g;
            section.b0 = -section.c2;
            section.b1 = -section.c1;
            section.b2 = g * a0; // 1 up to rounding
        }
        if (!odd_) return;
        const double h = 1.0 / (cosine + sine + 1.0);
        const double d = (sine - (cosine + 1.0)) * h;
        firstOrder_.b0 = d;
        firstOrder_.b1 = 1.0;
        firstOrder_.c1 = -d;
    }
    void DesignAllPass(float w) { DesignAllPass(CDesignAngle(w)); }

    // Of the sections that both have; states stay.
    void CopyCoefficients(const TButterworthFilter& source) {
        for (int i = 0; i < std::min(count_, source.count_); ++i)
            this->GetSection(i).CopyCoefficients(source.GetSection(i));
        if (odd_) firstOrder_.CopyCoefficients(source.firstOrder_);
    }

    T ProcessSample(T x) {
        double v = x;
        for (int i = 0; i < count_; ++i)
            v = this->GetSection(i).Process(v);
        if (odd_) v = firstOrder_.Process(v);
        return FlushSubnormal(static_cast<T>(v));
    }

private:
    using TFiltersCascade<T>::odd_;
    using TFiltersCascade<T>::sections_;
    using TFiltersCascade<T>::firstOrder_;
    using TFiltersCascade<T>::count_;
    using TFiltersCascade<T>::poleSines_;
};

} // namespace Korvo::Audio::DSP::Algorithm
