#include "Korvo/Audio/Plugin/CAudioPluginModel.h"

#include "Korvo/Audio/Plugin/PluginModelFile.h"
#include "Korvo/Core/TSharedData.h"
#include "Korvo/CoreUtilities/CMemMessageLog.h"
#include "Korvo/SkinEngine/LoadModelFile.h"
#include "Korvo/SkinEngine/Model/CSkinModelState.h"

#include <nativefile.h>

#include <map>

namespace Korvo::Audio::Plugin {

namespace {

using SkinEngine::CSkinModel;
using TSharedModel = Core::TSharedData<CSkinModel*>;

// By the paths of their files. On the thread of the models only.
std::map<Core::CCharString, TSharedModel*>& GetSharedModels() {
    static std::map<Core::CCharString, TSharedModel*> models;
    return models;
}

bool Exists(const Core::CCharString& path) { return path.GetLength() > 0 && _access(path, 0) == 0; }

Core::CCharString GetStateKey(const CSkinModel& model) {
    const Core::CCharString name = model.GetName();
    return name.GetLength() > 0 ? name : Core::CCharString("model");
}

// A new model that `parse` fills from a file; null when there were errors. `messages` gets them, and the
// warnings. A template that uses itself fails the parser with no more than a warning.
template <class TParse>
std::unique_ptr<CSkinModel> LoadSkinModel(System::CMessageLoop& loop, CoreUtilities::CMemMessageLog& messages,
                                          const TParse& parse) {
    System::CTimerSerializer& timers = loop.GetTimerSerializer();
    CoreUtilities::CMemMessageLog log;
    auto model = std::make_unique<CSkinModel>(&timers, &loop, nullptr);
    model->GetObjects().SetMessageLog(&log);
    const bool isParsed = parse(log, *model);
    timers.RestartTimers(); // reading took longer than some of their periods
    for (const auto& entry : log.GetEntries())
        if (entry.type < 2) messages.Log(entry.type, entry.text, entry.level);
    if (!isParsed || log.GetCount(0) > 0) return nullptr;
    model->GetObjects().SetMessageLog(nullptr);
    return model;
}

// An object of the state that holds a model's values.
struct CStateHolder : public virtual Serialization::ISerializable {
    explicit CStateHolder(CSkinModel::CState& value) : state(value) {}
    bool Serialize(Serialization::IWriteDataStream& stream) const override {
        return stream.WriteObject("state", state);
    }
    bool DeSerialize(const Serialization::IReadDataStream& stream) override {
        return stream.ReadObject("state", state);
    }
    CSkinModel::CState& state;
};

} // namespace

CAudioPluginModel::CAudioPluginModel() = default;

CAudioPluginModel::~CAudioPluginModel() {
    UnloadModel();
    UnloadSharedModel();
}

// Waits until the call has run; what it throws comes out here.
template <class TCall>
void CAudioPluginModel::RunOnLoop(const TCall& call) const {
    class CCommand : public virtual Core::ICommand {
    public:
        CCommand(System::CMessageLoop& loop, const TCall& call) : loop_(loop), call_(call) {}
        void Execute() override { call_(loop_); }

    private:
        System::CMessageLoop& loop_;
        const TCall& call_;
    };
    System::CMessageLoop& loop = *messageLoop_.Acquire();
    CCommand command(loop, call);
    loop.Invoke(&command, false);
}

void CAudioPluginModel::SetConnections(const IPluginGUIConnections* connections) {
    GetPluginGUIConnections(connections, connections_);
    if (connections) {
        LoadSharedModel();
        LoadModel();
    } else {
        UnloadModel();
        UnloadSharedModel();
    }
}

void CAudioPluginModel::LoadModel() {
    UnloadModel();
    const IAudioPluginDataPath* paths = connections_.GetDataPath();
    const Core::CCharString path = paths ? paths->GetModelFile() : "";
    if (Exists(path)) RunOnLoop([&](System::CMessageLoop& loop) { OnLoadModel(loop, path); });
}

void CAudioPluginModel::LoadSharedModel() {
    if (sharedModel_) return;
    const IAudioPluginDataPath* paths = connections_.GetDataPath();
    const Core::CCharString path = paths ? paths->GetSharedModelFile() : "";
    if (Exists(path)) RunOnLoop([&](System::CMessageLoop& loop) { OnLoadSharedModel(loop, path); });
}

void CAudioPluginModel::UnloadModel() {
    if (!model_) return;
    RunOnLoop([this](System::CMessageLoop&) {
        modelRelays_.clear();
        model_.reset();
    });
}

void CAudioPluginModel::UnloadSharedModel() {
    if (!sharedModel_) return;
    RunOnLoop([this](System::CMessageLoop&) {
        sharedModelRelays_.clear();
        sharedModel_ = nullptr;
        const auto entry = GetSharedModels().find(sharedModelPath_);
        TSharedModel* shared = entry->second;
        if (shared->GetReferenceCount() == 1) GetSharedModels().erase(entry);
        shared->Release();
    });
}

void CAudioPluginModel::OnLoadModel(System::CMessageLoop& loop, const char* path) {
    SPluginListeners listeners;
    listeners.changes = &firstRelayEvents_;
    listeners.undoSteps = &secondRelayEvents_;
    model_ = LoadSkinModel(loop, messages_, [&](Core::IMessageLog& log, CSkinModel& model) {
        return ParsePluginModelFile(log, model, path, connections_, listeners, sharedModel_);
    });
    if (model_) ConnectRelays(*model_, modelRelays_);
}

void CAudioPluginModel::OnLoadSharedModel(System::CMessageLoop& loop, const char* path) {
    auto& models = GetSharedModels();
    const auto known = models.find(path);
    if (known != models.end()) {
        known->second->AddReference();
        sharedModel_ = known->second->GetValue();
    } else {
        auto model = LoadSkinModel(loop, messages_, [&](Core::IMessageLog& log, CSkinModel& target) {
            return SkinEngine::LoadModelFile(&log, path, target);
        });
        if (!model) return;
        sharedModel_ = model.release();
        models[path] = new TSharedModel(sharedModel_);
    }
    sharedModelPath_ = path;
    ConnectRelays(*sharedModel_, sharedModelRelays_);
}

void CAudioPluginModel::ConnectRelays(SkinEngine::ISkinModel& model, CRelays& relays) {
    relays.emplace_back(model.GetFirstEventProvider(), secondRelayEvents_);
    relays.emplace_back(model.GetSecondEventProvider(), firstRelayEvents_);
}

bool CAudioPluginModel::Serialize(Serialization::IWriteDataStream& stream) const {
    if (model_) {
        RunOnLoop([&](System::CMessageLoop&) { stream.WriteObject(GetStateKey(*model_), *model_); });
        return true;
    }
    const Core::CAutoLock lock(keptLock_);
    if (keptState_) stream.WriteObject(keptName_, CStateHolder(*keptState_));
    return true;
}

bool CAudioPluginModel::DeSerialize(const Serialization::IReadDataStream& stream) {
    if (!model_) {
        const Core::CAutoLock lock(keptLock_);
        keptState_ = std::make_unique<CSkinModel::CState>();
        keptName_ = stream.GetAnyKey().c_str();
        CStateHolder holder(*keptState_);
        if (!stream.ReadObject(keptName_, holder)) keptState_.reset();
        return true;
    }
    RunOnLoop([&](System::CMessageLoop&) {
        if (!stream.ReadObject(GetStateKey(*model_), *model_))
            model_->SetState(CSkinModel::CState()); // the defaults of all values
    });
    return true;
}

} // namespace Korvo::Audio::Plugin
