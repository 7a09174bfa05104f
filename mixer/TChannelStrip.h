// The sound of a strip. Its mix says what happens to one frame, a sample of each channel:
//
//     struct CMix {
//         struct CStep;                                    // the parameters at one moment, or their change
//         static constexpr int Channels, ParamsCount;      // the last parameter is "Reset Max"
//         static CStep Convert(values, isIncrement);       // increments are for each sample
//         explicit CMix(const CStep& step);
//         void Process(in, out, int first, int end) const; // may work in place
//     };
//
// Projects know parameters by their place: one more in a mix moves those of all bands behind it, and old
// presets silently load as other controls. Add at the end of the product's list instead, or convert old
// states by their "paramCount".
//
// A step that is made without values holds the parameters' defaults. While parameters move, the mix is made
// anew for every sample, so that pans and spreads stay normalised.
#pragma once

#include "Korvo/Audio/DSP/CFrameCursor.h"
#include "Korvo/Audio/DSP/CProcessBlock.h"
#include "Korvo/Audio/DSP/CProcessInfo.h"
#include "Korvo/Core/CreateOrNull.h"
#include "mixer/CChannelStrip.h"

namespace PluginsFilters {

template <class TStrip, class TMix>
class TChannelStrip : public CChannelStrip {
public:
    DSP::IFilter* Clone() const override {
        return Korvo::Core::CreateOrNull<TStrip>(static_cast<const TStrip&>(*this));
    }
    const DSP::IProcessInfo& GetProcessInfo() const override {
        static const DSP::CProcessInfo info(TMix::Channels, TMix::Channels);
        return info;
    }
    void SetInputParamsValues(const DSP::IConstParamsValues& values) override {
        if (sampleRate_ == 0.0 || values.GetCount() != TMix::ParamsCount) return;
        SetStep(0, values);
        SetMaxReset(values.GetValue(TMix::ParamsCount - 1) > 0.5f);
    }

    // Leaves all strips and blocks as Process of each strip with its block would, but runs their meters side
    // by side.
    static void ProcessTogether(TStrip* const* strips, const DSP::CStripBlock* blocks, int count) {
        if (count == 0) return;
        const int samplesCount = blocks[0].samplesCount;
        DSP::Algorithm::CLevelLanes lanes(samplesCount);
        for (int i = 0; i < count; ++i) {
            TChannelStrip& strip = *strips[i];
            float* const* channels = blocks[i].channels;
            strip.RestartTail();
            strip.Apply(blocks[i].variations);
            if (!blocks[i].isBypassed) strip.Mix(channels, channels, samplesCount);
            if (!strip.meter_.LeaveToGroup(channels, samplesCount)) lanes.Add(strip.meter_, channels);
        }
        lanes.Run();
    }

protected:
    TChannelStrip(const DSP::CParamsInfos& params, const std::vector<const char*>& channelSuffixes,
                  int responsesCount)
        : CChannelStrip(params, channelSuffixes, responsesCount) {}
    // The copy has the parameters' defaults until it gets values of its own.
    TChannelStrip(const TChannelStrip& other) : IFilter(), CChannelStrip(other) {}

    void ProcessBlock(const DSP::IConstAudioStreams& inputs, DSP::IAudioStreams& outputs, int samplesCount,
                      const DSP::IParamsVariations* variations) override {
        if (inputs.GetCount() < TMix::Channels || outputs.GetCount() < TMix::Channels) return;
        Apply(variations);
        cursor_.Run(inputs, &outputs, samplesCount,
                    [this](const float* const* in, float* const* out, int count) {
                        Mix(in, out, count);
                        meter_.Process(out, count);
                    });
    }
    using CBaseCoreDSPFilter::ProcessBlock;

    const typename TMix::CStep& GetStep() const { return steps_[0]; }

private:
    static constexpr int MaxSteps = 3;

    void SetStep(int index, const DSP::IConstParamsValues& values) {
        if (values.GetCount() == TMix::ParamsCount) steps_[index] = TMix::Convert(values, index > 0);
    }

    void Apply(const DSP::IParamsVariations* variations) {
        stepsCount_ = variations ? std::min(variations->GetStepsCount(), MaxSteps) : 0;
        for (int i = 1; i < stepsCount_; ++i)
            SetStep(i, variations->GetStep(i));
        if (stepsCount_ > 0) SetInputParamsValues(variations->GetStep(0));
    }

    void Mix(const float* const* in, float* const* out, int count) {
        if (stepsCount_ < 2) {
            TMix(steps_[0]).Process(in, out, 0, count);
            return;
        }
        typename TMix::CStep steps[MaxSteps]; // which no sample can overwrite, as the compiler knows
        std::copy_n(steps_, MaxSteps, steps);
        for (int i = 0; i < count; ++i) {
            TMix(steps[0]).Process(in, out, i, i + 1);
            if (stepsCount_ > 2) steps[1].Advance(steps[2]);
            steps[0].Advance(steps[1]);
        }
        std::copy_n(steps, MaxSteps, steps_);
    }

    DSP::CFrameCursor cursor_{TMix::Channels, TMix::Channels};
    // The parameters now, what changes them after each sample, and what changes that.
    typename TMix::CStep steps_[MaxSteps];
    int stepsCount_ = 0; // of this block
};

} // namespace PluginsFilters
