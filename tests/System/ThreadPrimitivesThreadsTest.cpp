/*
 * Tries threads, locks, events, listener lists, shared instances and the threaded timer with real
 * threads. Many tests repeat a race in a loop and then compare counters that come out exact only
 * if no step was lost or done twice. A lost wake-up shows as a test that hangs, since the waits
 * for it have no time limit. The short sleeps give a wrong result the time to appear; they are not
 * what makes the right one come about.
 */
#include "Korvo/Core/TCommand.h"
#include "Korvo/System/CCommandThread.h"
#include "Korvo/System/CMessageLoopThread.h"
#include "Korvo/System/CMTEventProvider.h"
#include "Korvo/System/CThreadedTimer.h"
#include "Korvo/System/TSingletonInstance.h"
#include "tests/Support/ManualThreadInvoker.h"
#include "tests/System/CommandCounter.h"

#include <gtest/gtest.h>
#include <memory>
#include <set>
#include <thread>
#include <vector>

using namespace Korvo::System;
using Korvo::Core::INotify;

namespace {

void Sleep(int milliseconds) { std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds)); }

TEST(CommandThread, RunsItsCommandOnEachStart) {
    std::atomic<int> deleted{0};
    CCommandThread* self = nullptr;
    bool isCurrent = false;
    const auto command = new CommandCounter([&] { isCurrent = self->IsCurrentThread(); }, &deleted);
    {
        CCommandThread thread(command);
        // The command reads this pointer when it runs, so it has to be set before the first Start.
        self = &thread;
        // Before the first start there is nothing to wait for, which is told apart from a thread
        // that has ended.
        EXPECT_EQ(CThread::EWait::Failed, thread.Wait(0));
        EXPECT_FALSE(thread.IsCurrentThread());
        for (int runs = 1; runs <= 2; ++runs) {
            EXPECT_NE(nullptr, thread.Start());
            WaitForThread(thread.GetThreadId());
            EXPECT_EQ(CThread::EWait::Ended, thread.Wait(0));
            // The command may still be read here, as the thread object keeps it over both runs and
            // deletes it once, at the end of this scope.
            EXPECT_EQ(runs, command->runs);
            EXPECT_TRUE(isCurrent);
            EXPECT_FALSE(thread.IsCurrentThread());
        }
    }
    EXPECT_EQ(1, deleted);
}

TEST(Thread, IsWaitableAfterItsEndAndSharesItsIdWithNone) {
    // Zero is in the set from the start, so an id of zero fails the insertion below just as a
    // repeated one does.
    std::set<unsigned> ids{0};
    const auto wait = [](unsigned id) { WaitForThread(id); };
    for (int i = 0; i < 20; ++i) {
        bool hasRun = false;
        CThread thread(
            [](void* ran) {
                // Whatever a thread keeps for itself goes before anybody takes it for ended.
                static thread_local std::shared_ptr<void> own;
                // The deleter runs when the thread's own storage is destroyed, after the function
                // has returned. Wait must not report the end before that, or hasRun would still be
                // false.
                own.reset(ran, [](void* flag) { *static_cast<bool*>(flag) = true; });
                return true;
            },
            &hasRun);
        thread.Start();
        EXPECT_TRUE(ids.insert(thread.GetThreadId()).second);
        std::thread other(wait, thread.GetThreadId());
        EXPECT_EQ(CThread::EWait::Ended, thread.Wait(-1));
        EXPECT_TRUE(hasRun);
        EXPECT_EQ(CThread::EWait::Ended, thread.Wait(0));
        other.join();
    }
    // Neither zero nor the id of a thread that has ended may block the caller.
    wait(0);
    wait(*ids.rbegin()); // gone
}

