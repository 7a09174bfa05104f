// Vectors of parameter values, in the order of a filter's parameter descriptions.
#pragma once

#include "Korvo/Containers/IVector.h"
#include "Korvo/Core/TDynamicVector.h"

namespace Korvo::Audio::DSP {

using IConstParamsValues = Containers::IConstValueVector<float>;
using IParamsValues = Containers::IValueVector<float>;

// A fixed number of values, 0 at first. The only one of these vectors that accepts any index: outside, it
// reads 0 and ignores what is written.
class CParamsValues : public virtual IParamsValues {
public:
    explicit CParamsValues(int count) : values_(count) {
        for (float& value : values_)
            value = 0.0f;
    }
    explicit CParamsValues(const IConstParamsValues& other) : values_(other.GetCount()) {
        for (int i = 0; i < values_.GetSize(); ++i)
            values_[i] = other.GetValue(i);
    }
    CParamsValues(const CParamsValues& other) = default;
    CParamsValues& operator=(const CParamsValues& other) = default;

    int GetCount() const override { return values_.GetSize(); }
    float GetValue(int index) const override { return Holds(index) ? values_[index] : 0.0f; }
    void SetValue(int index, float value) override {
        if (Holds(index)) values_[index] = value;
    }

private:
    bool Holds(int index) const { return index >= 0 && index < values_.GetSize(); }

    Core::TDynamicVector<float> values_;
};

class CDynamicParamsValues : public virtual IParamsValues {
public:
    CDynamicParamsValues() = default;
    explicit CDynamicParamsValues(int count) { SetCount(count); }
    CDynamicParamsValues(const CDynamicParamsValues& other) = default;
    CDynamicParamsValues& operator=(const CDynamicParamsValues& other) = default;

    int GetCount() const override { return values_.GetSize(); }
    float GetValue(int index) const override { return values_[index]; }
    void SetValue(int index, float value) override { values_[index] = value; }

    // New values are 0; memory is kept.
    void SetCount(int count) {
        const int previous = values_.GetSize();
        values_.SetSize(count, false);
        for (int i = previous; i < count; ++i)
            values_[i] = 0.0f;
    }
    void CopyTo(CDynamicParamsValues& target) const { target.values_ = values_; }

private:
    Core::TDynamicVector<float> values_;
};

// A read-only window on another vector: a multiband filter hands each band its own slice this way.
class CConstParamsValuesDeMux : public virtual IParamsValues {
public:
    explicit CConstParamsValuesDeMux(const IConstParamsValues& source)
        : source_(&source), count_(source.GetCount()) {}
    CConstParamsValuesDeMux(const IConstParamsValues& source, int offset, int count)
        : source_(&source), offset_(offset), count_(count) {}

    void SetRange(int offset, int count) {
        offset_ = offset;
        count_ = count;
    }
    int GetCount() const override { return count_; }
    float GetValue(int index) const override { return source_->GetValue(offset_ + index); }
    void SetValue(int, float) override {}

private:
    const IConstParamsValues* source_;
    int offset_ = 0;
    int count_;
};

} // namespace Korvo::Audio::DSP
