#include "Korvo/Audio/Plugin/Editor/CSettingsSession.h"

#include "Korvo/Audio/Plugin/CAudioPluginDllFilePaths.h"
#include "Korvo/Audio/Plugin/IAudioPluginDefaultSettings.h"

#include <nativefile.h>

namespace Korvo::Audio::Plugin {

CSettingsSession::CSettingsSession(const IPluginGUIConnections& connections, System::ITimerProvider& timers)
    : lists(connections.GetInputParams()->GetCount(), connections.GetOutputParams()->GetCount()),
      inputParams_(*connections.GetInputParams()),
      outputParams_(*connections.GetOutputParams()),
      lastMessage_(connections.GetMIDIController()->GetLastMessage(), timers) {}

void CSettingsSession::ReadGlobal(const IAudioPluginDefaultSettings& global) {
    global_.emplace(global, inputParams_.GetCount(), outputParams_.GetCount());
    lists = global_->lists;
    refreshRate.SetValue(global_->refreshRate);
    SetSkinFile(global_->skinFile);
}

void CSettingsSession::WriteGlobal(IAudioPluginDefaultSettings& global) const {
    SUserSettings edited = *global_;
    edited.lists = lists;
    edited.refreshRate = refreshRate.GetValue();
    edited.skinFile = GetSkinFile();
    SUserSettings now(global, inputParams_.GetCount(), outputParams_.GetCount());
    now.TakeChanges(*global_, edited);
    now.WriteTo(global);
}

void CSettingsSession::SetSkinFile(const char* path) {
    const std::string shown = NativeFile::GetShownPath(path);
    const bool isOfThisMachine = NativeFile::GetWindowsPath(shown) == path;
    skinFile.SetValue(isOfThisMachine ? shown.c_str() : path);
}

Core::CCharString CSettingsSession::GetSkinFile() const {
    Core::CCharString path = NativeFile::GetWindowsPath(skinFile.GetValue()).c_str();
    if (path.GetLength() > 0) path.MakeAbsolutePath(GetPluginDataFolder());
    return path;
}

bool CSettingsSession::Run(const SWindow& window) {
    const auto ofPreset = [this](Core::TIValue<bool>& flag) { return IsGlobal() ? nullptr : &flag; };
    dialog_.emplace(lastMessage_, skinFile, inputParams_, lists.midiInput, lists.midiOutput, lists.automation,
                    IsGlobal() ? &refreshRate : nullptr, ofPreset(usesGlobalSkin),
                    ofPreset(usesGlobalMIDIInput), ofPreset(usesGlobalMIDIOutput),
                    ofPreset(usesGlobalAutomation), outputParams_);
    tab_ = &window.tab;
    dialog_->Show(false);
    dialog_->Create(window.owner);
    dialog_->SetTitle(window.title.c_str());
    GUI::CWindowBase::CenterWindow(*dialog_);
    dialog_->DeSerialize(window.tab);
    dialog_->GetDestroyEvents().AddListener(storeTab_);
    dialog_->GetDestroyEvents().AddListener(window.closed);
    dialog_->Show(true);
    const Core::CLifeMark::CWatch watch(life_);
    dialog_->RunModal();
    return watch.IsAlive();
}

void CSettingsSession::StoreTab() {
    tab_->Clear();
    dialog_->Serialize(*tab_);
}

} // namespace Korvo::Audio::Plugin
