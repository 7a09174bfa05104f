// The gesture that a control, link or proxy passes on to another object. Whoever got the begin gets the end
// too, also when the gesture moves to another target or the forwarder goes. A target that somebody else holds
// already is left to them, with the end as with the begin.
#pragma once

#include "Korvo/Core/ICapture.h"

namespace Korvo::DataModel {

class CForwardedGesture {
public:
    explicit CForwardedGesture(Core::ICapture* target = nullptr) : target_(target) {}
    ~CForwardedGesture() { End(); }
    CForwardedGesture(const CForwardedGesture&) = delete;
    CForwardedGesture& operator=(const CForwardedGesture&) = delete;

    void Begin() {
        if (isOpen_) return;
        isOpen_ = true;
        isOwn_ = target_ && !target_->IsCaptured();
        if (isOwn_) target_->BeginCapture();
    }
    void End() {
        if (!isOpen_) return;
        isOpen_ = false;
        if (isOwn_) target_->EndCapture();
    }
    bool IsOpen() const { return isOpen_; }

    // A gesture under way ends at the old target and begins at the new one. Null is a target that ignores it.
    void SetTarget(Core::ICapture* target) {
        if (target == target_) return;
        const bool wasOpen = isOpen_;
        Core::ICapture* const previous = isOwn_ ? target_ : nullptr;
        // First, for listeners that begin the next gesture when this one ends.
        isOpen_ = false;
        target_ = target;
        if (!wasOpen) return;
        if (previous) previous->EndCapture();
        Begin();
    }

private:
    Core::ICapture* target_;
    bool isOpen_ = false;
    bool isOwn_ = false; // began at the target here
};

} // namespace Korvo::DataModel
