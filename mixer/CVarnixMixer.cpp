/*
 * Chains the multiband core, the output gain, its meter and the analyzer, and chooses which of
 * their parameters, outputs and curves are exposed.
 */
#include "mixer/CVarnixMixer.h"

#include "Korvo/Core/CreateOrNull.h"

namespace PluginsFilters {

using namespace Korvo::Audio::DSP;

CVarnixMixer::CVarnixMixer()
    : core_({{{0}, {0}}, {}}), analyzer_({1, 20.0f, 22000.0f, -120.0f}), meter_({1, -60.0f, 0.0f, 10.0f}) {
    Init();
}

// The chain of other isn't taken over: Init builds one from the members of this object and joins
// their meters to its own group.
CVarnixMixer::CVarnixMixer(const CVarnixMixer& other)
    : IFilter(), CMixerChain(), core_(other.core_), analyzer_(other.analyzer_), meter_(other.meter_) {
    Init();
}

void CVarnixMixer::Init() {
    core_.JoinMeters(meters_);
    meter_.JoinMeters(meters_);
    SetComment("Spectrum Shaper");
    AddMultiband(core_);
    AddFilter(gain_);
    ExposeInputParam(CGainMix::Gain);
    // Behind the gain, so that the meter shows the level after it.
    AddFilter(meter_);
    ExposeInputParam(Filters::CPeakMeter::MaxPeakReset);
    for (int output : {0, 1, 2}) // the clip indicator has no place in the window
        ExposeOutputParam(output);
    AddFilter(analyzer_);
    AddBypassSwitch("Analysis", true);
    ExposeOutputCurve(0);
}

IFilter* CVarnixMixer::Clone() const { return Korvo::Core::CreateOrNull<CVarnixMixer>(*this); }

} // namespace PluginsFilters
