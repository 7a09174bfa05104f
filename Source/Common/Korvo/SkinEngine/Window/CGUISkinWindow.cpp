#include "Korvo/SkinEngine/Window/CGUISkinWindow.h"

#include "Korvo/GUI/CResourcesManager.h"
#include "Korvo/GUI/IEvent.h"
#include "Korvo/GUI/Native/MouseWheel.h"
#include "Korvo/GUI/Native/WindowFunctions.h"
#include "Korvo/Runtime/CDynamicObject.h"
#include "Korvo/Serialization/IDataStream.h"
#include "Korvo/SkinEngine/Builder/ReportSkinParseErrors.h"

#include <utility>

namespace Korvo::SkinEngine {

CGUISkinWindow::CGUISkinWindow()
    : CWidgetEventsTarget(&eventsHandler_),
      CMouseTarget(&nativeMouseTarget_),
      timerThread_(GetThreadInvoker()),
      skinTimers_(GetTimerProvider()),
      commands_(GetThreadInvoker(), skinTimers_),
      data_(&skinTimers_, &commands_, &log_),
      parser_(&log_),
      factory_(*this, log_, parser_, GUI::CResourcesManager::Instance()) {}

CGUISkinWindow::~CGUISkinWindow() {
    Destroy(); // while this object still hears of it
    Unload();
    // Hosts end instances that never showed a skin on other threads too, where the shared pictures are out of
    // reach.
    if (!background_) return;
    background_.reset();
    GUI::CResourcesManager::Instance().ReleaseUnused(false);
}

// Loading.

ISkinModelExposure* CGUISkinWindow::PreParseSkin(const char* path) {
    skinFile_ = path;
    if (!IsCreated()) data_.Clear();
    log_.ClearAll(); // of what went wrong while the last skin was shown
    const bool result = factory_.PreParse(path);
    log_.Clear(2); // this pass doesn't know most elements
    // Its warnings wait for those of the second pass, which are mostly the same.
    if (result && log_.GetCount(0) == 0) return data_.GetModel().GetExposure();
    ShowMessages(false);
    return nullptr;
}

bool CGUISkinWindow::OpenSkin(const char* path, GUI::IWidget& parent) {
    skinFile_ = path;
    Show(true);
    return CreateChild(parent);
}

namespace {

void Append(CoreUtilities::CMemMessageLog& log, const CoreUtilities::CMemMessageLog& messages) {
    for (const auto& entry : messages.GetEntries())
        log.Log(entry.type, entry.text, entry.level);
}

} // namespace

bool CGUISkinWindow::ShowMessages(bool isLoaded) {
    const bool result = log_.GetCount(0) == 0;
    if (!result) { // nor do the items stay
        Append(log_, itemLog_);
        itemLog_.ClearAll();
    }
    if (AreErrorsTold()) {
        log_.ClearAll();
        return false;
    }
    // While the box is open the host may do anything.
    CoreUtilities::CMemMessageLog messages = log_;
    log_.ClearAll();
    // A skin that could be loaded is seen behind its warnings.
    System::IThreadInvoker* const invoker =
        !reportInvoker_ && isLoaded && result ? &GetThreadInvoker() : reportInvoker_;
    if (invoker) {
        struct CReport : Core::ICommand {
            CReport(CGUISkinWindow& value, const CoreUtilities::CMemMessageLog& log)
                : window(value), messages(log) {}
            void Execute() override { window.Report(messages); }
            CGUISkinWindow& window;
            CoreUtilities::CMemMessageLog messages;
        };
        invoker->InvokeAsync(new CReport(*this, messages), true);
    } else {
        Report(messages);
    }
    return result;
}

bool CGUISkinWindow::AreErrorsTold() {
    if (!toldErrors_) return false;
    std::string errors;
    for (const auto& entry : log_.GetEntries())
        if (entry.type == 0) errors += std::string(entry.text) + "\n";
    if (!errors.empty()) errors += skinFile_;
    return std::exchange(toldErrors_, errors) == errors && !errors.empty();
}

void CGUISkinWindow::Report(CoreUtilities::CMemMessageLog& messages) {
    if (!reportsMessages_) return;
    const Core::CLifeMark::CWatch watch(life_);
    const HWND window = GetHandle();
    ReportSkinParseErrors(GetMessageOwner(), messages, showsWarnings_, showsInfo_);
    if (watch.IsAlive() && GetHandle() == window) ReportItems();
}

// All items have the same content, and may come and go with a parameter: each mistake is told once. While a
// skin is loaded that waits for its own messages, later for the message loop: the host may close the skin
// while a message is shown.
void CGUISkinWindow::OnItemMistakes(const CoreUtilities::CMemMessageLog& mistakes) {
    CoreUtilities::CMemMessageLog news;
    for (const auto& entry : mistakes.GetEntries())
        if (knownItemMistakes_.insert(WithoutItemNumbers(entry.text)).second)
            news.Log(entry.type, entry.text, entry.level);
    if (news.GetCount(0) == 0) return;
    const bool isWaiting = itemLog_.GetTotalCount() > 0;
    Append(itemLog_, news);
    if (isLoaded_ && !isWaiting) GetThreadInvoker().InvokeAsync(&reportItems_, false);
}

void CGUISkinWindow::ReportItems() {
    CoreUtilities::CMemMessageLog messages = std::exchange(itemLog_, {});
    if (reportsMessages_ && messages.GetTotalCount() > 0)
        ReportSkinParseErrors(GetMessageOwner(), messages, showsWarnings_, showsInfo_);
}

HWND CGUISkinWindow::GetMessageOwner() const {
    return GetHandle() || !messageOwner_ ? GetHandle() : messageOwner_->GetHandle();
}

bool CGUISkinWindow::OnCreate(const GUI::IWindowCreateEvent& event) {
    windowOpacity_ = 1;
    const bool result = CWidgetEventsTarget::OnCreate(event);
    SetAutoFocus(false);
    return result && Load();
}

bool CGUISkinWindow::Load() {
    auto* refreshTime = new Runtime::CDynamicObject;
    refreshTime->AddMember(Core::IRefreshTime::ClassId(),
                           new Core::TOwnership<Core::IRefreshTime>(&commands_, false));
    data_.GetModel().GetObjects().Add("model_thread", refreshTime, true);

    GUI::CResourcesManager::Instance().ForgetChangedFiles();
    bool result = factory_.LoadSkin(skinFile_);
    parser_.ClearElementHandlers();
    parser_.RegisterPreprocessorElements();
    parser_.DestroyIncludedFiles();
    factory_.Reset();

    const Core::CLifeMark::CWatch watch(life_);
    const HWND window = GetHandle();
    result &= ShowMessages(true);
    if (!watch.IsAlive() || GetHandle() != window) return false; // gone, or there for another skin already
    const Core::C2DPoint size = GetSize();
    if (size.x == 0 || size.y == 0) SetSize({20, 20});
    if (!result) return false;

    GUI::CResourcesManager::Instance().ReleaseUnused(false);
    // What reacts to changes comes after the state: applying it is none.
    ApplyState();
    modelChanges_.emplace(data_.GetModel().GetFirstEventProvider(), stateChanged_);
    modelUndoSteps_.emplace(data_.GetModel().GetSecondEventProvider(), snapshotRequested_);
    commands_.Start();
    if (data_.GetRefreshPriority() != 0) timerThread_.Enable(true);
    SetLoaded(true);
    return true;
}

void CGUISkinWindow::OnDestroy(const GUI::IEvent& event) {
    // What a skin that failed has made isn't what the user has set.
    UpdateState();
    TouchTopLevelWindow(nullptr);
    CWidgetEventsTarget::OnDestroy(event);
    Unload();
}

void CGUISkinWindow::Unload() {
    InvalidateAll(); // at once, and not by each widget that leaves
    timerThread_.Enable(false);
    commands_.Stop();
    commands_.DiscardCommands();
    modelChanges_.reset();
    modelUndoSteps_.reset();
    data_.Clear();
    commands_.DiscardCommands();
    itemLog_.ClearAll();
    knownItemMistakes_.clear();
    SetLoaded(false);
}

void CGUISkinWindow::SetLoaded(bool loaded) {
    if (std::exchange(isLoaded_, loaded) != loaded) loadedChanged_.Notify();
}

void CGUISkinWindow::SetRefreshPriority(int priority) {
    if (priority == data_.GetRefreshPriority()) return;
    data_.SetRefreshPriority(priority);
    if (priority == 1 || priority == 2)
        skinTimers_.SetTimerProvider(timerThread_);
    else
        skinTimers_.SetTimerProvider(GetTimerProvider());
}

// Looks.

void CGUISkinWindow::SetBackground(std::unique_ptr<Graphics::I2DGraphics> background) {
    background_ = std::move(background);
    if (background_) background_->SetSize(GetSize());
}

void CGUISkinWindow::OnSize(const GUI::ISizeEvent& event) {
    if (background_) background_->SetSize(GetSize());
    CWidgetEventsTarget::OnSize(event);
}

void CGUISkinWindow::SetWindowOpacity(float opacity) {
    const bool isNew = std::exchange(windowOpacity_, opacity) != opacity;
    const HWND window = GetTopLevelHandle();
    if (!window) return;
    // A host's window that no skin wants to see through stays as it is.
    if (opacity < 1 || touched_.handle == window) {
        TouchTopLevelWindow(window);
        constexpr float Darkest = 35.5f / 255; // what 0 looks like
        GUI::SetWindowOpacity(window, opacity * 220 / 255 + Darkest);
    }
    if (isNew) windowOpacityChanged_.Notify();
}

float CGUISkinWindow::GetWindowOpacity() const {
    const HWND window = GetTopLevelHandle();
    const bool isOpaque = window && !(GetWindowLongA(window, GWL_EXSTYLE) & WS_EX_LAYERED);
    return isOpaque ? 1 : windowOpacity_;
}

// Gives the previous window back as it was. The skin's own may have moved to another one.
void CGUISkinWindow::TouchTopLevelWindow(HWND window) {
    if (window == touched_.handle) return;
    const auto getStyle = [](HWND handle) { return GetWindowLongA(handle, GWL_EXSTYLE); };
    if (touched_.handle && IsWindow(touched_.handle)) {
        const LONG others = getStyle(touched_.handle) & ~WS_EX_LAYERED;
        SetWindowLongA(touched_.handle, GWL_EXSTYLE, others | (touched_.wasLayered ? WS_EX_LAYERED : 0));
    }
    touched_ = {window, window && (getStyle(window) & WS_EX_LAYERED)};
}

// The mouse.

void CGUISkinWindow::OnLeftClick(const GUI::IMouseEvent& event) {
    if (contextMenu_ && event.IsKeyDown(GUI::ModifierControl))
        contextMenu_->Execute(); // may end the skin
    else
        CMouseTarget::OnLeftClick(event);
}

void CGUISkinWindow::OnRightClick(const GUI::IMouseEvent& event) {
    if (contextMenu_)
        contextMenu_->Execute();
    else
        CMouseTarget::OnRightClick(event);
}

// State and undo.

void CGUISkinWindow::OnStateChanged() { // also on the thread of the plug-in's models
    // Others ask for the state when they hear of this: the change has to be over by then.
    struct CNotify : Core::ICommand {
        explicit CNotify(std::weak_ptr<Core::CEventProvider> provider) : events(std::move(provider)) {}
        void Execute() override {
            if (const auto alive = events.lock()) alive->Notify();
        }
        std::weak_ptr<Core::CEventProvider> events;
    };
    GetThreadInvoker().InvokeAsync(new CNotify(stateChangedEvents_), true); // unless there is no window
}

// What the host did since the last gesture is no step, and undo of this one doesn't take it back.
void CGUISkinWindow::OnBeginCapture() {
    if (hasChanged_.exchange(false) && history_) history_->UpdateCurrentSnapshot();
}

// Each notch of the wheel is a gesture, but a series of them is one step.
void CGUISkinWindow::OnEndCapture() {
    if (!hasChanged_.exchange(false) || !history_ || isApplyingState_) return;
    const int previous = std::exchange(wheelSeries_, GUI::GetWheelSeries());
    if (wheelSeries_ != 0 && wheelSeries_ == previous)
        history_->UpdateCurrentSnapshot();
    else
        history_->TakeSnapshot();
}

// Somebody may be typing in an item that goes with this.
void CGUISkinWindow::ApplyState() {
    isApplyingState_ = true;
    data_.SetState(state_);
    isApplyingState_ = false;
    others_ = state_.FindOthers(data_.GetModel());
}

// What belongs to other skins stays: one may come back whose file was missing, or mistyped for an hour.
void CGUISkinWindow::UpdateState() const {
    if (!isLoaded_ || keepsState_ || isApplyingState_) return;
    CSkinModel::CState values;
    data_.GetModel().GetState(values);
    values.TakeOver(state_, others_);
    state_ = std::move(values);
}

bool CGUISkinWindow::Serialize(Serialization::IWriteDataStream& stream) const {
    UpdateState();
    const bool result = stream.WriteInt("version", 2);
    return stream.WriteObject("state", state_) && result;
}

bool CGUISkinWindow::DeSerialize(const Serialization::IReadDataStream& stream) {
    int version = 0;
    const bool result = stream.ReadInt("version", version);
    if (version < 2)
        state_.DeSerialize(stream);
    else if (!stream.ReadObject("state", state_))
        state_.Clear();
    // Restoring a state is no step that undo could take back.
    modelUndoSteps_.reset();
    ApplyState();
    if (isLoaded_) modelUndoSteps_.emplace(data_.GetModel().GetSecondEventProvider(), snapshotRequested_);
    return result;
}

} // namespace Korvo::SkinEngine
