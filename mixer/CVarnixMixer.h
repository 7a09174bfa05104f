// The mono mixer: the bands, an output gain with its meter, and the spectrum of what comes out.
#pragma once

#include "Korvo/Audio/DSP/Filters/CGain.h"
#include "Korvo/Audio/DSP/Filters/CPeakMeter.h"
#include "Korvo/Audio/DSP/Filters/CSpectrumAnalyzer.h"
#include "mixer/CMixerChain.h"
#include "mixer/CMixerChannel.h"
#include "mixer/TVarnixMixerCore.h"

namespace PluginsFilters {

class CVarnixMixer : public CMixerChain {
public:
    CVarnixMixer();
    // The copy has the parameters' defaults until it gets values of its own.
    CVarnixMixer(const CVarnixMixer& other);

    Korvo::Audio::DSP::IFilter* Clone() const override;

private:
    void Init();

    TVarnixMixerCore<CMixerChannel> core_;
    Korvo::Audio::DSP::Filters::CSpectrumAnalyzer analyzer_;
    Korvo::Audio::DSP::Filters::CGain gain_;
    Korvo::Audio::DSP::Filters::CPeakMeter meter_;
};

} // namespace PluginsFilters
