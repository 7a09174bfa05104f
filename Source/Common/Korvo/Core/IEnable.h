// The switch of whatever can be turned on and off.
#pragma once

#include "Korvo/Core/IEventProvider.h"

namespace Korvo::Core {

class IConstEnable {
public:
    virtual bool IsEnabled() const = 0;
    virtual IEventProvider& GetEnabledEventProvider() = 0;
    virtual ~IConstEnable() = default;
};

class IEnable : public virtual IConstEnable {
public:
    virtual void Enable(bool enabled) = 0;
};

} // namespace Korvo::Core
