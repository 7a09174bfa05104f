// Publishes two curves over the frequency for each input channel: "Instant Spectrum" and a slowly falling
// "Max Spectrum", both in dB. It writes no audio. Parameters take effect at the start of a block.
#pragma once

#include "Korvo/Audio/DSP/Algorithm/TFFTAnalyzer.h"
#include "Korvo/Audio/DSP/CBaseCoreDSPFilter.h"
#include "Korvo/Audio/DSP/CFrameCursor.h"
#include "Korvo/Audio/DSP/CProcessInfo.h"
#include "Korvo/Containers/ValueVectors.h"

namespace Korvo::Audio::DSP::Filters {

class CSpectrumAnalyzer : public CBaseCoreDSPFilter {
public:
    struct CSettings {
        int channels = 1;
        float minFrequency = 20.0f; // Hz
        float maxFrequency = 22000.0f;
        float mindB = -120.0f;
    };

    explicit CSpectrumAnalyzer(const CSettings& settings);
    CSpectrumAnalyzer(const CSpectrumAnalyzer& other);

    IFilter* Clone() const override;
    const DataModel::Objects::IConstProductInfo& GetProductInfo() const override;
    void SetInputParamsValues(const IConstParamsValues& values) override;
    const IProcessInfo& GetProcessInfo() const override { return processInfo_; }
    int GetTailLength() const override;
    const ICurves& GetOutputCurves() const override { return curves_; }
    IDirtyFlags& GetOutputCurvesDirtyFlags() override { return curvesDirtyFlags_; }

protected:
    void UpdateOutputCurves() override;
    void ResetState() override;
    void ProcessBlock(const IConstAudioStreams& inputs, IAudioStreams& outputs, int samplesCount,
                      const IParamsVariations* variations) override;
    using CBaseCoreDSPFilter::ProcessBlock;

private:
    void DeclareCurves(const CSettings& settings);
    void ConnectCurves();
    void RandomizeFramePhase();

    CFrameCursor cursor_;
    CProcessInfo processInfo_;
    std::vector<Algorithm::TFFTAnalyzer> analyzers_; // one for each channel
    Containers::TPointersValueVector<const Math::IFunction> curves_;
    CDirtyFlags curvesDirtyFlags_;
};

// The nearest power of two; the middle between two of them goes down, and 0 stays 0.
int RoundToNearestPowerOfTwo(int number);

} // namespace Korvo::Audio::DSP::Filters
