// The native child widget that shows a skin. Whoever has one lets it read the file once, publishes what the
// skin names, and opens it:
//
//     CGUISkinWindow window;
//     if (ISkinModelExposure* exposure = window.PreParseSkin(path)) {
//         Publish(window.GetSkinUI().GetModel(), *exposure);
//         window.OpenSkin(path, parent); // false: the messages have been shown, there is no window
//     }
//
// The skin is loaded while its window is created, and unloaded when that is destroyed. The values of its
// persistent objects stay here in between: the next skin gets those that it knows, and they are what the
// window saves of itself. User-interface thread.
#pragma once

#include "Korvo/CoreUtilities/CCallbackHelper.h"
#include "Korvo/CoreUtilities/CMemMessageLog.h"
#include "Korvo/GUI/CMouseTarget.h"
#include "Korvo/GUI/CWidgetEventsTarget.h"
#include "Korvo/GUI/Native/PlainWidgets.h"
#include "Korvo/Serialization/IHistoryManager.h"
#include "Korvo/SkinEngine/Builder/CGUISkinData.h"
#include "Korvo/SkinEngine/Model/CSkinModelState.h"
#include "Korvo/SkinEngine/Window/CSkinUIFactory.h"
#include "Korvo/System/CThreadedTimer.h"
#include "Korvo/System/CThreadInvokerSerializer.h"
#include "Korvo/System/CTimerSerializer.h"

#include <atomic>
#include <optional>
#include <set>
#include <string>

