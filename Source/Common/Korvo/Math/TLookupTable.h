// A function as evenly spaced samples over a range. Response curves, spectra and fast decibel conversions are
// read from such tables, also on the audio thread: evaluating allocates nothing and, whatever the argument
// and the bounds are (NaN included), stays inside the samples. An empty table gives 0.
//
//     static const TLookupTable<float, TLinearInterpolator<float, float>> decibels(2048, TodB, 0.001f, 1.0f);
#pragma once

#include "Korvo/Containers/IVector.h"
#include "Korvo/Math/Interpolators.h"

#include <algorithm>
#include <cmath>
#include <vector>

namespace Korvo::Core {

template <class T, class TInterpolator>
class TLookupTable : public virtual Containers::ICount {
public:
    TLookupTable() : storage_(Guards) {}
    // Samples `function` from `min` to `max`; without a function all samples are 0.
    TLookupTable(int count, T (*function)(T), T min, T max) : TLookupTable() {
        SetCount(count);
        SetMin(min);
        SetMax(max);
        if (!function) return;
        const T step = count > 1 ? T(1) / (count - 1) : T(0);
        for (int i = 0; i < count; ++i)
            GetSamples()[i] = function(min + (max - min) * i * step);
        std::fill_n(GetSamples() + count, TInterpolator::TrailingGuards, function(max));
    }

    int GetCount() const override { return count_; }
    // Keeps the samples up to the new count.
    void SetCount(int count) override {
        count_ = std::max(count, 0);
        storage_.resize(static_cast<std::size_t>(count_) + Guards);
        // Beyond 2^24 the last position may not be a float; then the next lower one bounds the range.
        lastPosition_ = static_cast<T>(count_ - 1);
        if (static_cast<double>(lastPosition_) > count_ - 1)
            lastPosition_ = std::nextafter(lastPosition_, T(0));
        UpdateScale();
    }
    void SetValues(const T* values, int count) {
        SetCount(count);
        if (count_ == 0) return;
        std::copy_n(values, count_, GetSamples());
        std::fill_n(storage_.data(), TInterpolator::LeadingGuards, values[0]);
        std::fill_n(GetSamples() + count_, TInterpolator::TrailingGuards, values[count_ - 1]);
    }

    // Sample i at index i. Whoever writes samples here also writes the interpolator's guards, which lie
    // before the first and after the last one.
    T* GetSamples() { return storage_.data() + TInterpolator::LeadingGuards; }
    const T* GetSamples() const { return storage_.data() + TInterpolator::LeadingGuards; }

    T GetMin() const { return min_; }
    T GetMax() const { return max_; }
    void SetMin(T min) {
        min_ = min;
        UpdateScale();
    }
    void SetMax(T max) {
        max_ = max;
        UpdateScale();
    }

    T Evaluate(T x) const { return EvaluateAt(GetPosition(x)); }

    // The way through the samples: 0 at `min`, count - 1 at `max`.
    T GetPosition(T x) const {
        x = x > max_ ? max_ : x;
        x = x > min_ ? x : min_;
        return (x - min_) * scale_;
    }
    // Positions outside the samples count as the nearer end.
    T EvaluateAt(T position) const {
        if (count_ == 0) return 0;
        position = position > 0 ? position : 0;
        position = position < lastPosition_ ? position : lastPosition_;
        const int index = static_cast<int>(position);
        return TInterpolator::Interpolate(GetSamples() + index, position - index);
    }

private:
    static constexpr int Guards = TInterpolator::LeadingGuards + TInterpolator::TrailingGuards;

    void UpdateScale() {
        if (max_ != min_) scale_ = (count_ - 1) / (max_ - min_);
    }

    int count_ = 0;
    std::vector<T> storage_;
    T min_ = 0;
    T max_ = 0;
    T scale_ = 0;
    T lastPosition_ = 0;
};

} // namespace Korvo::Core
