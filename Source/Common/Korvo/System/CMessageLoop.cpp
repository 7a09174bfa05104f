/*
 * Run sleeps on wake_ until something is posted or the next timer is due, then takes turns between
 * one command and one due timer until neither is left, and has QueueDueTimers work out the next
 * sleep. Commands go through commands_; a timer goes from timers_ to due_ and, while it runs, is
 * noted in timerRun_, through which RemoveTimer and EndTimerRun settle who deletes it and who
 * waits.
 */
#include "Korvo/System/CMessageLoop.h"

#include "Korvo/Core/TCommand.h"

#include <algorithm>
#include <limits>
#include <optional>
#include <utility>

namespace Korvo::System {

CMessageLoop::CMessageLoop()
    : commands_(&wake_),
      thread_(new Core::TCommand<CMessageLoop>(this, &CMessageLoop::Run)),
      timerSerializer_(*this) {}

CMessageLoop::~CMessageLoop() {
    Stop();
    commands_.Discard(); // while the rest is still there for the destructors of commands
}

bool CMessageLoop::Start() {
    // startLock_ can't be taken here: Stop may hold it on another thread while it waits for this
    // one to end.
    if (IsLoopThread()) return isRunning_;
    Core::CAutoLock lock(startLock_);
    if (isRunning_) return true;
    thread_.Wait(-1); // an earlier run that a command stopped may still be on its way out
    // Set before the thread starts, or Run would find false and end at once.
    isRunning_ = true;
    ready_.Reset();
    wake_.Set(); // for what was queued meanwhile
    if (!thread_.Start()) {
        isRunning_ = false;
        return false;
    }
    // Run stores its thread id before it sets ready_, so IsLoopThread can tell the loop's thread
    // once Start has returned.
    ready_.Wait();
    return true;
}

void CMessageLoop::Stop() {
    if (IsLoopThread()) {
        isRunning_ = false;
        return;
    }
    Core::CAutoLock lock(startLock_);
    isRunning_ = false;
    wake_.Set();
    thread_.Wait(-1);
}

bool CMessageLoop::Invoke(Core::ICommand* command, bool deleteCommand) {
    if (IsLoopThread() || !isRunning_) {
        // Deletes an owned command on either way out, also when Execute throws.
        const Core::TOwnership<Core::ICommand> owner(command, deleteCommand);
        if (!IsLoopThread()) return false;
        command->Execute();
        return true;
    }
    CCommandQueue::SCompletion completion;
    commands_.Append(command, deleteCommand, &completion);
    completion.ended.Wait(); // from here on the loop may be gone
    if (completion.error) std::rethrow_exception(completion.error);
    return completion.hasRun;
}

bool CMessageLoop::InvokeAsync(Core::ICommand* command, bool deleteCommand) {
    commands_.Append(command, deleteCommand);
    return true;
}

void CMessageLoop::AddTimer(int milliseconds, Core::ICommand* command) {
    if (!command) return;
    {
        Core::CAutoLock lock(timersLock_);
        DropTimer(command);
        STimer& timer = timers_[command];
        timer.period = milliseconds * timer.watch.GetFrequency() / 1000;
        timer.watch.Start();
    }
    wake_.Set();
}

void CMessageLoop::RemoveTimer(Core::ICommand*& command, bool deleteCommand) {
    // Declared before the lock and the event, so an owned command is deleted last, with
    // timersLock_ released and its run over.
    std::unique_ptr<Core::ICommand> owned(deleteCommand ? command : nullptr);
    std::optional<CEvent> runEnded;
    {
        Core::CAutoLock lock(timersLock_);
        DropTimer(command);
        if (timerRun_.command == command && command) {
            if (IsLoopThread()) {
                timerRun_.owned = std::move(owned);
            } else {
                timerRun_.isRemoved = true;
                timerRun_.waiting.push_back(&runEnded.emplace());
            }
        }
    }
    if (runEnded) runEnded->Wait();
    if (deleteCommand) command = nullptr;
}

void CMessageLoop::Run() {
    loopThreadId_ = std::this_thread::get_id();
    ready_.Set();
    int untilNextTimer = -1;
    while (isRunning_) {
        wake_.Wait(untilNextTimer);
        bool hasRun = true;
        while (isRunning_ && hasRun) {
            hasRun = RunNextCommand();
            if (isRunning_) hasRun |= RunNextTimer();
        }
        if (isRunning_) untilNextTimer = QueueDueTimers();
    }
    loopThreadId_ = std::thread::id();
}

// A command that nobody waits for must not take the host's process with it when it throws.
bool CMessageLoop::RunNextCommand() {
    try {
        return commands_.RunFirst();
    } catch (...) {
        return true;
    }
}

bool CMessageLoop::RunNextTimer() {
    Core::ICommand* command;
    {
        Core::CAutoLock lock(timersLock_);
        if (due_.empty()) return false;
        command = due_.front();
        due_.pop_front();
        STimer& timer = timers_[command];
        timer.isDue = false;
        // Restarted before the command runs, so the period counts from start to start and includes
        // the run itself.
        timer.watch.Start();
        timerRun_.command = command;
    }
    try {
        command->Execute();
    } catch (...) {
    }
    EndTimerRun();
    return true;
}

void CMessageLoop::EndTimerRun() {
    STimerRun ended;
    {
        Core::CAutoLock lock(timersLock_);
        // The command may have called AddTimer for itself after the removal.
        if (timerRun_.isRemoved) DropTimer(timerRun_.command);
        std::swap(ended, timerRun_);
    }
    ended.owned.reset();
    for (CEvent* event : ended.waiting)
        event->Set();
}

// Answers the milliseconds until the next timer is due, -1 without timers.
int CMessageLoop::QueueDueTimers() {
    constexpr long long Never = std::numeric_limits<long long>::max();
    CPreciseCPUWatch scan;
    scan.Start();
    Core::CAutoLock lock(timersLock_);
    long long next = Never;
    for (auto& [command, timer] : timers_) {
        const long long remaining = timer.period - timer.watch.GetElapsed();
        // Kept on the scale of scan, so that the time this loop takes is deducted at the end: 5000
        // ticks left at scan time 100 give 5100, and at 300 there are 4800 to go. With a million
        // ticks per second, 4800 ticks are rounded to 5 ms.
        next = std::min(next, scan.GetElapsed() + remaining);
        if (remaining > 0) continue;
        timer.isDue = true;
        // due_ is empty when the scan begins, as Run has worked it off, so no command gets in
        // twice and DropTimer need erase only one entry.
        due_.push_back(command);
    }
    if (!due_.empty()) return 0;
    if (next == Never) return -1;
    const long long ticks = std::max(next - scan.GetElapsed(), 0LL);
    return static_cast<int>((ticks * 1000 + scan.GetFrequency() / 2) / scan.GetFrequency());
}

void CMessageLoop::DropTimer(Core::ICommand* command) {
    const auto found = timers_.find(command);
    if (found == timers_.end()) return;
    if (found->second.isDue) due_.erase(std::find(due_.begin(), due_.end(), command));
    timers_.erase(found);
}

} // namespace Korvo::System
