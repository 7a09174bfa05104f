#include "Korvo/Audio/Plugin/Editor/CSettingsSession.h"

#include "Korvo/Audio/Plugin/IAudioPluginDefaultSettings.h"

namespace Korvo::Audio::Plugin {

namespace {

void CopyChanges(const IMIDICCSetting& before, const IMIDICCSetting& edited, IMIDICCSetting& target) {
    if (edited.GetChannel() != before.GetChannel()) target.SetChannel(edited.GetChannel());
    if (edited.GetCCNumber() != before.GetCCNumber()) target.SetCCNumber(edited.GetCCNumber());
    if (edited.GetCurve() != before.GetCurve()) target.SetCurve(edited.GetCurve());
    if (edited.GetMin() != before.GetMin()) target.SetMin(edited.GetMin());
    if (edited.GetMax() != before.GetMax()) target.SetMax(edited.GetMax());
    if (edited.IsEnabled() != before.IsEnabled()) target.Enable(edited.IsEnabled());
}

void CopyChanges(const IAutomationSetting& before, const IAutomationSetting& edited,
                 IAutomationSetting& target) {
    if (edited.IsEnabled() != before.IsEnabled()) target.Enable(edited.IsEnabled());
}

} // namespace

CSettingsSession::SLists::SLists(const IPluginGUIConnections& connections)
    : midiInput(connections.GetInputParams()->GetCount()),
      midiOutput(connections.GetOutputParams()->GetCount()),
      automation(connections.GetOutputParams()->GetCount()) {}

void CSettingsSession::SLists::ReadFrom(const IAudioPluginDefaultSettings& global) {
    global.GetInputCCSettings(midiInput);
    global.GetOutputCCSettings(midiOutput);
    global.GetAutomationSettings(automation);
}

void CSettingsSession::SLists::TakeChanges(const SLists& before, const SLists& edited) {
    const auto take = [](const auto& from, const auto& to, auto& target) {
        for (int i = 0; i < target.GetCount(); ++i)
            CopyChanges(*from.GetAt(i), *to.GetAt(i), *target.GetAt(i));
    };
    take(before.midiInput, edited.midiInput, midiInput);
    take(before.midiOutput, edited.midiOutput, midiOutput);
    take(before.automation, edited.automation, automation);
}

CSettingsSession::CSettingsSession(const IPluginGUIConnections& connections, System::ITimerProvider& timers)
    : lists(connections),
      inputParams_(*connections.GetInputParams()),
      outputParams_(*connections.GetOutputParams()),
      lastMessage_(connections.GetMIDIController()->GetLastMessage(), timers) {}

void CSettingsSession::ReadGlobal(const IAudioPluginDefaultSettings& global) {
    lists.ReadFrom(global);
    refreshRate.SetValue(global.GetRefreshRate());
    skinFile.SetValue(global.GetSkinFile());
    global_ = SGlobal{lists, skinFile.GetValue(), refreshRate.GetValue()};
}

void CSettingsSession::WriteGlobal(IAudioPluginDefaultSettings& global) const {
    SLists now = lists;
    now.ReadFrom(global);
    now.TakeChanges(global_->lists, lists);
    global.SetInputCCSettings(now.midiInput);
    global.SetOutputCCSettings(now.midiOutput);
    global.SetAutomationSettings(now.automation);
    if (global_->skinFile != skinFile.GetValue()) global.SetSkinFile(skinFile.GetValue());
    if (global_->refreshRate != refreshRate.GetValue()) global.SetRefreshRate(refreshRate.GetValue());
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
