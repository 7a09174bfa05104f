// Whatever can run backwards: viewer configurations, links and connections.
#pragma once

#include "Korvo/Core/IEventProvider.h"

namespace Korvo::DataModel {

class IReverse {
public:
    virtual void SetReverse(bool reverse) = 0;
    virtual bool IsReverse() const = 0;
    virtual Core::IEventProvider& GetReverseChangedEventProvider() = 0;
    virtual ~IReverse() = default;
};

} // namespace Korvo::DataModel
