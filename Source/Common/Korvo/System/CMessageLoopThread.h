// A message loop that runs for as long as it exists. One per library, shared through TSingletonInstance,
// loads the models of all plug-ins and runs their serialization.
#pragma once

#include "Korvo/System/CMessageLoop.h"

namespace Korvo::System {

class CMessageLoopThread final : public CMessageLoop {
public:
    CMessageLoopThread() { Start(); }
    ~CMessageLoopThread() override { Stop(); }
};

} // namespace Korvo::System
