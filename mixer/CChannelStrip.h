// What the strips of all mixers have in common: the meters of their outputs, published in dB, and their gains
// as flat response curves. TChannelStrip adds the sound.
#pragma once

#include "Korvo/Audio/DSP/Algorithm/CLevelGroup.h"
#include "Korvo/Audio/DSP/CBaseCoreDSPFilter.h"
#include "Korvo/Containers/ValueVectors.h"
#include "Korvo/Math/CConstantFunction.h"

#include <vector>

namespace PluginsFilters {

namespace DSP = Korvo::Audio::DSP;

class CChannelStrip : public DSP::CBaseCoreDSPFilter {
public:
    void JoinMeters(DSP::Algorithm::CLevelGroup& group) { group.Add(meter_); }

    void Reset() override { meter_.Reset(); }
    int GetTailLength() const override; // until the meters have fallen by 70 dB
    const DSP::IConstParamsValues& GetOutputParamsValues() const override { return outputValues_; }
    const DSP::ICurves& GetOutputCurves() const override { return curves_; }
    DSP::IDirtyFlags& GetOutputCurvesDirtyFlags() override { return curvesDirtyFlags_; }

protected:
    // Meters are called "Peak" and so on with the suffix of their channel.
    CChannelStrip(const DSP::CParamsInfos& params, const std::vector<const char*>& channelSuffixes,
                  int responsesCount);
    CChannelStrip(const CChannelStrip& other); // the response curves start at 0 again

    // The values of the response curves, in their order: linear gains.
    virtual void GetResponses(float* responses) const = 0;
    // Every change of the "Reset Max" switch resets, in either direction.
    void SetMaxReset(bool on);

    void OnSampleRateChanged(bool& applyDefaults) override;
    void ResetState() override { Reset(); }
    void OnSilence(int) override { Reset(); } // very loud peaks are still falling
    void UpdateOutputParams() override;
    void UpdateOutputCurves() override;

    DSP::Algorithm::CLevelMeter meter_;

private:
    void ConnectCurves();

    bool maxReset_ = false;
    std::vector<Korvo::Math::CConstantFunction> responses_;
    Korvo::Containers::TPointersValueVector<const Korvo::Math::IFunction> curves_;
    DSP::CDirtyFlags curvesDirtyFlags_;
    DSP::CParamsValues outputValues_;
};

// A "Gain" or a percentage, as the strips describe them.
Korvo::DataModel::Objects::CParamInfo DescribeGain(const char* name);
Korvo::DataModel::Objects::CParamInfo DescribePercentage(const char* name, float value);
Korvo::DataModel::Objects::CParamInfo DescribeMaxReset();

} // namespace PluginsFilters
