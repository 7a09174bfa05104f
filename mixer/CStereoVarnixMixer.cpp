/*
 * Chains the multiband core, the output strip and the analyzer, and chooses which of their
 * parameters, outputs and curves are exposed.
 */
#include "mixer/CStereoVarnixMixer.h"

#include "Korvo/Core/CreateOrNull.h"

namespace PluginsFilters {

using namespace Korvo::Audio::DSP;
using namespace Korvo::DataModel::Objects;

CStereoVarnixMixer::CStereoVarnixMixer()
    : core_({{{0}, {1, 2}}, {}}), analyzer_({2, 20.0f, 22000.0f, -120.0f}) {
    Init();
}

// The base starts anew and Init fills it, so that the chain is made of this object's own filters
// and not of those in other.
CStereoVarnixMixer::CStereoVarnixMixer(const CStereoVarnixMixer& other)
    : IFilter(), CMixerChain(), core_(other.core_), analyzer_(other.analyzer_) {
    Init();
}

void CStereoVarnixMixer::Init() {
    core_.JoinMeters(meters_);
    output_.JoinMeters(meters_);
    SetComment("Spectrum Shaper");
    AddMultiband(core_);
    AddFilter(output_);
    // Convert turns this range into -1 to 0. At -1 and unity gain each side becomes half the sum
    // of both, which is mono; at 0 the pair is unchanged.
    const CParamInfo spread("Spread", EParamType::Float, -100.0f, 0.0f, 0.0f, "%", "");
    ExposeInputParam(CStereoMix::Gain);
    ExposeInputParam(CStereoMix::Spread, &spread);
    ExposeInputParam(CStereoMix::MaxReset);
    ExposeAllOutputParams();
    AddFilter(analyzer_);
    AddBypassSwitch("Analysis", true);
    ExposeOutputCurve(0); // the instant spectra of both channels
    ExposeOutputCurve(2);
}

IFilter* CStereoVarnixMixer::Clone() const { return Korvo::Core::CreateOrNull<CStereoVarnixMixer>(*this); }

} // namespace PluginsFilters
