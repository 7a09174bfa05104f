/*
 * Follows the peaks of a fixed number of channels and turns them into four output values for each.
 * Blocks go through the cursor into meter_, which keeps linear levels; UpdateOutputs converts them
 * to dB and limits them to the declared ranges. Times arrive in milliseconds and are stored as
 * samples, so the parameter values have to be set again whenever the sample rate changes.
 * DeclareOutputs and UpdateOutputs have to agree on the order of the four values.
 */
#include "Korvo/Audio/DSP/Filters/CPeakMeter.h"

#include "Korvo/Core/CreateOrNull.h"
#include "Korvo/DataModel/Objects/Infos/CEnumToText.h"
#include "Korvo/DataModel/Objects/Infos/CParamValueToText.h"
#include "Korvo/DataModel/Objects/Infos/CProductInfo.h"

#include <algorithm>
#include <cmath>

namespace Korvo::Audio::DSP::Filters {

using namespace DataModel::Objects;
using Core::TruncateToInt;

namespace {

// Output k of a channel has the index 4 * channel + k, so the clip state of the second channel is
// output 7.
constexpr int OutputsPerChannel = 4;

const CParamsInfos& GetParams() {
    static const CParamsInfos infos = [] {
        CParamsInfos params(CPeakMeter::ParamsCount);
        const auto declare = [&](CPeakMeter::Param index, const char* name, float max, float value,
                                 const char* unit) {
            params.GetVector()[index] = CParamInfo(name, EParamType::Float, 0.0f, max, value, unit, "",
                                                   new CParamValueToText("%.0f", "{value}"));
        };
        declare(CPeakMeter::Attack, "Attack", 1000.0f, 0.0f, "ms");
        declare(CPeakMeter::Hold, "Hold", 500.0f, 0.0f, "ms");
        declare(CPeakMeter::Release, "Release", 3000.0f, 400.0f, "ms");
        declare(CPeakMeter::MeterHold, "Meter Hold", 3000.0f, 1500.0f, "ms");
        declare(CPeakMeter::HoldResetSpeed, "Hold Reset Speed", 60.0f, 15.0f, "dB/s");
        params.GetVector()[CPeakMeter::ClipReset] =
            CParamInfo("Clip Reset", EParamType::Trigger, 0.0f, 1.0f, 0.0f, "",
                       "Resets the Clip Memory when value changes");
        params.GetVector()[CPeakMeter::MaxPeakReset] =
            CParamInfo("Max Peak Reset", EParamType::Trigger, 0.0f, 1.0f, 0.0f, "",
                       "Resets the Max Value Memory when value changes");
        return params;
    }();
    return infos;
}

// Zero has no logarithm and reads as min. A level of 0.5 gives about -6 dB, and 0.0005, about -66
// dB, is raised to a min of -60.
float TodB(float level, float min, float max) {
    const double dB =
        level > 0.0f ? std::max<double>(min, 20.0 * std::log10(static_cast<double>(level))) : min;
    return std::max(std::min(static_cast<float>(dB), max), min);
}

// Samples until a reading has fallen by `range` dB.
int GetTail(const Algorithm::TPeakEnvelopeFollower<float>& follower, float range) {
    // The release length counts as the time of a 20 dB fall, hence the factor 0.05. A range of 60
    // dB with a release of 64000 samples and a hold of 72000 gives 192000 + 72000 = 264000.
    return follower.holdLength +
           TruncateToInt(std::fabs(range) * static_cast<float>(follower.releaseLength) * 0.05f);
}

} // namespace

CPeakMeter::CPeakMeter(const CSettings& settings)
    : settings_(settings),
      cursor_(settings.channels, 0),
      processInfo_(settings.channels, 0),
      meter_(settings.channels),
      outputValues_(OutputsPerChannel * settings.channels) {
    Assign(inputParamsInfos_, GetParams());
    DeclareOutputs();
}

void CPeakMeter::DeclareOutputs() {
    const float min = settings_.mindB, max = settings_.maxdB;
    const auto level = [&](const char* name, float upper, float value) {
        return CParamInfo(name, EParamType::Float, min, upper, value, "dB", "",
                          new CParamValueToText("%+.1f", "{value}"));
    };
    const CParamInfo kinds[OutputsPerChannel] = {
        level("Peak", max, min),
        level("Peak Hold", max, min),
        level("Peak Max", settings_.maxMemorydB, -min), // stored settings know this default
        CParamInfo("Clipped", EParamType::Boolean, 0.0f, 1.0f, 0.0f, "", "",
                   new CEnumToText("No Clip;Clip", 0)),
    };
    outputParamsInfos_.SetCount(OutputsPerChannel * settings_.channels);
    for (int i = 0; i < outputParamsInfos_.GetCount(); ++i) {
        CParamInfo& info = outputParamsInfos_.GetVector()[i];
        // The kind is copied before the name is changed, so the next channel still starts from the
        // plain name. With two channels, i = 6 is "Peak Max" of the second.
        info = kinds[i % OutputsPerChannel];
        if (settings_.channels > 1) info.AssignName(GetChannelName(info.GetName(), i / OutputsPerChannel));
    }
}

IFilter* CPeakMeter::Clone() const { return Core::CreateOrNull<CPeakMeter>(*this); }

const IConstProductInfo& CPeakMeter::GetProductInfo() const {
    static const CProductInfo info("Peak Meter", "1.0", "Copyright (c) Wendrel", "Peak Level Meter");
    return info;
}

void CPeakMeter::SetInputParamsValues(const IConstParamsValues& values) {
    if (sampleRate_ == 0.0) return;
    const auto samples = [&](Param time) { return values.GetValue(time) * sampleRate_ * 0.001; };
    meter_.peak.SetTimes(static_cast<float>(samples(Attack)), TruncateToInt(samples(Hold) + 0.5),
                         static_cast<float>(samples(Release)));
    // The speed becomes a share of 20 dB for each sample: 15 dB/s at 48000 Hz is 15 / 960000, so a
    // fall of 20 dB takes 64000 samples.
    meter_.hold.SetHoldAndSpeed(TruncateToInt(samples(MeterHold)),
                                static_cast<float>(values.GetValue(HoldResetSpeed) / (sampleRate_ * 20.0)));

    // Stores the new position as well as comparing it, so repeating the same values doesn't clear
    // the memories again. A move from 1 to 0 counts just like one from 0 to 1.
    const auto hasChanged = [&](bool& state, Param param) {
        const bool previous = state;
        state = values.GetValue(param) > 0.5f;
        return state != previous;
    };
    auto& peak = meter_.peak;
    if (hasChanged(clipReset_, ClipReset)) std::fill(peak.clips.begin(), peak.clips.end(), 0);
    if (hasChanged(maxReset_, MaxPeakReset)) std::fill(peak.maxima.begin(), peak.maxima.end(), 0.0f);
}

void CPeakMeter::ProcessBlock(const IConstAudioStreams& inputs, IAudioStreams& outputs, int samplesCount,
                              const IParamsVariations* variations) {
    if (inputs.GetCount() < settings_.channels) return;
    // Only the first step is used, so parameters don't glide within a block. Resets happen here
    // too, before the new samples are measured.
    if (variations && variations->GetStepsCount() > 0) SetInputParamsValues(variations->GetStep(0));
    cursor_.Run(inputs, nullptr, samplesCount, [&](const float* const* channels, float* const*, int count) {
        meter_.Process(channels, count);
    });
}

// Very loud peaks are still falling then. A held peak that never falls stays.
void CPeakMeter::OnSilence(int) {
    meter_.peak.Reset();
    // With a coefficient of 1 the held level doesn't fall, so silence must not clear it.
    if (meter_.hold.releaseCoefficient < 1.0f) meter_.hold.Reset();
}

int CPeakMeter::GetTailLength() const {
    const float range = settings_.maxdB - settings_.mindB;
    // The extra 10 dB give a peak that starts above maxdB time to fall all the way to mindB. The
    // slower of the two readings decides.
    return std::min(std::max(GetTail(meter_.hold, range), GetTail(meter_.peak, range + 10.0f)),
                    TruncateToInt(10.0 * sampleRate_));
}

void CPeakMeter::UpdateOutputs() {
    for (int channel = 0; channel < settings_.channels; ++channel) {
        const std::size_t i = static_cast<std::size_t>(channel);
        const int first = OutputsPerChannel * channel;
        const float min = settings_.mindB;
        // The first two are limited to maxdB, the third to maxMemorydB. With the default settings
        // a level of 2 reads 0 dB as peak and held peak, but about +6 dB as largest peak.
        outputValues_.SetValue(first, TodB(meter_.peak.peaks[i], min, settings_.maxdB));
        outputValues_.SetValue(first + 1, TodB(meter_.hold.peaks[i], min, settings_.maxdB));
        outputValues_.SetValue(first + 2, TodB(meter_.peak.maxima[i], min, settings_.maxMemorydB));
        outputValues_.SetValue(first + 3, meter_.peak.clips[i]);
    }
}

} // namespace Korvo::Audio::DSP::Filters
