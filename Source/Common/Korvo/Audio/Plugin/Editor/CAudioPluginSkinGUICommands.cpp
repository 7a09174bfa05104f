// The editor's menu and what it, or a button of the skin, runs.
#include "Korvo/Audio/Plugin/Editor/CAudioPluginSkinGUI.h"
#include "Korvo/GUI/CMenu.h"
#include "Korvo/GUI/Dialogs/CFileDialog.h"
#include "Korvo/Serialization/CXmlDataObject.h"

#include <nativefile.h>
#include <shellapi.h>
#include <shlobj.h>

#include <string>

namespace Korvo::Audio::Plugin {

namespace {

constexpr char PresetRoot[] = "Preset";

Core::CCharString GetDocumentsFolder() {
    char path[MAX_PATH] = "";
    SHGetFolderPathA(nullptr, CSIDL_PERSONAL, nullptr, SHGFP_TYPE_CURRENT, path);
    return path;
}

// Presets stay together, wherever skins were chosen meanwhile.
bool RunPresetDialog(GUI::Dialogs::CFileDialog& dialog, const char* title, const GUI::IWidget& owner,
                     Core::CCharString& path) {
    static Core::CCharString folder = GetDocumentsFolder(); // of the last one
    dialog.initialFolder = folder;
    dialog.title = title;
    dialog.useTitle = true;
    dialog.AddFilter("Presets Files (*.preset)", "preset");
    dialog.defaultExtension = "preset";
    if (!dialog.Run(&owner, path)) return false;
    folder.Attach(path.GetDirectory());
    return true;
}

class CParamCountDeSerializer : public virtual Serialization::IDeSerialize {
public:
    bool DeSerialize(const Serialization::IReadDataStream& stream) override {
        return stream.ReadInt("paramCount", count);
    }
    int count = 0;
};

// A state resets whatever a file doesn't name: one that is something else altogether must not get that far.
bool IsPreset(const Serialization::CXmlDataObject& file) {
    return Core::CCharString(file.GetRootName()) == PresetRoot || file.Exists("inputParams");
}

// Its parameters mean something else: its frequencies would be our gains. Their number tells the mixers
// apart; one that gets another parameter has to take its old number too.
bool IsAnotherMixers(const Serialization::CXmlDataObject& file, const IPluginGUIConnections& plugin) {
    const auto* params = plugin.GetInputParams();
    CParamCountDeSerializer stored;
    return params && file.ReadObject("inputParams", stored) && stored.count != params->GetCount() - 1;
}

} // namespace

GUI::IWidget& CAudioPluginSkinGUI::GetDialogOwner() {
    if (skinWindow_.IsCreated()) return skinWindow_;
    return editorWindow_;
}

void CAudioPluginSkinGUI::OpenMenu() {
    // The editor may be gone when the menu closes, so everything in it is the menu's own.
    GUI::CMenu presetsMenu("Factory Presets");
    GUI::CPopupMenu menu;
    const auto add = [&](const char* label, void (CAudioPluginSkinGUI::*run)(), bool isEnabled = true) {
        auto* action = new CEditorAction(this, run, label);
        action->Enable(isEnabled);
        menu.AppendItem(*action, true);
    };

    Containers::IVector<IPreset>* presets = connections_.GetPresets();
    const bool hasPresets = presets && presets->GetCount() > 0;
    if (hasPresets) {
        menu.AppendSubMenu(presetsMenu, false);
        for (int i = 0; i < presets->GetCount(); ++i) {
            using CApply = Core::TArgCommand<CAudioPluginSkinGUI, int>;
            const CApply apply(this, &CAudioPluginSkinGUI::ApplyPreset);
            auto* action =
                new DataModel::Objects::CAction(new Core::TArgCommandWrapper<CApply, int>(apply, i), true);
            action->GetInfo().SetName(presets->GetAt(i)->GetName());
            presetsMenu.AppendItem(*action, true);
        }
        menu.AppendSeparator();
    }
    add("Set Preset Skin...", &CAudioPluginSkinGUI::SetPresetSkin);
    add("Use Global Skin", &CAudioPluginSkinGUI::UseGlobalSkin, !usesGlobalSkin_);
    menu.CheckItem(GetMenuItemCount(menu.GetHandle()) - 1, usesGlobalSkin_);
    menu.AppendSeparator();
    if (connections_.GetHistory()) {
        add("Undo", &CAudioPluginSkinGUI::Undo, CanUndo());
        add("Redo", &CAudioPluginSkinGUI::Redo, CanRedo());
    }
    menu.AppendSeparator();
    if (connections_.GetPluginState()) {
        add("Load Preset...", &CAudioPluginSkinGUI::LoadPreset);
        add("Save Preset...", &CAudioPluginSkinGUI::SavePreset);
    }
    add("Preset Settings...", &CAudioPluginSkinGUI::OpenPresetSettings);
    add("Global Settings...", &CAudioPluginSkinGUI::OpenGlobalSettings);
    menu.AppendSeparator();
    const IAudioPluginDataPath* files = connections_.GetDataPath();
    if (files && _access(files->GetManualFile(), 0) == 0)
        add("User Manual", &CAudioPluginSkinGUI::OpenManual);
    add("Check for Updates", &CAudioPluginSkinGUI::OpenWebsite);
    add("Get More Skins", &CAudioPluginSkinGUI::OpenSkinsWebsite);
    menu.AppendSeparator();
    if (files && _access(files->GetLegalFolder(), 0) == 0)
        add("Legal Information", &CAudioPluginSkinGUI::OpenLegalInformation);
    add("About", &CAudioPluginSkinGUI::DisplayAbout);

    POINT cursor = {};
    GetCursorPos(&cursor);
    menu.Track(GetDialogOwner().GetHandle(), {cursor.x, cursor.y});
}

// Presets and undo.

void CAudioPluginSkinGUI::TakeSnapshot() {
    if (Serialization::IHistoryManager* history = connections_.GetHistory()) history->TakeSnapshot();
}

// What the host has changed since the last step belongs to that step: the next one doesn't take it back, and
// it isn't lost when somebody leaves the step and returns to it.
void CAudioPluginSkinGUI::UpdateSnapshot() {
    if (Serialization::IHistoryManager* history = connections_.GetHistory()) history->UpdateCurrentSnapshot();
}

void CAudioPluginSkinGUI::Undo() {
    UpdateSnapshot();
    if (Serialization::IHistoryManager* history = connections_.GetHistory()) history->Undo();
}

void CAudioPluginSkinGUI::Redo() {
    UpdateSnapshot();
    if (Serialization::IHistoryManager* history = connections_.GetHistory()) history->Redo();
}

bool CAudioPluginSkinGUI::CanUndo() const {
    const Serialization::IHistoryManager* history = connections_.GetHistory();
    return history && history->CanUndo();
}

bool CAudioPluginSkinGUI::CanRedo() const {
    const Serialization::IHistoryManager* history = connections_.GetHistory();
    return history && history->CanRedo();
}

void CAudioPluginSkinGUI::ApplyPreset(int index) {
    Containers::IVector<IPreset>* presets = connections_.GetPresets();
    if (!presets || index >= presets->GetCount()) return;
    UpdateSnapshot();
    const Core::CLifeMark::CWatch watch(*life_);
    presets->GetAt(index)->Apply(); // may bring a skin with it, and messages about that
    if (watch.IsAlive()) TakeSnapshot();
}

void CAudioPluginSkinGUI::LoadPreset() {
    Serialization::ISerializable* state = connections_.GetPluginState();
    if (!state) return;
    GUI::Dialogs::CFileOpenDialog dialog;
    const Core::CLifeMark::CWatch watch(*life_);
    Core::CCharString path;
    if (!RunPresetDialog(dialog, "Load Preset", GetDialogOwner(), path) || !watch.IsAlive()) return;

    UpdateSnapshot();
    Serialization::CXmlDataObject file(PresetRoot);
    const bool isPreset = file.LoadFile(path) && IsPreset(file);
    const bool isForeign = isPreset && IsAnotherMixers(file, connections_);
    const bool isLoaded = isPreset && !isForeign && state->DeSerialize(file);
    if (!watch.IsAlive()) return;
    if (!isLoaded && !ShowMessage(isForeign ? "Could not load preset file. It is another mixer's."
                                            : "Could not load preset file. Invalid preset file.",
                                  "Load Preset Error"))
        return;
    TakeSnapshot();
}

void CAudioPluginSkinGUI::SavePreset() {
    const Serialization::ISerializable* state = connections_.GetPluginState();
    if (!state) return;
    GUI::Dialogs::CFileSaveDialog dialog;
    const Core::CLifeMark::CWatch watch(*life_);
    Core::CCharString path;
    if (!RunPresetDialog(dialog, "Save Preset As", GetDialogOwner(), path) || !watch.IsAlive()) return;
    Serialization::CXmlDataObject file(PresetRoot);
    if (!state->Serialize(file) || !file.SaveFile(path))
        ShowMessage("Could not save preset file.", "Save Preset Error");
}

// MIDI settings.

void CAudioPluginSkinGUI::OnMIDIInputSettingChanged() {
    Core::TIValue<bool>* useDefault = connections_.GetMIDIInputUseDefault();
    if (useDefault && skinWindow_.GetSkinUI().IsCaptured()) useDefault->SetValue(false);
}

void CAudioPluginSkinGUI::OnMIDIOutputSettingChanged() {
    Core::TIValue<bool>* useDefault = connections_.GetMIDIOutputUseDefault();
    if (useDefault && skinWindow_.GetSkinUI().IsCaptured()) useDefault->SetValue(false);
}

void CAudioPluginSkinGUI::ResetPresetMIDISettings() {
    UpdateSnapshot();
    const IAudioPluginDefaultSettings* settings = connections_.GetDefaultSettings();
    if (IMIDIController* midi = connections_.GetMIDIController(); midi && settings) {
        settings->GetInputCCSettings(midi->GetMIDIInputCCSettings());
        settings->GetOutputCCSettings(midi->GetMIDIOutputCCSettings());
    }
    if (Core::TIValue<bool>* input = connections_.GetMIDIInputUseDefault()) input->SetValue(true);
    if (Core::TIValue<bool>* output = connections_.GetMIDIOutputUseDefault()) output->SetValue(true);
    TakeSnapshot();
}

// Documents.

void CAudioPluginSkinGUI::OpenDocument(const std::string& pathOrAddress) const {
    constexpr INT_PTR LastError = 32;
    const HINSTANCE result =
        ShellExecuteA(nullptr, "open", pathOrAddress.c_str(), nullptr, nullptr, SW_SHOWNORMAL);
    if (reinterpret_cast<INT_PTR>(result) > LastError) return;
    const bool isFile = pathOrAddress.find(":\\") != std::string::npos;
    const std::string shown = isFile ? NativeFile::GetShownPath(pathOrAddress.c_str()) : pathOrAddress;
    ShowMessage(("Could not open " + shown + "\nThe system may have no program for it.").c_str());
}

void CAudioPluginSkinGUI::OpenManual() {
    const IAudioPluginDataPath* files = connections_.GetDataPath();
    OpenDocument(files ? files->GetManualFile() : "");
}

void CAudioPluginSkinGUI::OpenLegalInformation() {
    const IAudioPluginDataPath* files = connections_.GetDataPath();
    OpenDocument(files ? files->GetLegalFolder() : "");
}

// The description of a product has the maker's address for its comment.
std::string CAudioPluginSkinGUI::GetWebsite() const {
    const auto* product = connections_.GetProductInfo();
    return product ? product->GetComment() : "";
}

void CAudioPluginSkinGUI::OpenWebsite() { OpenDocument(GetWebsite() + "/?plugin"); }

void CAudioPluginSkinGUI::OpenSkinsWebsite() { OpenDocument(GetWebsite() + "/Skins/?plugin"); }

void CAudioPluginSkinGUI::DisplayAbout() {
    const auto* product = connections_.GetProductInfo();
    const std::string name = product ? product->GetName() : "This Plug-in";
    std::string text = name;
    if (product) text += std::string(" (v") + product->GetVersion() + ")";
    text += "\nby Wendrel Audio, " + GetWebsite() + "\n";
    const std::pair<const char*, const char*> lines[] = {
        {"\nSkin: ", skinWindow_.GetSkinName()},
        {"\nSkin design: ", skinWindow_.GetSkinAuthor()},
        {"\nSkin comment: ", skinWindow_.GetSkinComment()},
    };
    for (const auto& [label, value] : lines)
        if (*value) text += std::string(label) + value;
    text += std::string("\nSkinning engine version: ") + skinWindow_.GetEngineVersion();
    if (product) text += std::string("\n\nRights: ") + product->GetNotice();
    MessageBoxA(GetDialogOwner().GetHandle(), text.c_str(), ("About " + name).c_str(),
                MB_OK | MB_ICONINFORMATION);
}

} // namespace Korvo::Audio::Plugin
