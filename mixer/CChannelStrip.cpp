/*
 * Publishes a strip's levels and gains to the outside. The constructor lays out the descriptions
 * of meters and curves, UpdateOutputParams fills in the levels in dB, and UpdateOutputCurves asks
 * the derived strip for its gains through GetResponses. Descriptions and values are matched only
 * by position, so both sides must keep the same order.
 */
#include "mixer/CChannelStrip.h"

#include "Korvo/DataModel/Objects/Infos/CParamValueToText.h"
#include "mixer/LevelTables.h"

#include <algorithm>

namespace PluginsFilters {

using namespace Korvo::DataModel::Objects;
using DSP::Algorithm::TPeakEnvelopeFollower;
using Korvo::Core::TruncateToInt;

namespace {

// Peak, Peak Hold and Max Peak, in this order for each channel. Another meter needs a change here,
// in the constructor and in UpdateOutputParams.
constexpr int MetersPerChannel = 3;

CParamInfo DescribeMeter(const char* name, const char* suffix, float max) {
    CParamInfo info(name, EParamType::Float, -60.0f, max, 0.0f, "dB", "",
                    new CParamValueToText("%+.1f", "{value}"));
    Korvo::Core::CCharString fullName(name);
    fullName.Append(suffix, false);
    info.AssignName(fullName);
    return info;
}

// The release length stands for a fall of 20 dB, so 70 dB take 70 * 0.05 = 3.5 of them, after the
// hold. With a hold of 66150 samples and a release of 35280, that is about 66150 + 123480 = 189630
// samples.
int GetTail(const TPeakEnvelopeFollower<float>& follower) {
    return follower.holdLength + TruncateToInt(70.0f * static_cast<float>(follower.releaseLength) * 0.05f);
}

} // namespace

CParamInfo DescribeGain(const char* name) {
    return CParamInfo(name, EParamType::Float, -60.0f, 60.0f, 0.0f, "dB", "",
                      new CParamValueToText("%+.1f", "{value}"));
}

CParamInfo DescribePercentage(const char* name, float value) {
    return CParamInfo(name, EParamType::Float, -100.0f, 100.0f, value, "%", "",
                      new CParamValueToText("%+.1f", "{value}"));
}

CParamInfo DescribeMaxReset() {
    return CParamInfo("Reset Max", EParamType::Trigger, 0.0f, 1.0f, 0.0f, "", "");
}

// The number of output values is taken from meter_, which is declared before outputValues_ and so
// is built first. At most three responses are possible: there are three names here and room for
// three values in UpdateOutputCurves.
CChannelStrip::CChannelStrip(const DSP::CParamsInfos& params, const std::vector<const char*>& channelSuffixes,
                             int responsesCount)
    : meter_(static_cast<int>(channelSuffixes.size())),
      responses_(static_cast<std::size_t>(responsesCount)),
      curves_(responsesCount),
      curvesDirtyFlags_(responsesCount),
      outputValues_(MetersPerChannel * meter_.GetChannels()) {
    DSP::Assign(inputParamsInfos_, params);
    outputParamsInfos_.SetCount(outputValues_.GetCount());
    int next = 0;
    for (const char* suffix : channelSuffixes) {
        outputParamsInfos_.GetVector()[next++] = DescribeMeter("Peak", suffix, 0.0f);
        outputParamsInfos_.GetVector()[next++] = DescribeMeter("Peak Hold", suffix, 0.0f);
        outputParamsInfos_.GetVector()[next++] = DescribeMeter("Max Peak", suffix, 10.0f);
    }
    static const char* const names[] = {"Frequency Response (Gain)", "Frequency Response (Gain) 1",
                                        "Frequency Response (Gain) 2"};
    const CParamInfo frequency("Frequency", EParamType::Float, 20.0f, 22000.0f, 20.0f, "Hz", "");
    // The curve carries linear gains: 0.001 to 1000 is the same range as the -60 to 60 dB of
    // DescribeGain.
    const CParamInfo gain("Gain", EParamType::Float, 0.001f, 1000.0f, 1.0f, "dB", "");
    outputCurvesInfos_.SetCount(responsesCount);
    for (int i = 0; i < responsesCount; ++i)
        outputCurvesInfos_.GetVector()[i] = CCurveInfo(names[i], frequency, gain);
    ConnectCurves();
}

// The curves are pointers into the responses of their own strip. Copying them would leave this
// strip showing the other's gains, so only the counts are taken and the pointers are set anew.
CChannelStrip::CChannelStrip(const CChannelStrip& other)
    : IFilter(),
      CBaseCoreDSPFilter(other),
      meter_(other.meter_),
      maxReset_(other.maxReset_),
      responses_(other.responses_.size()),
      curves_(other.curves_.GetCount()),
      curvesDirtyFlags_(other.curvesDirtyFlags_),
      outputValues_(other.outputValues_) {
    ConnectCurves();
}

// The pointers hold because responses_ gets its size in the constructor and never changes it.
void CChannelStrip::ConnectCurves() {
    for (int i = 0; i < curves_.GetCount(); ++i)
        curves_.GetVector()[i] = &responses_[static_cast<std::size_t>(i)];
}

void CChannelStrip::SetMaxReset(bool on) {
    if (on == maxReset_) return;
    maxReset_ = on;
    // Clears only the maxima; the falling peaks and the held ones go on.
    std::fill(meter_.peak.maxima.begin(), meter_.peak.maxima.end(), 0.0f);
}

void CChannelStrip::OnSampleRateChanged(bool&) {
    // Adding 0.5 before truncating rounds to the nearest sample: 44100 * 1.5 gives 66150. The hold
    // meter waits that long before it falls, the peak meter below not at all.
    meter_.hold.SetTimes(0.0f, TruncateToInt(sampleRate_ * 1.5 + 0.5), static_cast<float>(sampleRate_ * 0.8));
    meter_.peak.SetTimes(0.0f, 0, static_cast<float>(sampleRate_ * 0.6));
}

int CChannelStrip::GetTailLength() const { return std::max(GetTail(meter_.hold), GetTail(meter_.peak)); }

void CChannelStrip::UpdateOutputParams() {
    int next = 0;
    for (std::size_t i = 0; i < meter_.peak.peaks.size(); ++i) {
        outputValues_.SetValue(next++, GetLevelIndB(meter_.peak.peaks[i]));
        outputValues_.SetValue(next++, GetLevelIndB(meter_.hold.peaks[i]));
        outputValues_.SetValue(next++, GetLargestLevelIndB(meter_.peak.maxima[i]));
    }
}

void CChannelStrip::UpdateOutputCurves() {
    float values[3];
    GetResponses(values);
    for (std::size_t i = 0; i < responses_.size(); ++i) {
        // Only a gain that has changed marks its curve, so listeners needn't redraw the others.
        // The flags are only set here, not cleared.
        if (responses_[i].GetValue() == values[i]) continue;
        responses_[i].SetValue(values[i]);
        curvesDirtyFlags_.GetVector()[static_cast<int>(i)].SetDirty();
    }
}

} // namespace PluginsFilters
