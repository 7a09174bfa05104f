// What the plug-in's own model files hold: objects that skins import and whose values are saved with the
// plug-in's state.
#pragma once

#include "Korvo/Core/IEventProvider.h"
#include "Korvo/CoreUtilities/CMemMessageLog.h"

namespace Korvo::SkinEngine {
class ISkinModel;
}

namespace Korvo::Audio::Plugin {

class IAudioPluginModel {
public:
    // Each is null while there is no such file, or while it has errors.
    virtual const SkinEngine::ISkinModel* GetModel() const = 0; // this instance's own
    virtual SkinEngine::ISkinModel* GetModel() = 0;
    virtual const SkinEngine::ISkinModel* GetSharedModel() const = 0; // of all instances
    virtual SkinEngine::ISkinModel* GetSharedModel() = 0;

    // What was wrong with the files when they were read, for the first editor that asks.
    virtual CoreUtilities::CMemMessageLog TakeMessages() = 0;

    // Both fire on the thread of the models: when anything changed that the state holds, and when the change
    // is worth a step of the undo history.
    virtual Core::IEventProvider& GetFirstRelayEvents() = 0;
    virtual Core::IEventProvider& GetSecondRelayEvents() = 0;
    virtual ~IAudioPluginModel() = default;
};

} // namespace Korvo::Audio::Plugin
