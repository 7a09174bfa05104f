// What the viewers of curves and surfaces share: they follow the viewed object and the configurations of its
// axes. TObject is the object's interface, TViewer the viewer's. The object isn't owned: it outlives the
// viewer or is replaced first.
#pragma once

#include "Korvo/Core/IConnect.h"
#include "Korvo/DataModel/Controls/CParamViewerConfig.h"
#include "Korvo/DataModel/TObjectReaction.h"

namespace Korvo::DataModel::Controls {

template <class TObject, class TViewer>
class TFunctionViewer : public virtual TViewer,
                        public virtual Core::IUpdate,
                        public virtual Core::TIConnect<TObject> {
public:
    void Connect(TObject& object) override {
        const bool wasCaptured = IsCaptured();
        object_ = &object;
        followObject_.Follow(object_);
        FollowAxes();
        changed_.Notify();
        // Listeners hear a begin and an end for each gesture, also when the object is replaced within one.
        if (IsCaptured() != wasCaptured) (wasCaptured ? end_ : begin_).Notify();
    }
    void Update() override { changed_.Notify(); }

    Core::IEventProvider& GetChangedEventProvider() override { return changed_; }
    Core::IEventProvider& GetDisplayChangedEventProvider() override { return displayChanged_; }
    Core::IEventProvider& GetZoomChangedEventProvider() override { return zoomChanged_; }

    // The object's gestures.
    Core::IEventProvider& GetBeginCaptureEventProvider() override { return begin_; }
    Core::IEventProvider& GetEndCaptureEventProvider() override { return end_; }
    bool IsCaptured() const override { return object_->IsCaptured(); }

protected:
    explicit TFunctionViewer(TObject& object) : object_(&object) {}

    // Gives the configurations of the axes the object's descriptions.
    virtual void FollowAxes() = 0;

    // The derived viewer's configurations live as long as their listeners here.
    void ListenToAxis(CParamViewerConfig& axis) {
        axis.GetChangedEventProvider().AddListener(onAxisChanged_);
        axis.GetZoomChangedEventProvider().AddListener(zoomChanged_);
    }
    void OnDisplayChanged() {
        displayChanged_.Notify();
        changed_.Notify();
    }
    TObject& GetObject() const { return *object_; }

private:
    void OnBeginCapture() { begin_.Notify(); }
    void OnEndCapture() { end_.Notify(); }

    TObject* object_;
    Core::CEventProvider changed_, displayChanged_, zoomChanged_, begin_, end_;
    Core::TCommand<TFunctionViewer> onAxisChanged_{this, &TFunctionViewer::OnDisplayChanged};
    TObjectReaction<TFunctionViewer> followObject_{object_, this, &TFunctionViewer::Update,
                                                   &TFunctionViewer::OnBeginCapture,
                                                   &TFunctionViewer::OnEndCapture};
};

} // namespace Korvo::DataModel::Controls
