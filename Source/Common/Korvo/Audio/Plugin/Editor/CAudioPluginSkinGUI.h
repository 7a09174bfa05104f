// The plug-in's editor: a skin in a window that the host gives, with a menu behind the right mouse button.
//
// It decides which skin is shown, the user's for all instances or the preset's own, and publishes the plug-in
// to it. That choice and the values of the skin are its part of the plug-in's state.
//
// Everything runs on the host's user-interface thread, but for saving and restoring the state: another thread
// is served by that one while the editor is open, and waits for nobody while it is closed. Menus, message
// boxes and other windows of the editor dispatch the messages of the whole host, which may close the editor
// or end the plug-in meanwhile. What opens them looks at `life_` afterwards; once that is over, this object
// may be deleted.
#pragma once

#include "Korvo/Audio/Plugin/CGUIConnections.h"
#include "Korvo/Audio/Plugin/IPluginGUI.h"
#include "Korvo/Core/CLifeMark.h"
#include "Korvo/CoreUtilities/CCallbackHelper.h"
#include "Korvo/DataModel/Objects/TActionWrapper.h"
#include "Korvo/Serialization/CMemDataObject.h"
#include "Korvo/SkinEngine/Window/CGUISkinWindow.h"

#include <atomic>
#include <optional>
#include <string>
#include <thread>

namespace Korvo::Audio::Plugin {

class CSettingsSession;

class CAudioPluginSkinGUI : public virtual IPluginGUI {
public:
    CAudioPluginSkinGUI();
    ~CAudioPluginSkinGUI() override;

    void SetConnections(IPluginGUIConnections* connections) override;
    bool Open(HWND parent) override;
    void Close() override;
    void Show(bool visible) override { editorWindow_.Show(visible); }
    void SetRect(int left, int top, int right, int bottom) override;
    void Invalidate() override { editorWindow_.InvalidateAll(); }
    void GetSize(int& width, int& height) const override;
    const char* GetText() const override { return ""; }
    HWND GetWindowHandle() const override { return editorWindow_.GetHandle(); }
    Core::IEventProvider& GetSizeChangedEvents() override { return sizeChanged_; }
    Core::IEventProvider& GetStateChangedEvents() override { return stateChanged_; }
    float GetWindowOpacity() const override { return skinWindow_.GetWindowOpacity(); }
    Core::IEventProvider& GetWindowOpacityEvents() override { return skinWindow_.GetWindowOpacityEvents(); }

    // Any thread.
    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

private:
    using CEditorAction = DataModel::Objects::TActionWrapper<CAudioPluginSkinGUI>;
    using CAsyncEditorAction = DataModel::Objects::TConstAsyncActionWrapper<CAudioPluginSkinGUI>;

    // The window inside the host's, around the skin's.
    class CEditorWindow : public GUI::CIsolationWidget {
    public:
        explicit CEditorWindow(CAudioPluginSkinGUI& editor) : editor_(editor) {}

    protected:
        void HandleMessage(GUI::INativeEvent& event) override;

    private:
        bool HandleWithoutSkin(GUI::INativeEvent& event);

        CAudioPluginSkinGUI& editor_;
    };

    void MoveTo(GUI::IWidget& parent);
    GUI::IWidget& GetDialogOwner();
    bool IsSkinEmpty() const; // it may hide all that it shows
    void FollowSkinSize();
    void EndLife();
    void EndChoice();
    void OnSkinWindowSizeChanged();
    void NotifySizeChanged() { sizeChanged_.Notify(); }
    void NotifyStateChanged() { stateChanged_.Notify(); }

    // The state.
    template <class TCall>
    void RunOnGUIThread(const TCall& call) const;
    void WriteState(Serialization::IWriteDataStream& stream) const;
    void ReadState(const Serialization::IReadDataStream& stream);

    class CLoading;

    // Skins. What loads them returns false as well when the editor has gone meanwhile, or another skin was
    // chosen.
    bool LoadSkin(Core::CCharString file, bool isStandIn = false);
    bool LoadSkinOrStandIn();
    void PublishObjects(SkinEngine::ISkinModelExposure& exposure);
    bool LoadSkinWithFallback();
    bool LoadAnySkin();
    bool ChooseSkinFile(const char* title);
    void GetGlobalSkinFile(Core::CCharString& path) const; // unchanged without settings
    void GetFactorySkinFile(Core::CCharString& path) const;
    void SetGlobalSkinFile(const char* path);
    bool ShowMessage(const char* text, const char* title = "Error", UINT icon = MB_ICONERROR) const;