TEST(CriticalSection, IsLeftAsOftenAsItWasEntered) {
    CCriticalSection section;
    std::atomic<bool> hasEntered{false};
    section.Lock();
    section.Lock();
    std::thread other([&] {
        const Korvo::Core::CAutoLock lock(section);
        hasEntered = true;
    });
    section.Unlock();
    // The lock was taken twice and left once, so it is still held. The pause gives the other
    // thread a chance to get in wrongly.
    Sleep(5);
    EXPECT_FALSE(hasEntered);
    section.Unlock();
    other.join();
}

TEST(WaitableEvent, ReleasesOneWaiterForEachTimeItIsSet) {
    CWaitableEvent event;
    std::atomic<int> released{0};
    std::vector<std::thread> waiters;
    for (int i = 0; i < 3; ++i)
        waiters.emplace_back([&] {
            event.Wait(-1);
            ++released;
        });
    for (int expected = 1; expected <= 3; ++expected) {
        event.Set();
        while (released < expected)
            std::this_thread::yield();
        // A second waiter released by the same Set would show up in this pause.
        Sleep(1);
        EXPECT_EQ(expected, released);
    }
    for (std::thread& waiter : waiters)
        waiter.join();
    EXPECT_TRUE(event.Wait(1)); // the time runs out
    // Nobody waits at this moment, so the event has to keep the signal for the endless wait that
    // follows.
    event.Set();
    EXPECT_TRUE(event.Wait(-1));
}

TEST(Event, ReleasesAllWhoWaitAlsoWhenItIsResetAtOnce) {
    CEvent event;
    std::atomic<int> waiting{0}, released{0};
    std::vector<std::thread> waiters;
    for (int i = 0; i < 20; ++i)
        waiters.emplace_back([&] {
            ++waiting;
            event.Wait();
            ++released;
        });
    while (waiting < 20)
        std::this_thread::yield();
    int sets = 0;
    // A thread raises the counter before it calls Wait, so one that is held up in between misses a
    // Set that is reset at once. A few more sets are therefore allowed, but fewer than five in
    // all.
    for (; released < 20; ++sets) {
        Sleep(10); // all of them get there
        event.Set();
        event.Reset();
        for (int i = 0; i < 200 && released < 20; ++i) // a busy machine takes its time to run them
            Sleep(1);
    }
    EXPECT_LT(sets, 5);
    for (std::thread& waiter : waiters)
        waiter.join();
}

// Whoever asks another thread for something waits on an event of its own, which goes at once.
TEST(Event, MayGoWhileItsSetterIsStillInsideItsCall) {
    constexpr int rounds = 20000;
    std::atomic<CEvent*> asked{nullptr};
    std::thread setter([&] {
        for (int i = 0; i < rounds; ++i) {
            CEvent* event;
            // The exchange takes the pointer and empties the slot in one step, so an event is set
            // once and the slot is free before the other side can store the next.
            while (!(event = asked.exchange(nullptr)))
                std::this_thread::yield();
            event->Set();
        }
    });
    for (int i = 0; i < rounds; ++i) {
        CEvent event;
        asked = &event;
        // Once this returns the event is destroyed, perhaps before Set has returned on the other
        // thread. Set must not touch the event after it has let the waiter go.
        event.Wait();
    }
    setter.join();
}

struct Listener : virtual INotify {
    void Notify() const override { ++calls; }
    mutable int calls = 0; // under the provider's lock
};

TEST(MTEventProvider, TakesListenersWhileItNotifies) {
    CMTEventProvider provider;
    Listener permanent;
    provider.AddListener(permanent);
    const auto work = [&provider] {
        for (int i = 0; i < 2000; ++i) {
            Listener listener;
            provider.AddListener(listener);
            provider.Notify();
            provider.RemoveListener(&listener);
            // It may be more than one, since the other thread's Notify reaches this listener too
            // while it is registered.
            EXPECT_GE(listener.calls, 1);
        }
    };
    std::thread other(work);
    work();
    other.join();
    // Both threads notify 2000 times, and this listener was registered throughout.
    EXPECT_EQ(4000, permanent.calls);
}

