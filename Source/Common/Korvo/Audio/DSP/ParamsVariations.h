// How parameters move within one block. Step 0 holds the values at the first sample, step 1 their change for
// each sample, step k + 1 the change of step k for each sample. No step at all means that nothing moves and
// that filters keep the values they have. A ramp from a to b over n samples is {a, (b - a) / n}.
//
// Filters write a sample first and advance afterwards, from the highest step down.
#pragma once

#include "Korvo/Audio/DSP/ParamsValues.h"

namespace Korvo::Audio::DSP {

class IParamsVariations {
public:
    virtual int GetStepsCount() const = 0;
    virtual const IParamsValues& GetStep(int index) const = 0;
    virtual ~IParamsVariations() = default;
};

class CDynamicParamsVariations : public virtual IParamsVariations {
public:
    CDynamicParamsVariations() = default;
    CDynamicParamsVariations(int stepsCount, int valuesCount) : steps_(stepsCount) {
        SetValuesCount(valuesCount);
    }

    int GetStepsCount() const override { return steps_.GetSize(); }
    const IParamsValues& GetStep(int index) const override { return steps_[index]; }
    CDynamicParamsValues& GetStep(int index) { return steps_[index]; }

    // Neither gives memory back. Steps that stay keep their values, new ones are empty until SetValuesCount.
    void SetStepsCount(int count) { steps_.SetSize(count, false); }
    void SetValuesCount(int count) {
        for (CDynamicParamsValues& step : steps_)
            step.SetCount(count);
    }

    // Drops the steps at the end in which every value is 0. Step 0 always stays. Every producer calls this,
    // so that filters see only steps that move something.
    void TrimZeroSteps();

private:
    Core::TDynamicVector<CDynamicParamsValues> steps_;
};

} // namespace Korvo::Audio::DSP
