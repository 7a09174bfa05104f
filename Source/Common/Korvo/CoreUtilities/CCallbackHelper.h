// A registration that lasts as long as this object.
#pragma once

#include "Korvo/Core/IEventProvider.h"

namespace Korvo::CoreUtilities {

class CCallbackHelper {
public:
    CCallbackHelper(Core::IEventProvider& provider, const Core::INotify& listener)
        : provider_(provider), listener_(listener) {
        provider_.AddListener(&listener_);
    }
    virtual ~CCallbackHelper() { provider_.RemoveListener(&listener_); }
    CCallbackHelper(const CCallbackHelper&) = delete;
    CCallbackHelper& operator=(const CCallbackHelper&) = delete;

private:
    Core::IEventProvider& provider_;
    const Core::INotify& listener_;
};

} // namespace Korvo::CoreUtilities