TEST(MTEventProvider, MayBeDestroyedByAListener) {
    auto provider = std::make_unique<CMTEventProvider>();
    const auto destroy = [&] { provider.reset(); };
    CommandCounter destroyer(destroy);
    // Turns a call of the counter's Execute into a notification, so that the first listener
    // destroys the provider while it is going through its list.
    const Korvo::Core::TCommand<CommandCounter> listener(&destroyer, &CommandCounter::Execute);
    Listener next;
    provider->AddListener(listener);
    provider->AddListener(next);
    provider->Notify();
    EXPECT_EQ(0, next.calls);
}

struct Shared {
    // Fails as soon as a second instance is made while one is still alive.
    Shared() { EXPECT_EQ(1, ++alive); }
    ~Shared() { --alive; }
    static std::atomic<int> alive;
};
std::atomic<int> Shared::alive{0};

TEST(SingletonInstance, IsMadeOnceForHoldersOnSeveralThreads) {
    using Holder = TSingletonInstance<Shared, CCriticalSection>;
    const auto work = [] {
        for (int i = 0; i < 2000; ++i) {
            // The holders go at the end of each round, so the instance may be destroyed just as
            // the other thread asks for it. The one that acquires nothing must not release
            // anything either.
            Holder first, second, unused;
            Shared* const instance = first.Acquire();
            EXPECT_NE(nullptr, instance);
            EXPECT_EQ(instance, second.Acquire());
            // Acquiring again through the same holder must not count twice, or the instance would
            // outlive the holders and alive would not return to 0.
            EXPECT_EQ(instance, first.Acquire());
        }
    };
    std::thread other(work);
    work();
    other.join();
    EXPECT_EQ(0, Shared::alive);
}

TEST(SingletonInstance, SharesTheLoopThreadOfALibrary) {
    const auto work = [] {
        for (int i = 0; i < 200; ++i) {
            CommandCounter command;
            TSingletonInstance<CMessageLoopThread, CCriticalSection> loop;
            // The command has run by the time this returns: it lies on this stack and its count is
            // read on the next line.
            EXPECT_TRUE(loop.Acquire()->Invoke(&command, false));
            EXPECT_EQ(1, command.runs);
        }
    };
    std::thread other(work);
    work();
    other.join();
}

TEST(ThreadedTimer, TicksOnTheInvokersThreadWhileEnabled) {
    ManualThreadInvoker invoker;
    CommandCounter command, switched;
    const Korvo::Core::TCommand<CommandCounter> listener(&switched, &CommandCounter::Execute);
    auto timer = std::make_unique<CThreadedTimer>(invoker);
    timer->GetEnabledEventProvider().AddListener(listener);
    timer->AddTimer(1, &command);
    EXPECT_FALSE(timer->IsEnabled());
    for (int i = 0; i < 20; ++i) {
        timer->Enable(true);
        const int before = command.runs;
        while (command.runs < before + 3)
            invoker.RunQueue();
        timer->Enable(false);
        // Disabling doesn't empty the invoker's queue, so it is drained before the count is taken.
        // After that, two periods of 1 ms must bring nothing new.
        invoker.RunQueue(); // what was posted before
        const int runs = command.runs;
        Sleep(2);
        EXPECT_EQ(0, invoker.RunQueue());
        EXPECT_EQ(runs, command.runs);
    }
    // Twenty rounds, with one notification for enabling and one for disabling.
    EXPECT_EQ(40, switched.runs);

    timer->Enable(true);
    // Makes sure that a tick is posted but not yet run when the timer goes. Running the queue
    // afterwards must not reach the command.
    while (invoker.GetQueueLength() == 0)
        std::this_thread::yield();
    timer.reset(); // with a tick under way
    const int runs = command.runs;
    invoker.RunQueue();
    EXPECT_EQ(runs, command.runs);
}

} // namespace
