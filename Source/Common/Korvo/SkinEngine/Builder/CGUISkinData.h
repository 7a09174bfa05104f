// Everything that a loaded skin consists of, or one item of a collection in it: the model and what the
// builder has handed over. Both go in two steps, so that nothing reacts to what has gone already:
//
//     data.Disconnect(); // the widgets show placeholders
//     data.Clear();
#pragma once

#include "Korvo/Core/CCharString.h"
#include "Korvo/Core/CEventProvider.h"
#include "Korvo/Core/ICommand.h"
#include "Korvo/Core/TArgEventProvider.h"
#include "Korvo/SkinEngine/Builder/ISkinUI.h"
#include "Korvo/SkinEngine/Model/CSkinModel.h"

#include <functional>
#include <vector>

namespace Korvo::SkinEngine {

class CGUISkinData : public virtual ISkinUI {
public:
    // None is owned; the log may be null.
    CGUISkinData(System::ITimerProvider* timers, System::IThreadInvoker* invoker, Core::IMessageLog* log);
    ~CGUISkinData() override;
    CGUISkinData(const CGUISkinData&) = delete;
    CGUISkinData& operator=(const CGUISkinData&) = delete;

    CSkinModel& GetModel() override { return model_; }
    const CSkinModel& GetModel() const { return model_; }
    void Disconnect() override;
    void Clear();
    void ForEachLoadedObject(const std::function<void(GUI::ICreatableWidget&)>& visit) const;

    void AddFontFile(const char* path) override { fontFiles_.emplace_back(path); }
    void AdoptSystemWidget(std::unique_ptr<GUI::ICreatableWidget> widget) override;
    void AdoptLightWidget(std::unique_ptr<GUI::ILightWidget> widget) override;
    void AdoptRootCell(std::unique_ptr<Layout::ILayoutCell> cell) override;
    void AdoptRootRow(Layout::ITableLayoutRow& row) override { rootRows_.push_back(&row); }
    void AdoptRoot3DObject(GUI::OpenGL::I3DObject& object, GUI::OpenGL::I3DObject& parent) override;
    void AddDisconnectCommand(std::unique_ptr<Core::ICommand> command) override;
    void AdoptStateCommand(std::shared_ptr<TStateCommand> command) override {
        stateCommands_.push_back(std::move(command));
    }
    void RunAfterState(std::weak_ptr<TStateCommand> command) override;
    void SetState(const CSkinModel::CState& state);

    using TItemEvents = Core::TArgEventProvider<const CoreUtilities::CMemMessageLog&>;
    TItemEvents& GetItemMistakeEvents() { return itemMistakes_; }
    void ReportItem(const CoreUtilities::CMemMessageLog& mistakes) override {
        itemMistakes_.Notify(mistakes);
    }

    void AddCaptureSource(Core::IConstCapture& source) override;
    void RemoveCaptureSource(Core::IConstCapture& source) override;
    Core::IEventProvider& GetBeginCaptureEventProvider() override { return begin_; }
    Core::IEventProvider& GetEndCaptureEventProvider() override { return end_; }
    bool IsCaptured() const override { return captureCount_ > 0; }

    int GetRefreshPriority() const override { return refreshPriority_; }
    void SetRefreshPriority(int priority) override { refreshPriority_ = priority; }

private:
    class CCaptureSource;
    void ChangeCaptureCount(int difference);

    CSkinModel model_;
    int refreshPriority_ = 0;
    std::vector<std::unique_ptr<GUI::ICreatableWidget>> systemWidgets_;
    std::vector<std::unique_ptr<GUI::ILightWidget>> lightWidgets_;
    std::vector<std::unique_ptr<Layout::ILayoutCell>> rootCells_;
    std::vector<Layout::ITableLayoutRow*> rootRows_; // their tables own them
    struct S3DObject {
        GUI::OpenGL::I3DObject &object, &parent;
    };
    std::vector<S3DObject> root3DObjects_;                                  // their parents own them,
    std::vector<std::unique_ptr<GUI::OpenGL::I3DObject>> removed3DObjects_; // until they are disconnected
    std::vector<Core::CCharString> fontFiles_;
    std::vector<std::unique_ptr<Core::ICommand>> disconnectCommands_;
    std::vector<std::shared_ptr<TStateCommand>> stateCommands_;
    std::vector<std::weak_ptr<TStateCommand>> followState_;

    TItemEvents itemMistakes_;
    std::vector<std::unique_ptr<CCaptureSource>> captureSources_;
    int captureCount_ = 0;
    Core::CEventProvider begin_, end_;
};

} // namespace Korvo::SkinEngine
