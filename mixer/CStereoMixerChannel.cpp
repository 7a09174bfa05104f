/*
 * Gives the stereo strip its parameter descriptions and works out, from the step that the template
 * keeps, the three gains that stand for it in the curves.
 */
#include "mixer/CStereoMixerChannel.h"

#include "Korvo/DataModel/Objects/Infos/CProductInfo.h"

namespace PluginsFilters {

using namespace Korvo::DataModel::Objects;

namespace {

const DSP::CParamsInfos& GetParams() {
    // Built on the first call. The slots go by the enum, because Convert reads the values from the
    // same places.
    static const DSP::CParamsInfos infos = [] {
        DSP::CParamsInfos params(CStereoMix::ParamsCount);
        params.GetVector()[CStereoMix::Gain] = DescribeGain("Gain");
        params.GetVector()[CStereoMix::Spread] = DescribePercentage("Spread", 0.0f);
        params.GetVector()[CStereoMix::Pan] = DescribePercentage("Pan", 0.0f);
        params.GetVector()[CStereoMix::MaxReset] = DescribeMaxReset();
        return params;
    }();
    return infos;
}

} // namespace

CStereoMixerChannel::CStereoMixerChannel() : TChannelStrip(GetParams(), {"(L)", "(R)"}, 3) {}

const IConstProductInfo& CStereoMixerChannel::GetProductInfo() const {
    static const CProductInfo info("Mixer Channel", "1", "Copyright (c) Wendrel", "");
    return info;
}

void CStereoMixerChannel::GetResponses(float* responses) const {
    const CStereoMix::CStep& step = GetStep();
    const float pan = step.pan;
    responses[0] = step.gain;
    // The divisor holds the louder side at the full gain: a pan of 0.5 gives 0.5 / 1.5 = 0.33 on
    // the left and 1.5 / 1.5 = 1 on the right.
    responses[1] = (1.0f - pan) / (1.0f + std::fabs(pan)) * step.gain;
    responses[2] = (1.0f + pan) / (1.0f + std::fabs(pan)) * step.gain;
}

// The instantiation that the header's extern template relies on; without it, users of the strip
// would not link.
template class TChannelStrip<CStereoMixerChannel, CStereoMix>;

} // namespace PluginsFilters
