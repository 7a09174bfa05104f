// A model object that somebody listens to: its changes and the gestures on it. A gesture under way when the
// object is replaced ends, and one under way at the new object begins, so that the begins and ends that the
// observer hears always come in pairs.
#pragma once

#include "Korvo/DataModel/CCascade.h"
#include "Korvo/DataModel/TObjectReaction.h"

#include <functional>
#include <utility>

namespace Korvo::DataModel {

template <class TObject>
class TObservedObject {
public:
    using THandler = std::function<void()>;

    TObservedObject(THandler onChanged, THandler onBegin, THandler onEnd)
        : onChanged_(std::move(onChanged)), onBegin_(std::move(onBegin)), onEnd_(std::move(onEnd)) {}

    TObject* Get() const { return object_; }

    void Set(TObject* object) {
        followObject_.Leave();
        object_ = nullptr;
        OnEnd();
        object_ = object;
        followObject_.Follow(object_);
        if (object_ && object_->IsCaptured()) OnBegin();
    }

private:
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
    TObjectReaction<TObservedObject> followObject_{this, &TObservedObject::OnChanged,
                                                   &TObservedObject::OnBegin, &TObservedObject::OnEnd};
};

} // namespace Korvo::DataModel
