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

// The window that was closed still waits in its loop while another instance has one open above it. So the
// first message afterwards takes the settings over, unless the loop returns before.
void CAudioPluginSkinGUI::OnSettingsClosed() {
    editorWindow_.GetThreadInvoker().InvokeAsync(
        new Core::TCommand<CAudioPluginSkinGUI>(this, &CAudioPluginSkinGUI::FinishSettings), true);
}

void CAudioPluginSkinGUI::FinishSettings() {
    if (!settings_ || settings_->IsOpen()) return;
    if (!settings_->IsAccepted())
        settings_.reset();
    else if (settings_->IsGlobal())
        AcceptGlobalSettings();
    else
        AcceptPresetSettings();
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
    CopyMIDICCSettings(session->lists.midiInput, midi.GetMIDIInputCCSettings());
    CopyMIDICCSettings(session->lists.midiOutput, midi.GetMIDIOutputCCSettings());
    CopyAutomationSettings(session->lists.automation, midi.GetAutomationOutputSettings());
    session->SetSkinFile(skinFile_);
    session->usesGlobalSkin.SetValue(usesGlobalSkin_);
    session->usesGlobalMIDIInput.SetValue(GetFlag(connections_.GetMIDIInputUseDefault()));
    session->usesGlobalMIDIOutput.SetValue(GetFlag(connections_.GetMIDIOutputUseDefault()));
    session->usesGlobalAutomation.SetValue(GetFlag(connections_.GetAutomationOutputUseDefault()));
    if (session->Run({editorWindow_.GetTopLevelHandle(), GetSettingsTitle("Current Preset Settings"),
                      presetSettingsTab_, settingsClosed_}))
        FinishSettings();
}

void CAudioPluginSkinGUI::AcceptPresetSettings() {
    const CSettingsSession& edited = *settings_;
    IMIDIController& midi = *connections_.GetMIDIController();
    const IAudioPluginDefaultSettings* global = connections_.GetDefaultSettings();
    UpdateSnapshot();
    Accept(
        connections_.GetMIDIInputUseDefault(), edited.usesGlobalMIDIInput.GetValue(),
        [&] { CopyMIDICCSettings(midi.GetMIDIInputCCSettings(), edited.lists.midiInput); },
        [&] {
            if (global) global->GetInputCCSettings(midi.GetMIDIInputCCSettings());
        });
    Accept(
        connections_.GetMIDIOutputUseDefault(), edited.usesGlobalMIDIOutput.GetValue(),
        [&] { CopyMIDICCSettings(midi.GetMIDIOutputCCSettings(), edited.lists.midiOutput); },
        [&] {
            if (global) global->GetOutputCCSettings(midi.GetMIDIOutputCCSettings());
        });
    Accept(
        connections_.GetAutomationOutputUseDefault(), edited.usesGlobalAutomation.GetValue(),
        [&] { CopyAutomationSettings(midi.GetAutomationOutputSettings(), edited.lists.automation); },
        [&] {
            if (global) global->GetAutomationSettings(midi.GetAutomationOutputSettings());
        });

    usesGlobalSkin_ = edited.usesGlobalSkin.GetValue();
    Core::CCharString file = edited.GetSkinFile();
    if (usesGlobalSkin_) GetGlobalSkinFile(file);
    settings_.reset();
    if (!ChangeSkin(file)) return;
    TakeSnapshot();
    stateChanged_.Notify();
}

void CAudioPluginSkinGUI::OpenGlobalSettings() {
    IAudioPluginDefaultSettings* global = connections_.GetDefaultSettings();
    CSettingsSession* session = global ? StartSettingsSession() : nullptr;
    if (!session) return;
    global->Update();
    session->ReadGlobal(*global);
    if (session->Run({editorWindow_.GetTopLevelHandle(), GetSettingsTitle("Global Settings"),
                      globalSettingsTab_, settingsClosed_}))
        FinishSettings();
}

void CAudioPluginSkinGUI::AcceptGlobalSettings() {
    settings_->WriteGlobal(*connections_.GetDefaultSettings());
    settings_.reset();
    if (!SaveGlobalSettings()) return;
    Core::CCharString file;
    GetGlobalSkinFile(file);
    if (usesGlobalSkin_ && file != skinFile_ && ChangeSkin(file)) TakeSnapshot();
}

// False when the editor has gone meanwhile.
bool CAudioPluginSkinGUI::SaveGlobalSettings() const {
    return connections_.GetDefaultSettings()->Save() ||
           ShowMessage("Could not save global settings file.", "Save Global Settings Error");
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
