#include "Korvo/Audio/Plugin/Editor/CSettingsSession.h"

namespace Korvo::Audio::Plugin {

CSettingsSession::CSettingsSession(const IPluginGUIConnections& connections, System::ITimerProvider& timers)
    : midiInput(connections.GetInputParams()->GetCount()),
      midiOutput(connections.GetOutputParams()->GetCount()),
      automation(connections.GetOutputParams()->GetCount()),
      inputParams_(*connections.GetInputParams()),
      outputParams_(*connections.GetOutputParams()),
      lastMessage_(connections.GetMIDIController()->GetLastMessage(), timers) {}

bool CSettingsSession::EditGlobal(HWND owner, const char* title, Serialization::CMemDataObject& tab) {
    dialog_.emplace(lastMessage_, skinFile, inputParams_, midiInput, midiOutput, automation, &refreshRate,
                    nullptr, nullptr, nullptr, nullptr, outputParams_);
    return Run(owner, title, tab);
}

bool CSettingsSession::EditPreset(HWND owner, const char* title, Serialization::CMemDataObject& tab) {
    dialog_.emplace(lastMessage_, skinFile, inputParams_, midiInput, midiOutput, automation, nullptr,
                    &usesGlobalSkin, &usesGlobalMIDIInput, &usesGlobalMIDIOutput, &usesGlobalAutomation,
                    outputParams_);
    return Run(owner, title, tab);
}

bool CSettingsSession::Run(HWND owner, const char* title, Serialization::CMemDataObject& tab) {
    dialog_->Show(false);
    dialog_->Create(owner);
    dialog_->SetTitle(title);
    GUI::CWindowBase::CenterWindow(*dialog_);
    dialog_->DeSerialize(tab);
    dialog_->Show(true);
    const Core::CLifeMark::CWatch watch(life_);
    const bool isAccepted = dialog_->RunModal();
    if (!watch.IsAlive()) return false;
    tab.Clear();
    dialog_->Serialize(tab);
    return isAccepted;
}

} // namespace Korvo::Audio::Plugin
