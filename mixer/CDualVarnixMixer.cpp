/*
 * Builds the dual mixer as a chain in a fixed order: encoder, multiband core, output strip,
 * analyzer, decoder. Both constructors end in Init, so a clone has the same parts at the same
 * indexes, which CMixerChain relies on when it pairs them.
 */
#include "mixer/CDualVarnixMixer.h"

#include "Korvo/Core/CreateOrNull.h"

namespace PluginsFilters {

using namespace Korvo::Audio::DSP;

CDualVarnixMixer::CDualVarnixMixer() : core_({{{0}, {1, 2}}, {}}), analyzer_({2, 20.0f, 22000.0f, -120.0f}) {
    Init();
}

CDualVarnixMixer::CDualVarnixMixer(const CDualVarnixMixer& other)
    : IFilter(), CMixerChain(), core_(other.core_), analyzer_(other.analyzer_) {
    // The chain must hold this object's own parts, not those of the other.
    Init();
}

void CDualVarnixMixer::Init() {
    core_.JoinMeters(meters_);
    output_.JoinMeters(meters_);
    SetComment("Dual Channels Spectrum Shaper");
    AddFilter(encoder_);
    const int middleAndSide = AddBypassSwitch("M/S", false);
    AddMultiband(core_);
    AddFilter(output_);
    ExposeAllInputParams();
    ExposeAllOutputParams();
    AddFilter(analyzer_);
    AddBypassSwitch("Analysis", true);
    ExposeOutputCurve(0); // the instant spectra of both channels
    ExposeOutputCurve(2);
    AddFilter(decoder_);
    // The decoder shares the encoder's switch, since one without the other would leave the outputs
    // in the wrong form.
    BindToSwitch(middleAndSide);
}

// SetSampleRate makes its second mix from this; without one, new values jump.
IFilter* CDualVarnixMixer::Clone() const { return Korvo::Core::CreateOrNull<CDualVarnixMixer>(*this); }

} // namespace PluginsFilters
