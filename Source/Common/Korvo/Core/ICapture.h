// The gesture of a user who holds an object: begins before the first value of a drag, ends after the last.
// One flag, not a count.
#pragma once

#include "Korvo/Core/IEventProvider.h"

namespace Korvo::Core {

class IConstCapture {
public:
    virtual IEventProvider& GetBeginCaptureEventProvider() = 0;
    virtual IEventProvider& GetEndCaptureEventProvider() = 0;
    virtual bool IsCaptured() const = 0;
    virtual ~IConstCapture() = default;
};

class ICapture : public virtual IConstCapture {
public:
    virtual void BeginCapture() = 0;
    virtual void EndCapture() = 0;
};

} // namespace Korvo::Core
