/*
 * Supplies the mono strip with its two parameters, gain and meter reset, and its product info. The
 * processing itself comes from TChannelStrip, instantiated here with CGainMix.
 */
#include "mixer/CMixerChannel.h"

#include "Korvo/DataModel/Objects/Infos/CProductInfo.h"

namespace PluginsFilters {

using namespace Korvo::DataModel::Objects;

namespace {

const DSP::CParamsInfos& GetParams() {
    static const DSP::CParamsInfos infos = [] {
        DSP::CParamsInfos params(CGainMix::ParamsCount);
        params.GetVector()[CGainMix::Gain] = DescribeGain("Gain");
        params.GetVector()[CGainMix::MaxReset] = DescribeMaxReset();
        return params;
    }();
    return infos;
}

} // namespace

CMixerChannel::CMixerChannel() : TChannelStrip(GetParams(), {""}, 1) {}

// IFilter is a virtual base, so the most derived class constructs it.
CMixerChannel::CMixerChannel(const CMixerChannel& other) : IFilter(), TChannelStrip(other) {
    // Replaces what the base copied with a fresh meter for one channel, as in CGainMix::Channels.
    meter_ = DSP::Algorithm::CLevelMeter(1);
}

const IConstProductInfo& CMixerChannel::GetProductInfo() const {
    static const CProductInfo info("Mixer Channel", "1", "Copyright (c) Wendrel", "");
    return info;
}

template class TChannelStrip<CMixerChannel, CGainMix>;

} // namespace PluginsFilters
