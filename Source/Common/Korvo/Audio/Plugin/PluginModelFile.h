// Reads a model file of the plug-in: one that refers to the plug-in's constants and objects.
#pragma once

#include "Korvo/Audio/Plugin/ExposePlugin.h"
#include "Korvo/Core/IMessageLog.h"

namespace Korvo::Audio::Plugin {

// The exposed objects of the import source, which may be null, are there for the file, too. After a failure
// the model holds whatever had been made by then.
bool ParsePluginModelFile(Core::IMessageLog& log, SkinEngine::ISkinModel& model, const char* file,
                          const IPluginGUIConnections& connections, const SPluginListeners& listeners,
                          SkinEngine::ISkinModel* importSource);

} // namespace Korvo::Audio::Plugin
