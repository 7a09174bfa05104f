/*
 * Checks timer ticks that are handed over to another thread through its invoker. The provider
 * ticks and the invoker's queue is run by hand, so a slow thread is simply one whose queue isn't
 * run for a while.
 */
#include "Korvo/System/CTimerWithThreadSynchronization.h"
#include "tests/Support/ManualThreadInvoker.h"
#include "tests/Support/ManualTimerProvider.h"
#include "tests/System/CommandCounter.h"

#include <gtest/gtest.h>

using Korvo::System::CTimerWithThreadSynchronization;

namespace {

struct TimerWithThreadSynchronization : testing::Test {
    ManualTimerProvider provider;
    ManualThreadInvoker invoker;
    std::unique_ptr<CTimerWithThreadSynchronization> timers =
        std::make_unique<CTimerWithThreadSynchronization>(provider, invoker);
    CommandCounter command;

    void Tick(int times) {
        for (int i = 0; i < times; ++i)
            provider.Tick();
    }
};

TEST_F(TimerWithThreadSynchronization, DropsTicksThatAThreadIsTooSlowFor) {
    timers->AddTimer(10, &command);
    Tick(17);
    EXPECT_EQ(1, invoker.GetQueueLength());
    // While one delivery waits unrun, ticks are dropped; the eighteenth posts another, so that two
    // runs come of eighteen ticks.
    Tick(1);
    EXPECT_EQ(2, invoker.GetQueueLength());
    EXPECT_EQ(0, command.runs);
    invoker.RunQueue();
    EXPECT_EQ(2, command.runs);
    for (int i = 0; i < 3; ++i) { // a thread that keeps up gets every tick
        Tick(1);
        EXPECT_EQ(1, invoker.RunQueue());
    }
    EXPECT_EQ(5, command.runs);
}

TEST_F(TimerWithThreadSynchronization, DeliversNothingOnceTheCommandWasRemoved) {
    timers->AddTimer(10, &command);
    Tick(1);
    RemoveTimer(*timers, command);
    EXPECT_EQ(0, provider.GetCount());
    timers->AddTimer(10, &command);
    // The old delivery is still taken from the queue, but it belongs to the removed timer. Adding
    // the same command again must not bring it back to life.
    EXPECT_EQ(1, invoker.RunQueue());
    EXPECT_EQ(0, command.runs);
    Tick(1);
    timers.reset(); // the delivery outlives it
    EXPECT_EQ(0, provider.GetCount());
    EXPECT_EQ(1, invoker.RunQueue());
    EXPECT_EQ(0, command.runs);
}

} // namespace