namespace Korvo::SkinEngine {

class CGUISkinWindow : public GUI::CCustomWidget,
                       public virtual ISkinWindow,
                       public virtual Serialization::ISerializable,
                       public GUI::CWidgetEventsTarget,
                       public GUI::CMouseTarget {
public:
    CGUISkinWindow();
    ~CGUISkinWindow() override;

    // Constants that the next skins know.
    Containers::INamedAttributes& GetPredefinedVariables() { return factory_.GetPredefinedVariables(); }
    // What the skin names; null when it can't be read. What was published for a skin that never opened goes.
    ISkinModelExposure* PreParseSkin(const char* path);
    bool OpenSkin(const char* path, GUI::IWidget& parent);

    // Neither is owned; both may be null. The command runs at a right click, or a left one with Control.
    void SetContextMenuCommand(Core::ICommand* command) { contextMenu_ = command; }
    // Gets a snapshot after each gesture that has changed something.
    void SetHistory(Serialization::IHistoryManager* history) { history_ = history; }
    void SetReportParseMessages(bool report) { reportsMessages_ = report; }
    // For whoever tries a skin several times: from now on it is told once why it can't be loaded, as long as
    // that stays the same.
    void TellErrorsOnce() { toldErrors_ = ""; }
    // Has the messages shown by calls of this invoker, which ends before the window does, for as long as
    // nobody may be asked anything. Null: at once.
    void ReportLater(System::IThreadInvoker* invoker) { reportInvoker_ = invoker; }
    // The window that messages belong to before there is a skin's own: they close with it. Not owned.
    void SetMessageOwner(const GUI::IWidget* owner) { messageOwner_ = owner; }
    // For a skin that stands in for another, whose values stay in the state: its own don't replace them.
    void KeepState(bool keep) { keepsState_ = keep; }

    // For changes of what else belongs to the state, which whoever opened the skin reports with these: that
    // something has changed, and that undo has to take it back.
    Core::TCommand<CGUISkinWindow>& GetStateChangedCommand() { return stateChanged_; }
    Core::TCommand<CGUISkinWindow>& GetSnapshotRequestCommand() { return snapshotRequested_; }
    Core::IEventProvider& GetStateChangedEvents() { return *stateChangedEvents_; } // a little later

    const char* GetSkinAuthor() const { return author_; }
    const char* GetSkinComment() const { return comment_; }
    const char* GetSkinName() const { return name_; }
    const char* GetSkinLanguageVersion() const { return languageVersion_; }
    const char* GetEngineVersion() const { return engineVersion_; }
    Core::IEventProvider& GetWindowOpacityEvents() { return windowOpacityChanged_; }

    void SetSkinAuthor(const char* text) override { author_ = text ? text : ""; }
    void SetSkinComment(const char* text) override { comment_ = text ? text : ""; }
    void SetSkinName(const char* text) override { name_ = text ? text : ""; }
    void SetSkinLanguageVersion(const char* text) override { languageVersion_ = text ? text : ""; }
    void SetEngineVersion(const char* text) override { engineVersion_ = text ? text : ""; }
    void SetShowInfo(bool show) override { showsInfo_ = show; }
    void SetShowWarnings(bool show) override { showsWarnings_ = show; }
    ISkinUI& GetSkinUI() override { return data_; }
    GUI::IWidget& GetWidget() override { return *this; }
    void SetRefreshPriority(int priority) override;
    bool IsLoaded() const override { return isLoaded_; }
    Core::IEventProvider& GetLoadedEvents() override { return loadedChanged_; }
    void SetBackground(std::unique_ptr<Graphics::I2DGraphics> background) override;
    void SetWindowOpacity(float opacity) override;
    float GetWindowOpacity() const override;

    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

    bool OnCreate(const GUI::IWindowCreateEvent& event) override;
    void OnDestroy(const GUI::IEvent& event) override;
    void OnSize(const GUI::ISizeEvent& event) override;
    void OnLeftClick(const GUI::IMouseEvent& event) override;
    void OnRightClick(const GUI::IMouseEvent& event) override;

protected:
    Graphics::I2DGraphics* GetBackgroundGraphics() override { return background_.get(); }
    GUI::IWidgetEventsTarget& GetEventsTarget() override { return *this; }
    GUI::IMouseTarget& GetNativeMouseTarget() override { return *this; }

private:
    // The host's window, while a skin has made it transparent.
    struct STouchedWindow {
        HWND handle = nullptr;
        bool wasLayered = false;
    };

    bool Load();
    void Unload();
    void SetLoaded(bool loaded);
    bool ShowMessages(bool isLoaded); // whether there were no errors
    bool AreErrorsTold();
    void Report(CoreUtilities::CMemMessageLog& messages);
    void OnItemMistakes(const CoreUtilities::CMemMessageLog& mistakes);
    void ReportItems();
    HWND GetMessageOwner() const;
    void TouchTopLevelWindow(HWND window);
    void ApplyState();
    void UpdateState() const;

    void OnStateChanged();
    void OnSnapshotRequested() { hasChanged_ = true; }
    void OnBeginCapture();
    void OnEndCapture();

    CoreUtilities::CMemMessageLog log_;
    CoreUtilities::CMemMessageLog itemLog_;   // what is wrong in items of collections, to be told
    std::set<std::string> knownItemMistakes_; // in the present skin
    std::optional<std::string> toldErrors_;   // of the last skin, if it couldn't be loaded
    std::unique_ptr<Graphics::I2DGraphics> background_;
    Core::CCharString author_, comment_, name_, languageVersion_, engineVersion_, skinFile_;
    bool showsWarnings_ = true;
    bool showsInfo_ = false;
    bool reportsMessages_ = true;
    System::IThreadInvoker* reportInvoker_ = nullptr;
    const GUI::IWidget* messageOwner_ = nullptr;
    bool isLoaded_ = false;
    bool keepsState_ = false;
    bool isApplyingState_ = false; // which stays as it is meanwhile, and gestures that end are no steps
    Core::CEventProvider loadedChanged_, windowOpacityChanged_;

    System::CThreadedTimer timerThread_;
    System::CTimerSerializer skinTimers_;       // all timers of the skin run on it
    System::CThreadInvokerSerializer commands_; // those that other threads post to the skin's model
    CGUISkinData data_;
    CSkinParser parser_;
    CSkinUIFactory factory_;

    float windowOpacity_ = 1;
    STouchedWindow touched_;
    Core::ICommand* contextMenu_ = nullptr;

    Serialization::IHistoryManager* history_ = nullptr;
    // In the present gesture, or since the last one; models report on their own thread.
    std::atomic<bool> hasChanged_{false};
    int wheelSeries_ = 0; // that the last snapshot belongs to, if it does to any
    Core::TReaction<CGUISkinWindow, const CoreUtilities::CMemMessageLog&> itemMistakes_{
        data_.GetItemMistakeEvents(), this, &CGUISkinWindow::OnItemMistakes};
    Core::TCommand<CGUISkinWindow> reportItems_{this, &CGUISkinWindow::ReportItems};
    Core::TCommand<CGUISkinWindow> stateChanged_{this, &CGUISkinWindow::OnStateChanged};
    Core::TCommand<CGUISkinWindow> snapshotRequested_{this, &CGUISkinWindow::OnSnapshotRequested};
    std::optional<CoreUtilities::CCallbackHelper> modelChanges_, modelUndoSteps_; // while a skin is loaded
    Core::TReaction<CGUISkinWindow> beginCapture_{data_.GetBeginCaptureEventProvider(), this,
                                                  &CGUISkinWindow::OnBeginCapture};
    Core::TReaction<CGUISkinWindow> endCapture_{data_.GetEndCaptureEventProvider(), this,
                                                &CGUISkinWindow::OnEndCapture};
    std::shared_ptr<Core::CEventProvider> stateChangedEvents_ = std::make_shared<Core::CEventProvider>();
    mutable CSkinModel::CState state_;  // of the last skin while there is none
    CSkinModel::CState::TNames others_; // what the present skin doesn't have of it
};

} // namespace Korvo::SkinEngine
