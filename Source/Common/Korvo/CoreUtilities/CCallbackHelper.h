// Registers what is a listener already, say another event, for as long as this object lives. For a member
// function there is Core/TReaction.h.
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
