/*
 * Drives the command queue by hand-advanced time, so that no real clock or thread takes part.
 * Commands add their letter to a log when they run and raise a counter when they are deleted. The
 * log therefore shows the order of running, and the counter shows that commands which didn't run
 * were freed too.
 */
#include "Korvo/System/CThreadInvokerSerializer.h"
#include "tests/Support/ManualThreadInvoker.h"
#include "tests/Support/ManualTimerProvider.h"
#include "tests/System/CommandCounter.h"

#include <gtest/gtest.h>
#include <string>

using Korvo::System::CThreadInvokerSerializer;

namespace {

struct ThreadInvokerSerializer : testing::Test {
    ManualThreadInvoker invoker;
    ManualTimerProvider timers;
    std::unique_ptr<CThreadInvokerSerializer> serializer =
        std::make_unique<CThreadInvokerSerializer>(invoker, timers);
    std::string log;
    std::atomic<int> deleted{0};

    void Post(char name, std::function<void()> action = nullptr) {
        const auto run = [this, name, action] {
            log += name;
            if (action) action();
        };
        EXPECT_TRUE(serializer->InvokeAsync(new CommandCounter(run, &deleted), true));
    }
};

TEST_F(ThreadInvokerSerializer, RunsCommandsInOrderOnItsTicks) {
    Post('a', [this] { Post('c'); });
    Post('b');
    timers.Advance(100);
    EXPECT_EQ("", log);
    serializer->Start();
    timers.Advance(49);
    EXPECT_EQ("", log);
    // The tick comes at 50 ms. 'a' posts 'c' while it runs, and 'c' still gets its turn in that
    // tick, behind 'b'.
    timers.Advance(1);
    EXPECT_EQ("abc", log);
    EXPECT_EQ(3, deleted);
    Post('d', [this] { serializer->Stop(); });
    Post('e');
    serializer->SetRefreshTime(20);
    EXPECT_EQ(20, timers.GetPeriod(serializer.get()));
    timers.Advance(100);
    EXPECT_EQ("abcd", log);
    EXPECT_EQ(0, timers.GetCount());
    // 'e' was left in the queue by the stop, so it is deleted without having run: 3 + 'd' + 'e' =
    // 5.
    serializer->DiscardCommands();
    EXPECT_EQ(5, deleted);
}

TEST_F(ThreadInvokerSerializer, MayBeDestroyedWhileItRuns) {
    serializer->Start();
    // The command destroys the serializer in the middle of its tick, which then has to drop 'b'
    // unrun and give up its timer.
    Post('a', [this] { serializer.reset(); });
    Post('b');
    timers.Advance(50);
    EXPECT_EQ("a", log);
    EXPECT_EQ(2, deleted);
    EXPECT_EQ(0, timers.GetCount());
}

} // namespace
