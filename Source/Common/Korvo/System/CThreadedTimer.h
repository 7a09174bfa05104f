// A timer service with a thread of its own, whose ticks run on the thread of an invoker. Starts disabled;
// timers that are added before run once it is enabled.
//
// Used on the thread that gets the ticks. After Enable(false) nothing ticks any more, but what was posted
// before still runs.
#pragma once

#include "Korvo/Core/IEnable.h"
#include "Korvo/System/CMessageLoop.h"
#include "Korvo/System/CMTEventProvider.h"
#include "Korvo/System/CTimerWithThreadSynchronization.h"

namespace Korvo::System {

class CThreadedTimer : public virtual ITimerProvider, public virtual Core::IEnable {
public:
    explicit CThreadedTimer(IThreadInvoker& invoker) : timers_(loop_, invoker) {}
    ~CThreadedTimer() override { loop_.Stop(); }

    void AddTimer(int milliseconds, Core::ICommand* command) override {
        timers_.AddTimer(milliseconds, command);
    }
    void RemoveTimer(Core::ICommand*& command, bool deleteCommand) override {
        timers_.RemoveTimer(command, deleteCommand);
    }

    // Starts or ends the thread. Stays disabled when the system gives no thread.
    void Enable(bool enabled) override;
    bool IsEnabled() const override { return isEnabled_; }
    Core::IEventProvider& GetEnabledEventProvider() override { return enabledChanged_; }

private:
    CMessageLoop loop_;
    CTimerWithThreadSynchronization timers_;
    CMTEventProvider enabledChanged_;
    std::atomic<bool> isEnabled_{false};
};

} // namespace Korvo::System
