// Hands the ticks of a provider on one thread to another thread. A slow thread is not flooded: while it has
// not answered a tick, the next 16 are dropped.
//
// Used on the thread that gets the ticks. A command that was removed is not run by a tick under way.
#pragma once

#include "Korvo/System/IThreadInvoker.h"
#include "Korvo/System/ITimerProvider.h"

#include <memory>
#include <unordered_map>

namespace Korvo::System {

class CTimerWithThreadSynchronization : public virtual ITimerProvider {
public:
    // The provider makes the ticks, the invoker takes them to their thread.
    CTimerWithThreadSynchronization(ITimerProvider& provider, IThreadInvoker& invoker)
        : provider_(provider), invoker_(invoker) {}
    ~CTimerWithThreadSynchronization() override;

    // A command that has a timer already gets the new period. Null is ignored.
    void AddTimer(int milliseconds, Core::ICommand* command) override;
    void RemoveTimer(Core::ICommand*& command, bool deleteCommand) override;

private:
    class CThreadSyncCommandAdapter;
    class CDelivery;
    struct SLink;

    void Remove(CThreadSyncCommandAdapter* adapter);

    ITimerProvider& provider_;
    IThreadInvoker& invoker_;
    std::unordered_map<Core::ICommand*, CThreadSyncCommandAdapter*> adapters_; // owned
};

} // namespace Korvo::System
