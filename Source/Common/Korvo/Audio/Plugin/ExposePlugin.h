// Offers the plug-in to skins and model files: constants such as "PLUGIN_NAME", which their attributes may
// use between two '$', and objects such as "dsp.input3", "dsp.output_curve0" or "midi.input3.cc", which their
// links and widgets refer to.
//
// Used on the thread of the model. What happens on other threads reaches it on the ticks of the model's
// timers.
#pragma once

#include "Korvo/Audio/Plugin/IPluginGUIConnections.h"
#include "Korvo/Containers/INamedAttributes.h"
#include "Korvo/Core/IRefreshTime.h"
#include "Korvo/Runtime/CDynamicObject.h"
#include "Korvo/SkinEngine/Model/ISkinModel.h"

namespace Korvo::Audio::Plugin {

void ExposePluginConstants(Containers::INamedAttributes& variables, const IPluginGUIConnections& connections);

// Whoever wants to hear of changes; each may be null.
struct SPluginListeners {
    const Core::INotify* changes = nullptr;   // of any input parameter or MIDI setting
    const Core::INotify* undoSteps = nullptr; // the same without triggers, which change nothing that lasts
    const Core::INotify* midiInput = nullptr; // of MIDI input settings
    const Core::INotify* midiOutput = nullptr;
};

// Between the two passes over a file: makes what the file refers to, or everything without a filter. The
// objects belong to the model, which has to go before the connections do.
void ExposePluginObjects(const IPluginGUIConnections& connections, SkinEngine::ISkinModel& model,
                         SkinEngine::ISkinModelExposure* exposure, const SPluginListeners& listeners);

// Lets files set the refresh time of whatever stands behind a dynamic object.
void AddOwnedRefreshTimeObject(Runtime::CDynamicObject& object, Core::IRefreshTime& refreshTime);

} // namespace Korvo::Audio::Plugin
