// The two settings windows: what they edit are copies, which come back when they are accepted.
#include "Korvo/Audio/Plugin/Editor/CAudioPluginSkinGUI.h"
#include "Korvo/Audio/Plugin/Editor/CSettingsSession.h"

namespace Korvo::Audio::Plugin {

// Null when there is nothing to edit, or when a settings window is open.
CSettingsSession* CAudioPluginSkinGUI::StartSettingsSession() {
    if (settings_ || !connections_.GetMIDIController() || !connections_.GetInputParams() ||
        !connections_.GetOutputParams())
        return nullptr;
    settings_ = std::make_unique<CSettingsSession>(connections_, editorWindow_.GetTimerProvider());
    return settings_.get();
}

std::string CAudioPluginSkinGUI::GetSettingsTitle(const char* title) const {
    const auto* product = connections_.GetProductInfo();
    return product ? std::string(product->GetName()) + " " + title : title;
}

namespace {

bool GetFlag(const Core::TIValue<bool>* flag) { return flag && flag->GetValue(); }

// The flag changes first: whoever changes the user's settings meanwhile then neither overwrites the preset's
// own nor is missed.
template <class TCopyOwn, class TCopyGlobal>
void Accept(Core::TIValue<bool>* flag, bool usesGlobal, const TCopyOwn& copyOwn,
            const TCopyGlobal& copyGlobal) {
    if (flag) flag->SetValue(usesGlobal);
    usesGlobal ? copyGlobal() : copyOwn();
}

} // namespace

void CAudioPluginSkinGUI::OpenPresetSettings() {
    CSettingsSession* session = StartSettingsSession();
    if (!session) return;
    IMIDIController& midi = *connections_.GetMIDIController();
    CopyMIDICCSettings(session->midiInput, midi.GetMIDIInputCCSettings());
    CopyMIDICCSettings(session->midiOutput, midi.GetMIDIOutputCCSettings());
    CopyAutomationSettings(midi.GetAutomationOutputSettings(), session->automation);
    session->skinFile.SetValue(skinFile_);
    session->usesGlobalSkin.SetValue(usesGlobalSkin_);
    session->usesGlobalMIDIInput.SetValue(GetFlag(connections_.GetMIDIInputUseDefault()));
    session->usesGlobalMIDIOutput.SetValue(GetFlag(connections_.GetMIDIOutputUseDefault()));
    session->usesGlobalAutomation.SetValue(GetFlag(connections_.GetAutomationOutputUseDefault()));

    const Core::CLifeMark::CWatch watch(*life_);
    const bool isAccepted =
        session->EditPreset(editorWindow_.GetTopLevelHandle(),
                            GetSettingsTitle("Current Preset Settings").c_str(), presetSettingsTab_);
    if (!watch.IsAlive()) return;
    const Core::CCharString file = isAccepted ? AcceptPresetSettings(*session) : skinFile_;
    settings_.reset();
    if (!isAccepted || !ChangeSkin(file)) return;
    TakeSnapshot();
    stateChanged_.Notify();
}

// Answers which skin there is to be.
Core::CCharString CAudioPluginSkinGUI::AcceptPresetSettings(const CSettingsSession& edited) {
    IMIDIController& midi = *connections_.GetMIDIController();
    const IAudioPluginDefaultSettings* global = connections_.GetDefaultSettings();
    UpdateSnapshot();
    Accept(
        connections_.GetMIDIInputUseDefault(), edited.usesGlobalMIDIInput.GetValue(),
        [&] { CopyMIDICCSettings(midi.GetMIDIInputCCSettings(), edited.midiInput); },
        [&] {
            if (global) global->GetInputCCSettings(midi.GetMIDIInputCCSettings());
        });
    Accept(
        connections_.GetMIDIOutputUseDefault(), edited.usesGlobalMIDIOutput.GetValue(),
        [&] { CopyMIDICCSettings(midi.GetMIDIOutputCCSettings(), edited.midiOutput); },
        [&] {
            if (global) global->GetOutputCCSettings(midi.GetMIDIOutputCCSettings());
        });
    Accept(
        connections_.GetAutomationOutputUseDefault(), edited.usesGlobalAutomation.GetValue(),
        [&] { CopyAutomationSettings(edited.automation, midi.GetAutomationOutputSettings()); },
        [&] {
            if (global) global->GetAutomationSettings(midi.GetAutomationOutputSettings());
        });

    usesGlobalSkin_ = edited.usesGlobalSkin.GetValue();
    Core::CCharString file = edited.skinFile.GetValue();
    if (usesGlobalSkin_) GetGlobalSkinFile(file);
    return file;
}

void CAudioPluginSkinGUI::OpenGlobalSettings() {
    IAudioPluginDefaultSettings* global = connections_.GetDefaultSettings();
    CSettingsSession* session = global ? StartSettingsSession() : nullptr;
    if (!session) return;
    global->GetInputCCSettings(session->midiInput);
    global->GetOutputCCSettings(session->midiOutput);
    global->GetAutomationSettings(session->automation);
    session->refreshRate.SetValue(global->GetRefreshRate());
    session->skinFile.SetValue(global->GetSkinFile());

    const Core::CLifeMark::CWatch watch(*life_);
    const bool isAccepted = session->EditGlobal(
        editorWindow_.GetTopLevelHandle(), GetSettingsTitle("Global Settings").c_str(), globalSettingsTab_);
    if (!watch.IsAlive()) return;
    const Core::CCharString file = session->skinFile.GetValue();
    if (isAccepted) {
        global->SetInputCCSettings(session->midiInput);
        global->SetOutputCCSettings(session->midiOutput);
        global->SetAutomationSettings(session->automation);
        global->SetSkinFile(file);
        global->SetRefreshRate(session->refreshRate.GetValue());
        global->Save();
    }
    settings_.reset();
    if (isAccepted && usesGlobalSkin_ && file != skinFile_ && ChangeSkin(file)) TakeSnapshot();
}

// Shows another skin, or one that can be loaded. False when the editor has gone meanwhile: the plug-in may
// end while a message about the skin is shown, so the settings session that looked at it is over by now.
bool CAudioPluginSkinGUI::ChangeSkin(const char* file) {
    if (!editorWindow_.IsCreated() || (skinFile_ == file && skinWindow_.IsCreated())) return true;
    const Core::CLifeMark::CWatch watch(*life_);
    skinFile_ = file;
    LoadSkinWithFallback();
    return watch.IsAlive();
}

} // namespace Korvo::Audio::Plugin
