// A thread that runs commands posted from other threads, and commands that are due every so many
// milliseconds. It sleeps until the next one.
//
// The rules of its locks, which everything built on it relies on:
// - Any thread may call it at any time; only the loop thread runs commands and timers, one after the other.
// - No lock is held while a command runs. So a command may add and remove timers, post commands and call
//   Invoke on its own loop, also while other threads do the same.
// - RemoveTimer on another thread waits while that very timer runs, and Invoke and Stop wait for the loop
//   thread. Whoever calls them must hold no lock, and be no thread, that a command of the loop waits for.
// - On the loop thread nothing waits: a timer that removes itself is out at once, and if it is to be deleted
//   that happens when its command has returned.
// - The loop is destroyed by a thread that is not its own.
#pragma once

#include "Korvo/System/CCommandQueue.h"
#include "Korvo/System/CCommandThread.h"
#include "Korvo/System/CPreciseCPUWatch.h"
#include "Korvo/System/CTimerSerializer.h"
#include "Korvo/System/IThreadInvoker.h"
#include "Korvo/System/ITimerProvider.h"

#include <atomic>
#include <deque>
#include <memory>
#include <thread>
#include <unordered_map>
#include <vector>

namespace Korvo::System {

class CMessageLoop : public virtual IThreadInvoker, public virtual ITimerProvider {
public:
    CMessageLoop();
    // Stops the loop. Commands that are still queued are deleted without running; whoever waits for one is
    // released.
    ~CMessageLoop() override;

    // Returns when the thread runs; false when the system gives no thread. Queued commands and timers of an
    // earlier run go on.
    bool Start();
    // Returns when the thread has ended; on the loop thread at once, and the loop ends after this command.
    void Stop();

    // False when the loop is not running or was destroyed before the command's turn. What the command throws
    // comes out here, as from a call; thrown by any other command or timer it is dropped.
    bool Invoke(Core::ICommand* command, bool deleteCommand) override;
    bool InvokeAsync(Core::ICommand* command, bool deleteCommand) override;

    // A command that has a timer already gets the new period, counted from now.
    void AddTimer(int milliseconds, Core::ICommand* command) override;
    void RemoveTimer(Core::ICommand*& command, bool deleteCommand) override;

    // All timers of the objects that live on the loop thread, on one tick. For use on that thread.
    CTimerSerializer& GetTimerSerializer() { return timerSerializer_; }

private:
    struct STimer {
        CPreciseCPUWatch watch; // since the last start of the command
        long long period = 0;   // in ticks of the watch
        bool isDue = false;     // waits in the due list
    };
    // The timer command that is being run.
    struct STimerRun {
        Core::ICommand* command = nullptr;
        bool isRemoved = false;                // by another thread: the command can't put itself back
        std::unique_ptr<Core::ICommand> owned; // the command, when it had itself deleted
        std::vector<CEvent*> waiting;          // of threads that removed it
    };

    bool IsLoopThread() const { return loopThreadId_ == std::this_thread::get_id(); }
    void Run();
    bool RunNextCommand();
    bool RunNextTimer();
    void EndTimerRun();
    int QueueDueTimers();
    void DropTimer(Core::ICommand* command);

    CCriticalSection startLock_; // one Start or Stop at a time; never taken on the loop thread
    std::atomic<bool> isRunning_{false};
    std::atomic<std::thread::id> loopThreadId_{};
    CWaitableEvent wake_;
    CEvent ready_;
    CCommandQueue commands_;

    CCriticalSection timersLock_; // guards the next three
    std::unordered_map<Core::ICommand*, STimer> timers_;
    std::deque<Core::ICommand*> due_;
    STimerRun timerRun_;

    CCommandThread thread_;
    CTimerSerializer timerSerializer_;
};

} // namespace Korvo::System
