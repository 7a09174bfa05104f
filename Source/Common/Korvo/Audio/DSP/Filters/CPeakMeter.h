// Measures its input channels and publishes for each, in dB, the peak level, a held peak and the largest peak
// since the last reset, and whether any sample clipped. It writes no audio.
#pragma once

#include "Korvo/Audio/DSP/Algorithm/CLevelGroup.h"
#include "Korvo/Audio/DSP/CBaseCoreDSPFilter.h"
#include "Korvo/Audio/DSP/CFrameCursor.h"
#include "Korvo/Audio/DSP/CProcessInfo.h"

namespace Korvo::Audio::DSP::Filters {

class CPeakMeter : public CBaseCoreDSPFilter {
public:
    struct CSettings {
        int channels = 1;
        float mindB = -60.0f;
        float maxdB = 0.0f;
        float maxMemorydB = 10.0f; // of the largest peak
    };

    enum Param { Attack, Hold, Release, MeterHold, HoldResetSpeed, ClipReset, MaxPeakReset, ParamsCount };

    explicit CPeakMeter(const CSettings& settings);

    void JoinMeters(Algorithm::CLevelGroup& group) { group.Add(meter_); }

    IFilter* Clone() const override;
    const DataModel::Objects::IConstProductInfo& GetProductInfo() const override;
    void SetInputParamsValues(const IConstParamsValues& values) override;
    const IProcessInfo& GetProcessInfo() const override { return processInfo_; }
    int GetTailLength() const override; // until the outputs stand still, at most 10 s
    void UpdateOutputs() override;
    const IConstParamsValues& GetOutputParamsValues() const override { return outputValues_; }

protected:
    void ResetState() override { meter_.Reset(); }
    void OnSilence(int samplesCount) override;
    void ProcessBlock(const IConstAudioStreams& inputs, IAudioStreams& outputs, int samplesCount,
                      const IParamsVariations* variations) override;
    using CBaseCoreDSPFilter::ProcessBlock;

private:
    void DeclareOutputs();

    CSettings settings_;
    CFrameCursor cursor_;
    CProcessInfo processInfo_;
    Algorithm::CLevelMeter meter_;
    // The last positions of the reset switches; any change resets.
    bool clipReset_ = false;
    bool maxReset_ = false;
    CParamsValues outputValues_;
};

} // namespace Korvo::Audio::DSP::Filters
