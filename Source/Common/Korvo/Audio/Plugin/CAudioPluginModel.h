// The plug-in's own models, whose values are saved with the plug-in's state.
#pragma once

#include "Korvo/Audio/Plugin/CGUIConnections.h"
#include "Korvo/System/CMTEventProvider.h"

namespace Korvo::Audio::Plugin {

class CAudioPluginModel : public virtual IAudioPluginModel, public virtual Serialization::ISerializable {
public:
    // With connections loads both models, without lets go of both.
    void SetConnections(const IPluginGUIConnections* connections);

    const SkinEngine::ISkinModel* GetModel() const override { return nullptr; }
    SkinEngine::ISkinModel* GetModel() override { return nullptr; }
    const SkinEngine::ISkinModel* GetSharedModel() const override { return nullptr; }
    SkinEngine::ISkinModel* GetSharedModel() override { return nullptr; }
    Core::IEventProvider& GetFirstRelayEvents() override { return firstRelayEvents_; }
    Core::IEventProvider& GetSecondRelayEvents() override { return secondRelayEvents_; }

    bool Serialize(Serialization::IWriteDataStream& stream) const override { return true; }
    bool DeSerialize(const Serialization::IReadDataStream& stream) override { return true; }

private:
    CGUIConnections connections_;
    System::CMTEventProvider firstRelayEvents_, secondRelayEvents_;
};

} // namespace Korvo::Audio::Plugin
