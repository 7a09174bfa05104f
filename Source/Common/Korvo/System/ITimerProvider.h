// Runs commands every so many milliseconds on the provider's thread, measured from the start of one run to
// the start of the next; late ticks are not caught up.
#pragma once

#include "Korvo/Core/ICommand.h"

namespace Korvo::System {

class ITimerProvider {
public:
    // A command that is added again gets the new period; only CTimerSerializer runs it twice. Null does
    // nothing.
    virtual void AddTimer(int milliseconds, Core::ICommand* command) = 0;
    // The command doesn't run any more once this has returned. With the flag set it is deleted, also when it
    // had no timer, and the caller's pointer is cleared.
    virtual void RemoveTimer(Core::ICommand*& command, bool deleteCommand) = 0;
    virtual ~ITimerProvider() = default;
};

} // namespace Korvo::System
