// The plain state of a gesture, for objects that keep it themselves.
#pragma once

#include "Korvo/Core/CEventProvider.h"
#include "Korvo/Core/ICapture.h"

namespace Korvo::Core {

class CCapture : public virtual ICapture {
public:
    IEventProvider& GetBeginCaptureEventProvider() override { return begin_; }
    IEventProvider& GetEndCaptureEventProvider() override { return end_; }
    bool IsCaptured() const override { return captured_; }

    // The flag changes before the event fires.
    void BeginCapture() override {
        if (captured_) return;
        captured_ = true;
        begin_.Notify();
    }
    void EndCapture() override {
        if (!captured_) return;
        captured_ = false;
        end_.Notify();
    }

private:
    CEventProvider begin_;
    CEventProvider end_;
    bool captured_ = false;
};

} // namespace Korvo::Core
