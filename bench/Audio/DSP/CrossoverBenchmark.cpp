// What splitting into seven bands and summing them again costs, with strips that only apply a gain.
#include "MixerRun.h"

#include "Korvo/Audio/DSP/CBaseCoreDSPFilter.h"
#include "Korvo/Audio/DSP/CProcessInfo.h"
#include "Korvo/Audio/DSP/TMultibandFromFilterBase.h"
#include "Korvo/DataModel/Objects/Infos/CProductInfo.h"
#include "Korvo/Math/FunctionsLibrary.h"

using namespace Korvo::Audio::DSP;
using Korvo::DataModel::Objects::CParamInfo;
using Korvo::DataModel::Objects::CProductInfo;
using Korvo::DataModel::Objects::EParamType;

namespace {

template <int channels>
class TGainStrip : public CBaseCoreDSPFilter {
public:
    TGainStrip() {
        inputParamsInfos_.SetCount(1);
        inputParamsInfos_.GetVector()[0] =
            CParamInfo("Gain", EParamType::Float, -60.0f, 60.0f, 0.0f, "dB", "");
    }
    IFilter* Clone() const override { return new TGainStrip(*this); }
    const CProductInfo& GetProductInfo() const override {
        static const CProductInfo info("Gain", "1", "", "");
        return info;
    }
    const IProcessInfo& GetProcessInfo() const override {
        static const CProcessInfo info(channels, channels);
        return info;
    }
    void SetInputParamsValues(const IConstParamsValues& values) override {
        gain_ = Korvo::Math::FunctionsLibrary::FromdB(values.GetValue(0));
    }

protected:
    using CBaseCoreDSPFilter::ProcessBlock;
    void ProcessBlock(const IConstAudioStreams& inputs, IAudioStreams& outputs, int samplesCount,
                      const IParamsVariations* variations) override {
        const int steps = variations ? variations->GetStepsCount() : 0;
        if (steps > 0) SetInputParamsValues(variations->GetStep(0));
        const float factor =
            steps > 1 ? Korvo::Math::FunctionsLibrary::FromdB(variations->GetStep(1).GetValue(0)) : 1.0f;
        float gain = gain_;
        for (int channel = 0; channel < channels; ++channel) {
            const float* input = inputs.GetAt(channel)->GetSamples();
            float* output = outputs.GetAt(channel)->GetSamples();
            gain = gain_;
            if (factor == 1.0f)
                for (int i = 0; i < samplesCount; ++i)
                    output[i] = input[i] * gain;
            else
                for (int i = 0; i < samplesCount; ++i, gain *= factor)
                    output[i] = input[i] * gain;
        }
        gain_ = gain;
    }

private:
    float gain_ = 1.0f;
};

template <int channels>
class TCrossovers : public TMultibandFromFilterBase<TGainStrip<channels>> {
public:
    TCrossovers() : TMultibandFromFilterBase<TGainStrip<channels>>(CMultibandSettings()) {}
    IFilter* Clone() const override { return new TCrossovers(*this); }
};

BENCHMARK(RunMixer<TCrossovers<1>>)->Name("Mono")->Apply(AddMixerCases);
BENCHMARK(RunMixer<TCrossovers<2>>)->Name("Stereo")->Apply(AddMixerCases);

} // namespace
