// Which skin the editor shows.
#include "Korvo/Audio/Plugin/Editor/CAudioPluginSkinGUI.h"
#include "Korvo/Audio/Plugin/ExposePlugin.h"
#include "Korvo/Audio/Plugin/Settings/CSkinFileDialog.h"
#include "Korvo/SkinEngine/Model/ModelImports.h"

#include <nativefile.h>

namespace Korvo::Audio::Plugin {

namespace {

constexpr char InvalidSkin[] = "Could not load skin. Please choose a valid skin file.";
constexpr char ChoosePresetSkin[] = "Choose skin for current preset";

bool FileExists(const char* path) { return *path && _access(path, 0) == 0; }

} // namespace

// While a skin is loaded or chosen, with all messages and questions, the host may ask for the editor again.
// It may also close it, or restore a state with another skin: then this is over.
class CAudioPluginSkinGUI::CLoading {
public:
    explicit CLoading(CAudioPluginSkinGUI& editor)
        : editor_(editor), watch_(*editor.choice_), previous_(std::exchange(editor.isLoading_, true)) {}
    ~CLoading() {
        if (IsAlive()) editor_.isLoading_ = previous_;
    }
    CLoading(const CLoading&) = delete;
    CLoading& operator=(const CLoading&) = delete;

    bool IsAlive() const { return watch_.IsAlive(); }
    bool ShowMessage(const char* text, const char* title = "Error", UINT icon = MB_ICONERROR) const {
        editor_.ShowMessage(text, title, icon);
        return IsAlive();
    }

private:
    CAudioPluginSkinGUI& editor_;
    const Core::CLifeMark::CWatch watch_;
    const bool previous_;
};

// Its own copy of the name: a state that comes while a message is shown brings another text.
bool CAudioPluginSkinGUI::LoadSkin(const Core::CCharString file, bool isStandIn) {
    const CLoading loading(*this);
    skinWindow_.Destroy();
    skinWindow_.KeepState(isStandIn);
    ExposePluginConstants(skinWindow_.GetPredefinedVariables(), connections_);
    SkinEngine::ISkinModelExposure* exposure = skinWindow_.PreParseSkin(file);
    if (!loading.IsAlive() || !exposure) return false;
    PublishObjects(*exposure);
    return skinWindow_.OpenSkin(file, editorWindow_) && loading.IsAlive();
}

void CAudioPluginSkinGUI::PublishObjects(SkinEngine::ISkinModelExposure& exposure) {
    SkinEngine::ISkinModel& model = skinWindow_.GetSkinUI().GetModel();
    ExposePluginObjects(connections_, model, &exposure,
                        {&skinWindow_.GetStateChangedCommand(), &skinWindow_.GetSnapshotRequestCommand(),
                         &midiInputChanged_, &midiOutputChanged_});

    const bool hasState = connections_.GetPluginState();
    const std::pair<const char*, DataModel::Objects::IConstAction*> actions[] = {
        {"OpenMenu", &openMenu_},
        {"DisplayAbout", &displayAbout_},
        {"OpenManual", &openManual_},
        {"OpenWebsite", &openWebsite_},
        {"Undo", undo_.get()},
        {"Redo", redo_.get()},
        {"LoadPreset", hasState ? &loadPreset_ : nullptr},
        {"SavePreset", hasState ? &savePreset_ : nullptr},
        {"ResetPresetMIDISettings", &resetPresetMIDISettings_},
    };
    for (const auto& [id, action] : actions)
        if (action && exposure.Contains(id)) model.AddAction(id, action, false);

    IAudioPluginModel* plugin = connections_.GetModel();
    if (!plugin) return;
    for (SkinEngine::ISkinModel* source : {plugin->GetModel(), plugin->GetSharedModel()})
        if (source) SkinEngine::ImportModelObjects(model, *source, &exposure);
}

// The chosen skin or, while it is missing, another in its place. The choice stays, and is saved with
// the values of the missing one.
bool CAudioPluginSkinGUI::LoadSkinOrStandIn() {
    const CLoading loading(*this);
    if (LoadSkin(skinFile_)) return true;
    for (const auto get :
         {&CAudioPluginSkinGUI::GetGlobalSkinFile, &CAudioPluginSkinGUI::GetFactorySkinFile}) {
        if (!loading.IsAlive()) return false;
        Core::CCharString file;
        (this->*get)(file);
        if (file != skinFile_ && LoadSkin(file, true)) return true;
    }
    return false;
}

// Loads the chosen skin or, after a message, whatever else can be shown.
bool CAudioPluginSkinGUI::LoadSkinWithFallback() {
    if (usesGlobalSkin_ || skinFile_ == "") {
        // Where another program has chosen a new one, the old one may be gone.
        if (IAudioPluginDefaultSettings* settings = connections_.GetDefaultSettings()) settings->Update();
        GetGlobalSkinFile(skinFile_);
        usesGlobalSkin_ = true;
    }
    const CLoading loading(*this);
    const bool isLoaded = LoadAnySkin();
    if (!loading.IsAlive()) return false;
    if (isLoaded && usesGlobalSkin_) SetGlobalSkinFile(skinFile_);
    return isLoaded && loading.IsAlive();
}

bool CAudioPluginSkinGUI::LoadAnySkin() {
    const CLoading loading(*this);
    if (LoadSkin(skinFile_)) return true;
    if (!loading.IsAlive() || !loading.ShowMessage(InvalidSkin)) return false;
    if (ChooseSkinFile(usesGlobalSkin_ ? "Choose global skin" : ChoosePresetSkin)) return true;
    if (!loading.IsAlive()) return false;

    if (usesGlobalSkin_) {
        GetFactorySkinFile(skinFile_);
        if (LoadSkin(skinFile_)) return true;
    } else {
        // The others only stand in: the preset's skin may be on a disk that comes back.
        if (!loading.ShowMessage("Loading global skin.", "Information", MB_ICONINFORMATION)) return false;
        Core::CCharString file;
        GetGlobalSkinFile(file);
        if (LoadSkin(file, true)) return true;
        if (!loading.IsAlive() ||
            !loading.ShowMessage("Could not load global skin. Loading factory default skin instead."))
            return false;
        GetFactorySkinFile(file);
        if (LoadSkin(file, true)) return true;
    }
    if (loading.IsAlive())
        loading.ShowMessage("Could not load factory default skin. Please reinstall the software.");
    return false;
}

// Asks until a skin can be loaded or the user gives up. What can't be loaded is never the choice: the host
// may save while a message about it is shown.
bool CAudioPluginSkinGUI::ChooseSkinFile(const char* title) {
    CSkinFileDialog dialog(skinFile_);
    dialog.title = title;
    dialog.useTitle = true;
    const CLoading loading(*this);
    Core::CCharString path;
    while (dialog.Run(&editorWindow_, path) && loading.IsAlive()) {
        skinWindow_.TellErrorsOnce();
        if (LoadSkin(path)) {
            skinFile_ = path;
            return true;
        }
        if (!loading.IsAlive() || !loading.ShowMessage(InvalidSkin)) return false;
        dialog.initialFolder.Attach(path.GetDirectory());
    }
    return false;
}

// False when the editor has gone meanwhile.
bool CAudioPluginSkinGUI::ShowMessage(const char* text, const char* title, UINT icon) const {
    const Core::CLifeMark::CWatch watch(*life_);
    MessageBoxA(editorWindow_.GetHandle(), text, title, MB_OK | icon);
    return watch.IsAlive();
}

void CAudioPluginSkinGUI::GetGlobalSkinFile(Core::CCharString& path) const {
    if (const IAudioPluginDefaultSettings* settings = connections_.GetDefaultSettings())
        path = settings->GetSkinFile();
}

void CAudioPluginSkinGUI::GetFactorySkinFile(Core::CCharString& path) const {
    if (const IAudioPluginDefaultSettings* settings = connections_.GetDefaultSettings())
        path = settings->GetFactorySkinFile();
}

// The settings file is only written when there is news.
void CAudioPluginSkinGUI::SetGlobalSkinFile(const char* path) {
    IAudioPluginDefaultSettings* settings = connections_.GetDefaultSettings();
    if (!settings) return;
    const IAudioPluginDataPath* files = connections_.GetDataPath();
    const bool isNew = settings->GetSkinFile() != path;
    if (!isNew && files && FileExists(files->GetGlobalSettingsFile())) return;
    settings->SetSkinFile(path);
    if (isNew) {
        SaveGlobalSettings();
    } else {
        settings->Save(); // nothing is lost without it
    }
}

// "Set Preset Skin..."
void CAudioPluginSkinGUI::SetPresetSkin() {
    UpdateSnapshot();
    const Core::C2DPoint position = skinWindow_.GetPosition();
    const bool hadSkin = skinWindow_.IsCreated();
    const CLoading loading(*this);
    bool isLoaded = ChooseSkinFile(ChoosePresetSkin);
    if (!loading.IsAlive()) return;
    if (isLoaded) {
        usesGlobalSkin_ = false;
    } else if (hadSkin && !skinWindow_.IsCreated()) { // after attempts
        isLoaded = LoadSkinOrStandIn();
    }
    if (!isLoaded) return;
    skinWindow_.SetPosition(position);
    TakeSnapshot();
}

// "Use Global Skin"
void CAudioPluginSkinGUI::UseGlobalSkin() {
    if (usesGlobalSkin_) return;
    UpdateSnapshot();
    usesGlobalSkin_ = true;
    const Core::CCharString previousFile = skinFile_;
    GetGlobalSkinFile(skinFile_);
    if (skinFile_ == previousFile) return;
    const Core::CLifeMark::CWatch watch(*life_);
    LoadSkin(skinFile_);
    if (watch.IsAlive()) TakeSnapshot();
}

} // namespace Korvo::Audio::Plugin
