// The gesture that a control, link or proxy passes on to another object. Whoever got the begin gets the end
// too, also when the gesture moves to another target or the forwarder goes.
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
        if (target_) target_->BeginCapture();
    }
    void End() {
        if (!isOpen_) return;
        isOpen_ = false;
        if (target_) target_->EndCapture();
    }
    bool IsOpen() const { return isOpen_; }

    // A gesture under way ends at the old target and begins at the new one. Null is a target that ignores it.
    void SetTarget(Core::ICapture* target) {
        if (target == target_) return;
        const bool wasOpen = isOpen_;
        Core::ICapture* const previous = target_;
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
};

} // namespace Korvo::DataModel
