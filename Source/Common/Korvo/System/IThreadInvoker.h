// Runs commands on a thread of its own: the only way values cross threads.
#pragma once

#include "Korvo/Core/ICommand.h"

namespace Korvo::System {

class IThreadInvoker {
public:
    // With the flag set the invoker owns the command and deletes it in any case: after it ran, or when it is
    // discarded. Without it the caller keeps the command alive until it has run.

    // Returns when the command has run; on the invoker's own thread it runs at once. False when it could not
    // run.
    virtual bool Invoke(Core::ICommand* command, bool deleteCommand) = 0;
    // Queues the command and returns at once. False when nothing will ever run it.
    virtual bool InvokeAsync(Core::ICommand* command, bool deleteCommand) = 0;
    virtual ~IThreadInvoker() = default;
};

} // namespace Korvo::System
