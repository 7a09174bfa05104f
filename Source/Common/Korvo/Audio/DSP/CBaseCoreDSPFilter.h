// Base of every leaf filter. It keeps the sample rate, tail and latency, owns the descriptions, knows when a
// filter may stop because its input has been silent for longer than its tail, and answers every kind of
// output that the filter doesn't have.
//
// A leaf filter implements Clone, GetProductInfo, GetProcessInfo and one form of ProcessBlock, and fills the
// descriptions in its constructor.
#pragma once

#include "Korvo/Audio/DSP/Descriptions.h"
#include "Korvo/Audio/DSP/IFilter.h"

#include <cstdint>

namespace Korvo::Audio::DSP {

class CBaseCoreDSPFilter : public virtual IFilter {
public:
    void SetSampleRate(double rate, bool& applyDefaults) override;
    void Reset() override {}
    IParamsInfos& GetInputParamsInfos() override { return inputParamsInfos_; }
    const IParamsInfos& GetInputParamsInfos() const override { return inputParamsInfos_; }
    void SetInputParamsValues(const IConstParamsValues&) override {}
    int GetTailLength() const override { return tailLength_; }
    int GetLatency() const override { return latency_; }
    void Process(const CProcessBlock& block) override;
    bool ProcessSilence(const CProcessBlock& block) override;

    IOutputDataSync* GetOutputDataSync() override { return nullptr; }
    void UpdateOutputs() override;
    IParamsInfos& GetOutputParamsInfos() override { return outputParamsInfos_; }
    const IParamsInfos& GetOutputParamsInfos() const override { return outputParamsInfos_; }
    const IConstParamsValues& GetOutputParamsValues() const override;
    IStringsInfos& GetOutputStringsInfos() override { return outputStringsInfos_; }
    const IStringsInfos& GetOutputStringsInfos() const override { return outputStringsInfos_; }
    const IStringsValues& GetOutputStringsValues() const override;
    ICurvesInfos& GetOutputCurvesInfos() override { return outputCurvesInfos_; }
    const ICurvesInfos& GetOutputCurvesInfos() const override { return outputCurvesInfos_; }
    const ICurves& GetOutputCurves() const override;
    IDirtyFlags& GetOutputCurvesDirtyFlags() override;
    ISurfacesInfos& GetOutputSurfacesInfos() override { return outputSurfacesInfos_; }
    const ISurfacesInfos& GetOutputSurfacesInfos() const override { return outputSurfacesInfos_; }
    const ISurfaces& GetOutputSurfaces() const override;
    IDirtyFlags& GetOutputSurfacesDirtyFlags() override;
    const ILegacyPresets& GetLegacyPresets() const override;

protected:
    CBaseCoreDSPFilter() = default;
    CBaseCoreDSPFilter(const CBaseCoreDSPFilter& other) = default;
    CBaseCoreDSPFilter& operator=(const CBaseCoreDSPFilter&) = delete;

    // For every block after the tail is over.
    virtual void OnSilence(int samplesCount) {}
    // By UpdateOutputs, in this order.
    virtual void UpdateOutputParams() {}
    virtual void UpdateOutputCurves() {}
    // The new rate is stored, parameter values are still the old ones.
    virtual void OnSampleRateChanged(bool& applyDefaults) {}
    virtual void ResetState() {}
    // For every processed block; the second form runs first and only when there are inputs and outputs.
    virtual void ProcessBlock(const CProcessBlock& block) {}
    virtual void ProcessBlock(const IConstAudioStreams& inputs, IAudioStreams& outputs, int samplesCount,
                              const IParamsVariations* variations) {}

    // Keeps the silence count for a filter that runs its block by other means than Process.
    void RestartTail() { silentSamples_ = 0; }

    double sampleRate_ = 0.0;
    int tailLength_ = 0;
    int latency_ = 0;
    CParamsInfos inputParamsInfos_;
    CParamsInfos outputParamsInfos_;
    CStringsInfos outputStringsInfos_;
    CCurvesInfos outputCurvesInfos_;
    CSurfacesInfos outputSurfacesInfos_;

private:
    std::int64_t silentSamples_ = 0; // since the input became silent
};

} // namespace Korvo::Audio::DSP