    void ReportFileFaults(); // of the plug-in's models and the user's settings

    // The preset has its own MIDI settings once they are changed in the skin.
    void OnMIDIInputSettingChanged();
    void OnMIDIOutputSettingChanged();

    // The user's commands.
    void OpenMenu();
    void ApplyPreset(int index);
    void SetPresetSkin();
    void UseGlobalSkin();
    void LoadPreset();
    void SavePreset();
    void ResetPresetMIDISettings();
    void Undo();
    void Redo();
    bool CanUndo() const;
    bool CanRedo() const;
    void OpenPresetSettings();
    void OpenGlobalSettings();
    void OpenDocument(const std::string& pathOrAddress) const;
    void OpenManual();
    void OpenLegalInformation();
    void OpenWebsite();
    void OpenSkinsWebsite();
    void DisplayAbout();
    void TakeSnapshot();
    void UpdateSnapshot(); // of what didn't come from the user

    CSettingsSession* StartSettingsSession();
    void OnSettingsClosed();
    void FinishSettings();
    void AcceptPresetSettings();
    void AcceptGlobalSettings();
    bool SaveGlobalSettings() const;
    bool ChangeSkin(const char* file);
    std::string GetSettingsTitle(const char* title) const;
    std::string GetWebsite() const;

    CGUIConnections connections_;
    bool usesGlobalSkin_ = true;
    Core::CCharString skinFile_; // that is shown, or will be
    const Core::CCharString dataFolder_;

    // Saving and restoring on another thread, while the editor is closed. Nobody waits for another thread or
    // for the user with it.
    mutable System::CCriticalSection lock_;
    std::atomic<std::thread::id> openThread_{}; // everything belongs to it while there is an editor window

    // Of this window with these connections, and of the present choice of a skin for it.
    std::unique_ptr<Core::CLifeMark> life_ = std::make_unique<Core::CLifeMark>();
    std::unique_ptr<Core::CLifeMark> choice_ = std::make_unique<Core::CLifeMark>();
    bool isLoading_ = false; // a skin, perhaps with a message about it

    Core::CEventProvider sizeChanged_, stateChanged_;
    Core::TCommand<CAudioPluginSkinGUI> notifySize_{this, &CAudioPluginSkinGUI::NotifySizeChanged};
    Core::TCommand<CAudioPluginSkinGUI> reportFileFaults_{this, &CAudioPluginSkinGUI::ReportFileFaults};
    Core::TCommand<CAudioPluginSkinGUI> updateSnapshot_{this, &CAudioPluginSkinGUI::UpdateSnapshot};
    Core::TCommand<CAudioPluginSkinGUI> midiInputChanged_{this,
                                                          &CAudioPluginSkinGUI::OnMIDIInputSettingChanged};
    Core::TCommand<CAudioPluginSkinGUI> midiOutputChanged_{this,
                                                           &CAudioPluginSkinGUI::OnMIDIOutputSettingChanged};

    mutable CEditorWindow editorWindow_{*this};
    SkinEngine::CGUISkinWindow skinWindow_;
    Core::TReaction<CAudioPluginSkinGUI> skinSizeChanged_{skinWindow_.GetSizeChangedEvents(), this,
                                                          &CAudioPluginSkinGUI::OnSkinWindowSizeChanged};
    Core::TReaction<CAudioPluginSkinGUI> skinStateChanged_{skinWindow_.GetStateChangedEvents(), this,
                                                           &CAudioPluginSkinGUI::NotifyStateChanged};
    std::optional<CoreUtilities::CCallbackHelper> modelChanges_, modelUndoSteps_; // of the plug-in's models

    CAsyncEditorAction openMenu_, loadPreset_;
    CEditorAction savePreset_, displayAbout_, openManual_, openWebsite_, resetPresetMIDISettings_;
    std::unique_ptr<CAsyncEditorAction> undo_, redo_; // while there is a history

    Core::TCommand<CAudioPluginSkinGUI> settingsClosed_{this, &CAudioPluginSkinGUI::OnSettingsClosed};
    std::unique_ptr<CSettingsSession> settings_; // while a settings window is open
    Serialization::CMemDataObject presetSettingsTab_, globalSettingsTab_;
};

} // namespace Korvo::Audio::Plugin
