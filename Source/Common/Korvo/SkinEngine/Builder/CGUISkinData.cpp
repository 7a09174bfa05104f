#include "Korvo/SkinEngine/Builder/CGUISkinData.h"

#include "Korvo/Core/TReaction.h"
#include "Korvo/Graphics/PrivateFonts.h"
#include "Korvo/GUI/IChildCreate.h"
#include "Korvo/GUI/ILightWidget.h"
#include "Korvo/GUI/OpenGL/I3DObject.h"
#include "Korvo/Layout/ILayoutCell.h"
#include "Korvo/Layout/ITableLayoutRow.h"
#include "Korvo/SkinEngine/Model/CSkinModelState.h"

#include <algorithm>
#include <utility>

namespace Korvo::SkinEngine {

// Counts a control's gesture once, whatever its events say.
class CGUISkinData::CCaptureSource {
public:
    CCaptureSource(CGUISkinData& data, Core::IConstCapture& source) : data_(data), source_(source) {}
    bool IsOf(const Core::IConstCapture& source) const { return &source_ == &source; }

    void OnBegin() {
        if (!std::exchange(isCaptured_, true)) data_.ChangeCaptureCount(1);
    }
    void OnEnd() {
        if (std::exchange(isCaptured_, false)) data_.ChangeCaptureCount(-1);
    }

private:
    CGUISkinData& data_;
    Core::IConstCapture& source_;
    bool isCaptured_ = false;
    Core::TReaction<CCaptureSource> onBegin_{source_.GetBeginCaptureEventProvider(), this,
                                             &CCaptureSource::OnBegin};
    Core::TReaction<CCaptureSource> onEnd_{source_.GetEndCaptureEventProvider(), this,
                                           &CCaptureSource::OnEnd};
};

CGUISkinData::CGUISkinData(System::ITimerProvider* timers, System::IThreadInvoker* invoker,
                           Core::IMessageLog* log)
    : model_(timers, invoker, log) {}

CGUISkinData::~CGUISkinData() { Clear(); }

// Ownership.

void CGUISkinData::AdoptSystemWidget(std::unique_ptr<GUI::ICreatableWidget> widget) {
    systemWidgets_.push_back(std::move(widget));
}
void CGUISkinData::AdoptLightWidget(std::unique_ptr<GUI::ILightWidget> widget) {
    lightWidgets_.push_back(std::move(widget));
}
void CGUISkinData::AdoptRootCell(std::unique_ptr<Layout::ILayoutCell> cell) {
    rootCells_.push_back(std::move(cell));
}
void CGUISkinData::AdoptRoot3DObject(GUI::OpenGL::I3DObject& object, GUI::OpenGL::I3DObject& parent) {
    root3DObjects_.push_back({object, parent});
}
void CGUISkinData::AddDisconnectCommand(std::unique_ptr<Core::ICommand> command) {
    disconnectCommands_.push_back(std::move(command));
}

void CGUISkinData::ForEachLoadedObject(const std::function<void(GUI::ICreatableWidget&)>& visit) const {
    for (const auto& widget : systemWidgets_)
        visit(*widget);
}

// Items come and go: the list forgets those that have gone before it grows.
void CGUISkinData::RunAfterState(std::weak_ptr<TStateCommand> command) {
    const auto isGone = [](const auto& known) { return known.expired(); };
    if (followState_.size() == followState_.capacity())
        followState_.erase(std::remove_if(followState_.begin(), followState_.end(), isGone),
                           followState_.end());
    followState_.push_back(std::move(command));
}

void CGUISkinData::SetState(const CSkinModel::CState& state) {
    model_.SetState(state);
    // All others lie in the first one. It lays out once for all that follows.
    Layout::ILayoutCell* const root = rootCells_.empty() ? nullptr : rootCells_.front().get();
    const bool isLaidOut = root && root->IsLayoutEnabled();
    if (isLaidOut) root->EnableLayout(false);
    for (const auto& follower : std::vector(followState_)) // which may change meanwhile
        if (const std::shared_ptr<TStateCommand> command = follower.lock()) (*command)();
    if (isLaidOut) root->EnableLayout(true);
}

void CGUISkinData::Disconnect() {
    stateCommands_.clear();
    // A gesture that is under way ends with its control.
    while (!captureSources_.empty()) {
        const std::unique_ptr<CCaptureSource> last = std::move(captureSources_.back());
        captureSources_.pop_back();
        last->OnEnd();
    }
    for (const auto& cell : rootCells_)
        cell->EnableLayout(false); // or each item that leaves its collection would lay out the others
    model_.Reset();
    for (const auto& cell : rootCells_)
        cell->RemoveFromParent();
    for (Layout::ITableLayoutRow* row : std::exchange(rootRows_, {}))
        row->Remove();
    for (const S3DObject& root : std::exchange(root3DObjects_, {}))
        removed3DObjects_.push_back(root.parent.RemoveChild(root.object));
    // The last children first: that is where their parents find them soonest.
    for (auto widget = lightWidgets_.rbegin(); widget != lightWidgets_.rend(); ++widget)
        if (GUI::ILightWidget* parent = (*widget)->GetParent()) parent->RemoveChild(**widget);
    for (const auto& command : std::exchange(disconnectCommands_, {}))
        command->Execute();
}

void CGUISkinData::Clear() {
    Disconnect();
    model_.DeleteAll(); // with the items of collections, which still need the cells around them
    // What lies in others was made after them.
    const auto deleteAll = [](auto& owned) {
        while (!owned.empty())
            owned.pop_back();
    };
    deleteAll(rootCells_);
    deleteAll(removed3DObjects_);
    deleteAll(systemWidgets_);
    deleteAll(lightWidgets_);
    for (const Core::CCharString& path : std::exchange(fontFiles_, {}))
        Graphics::RemovePrivateFontResource(path);
}

// Gestures.

void CGUISkinData::AddCaptureSource(Core::IConstCapture& source) {
    captureSources_.push_back(std::make_unique<CCaptureSource>(*this, source));
}

void CGUISkinData::RemoveCaptureSource(Core::IConstCapture& source) {
    const auto removed = std::stable_partition(captureSources_.begin(), captureSources_.end(),
                                               [&](const auto& entry) { return !entry->IsOf(source); });
    const std::vector<std::unique_ptr<CCaptureSource>> gone(std::make_move_iterator(removed),
                                                            std::make_move_iterator(captureSources_.end()));
    captureSources_.erase(removed, captureSources_.end());
    for (const auto& entry : gone)
        entry->OnEnd();
}

void CGUISkinData::ChangeCaptureCount(int difference) {
    const bool wasCaptured = IsCaptured();
    captureCount_ += difference;
    if (IsCaptured() != wasCaptured) (wasCaptured ? end_ : begin_).Notify();
}

} // namespace Korvo::SkinEngine
