#include "Korvo/Core/TCommand.h"
#include "Korvo/System/CCommandThread.h"
#include "Korvo/System/CMessageLoopThread.h"
#include "Korvo/System/CMTEventProvider.h"
#include "Korvo/System/CThreadedTimer.h"
#include "Korvo/System/TSingletonInstance.h"
#include "tests/Support/ManualThreadInvoker.h"
#include "tests/System/CommandCounter.h"

#include <gtest/gtest.h>
#include <thread>

using namespace Korvo::System;
using Korvo::Core::INotify;

namespace {

TEST(CommandThread, RunsItsCommandOnEachStart) {
    std::atomic<int> deleted{0};
    CCommandThread* self = nullptr;
    bool isCurrent = false;
    const auto command = new CommandCounter([&] { isCurrent = self->IsCurrentThread(); }, &deleted);
    {
        CCommandThread thread(command);
        self = &thread;
        EXPECT_EQ(WAIT_FAILED, thread.Wait(0));
        EXPECT_FALSE(thread.IsCurrentThread());
        for (int runs = 1; runs <= 2; ++runs) {
            EXPECT_NE(nullptr, thread.Start());
            WaitForThread(thread.GetThreadId());
            EXPECT_EQ(WAIT_OBJECT_0, thread.Wait(0));
            EXPECT_EQ(runs, command->runs);
            EXPECT_TRUE(isCurrent);
            EXPECT_FALSE(thread.IsCurrentThread());
        }
    }
    EXPECT_EQ(1, deleted);
}

TEST(WaitableEvent, AnswersTrueWhenTheTimeRunsOut) {
    CWaitableEvent event;
    EXPECT_TRUE(event.Wait(1));
    event.Set();
    EXPECT_TRUE(event.Wait(-1));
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
            EXPECT_GE(listener.calls, 1);
        }
    };
    std::thread other(work);
    work();
    other.join();
    EXPECT_EQ(4000, permanent.calls);
}

TEST(MTEventProvider, MayBeDestroyedByAListener) {
    auto provider = std::make_unique<CMTEventProvider>();
    const auto destroy = [&] { provider.reset(); };
    CommandCounter destroyer(destroy);
    const Korvo::Core::TCommand<CommandCounter> listener(&destroyer, &CommandCounter::Execute);
    Listener next;
    provider->AddListener(listener);
    provider->AddListener(next);
    provider->Notify();
    EXPECT_EQ(0, next.calls);
}

struct Shared {
    Shared() { EXPECT_EQ(1, ++alive); }
    ~Shared() { --alive; }
    static std::atomic<int> alive;
};
std::atomic<int> Shared::alive{0};

TEST(SingletonInstance, IsMadeOnceForHoldersOnSeveralThreads) {
    using Holder = TSingletonInstance<Shared, CCriticalSection>;
    const auto work = [] {
        for (int i = 0; i < 2000; ++i) {
            Holder first, second, unused;
            Shared* const instance = first.Acquire();
            EXPECT_NE(nullptr, instance);
            EXPECT_EQ(instance, second.Acquire());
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
        invoker.RunQueue(); // what was posted before
        const int runs = command.runs;
        Sleep(2);
        EXPECT_EQ(0, invoker.RunQueue());
        EXPECT_EQ(runs, command.runs);
    }
    EXPECT_EQ(40, switched.runs);

    timer->Enable(true);
    while (invoker.GetQueueLength() == 0)
        Sleep(0);
    timer.reset(); // with a tick under way
    const int runs = command.runs;
    invoker.RunQueue();
    EXPECT_EQ(runs, command.runs);
}

} // namespace
