#include "Korvo/System/CMessageLoopThread.h"
#include "Korvo/System/CThreadInvokerSerializer.h"
#include "tests/Support/ManualClock.h"
#include "tests/System/CommandCounter.h"

#include <cerrno>
#include <dlfcn.h>
#include <gtest/gtest.h>
#include <stdexcept>
#include <thread>

using namespace Korvo::System;
using Korvo::Core::ICommand;

namespace {

std::atomic<bool> hasThreads{true};

} // namespace

// Stands before the real call, so that a test can let the system run out of threads.
extern "C" __attribute__((visibility("default"))) int pthread_create(pthread_t* thread,
                                                                     const pthread_attr_t* attributes,
                                                                     void* (*routine)(void*),
                                                                     void* argument) noexcept {
    static const auto create =
        reinterpret_cast<decltype(&pthread_create)>(dlsym(RTLD_NEXT, "pthread_create"));
    return hasThreads ? create(thread, attributes, routine, argument) : EAGAIN;
}

namespace {

void Sleep(int milliseconds) { std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds)); }

bool Call(IThreadInvoker& loop, std::function<void()> action) {
    return loop.Invoke(new CommandCounter(std::move(action)), true);
}

void Post(IThreadInvoker& loop, std::function<void()> action) {
    loop.InvokeAsync(new CommandCounter(std::move(action)), true);
}

// Returns when the loop has run the timers that are due now: it looks for the next ones only after that.
void Settle(ITimerProvider& loop) {
    CEvent hasLookedTwice;
    int looks = 0;
    CommandCounter look([&] {
        if (++looks == 2) hasLookedTwice.Set();
    });
    loop.AddTimer(0, &look);
    hasLookedTwice.Wait();
    RemoveTimer(loop, look);
}

TEST(MessageLoop, RunsCommandsOnItsOwnThreadInOrder) {
    CMessageLoopThread loop;
    std::string log;
    EXPECT_TRUE(Call(loop, [&] {
        Post(loop, [&] { log += 'c'; });
        log += 'a';
        EXPECT_TRUE(Call(loop, [&] { log += 'b'; })); // at once, or it would wait for itself
    }));
    Call(loop, [&] { log += 'd'; });
    EXPECT_EQ("abcd", log);

    // A command that throws doesn't end the loop; its caller gets the exception.
    EXPECT_THROW(Call(loop, [] { throw std::runtime_error("no memory"); }), std::runtime_error);
    Post(loop, [] { throw std::runtime_error("no memory"); });
    CommandCounter throwing([] { throw std::runtime_error("no memory"); });
    loop.AddTimer(1, &throwing);
    while (throwing.runs < 2)
        Sleep(1);
    RemoveTimer(loop, throwing);
    EXPECT_TRUE(Call(loop, nullptr));
    loop.AddTimer(0, nullptr); // nothing to run either
    Settle(loop);
}

TEST(MessageLoop, MeasuresPeriodsFromStartToStart) {
    ManualClock clock;
    CMessageLoopThread loop;
    CommandCounter slow([&] { clock.Step(30); });
    const auto runsAfter = [&](int milliseconds) {
        clock.Step(milliseconds);
        Settle(loop);
        return slow.runs.load();
    };
    loop.AddTimer(100, &slow);
    EXPECT_EQ(0, runsAfter(99));
    EXPECT_EQ(1, runsAfter(1));
    EXPECT_EQ(1, runsAfter(69));
    EXPECT_EQ(2, runsAfter(1));
    EXPECT_EQ(3, runsAfter(470)); // late ticks are not caught up
    EXPECT_EQ(3, runsAfter(69));
    loop.AddTimer(40, &slow); // one timer, with a new period from now on
    EXPECT_EQ(3, runsAfter(39));
    EXPECT_EQ(4, runsAfter(1));
    RemoveTimer(loop, slow);
    EXPECT_EQ(4, runsAfter(1000));
}

TEST(MessageLoop, SleepsUntilTheNextTimerIsDue) {
    CMessageLoopThread loop;
    CommandCounter timer;
    CPreciseCPUWatch watch;
    watch.Start();
    loop.AddTimer(20, &timer);
    while (timer.runs < 5)
        Sleep(1);
    EXPECT_GE(watch.GetElapsedMs(), 98); // waits are rounded to whole milliseconds
    RemoveTimer(loop, timer);
}

TEST(MessageLoop, MayGoWithTimersOfTheObjectsOnItsThread) {
    CommandCounter timer;
    {
        CMessageLoopThread loop;
        Call(loop, [&] { loop.GetTimerSerializer().AddTimer(10, &timer); });
        while (timer.runs < 2)
            Sleep(1);
    }
    const int runs = timer.runs;
    Sleep(15);
    EXPECT_EQ(runs, timer.runs);
}

