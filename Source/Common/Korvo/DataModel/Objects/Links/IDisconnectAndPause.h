// Links and connections: can be detached from their objects for good, or made deaf for a while.
#pragma once

#include "Korvo/Core/IConnect.h"

namespace Korvo::DataModel {

class IDisconnectAndPause : public virtual Core::IDisconnect {
public:
    virtual void SetPause(bool paused) = 0;
};

} // namespace Korvo::DataModel
