// The models that the plug-in itself has besides its skins: "model.model", which each instance reads for
// itself, and "shared.model", which all instances of the library share. They live on one thread for all
// instances, which every call here waits for. So nothing in a model may wait for the caller's thread.
//
// The calls belong to the user-interface thread, except that the state may be saved and restored on any
// thread.
#pragma once

#include "Korvo/Audio/Plugin/CGUIConnections.h"
#include "Korvo/CoreUtilities/CCallbackHelper.h"
#include "Korvo/SkinEngine/Model/CSkinModel.h"
#include "Korvo/System/CMessageLoopThread.h"
#include "Korvo/System/CMTEventProvider.h"
#include "Korvo/System/TSingletonInstance.h"

#include <list>
#include <memory>
#include <utility>

namespace Korvo::Audio::Plugin {

class CAudioPluginModel : public virtual IAudioPluginModel, public virtual Serialization::ISerializable {
public:
    CAudioPluginModel();
    ~CAudioPluginModel() override;

    // With connections loads both models, without lets go of both.
    void SetConnections(const IPluginGUIConnections* connections);
    void LoadModel(); // again when it is loaded
    void LoadSharedModel();
    void UnloadModel();
    void UnloadSharedModel();

    const SkinEngine::ISkinModel* GetModel() const override { return model_.get(); }
    SkinEngine::ISkinModel* GetModel() override { return model_.get(); }
    const SkinEngine::ISkinModel* GetSharedModel() const override { return sharedModel_; }
    SkinEngine::ISkinModel* GetSharedModel() override { return sharedModel_; }
    CoreUtilities::CMemMessageLog TakeMessages() override { return std::exchange(messages_, {}); }
    Core::IEventProvider& GetFirstRelayEvents() override { return firstRelayEvents_; }
    Core::IEventProvider& GetSecondRelayEvents() override { return secondRelayEvents_; }

    // The values of this instance's model, under its name. While its file is missing or can't be read, those
    // of the last state are kept and saved again.
    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

private:
    using TMessageLoop = System::TSingletonInstance<System::CMessageLoopThread, System::CCriticalSection>;

    template <class TCall>
    void RunOnLoop(const TCall& call) const;

    // On the thread of the models.
    void OnLoadModel(System::CMessageLoop& loop, const char* path);
    void OnLoadSharedModel(System::CMessageLoop& loop, const char* path);
    using CRelays = std::list<CoreUtilities::CCallbackHelper>;
    void ConnectRelays(SkinEngine::ISkinModel& model, CRelays& relays);

    mutable TMessageLoop messageLoop_;
    CGUIConnections connections_;
    System::CMTEventProvider firstRelayEvents_, secondRelayEvents_;
    std::unique_ptr<SkinEngine::CSkinModel> model_;
    SkinEngine::CSkinModel* sharedModel_ = nullptr;
    Core::CCharString sharedModelPath_; // under which the others find it
    CRelays modelRelays_, sharedModelRelays_;

    CoreUtilities::CMemMessageLog messages_;
    // While there is no model, and the name that its values had. The lock guards both.
    mutable System::CCriticalSection keptLock_;
    std::unique_ptr<SkinEngine::CSkinModel::CState> keptState_;
    Core::CCharString keptName_;
};

} // namespace Korvo::Audio::Plugin