TEST(MessageLoop, DeletesCommandsOnce) {
    std::atomic<int> deleted{0};
    CommandCounter kept;
    const auto makeCommand = [&deleted] { return new CommandCounter(nullptr, &deleted); };
    CMessageLoop loop;
    ICommand* timer = makeCommand();
    loop.RemoveTimer(timer, true); // had no timer
    EXPECT_EQ(nullptr, timer);
    EXPECT_EQ(1, deleted);
    EXPECT_FALSE(loop.Invoke(makeCommand(), true)); // no thread to run it
    EXPECT_EQ(2, deleted);
    loop.InvokeAsync(makeCommand(), true);
    loop.Start();
    EXPECT_TRUE(loop.Invoke(makeCommand(), true));
    EXPECT_TRUE(loop.Invoke(&kept, false));
    EXPECT_EQ(4, deleted);
    for (int i = 1; i <= 1000; ++i) { // before the caller goes on
        loop.Invoke(makeCommand(), true);
        ASSERT_EQ(4 + i, deleted);
    }

    // A timer that has itself deleted goes when its command has returned.
    CEvent isOver;
    ICommand* selfish = nullptr;
    selfish = new CommandCounter(
        [&] {
            loop.RemoveTimer(selfish, true);
            EXPECT_EQ(1004, deleted);
            isOver.Set();
        },
        &deleted);
    loop.AddTimer(0, selfish);
    isOver.Wait();
    Call(loop, nullptr);
    EXPECT_EQ(1005, deleted);
}

TEST(MessageLoop, KeepsCommandsAndTimersWhileStopped) {
    CommandCounter timer, late;
    std::atomic<int> deleted{0};
    {
        CMessageLoop loop;
        loop.AddTimer(1, &timer);
        for (int run = 1; run <= 50; ++run) {
            loop.InvokeAsync(&late, false);
            ASSERT_TRUE(loop.Start());
            const int before = timer.runs;
            while (late.runs < run || timer.runs == before)
                std::this_thread::yield();
            if (run % 2 == 0) {
                Call(loop, [&loop] { loop.Stop(); }); // the thread may still be on its way out
            } else {
                std::thread other([&loop] { loop.Stop(); });
                loop.Stop();
                other.join();
            }
        }
        loop.InvokeAsync(new CommandCounter(nullptr, &deleted), true);
    }
    EXPECT_EQ(50, late.runs);
    EXPECT_EQ(1, deleted);
}

TEST(MessageLoop, ReportsThatTheSystemGivesNoThread) {
    hasThreads = false;
    CMessageLoopThread loop;
    std::atomic<int> deleted{0};
    EXPECT_FALSE(loop.Start());
    EXPECT_FALSE(loop.Invoke(new CommandCounter(nullptr, &deleted), true));
    EXPECT_EQ(1, deleted);
    hasThreads = true;
    EXPECT_TRUE(loop.Start());
    EXPECT_TRUE(Call(loop, nullptr));
}

TEST(CommandQueue, ReleasesWhoeverWaitsForADiscardedCommand) {
    CCommandQueue::SCompletion completion;
    std::atomic<int> deleted{0};
    {
        CCommandQueue queue;
        queue.Append(new CommandCounter(nullptr, &deleted), true, &completion);
    }
    completion.ended.Wait();
    EXPECT_FALSE(completion.hasRun);
    EXPECT_EQ(1, deleted);
}

// A timer whose command must not run once it was removed: by then its data is gone.
class Guarded : public virtual ICommand {
public:
    ~Guarded() override { isGone_ = true; }
    void Execute() override {
        EXPECT_FALSE(isGone_);
        ++runs;
        if (action) action();
    }
    std::function<void()> action;
    static std::atomic<int> runs;

private:
    bool isGone_ = false;
};
std::atomic<int> Guarded::runs{0};

TEST(MessageLoop, RunsNothingThatTwoThreadsRemoveWhileTimersRun) {
    CMessageLoopThread loop;
    CommandCounter permanent;
    loop.AddTimer(1, &permanent);
    const auto addAndRemove = [&loop] {
        for (int i = 0; i < 10000; ++i) {
            ICommand* timer = new Guarded;
            loop.AddTimer(i % 3, timer);
            if (i % 100 == 0) Sleep(1);
            loop.RemoveTimer(timer, true);
        }
    };
    std::thread first(addAndRemove), second(addAndRemove);
    first.join();
    second.join();
    EXPECT_GT(permanent.runs, 0);
    EXPECT_GT(Guarded::runs, 0);
    RemoveTimer(loop, permanent);
}

// The command puts itself back and changes other timers while another thread removes and deletes it.
TEST(MessageLoop, RemovesATimerThatChangesTimersMeanwhile) {
    CMessageLoopThread loop;
    CommandCounter other;
    for (int i = 0; i < 1000; ++i) {
        auto* guarded = new Guarded;
        CWaitableEvent isRunning;
        guarded->action = [&loop, &other, &isRunning, guarded] {
            isRunning.Set();
            RemoveTimer(loop, *guarded);
            loop.AddTimer(0, &other);
            loop.AddTimer(0, guarded);
            RemoveTimer(loop, other);
        };
        ICommand* timer = guarded;
        loop.AddTimer(0, timer);
        isRunning.Wait(-1);
        loop.RemoveTimer(timer, true);
    }
    const int runs = Guarded::runs;
    Settle(loop);
    EXPECT_EQ(runs, Guarded::runs);
}

TEST(ThreadInvokerSerializer, TakesCommandsFromOtherThreadsWhileItTicks) {
    CMessageLoopThread loop;
    CommandCounter command;
    std::atomic<int> deleted{0};
    {
        CThreadInvokerSerializer serializer(loop, loop);
        serializer.SetRefreshTime(0);
        serializer.Start();
        const auto post = [&] {
            for (int i = 0; i < 5000; ++i) {
                serializer.InvokeAsync(&command, false);
                serializer.InvokeAsync(new CommandCounter(nullptr, &deleted), true);
            }
        };
        std::thread first(post), second(post);
        first.join();
        second.join();
        while (command.runs < 10000)
            Sleep(1);
    }
    EXPECT_EQ(10000, command.runs);
    EXPECT_EQ(10000, deleted);
}

} // namespace
