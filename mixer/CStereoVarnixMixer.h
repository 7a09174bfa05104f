// The mixer of a stereo pair. Its output strip can narrow the pair but neither widen nor pan it.
#pragma once

#include "Korvo/Audio/DSP/Filters/CSpectrumAnalyzer.h"
#include "mixer/CMixerChain.h"
#include "mixer/CStereoMixerChannel.h"
#include "mixer/TVarnixMixerCore.h"

namespace PluginsFilters {

class CStereoVarnixMixer : public CMixerChain {
public:
    CStereoVarnixMixer();
    // The copy has the parameters' defaults until it gets values of its own.
    CStereoVarnixMixer(const CStereoVarnixMixer& other);

    Korvo::Audio::DSP::IFilter* Clone() const override;

private:
    void Init();

    TVarnixMixerCore<CStereoMixerChannel> core_;
    CStereoMixerChannel output_;
    Korvo::Audio::DSP::Filters::CSpectrumAnalyzer analyzer_;
};

} // namespace PluginsFilters
