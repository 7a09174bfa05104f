// The mixer of two independent channels, with strips for bands and output that can pan each of them. Under
// "M/S" the whole chain works on middle and side instead.
#pragma once

#include "Korvo/Audio/DSP/Filters/CMSDecoder.h"
#include "Korvo/Audio/DSP/Filters/CMSEncoder.h"
#include "Korvo/Audio/DSP/Filters/CSpectrumAnalyzer.h"
#include "mixer/CDualMixerChannel.h"
#include "mixer/CMixerChain.h"
#include "mixer/TVarnixMixerCore.h"

namespace PluginsFilters {

class CDualVarnixMixer : public CMixerChain {
public:
    CDualVarnixMixer();
    // The copy has the parameters' defaults until it gets values of its own.
    CDualVarnixMixer(const CDualVarnixMixer& other);

    Korvo::Audio::DSP::IFilter* Clone() const override;

private:
    void Init();

    TVarnixMixerCore<CDualMixerChannel> core_;
    CDualMixerChannel output_;
    Korvo::Audio::DSP::Filters::CSpectrumAnalyzer analyzer_;
    Korvo::Audio::DSP::Filters::CMSEncoder encoder_;
    Korvo::Audio::DSP::Filters::CMSDecoder decoder_;
};

} // namespace PluginsFilters
