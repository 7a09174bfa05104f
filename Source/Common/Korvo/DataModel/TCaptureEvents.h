// The change event and the gesture of every object that stores its value itself. What makes the object
// writable calls `changed_` and `capture_`.
#pragma once

#include "Korvo/Core/CCapture.h"
#include "Korvo/DataModel/ICaptureObject.h"

namespace Korvo::DataModel {

template <class T>
class TCaptureEvents : public virtual TIConstCaptureValue<T> {
public:
    Core::IEventProvider& GetValueChangedEventProvider() override { return changed_; }
    Core::IEventProvider& GetBeginCaptureEventProvider() override {
        return capture_.GetBeginCaptureEventProvider();
    }
    Core::IEventProvider& GetEndCaptureEventProvider() override {
        return capture_.GetEndCaptureEventProvider();
    }
    bool IsCaptured() const override { return capture_.IsCaptured(); }

protected:
    Core::CEventProvider changed_;
    Core::CCapture capture_;
};

} // namespace Korvo::DataModel
