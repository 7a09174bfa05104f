#pragma once

#include "Korvo/Audio/Plugin/IPluginGUIConnections.h"

namespace Korvo::Audio::Plugin {

class CGUIConnections : public IPluginGUIConnections {
public:
    CGUIConnections() = default;
    explicit CGUIConnections(const SGUIConnections& pointers) { pointers_ = pointers; }
};

// Makes the target a copy of the source's pointers; null clears them.
inline void GetPluginGUIConnections(const IPluginGUIConnections* source, CGUIConnections& target) {
    target = CGUIConnections(source ? source->GetPointers() : SGUIConnections());
}

} // namespace Korvo::Audio::Plugin
