#include "Korvo/Audio/Plugin/Editor/CAudioPluginSkinGUI.h"

#include "Korvo/Audio/Plugin/CAudioPluginDllFilePaths.h"
#include "Korvo/Audio/Plugin/Editor/CSettingsSession.h"
#include "Korvo/GUI/IEvent.h"
#include "Korvo/GUI/Native/CWidgetAdapter.h"
#include "Korvo/Serialization/IDataStream.h"
#include "Korvo/SkinEngine/Builder/ReportSkinParseErrors.h"

namespace Korvo::Audio::Plugin {

using Core::CAutoLock;
using Serialization::IHistoryManager;

CAudioPluginSkinGUI::CAudioPluginSkinGUI()
    : dataFolder_(GetPluginDataFolder()),
      openMenu_(this, &CAudioPluginSkinGUI::OpenMenu, "", editorWindow_.GetThreadInvoker()),
      loadPreset_(this, &CAudioPluginSkinGUI::LoadPreset, "Load Preset...", editorWindow_.GetThreadInvoker()),
      savePreset_(this, &CAudioPluginSkinGUI::SavePreset, "Save Preset..."),
      displayAbout_(this, &CAudioPluginSkinGUI::DisplayAbout, "About"),
      openManual_(this, &CAudioPluginSkinGUI::OpenManual, "User Manual"),
      openWebsite_(this, &CAudioPluginSkinGUI::OpenWebsite, "Check for Updates"),
      resetPresetMIDISettings_(this, &CAudioPluginSkinGUI::ResetPresetMIDISettings, "") {
    skinWindow_.SetContextMenuCommand(&openMenu_);
    skinWindow_.SetMessageOwner(&editorWindow_);
}

CAudioPluginSkinGUI::~CAudioPluginSkinGUI() { CAudioPluginSkinGUI::SetConnections(nullptr); }

void CAudioPluginSkinGUI::SetConnections(IPluginGUIConnections* connections) {
    const CAutoLock lock(lock_);
    modelChanges_.reset();
    modelUndoSteps_.reset();
    editorWindow_.Destroy();
    undo_.reset();
    redo_.reset();
    EndLife();

    GetPluginGUIConnections(connections, connections_);
    IHistoryManager* history = connections_.GetHistory();
    skinWindow_.SetHistory(history);
    if (IAudioPluginModel* model = connections_.GetModel()) {
        modelChanges_.emplace(model->GetFirstRelayEvents(), skinWindow_.GetStateChangedCommand());
        modelUndoSteps_.emplace(model->GetSecondRelayEvents(), skinWindow_.GetSnapshotRequestCommand());
    }
    if (history) {
        System::IThreadInvoker& invoker = editorWindow_.GetThreadInvoker();
        undo_ = std::make_unique<CAsyncEditorAction>(this, &CAudioPluginSkinGUI::Undo, "Undo", invoker);
        undo_->EnableWhile(&CAudioPluginSkinGUI::CanUndo, history->GetUndoStateEventProvider());
        redo_ = std::make_unique<CAsyncEditorAction>(this, &CAudioPluginSkinGUI::Redo, "Redo", invoker);
        redo_->EnableWhile(&CAudioPluginSkinGUI::CanRedo, history->GetRedoStateEventProvider());
    }
    GetGlobalSkinFile(skinFile_);
}

// The window.

// Until the last message another thread finds the skin's values either there or saved.
void CAudioPluginSkinGUI::CEditorWindow::HandleMessage(GUI::INativeEvent& event) {
    const UINT message = event.GetMessageNumber();
    if ((!editor_.skinWindow_.IsLoaded() || editor_.IsSkinEmpty()) && HandleWithoutSkin(event)) return;
    if (message == WM_DESTROY) editor_.lock_.Lock();
    CIsolationWidget::HandleMessage(event);
    if (message != WM_NCDESTROY) return;
    editor_.EndLife();
    editor_.openThread_ = std::thread::id();
    editor_.lock_.Unlock();
}

// There is still the menu.
bool CAudioPluginSkinGUI::CEditorWindow::HandleWithoutSkin(GUI::INativeEvent& event) {
    switch (event.GetMessageNumber()) {
    case WM_ERASEBKGND: {
        const RECT all = {0, 0, GetSize().x, GetSize().y};
        FillRect(reinterpret_cast<HDC>(event.GetWParam()), &all, GetSysColorBrush(COLOR_BTNFACE));
        event.SetResult(1);
        return true;
    }
    case WM_RBUTTONUP:
        if (!editor_.isLoading_) editor_.openMenu_.Execute();
        return true;
    default:
        return false;
    }
}

void CAudioPluginSkinGUI::EndLife() {
    life_ = std::make_unique<Core::CLifeMark>();
    EndChoice();
    settings_.reset();
}

// Whoever has been loading or asking for a skin gives up.
void CAudioPluginSkinGUI::EndChoice() {
    choice_ = std::make_unique<Core::CLifeMark>();
    isLoading_ = false;
}

bool CAudioPluginSkinGUI::Open(HWND parent) {
    GUI::IWidget* host = GUI::CWidgetAdapter::FromHandle(parent);
    if (!host) return false;
    // The host may ask again while a message about the skin is shown.
    if (editorWindow_.IsCreated()) {
        MoveTo(*host);
        return true;
    }
    {
        const CAutoLock lock(lock_);
        editorWindow_.SetPosition({0, 0});
        editorWindow_.SetSize({300, 200}); // the menu needs room also without a skin
        editorWindow_.Show(false);
        if (!editorWindow_.CreateChild(*host)) return false;
        openThread_ = std::this_thread::get_id();
    }
    const Core::CLifeMark::CWatch watch(*life_);
    skinWindow_.TellErrorsOnce();
    LoadSkinWithFallback();
    if (!watch.IsAlive()) return true;
    FollowSkinSize();
    editorWindow_.BringToFront();
    UpdateSnapshot();
    editorWindow_.GetThreadInvoker().InvokeAsync(&reportFileFaults_, false); // once it can be seen
    return true;
}

void CAudioPluginSkinGUI::ReportFileFaults() {
    const Core::CLifeMark::CWatch watch(*life_);
    if (IAudioPluginModel* model = connections_.GetModel()) {
        CoreUtilities::CMemMessageLog messages = model->TakeMessages();
        if (messages.GetTotalCount() > 0)
            SkinEngine::ReportSkinParseErrors(editorWindow_.GetHandle(), messages, true, false);
    }
    if (!watch.IsAlive()) return;
    IAudioPluginDefaultSettings* settings = connections_.GetDefaultSettings();
    const std::string fault = settings ? settings->TakeFileFault() : "";
    if (!fault.empty())
        ShowMessage(("Could not read global settings file. The defaults are in use.\n" + fault).c_str(),
                    "Load Global Settings Error");
}

void CAudioPluginSkinGUI::MoveTo(GUI::IWidget& parent) {
    const float opacity = skinWindow_.GetWindowOpacity(); // of the window that it lies in until now
    editorWindow_.SetParentWidget(parent);
    FollowSkinSize();
    skinWindow_.SetWindowOpacity(opacity);
}

void CAudioPluginSkinGUI::Close() { editorWindow_.Destroy(); }

void CAudioPluginSkinGUI::SetRect(int left, int top, int right, int bottom) {
    const Core::C2DPoint size(right - left, bottom - top);
    editorWindow_.SetPosition({left, top});
    editorWindow_.SetSize(size);
    skinWindow_.SetSize(size);
}

void CAudioPluginSkinGUI::GetSize(int& width, int& height) const {
    const Core::C2DPoint size = IsSkinEmpty() ? editorWindow_.GetSize() : skinWindow_.GetSize();
    width = size.x;
    height = size.y;
}

bool CAudioPluginSkinGUI::IsSkinEmpty() const {
    const Core::C2DPoint size = skinWindow_.GetSize();
    return size.x == 0 || size.y == 0;
}

void CAudioPluginSkinGUI::FollowSkinSize() {
    if (!IsSkinEmpty()) editorWindow_.SetSize(skinWindow_.GetSize());
}

void CAudioPluginSkinGUI::OnSkinWindowSizeChanged() {
    if (!skinWindow_.IsCreated() || IsSkinEmpty()) return;
    editorWindow_.SetSize(skinWindow_.GetSize());
    editorWindow_.GetThreadInvoker().InvokeAsync(&notifySize_, false);
}

// The state.

template <class TCall>
void CAudioPluginSkinGUI::RunOnGUIThread(const TCall& call) const {
    struct CCommand : public virtual Core::ICommand {
        explicit CCommand(const TCall& callValue) : call(callValue) {}
        void Execute() override {
            hasRun = true;
            call();
        }
        const TCall& call;
        bool hasRun = false;
    } command(call);
    if (openThread_ == std::this_thread::get_id()) return command.Execute();
    while (!command.hasRun) {
        editorWindow_.GetThreadInvoker().Invoke(&command, false);
        if (command.hasRun) return;
        // There is no window, or there was one until now.
        const CAutoLock lock(lock_);
        if (openThread_ == std::thread::id()) command.Execute();
    }
}

bool CAudioPluginSkinGUI::Serialize(Serialization::IWriteDataStream& stream) const {
    RunOnGUIThread([&] { WriteState(stream); });
    return true;
}

bool CAudioPluginSkinGUI::DeSerialize(const Serialization::IReadDataStream& stream) {
    RunOnGUIThread([&] { ReadState(stream); });
    return true;
}

void CAudioPluginSkinGUI::WriteState(Serialization::IWriteDataStream& stream) const {
    stream.WriteBool("useDefault", usesGlobalSkin_);
    if (!usesGlobalSkin_) {
        Core::CCharString path = skinFile_;
        path.MakeRelativePath(dataFolder_);
        stream.WriteString("skinFile", path);
    }
    skinWindow_.Serialize(stream);
}

void CAudioPluginSkinGUI::ReadState(const Serialization::IReadDataStream& stream) {
    const bool usedGlobalSkin = usesGlobalSkin_;
    const Core::CCharString previousFile = skinFile_;
    char* text = nullptr;
    if (stream.ReadBool("useDefault", usesGlobalSkin_) && !usesGlobalSkin_ &&
        stream.ReadString("skinFile", text)) {
        skinFile_.Attach(text);
        skinFile_.MakeAbsolutePath(dataFolder_);
    }
    if (usesGlobalSkin_) GetGlobalSkinFile(skinFile_);
    const bool isOther = // and shown: another thread mustn't ask the window
        openThread_ != std::thread::id() && (usesGlobalSkin_ != usedGlobalSkin || skinFile_ != previousFile);
    // The values of the previous skin go before the new ones come, which wait in the window for their skin.
    if (isOther) skinWindow_.Destroy();
    skinWindow_.DeSerialize(stream);
    // When the whole state is there, it is what undo comes back to.
    editorWindow_.GetThreadInvoker().InvokeAsync(&updateSnapshot_, false);
    if (!isOther) return;
    EndChoice();
    // The user is asked nothing before the whole state is there: the host might end the plug-in meanwhile.
    skinWindow_.ReportLater(&editorWindow_.GetThreadInvoker());
    LoadSkinOrStandIn();
    skinWindow_.ReportLater(nullptr);
}

} // namespace Korvo::Audio::Plugin
