// Runs commands on a thread of its own: the only way values cross threads.
#pragma once

#include "Korvo/Core/ICommand.h"

namespace Korvo::System {

class IThreadInvoker {
public:
    // Both answer false when the command can't run there any more. With the flag set the invoker owns the
    // command and deletes it in any case: after it ran, or when it is discarded.

    // Returns when the command has run; on the invoker's own thread it runs at once.
    virtual bool Invoke(Core::ICommand* command, bool deleteCommand) = 0;
    // Queues the command and returns at once.
    virtual bool InvokeAsync(Core::ICommand* command, bool deleteCommand) = 0;
    virtual ~IThreadInvoker() = default;
};

} // namespace Korvo::System
