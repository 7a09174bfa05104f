/*
 * Sets up the parameters of the two-channel strip and turns its current step into three response
 * values. The table goes to the TChannelStrip base once; GetResponses builds a CDualMix from
 * GetStep(), so the values rest on the same factors that Process mixes with.
 */
#include "mixer/CDualMixerChannel.h"

#include "Korvo/DataModel/Objects/Infos/CEnumToText.h"
#include "Korvo/DataModel/Objects/Infos/CProductInfo.h"

namespace PluginsFilters {

using namespace Korvo::DataModel::Objects;

namespace {

// Convert subtracts the value from 1, so On (1) gives the factor 0 and Off (0) gives 1.
CParamInfo DescribeMute(const char* name) {
    return CParamInfo(name, EParamType::Boolean, 0.0f, 1.0f, 0.0f, "", "", new CEnumToText("Off;On", 0));
}

const DSP::CParamsInfos& GetParams() {
    static const DSP::CParamsInfos infos = [] {
        DSP::CParamsInfos params(CDualMix::ParamsCount);
        // Slots are addressed by the enum, so a new Param needs its own line here.
        params.GetVector()[CDualMix::Gain1] = DescribeGain("Gain Ch1");
        params.GetVector()[CDualMix::Gain2] = DescribeGain("Gain Ch2");
        // Convert scales by 0.01: -100 becomes the pan -1, which sends the full gain to the first
        // output and nothing to the second.
        params.GetVector()[CDualMix::Pan1] = DescribePercentage("Pan Ch1", -100.0f);
        params.GetVector()[CDualMix::Pan2] = DescribePercentage("Pan Ch2", 100.0f);
        params.GetVector()[CDualMix::Mute1] = DescribeMute("Mute Ch1");
        params.GetVector()[CDualMix::Mute2] = DescribeMute("Mute Ch2");
        params.GetVector()[CDualMix::MaxReset] = DescribeMaxReset();
        return params;
    }();
    return infos;
}

} // namespace

CDualMixerChannel::CDualMixerChannel() : TChannelStrip(GetParams(), {" Ch1", " Ch2"}, 3) {}

const IConstProductInfo& CDualMixerChannel::GetProductInfo() const {
    static const CProductInfo info("Dual Mixer Channel", "1", "Copyright (c) Wendrel", "");
    return info;
}

void CDualMixerChannel::GetResponses(float* responses) const {
    const CDualMix::CStep& step = GetStep();
    const CDualMix mix(step);
    // The ramp of a mute may end a little below 0.
    const float gain = step.gain[0] * step.gain[1] * step.unmute[0] * step.unmute[1];
    // The geometric mean of both channels: gains of 4 and 1 give 2, and one full mute gives 0.
    responses[0] = Korvo::Math::FunctionsLibrary::SquareRoot(gain);
    responses[1] = mix.GetGainToFirst();
    responses[2] = mix.GetGainToSecond();
}

// Pairs with the extern template in the header, which keeps other units from instantiating the
// strip themselves.
template class TChannelStrip<CDualMixerChannel, CDualMix>;

} // namespace PluginsFilters
