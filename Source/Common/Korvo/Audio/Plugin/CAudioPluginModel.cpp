#include "Korvo/Audio/Plugin/CAudioPluginModel.h"

namespace Korvo::Audio::Plugin {

void CAudioPluginModel::SetConnections(const IPluginGUIConnections* connections) {
    GetPluginGUIConnections(connections, connections_);
}

} // namespace Korvo::Audio::Plugin
