// Multiplies one channel by a gain in dB and publishes the gain as a response curve.
#pragma once

#include "Korvo/Audio/DSP/CBaseCoreDSPFilter.h"
#include "Korvo/Containers/ValueVectors.h"
#include "Korvo/Math/CConstantFunction.h"

namespace Korvo::Audio::DSP::Filters {

class CGain : public CBaseCoreDSPFilter {
public:
    CGain();
    // The copy has a gain of 1 until it gets values of its own.
    CGain(const CGain& other);

    IFilter* Clone() const override;
    const DataModel::Objects::IConstProductInfo& GetProductInfo() const override;
    void SetInputParamsValues(const IConstParamsValues& values) override;
    const IProcessInfo& GetProcessInfo() const override;
    const ICurves& GetOutputCurves() const override { return curves_; }
    IDirtyFlags& GetOutputCurvesDirtyFlags() override { return curvesDirtyFlags_; }

protected:
    void UpdateOutputCurves() override;
    void ProcessBlock(const IConstAudioStreams& inputs, IAudioStreams& outputs, int samplesCount,
                      const IParamsVariations* variations) override;
    using CBaseCoreDSPFilter::ProcessBlock;

private:
    void ConnectCurves();
    void SetFactor(int index, const IConstParamsValues& values); // values of another count are ignored

    // The gain now, what multiplies it after each sample, and what multiplies that one.
    float factors_[3] = {1.0f, 1.0f, 1.0f};
    Math::CConstantFunction gainResponse_;
    Math::CConstantFunction phaseResponse_;
    Containers::TPointersValueVector<const Math::IFunction> curves_{2};
    CDirtyFlags curvesDirtyFlags_{2};
};

} // namespace Korvo::Audio::DSP::Filters
