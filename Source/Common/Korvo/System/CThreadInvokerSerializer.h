// Collects commands that other threads post and runs them in one go on each tick of a timer: so they reach
// the user-interface thread of a skin window every 50 ms.
//
// Any thread posts commands. Everything else belongs to the thread of the timer provider.
#pragma once

#include "Korvo/Core/IRefreshTime.h"
#include "Korvo/System/IThreadInvoker.h"
#include "Korvo/System/ITimerProvider.h"

#include <memory>

namespace Korvo::System {

class CThreadInvokerSerializer : public virtual IThreadInvoker,
                                 public virtual Core::ICommand,
                                 public virtual Core::IRefreshTime {
public:
    // Synchronous calls go straight to the invoker.
    CThreadInvokerSerializer(IThreadInvoker& invoker, ITimerProvider& timers);
    // Stops, and deletes what is still queued without running it.
    ~CThreadInvokerSerializer() override;

    bool Invoke(Core::ICommand* command, bool deleteCommand) override;
    bool InvokeAsync(Core::ICommand* command, bool deleteCommand) override;

    // The tick: runs what is queued, with what is posted meanwhile.
    void Execute() override;

    // While stopped, commands wait.
    void Start();
    void Stop();
    // Deletes the queued commands without running them.
    void DiscardCommands();

    void SetRefreshTime(int milliseconds) override;
    int GetRefreshTime() const override { return refreshTime_; }

private:
    struct SState;

    void Register();
    void Unregister();

    IThreadInvoker& invoker_;
    ITimerProvider& timers_;
    std::shared_ptr<SState> state_; // a tick keeps it: its commands may destroy this object
    int refreshTime_ = 50;
};

} // namespace Korvo::System
