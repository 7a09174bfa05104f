#include "Korvo/System/CThreadInvokerSerializer.h"

#include "Korvo/System/CCommandQueue.h"

#include <atomic>

namespace Korvo::System {

struct CThreadInvokerSerializer::SState {
    CCommandQueue queue;
    CCriticalSection runLock; // one tick at a time
    std::atomic<bool> isActive{false};
};

CThreadInvokerSerializer::CThreadInvokerSerializer(IThreadInvoker& invoker, ITimerProvider& timers)
    : invoker_(invoker), timers_(timers), state_(std::make_shared<SState>()) {}

CThreadInvokerSerializer::~CThreadInvokerSerializer() {
    Stop();
    DiscardCommands();
}

bool CThreadInvokerSerializer::Invoke(Core::ICommand* command, bool deleteCommand) {
    return invoker_.Invoke(command, deleteCommand);
}

bool CThreadInvokerSerializer::InvokeAsync(Core::ICommand* command, bool deleteCommand) {
    state_->queue.Append(command, deleteCommand);
    return true;
}

void CThreadInvokerSerializer::Execute() {
    const auto state = state_;
    Core::CAutoLock lock(state->runLock);
    while (state->isActive && state->queue.RunFirst()) {
    }
}

void CThreadInvokerSerializer::Start() {
    if (state_->isActive.exchange(true)) return;
    Register();
}

void CThreadInvokerSerializer::Stop() {
    if (state_->isActive.exchange(false)) Unregister();
}

void CThreadInvokerSerializer::DiscardCommands() { state_->queue.Discard(); }

void CThreadInvokerSerializer::SetRefreshTime(int milliseconds) {
    if (milliseconds == refreshTime_) return;
    refreshTime_ = milliseconds;
    if (!state_->isActive) return;
    Unregister();
    Register();
}

void CThreadInvokerSerializer::Register() { timers_.AddTimer(refreshTime_, this); }

void CThreadInvokerSerializer::Unregister() {
    Core::ICommand* tick = this;
    timers_.RemoveTimer(tick, false);
}

} // namespace Korvo::System
