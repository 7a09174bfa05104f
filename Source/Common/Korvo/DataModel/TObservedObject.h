// A model object that somebody listens to: its changes and the gestures on it. A gesture under way when the
// object is replaced ends, and one under way at the new object begins, so that the begins and ends that the
// observer hears always come in pairs.
#pragma once

#include "Korvo/Core/TCommand.h"
#include "Korvo/DataModel/CCascade.h"

#include <functional>
#include <utility>

namespace Korvo::DataModel {

template <class TObject>
class TObservedObject {
public:
    using THandler = std::function<void()>;

    TObservedObject(THandler onChanged, THandler onBegin, THandler onEnd)
        : onChanged_(std::move(onChanged)), onBegin_(std::move(onBegin)), onEnd_(std::move(onEnd)) {}
    ~TObservedObject() { Leave(); } // silent: the observer is going too
    TObservedObject(const TObservedObject&) = delete;
    TObservedObject& operator=(const TObservedObject&) = delete;

    TObject* Get() const { return object_; }

    void Set(TObject* object) {
        Leave();
        OnEnd();
        object_ = object;
        if (!object_) return;
        object_->GetBeginCaptureEventProvider().AddListener(begin_);
        object_->GetEndCaptureEventProvider().AddListener(end_);
        object_->GetValueChangedEventProvider().AddListener(changed_);
        if (object_->IsCaptured()) OnBegin();
    }

private:
    void Leave() {
        if (!object_) return;
        object_->GetBeginCaptureEventProvider().RemoveListener(&begin_);
        object_->GetEndCaptureEventProvider().RemoveListener(&end_);
        object_->GetValueChangedEventProvider().RemoveListener(&changed_);
        object_ = nullptr;
    }
    void OnChanged() {
        const CCascade step;
        if (step.IsWithinLimits()) onChanged_();
    }
    void OnBegin() {
        if (isHeld_) return;
        isHeld_ = true;
        onBegin_();
    }
    void OnEnd() {
        if (!isHeld_) return;
        isHeld_ = false;
        onEnd_();
    }

    TObject* object_ = nullptr;
    bool isHeld_ = false;
    THandler onChanged_, onBegin_, onEnd_;
    Core::TCommand<TObservedObject> changed_{this, &TObservedObject::OnChanged};
    Core::TCommand<TObservedObject> begin_{this, &TObservedObject::OnBegin};
    Core::TCommand<TObservedObject> end_{this, &TObservedObject::OnEnd};
};

} // namespace Korvo::DataModel
