/*
 * Hands commands from other threads to the thread of a window and checks that each one is run or
 * refused, and deleted exactly once if the invoker was given it. Invoke waits for the command,
 * InvokeAsync does not, and both report whether they accepted it. The window's thread must keep
 * processing messages for calls from elsewhere to run. Two shared counters of runs and deletions
 * carry the results.
 */
#include "Korvo/Core/TCommand.h"
#include "Korvo/GUI/Native/ThreadInvokers.h"

#include <desktop.h>
#include <gtest/gtest.h>

#include <atomic>
#include <thread>

using namespace Korvo::Core;
using namespace Korvo::GUI;

namespace {

// Counts what ran and what was deleted.
struct CCount {
    // Atomic because commands run on one thread and may be created, deleted and counted on
    // another.
    std::atomic<int> ran = 0, deleted = 0;
};

class CCounted : public virtual ICommand {
public:
    explicit CCounted(CCount& count, std::function<void()> action = nullptr)
        : count_(count), action_(std::move(action)) {}
    ~CCounted() override { ++count_.deleted; }
    void Execute() override {
        // The action comes first, so a thread that sees the count rise knows the action is over.
        // This object must also outlive its action, even one that deletes the invoker.
        if (action_) action_();
        ++count_.ran;
    }

private:
    CCount& count_;
    std::function<void()> action_;
};

class InvokersThreadsTest : public testing::Test {
protected:
    // Drains the queue while the counters still exist, since members are destroyed after this
    // body.
    ~InvokersThreadsTest() override { Desktop::ProcessMessages(); }

    HWND owner = CreateWindowExA(0, "Static", "", WS_POPUP, 0, 0, 10, 10, nullptr, nullptr, nullptr, nullptr);
    CCount count;
};

} // namespace

TEST_F(InvokersThreadsTest, CallsRunOnTheWindowsThread) {
    CWin32ThreadInvoker invoker(owner);
    const std::thread::id window = std::this_thread::get_id();
    EXPECT_TRUE(invoker.Invoke(new CCounted(count), true)); // at once
    EXPECT_EQ(count.ran, 1);

    std::atomic<bool> isDone = false;
    std::thread other([&] {
        const bool ran =
            invoker.Invoke(new CCounted(count, [&] { EXPECT_EQ(std::this_thread::get_id(), window); }), true);
        EXPECT_TRUE(ran);
        EXPECT_EQ(count.ran, 2); // it has waited
        CCounted kept(count);
        // Passing false leaves the command with its caller, which is why the same object can be
        // queued twice.
        EXPECT_TRUE(invoker.InvokeAsync(&kept, false));
        EXPECT_TRUE(invoker.InvokeAsync(&kept, false));
        invoker.Invoke(new CCounted(count), true);
        // The command lives on this thread's stack, so the thread may not leave before both queued
        // runs are done.
        while (count.ran < 5)
            std::this_thread::yield();
        isDone = true;
    });
    // Joining at once would block both threads: the other one waits for calls that only this loop
    // can run.
    while (!isDone)
        Desktop::ProcessMessages();
    // The kept command is destroyed after the flag is set, so its deletion is certain only after
    // the join. That makes 4 deletions for 5 runs, as it ran twice.
    other.join();
    EXPECT_EQ(count.ran, 5);
    EXPECT_EQ(count.deleted, 4);

    // Somebody else's message, and a call from within a call.
    EXPECT_FALSE(invoker.ExecutePending(12345));
    // Waiting for a call from within a call on the window's own thread must not block: both run, 5
    // + 2 = 7.
    invoker.Invoke(new CCounted(count, [&] { invoker.Invoke(new CCounted(count), true); }), true);
    EXPECT_EQ(count.ran, 7);
    DestroyWindow(owner);
}

TEST_F(InvokersThreadsTest, WhatNeverRunsIsDeletedAndSaidSo) {
    auto invoker = std::make_unique<CWin32ThreadInvoker>(owner);
    for (int i = 0; i < 3; ++i)
        EXPECT_TRUE(invoker->InvokeAsync(new CCounted(count), true));
    DestroyWindow(owner); // takes the hidden window along
    // Refused commands are deleted as well, so 3 queued and 2 refused make 5.
    EXPECT_FALSE(invoker->InvokeAsync(new CCounted(count), true));
    EXPECT_FALSE(invoker->Invoke(new CCounted(count), true));
    invoker.reset();
    Desktop::ProcessMessages();
    EXPECT_EQ(count.ran, 0);
    EXPECT_EQ(count.deleted, 5);
}

// As the editor does when a state asks it to close.
TEST_F(InvokersThreadsTest, CallsMayDeleteTheInvoker) {
    auto invoker = std::make_unique<CWin32ThreadInvoker>(owner);
    EXPECT_TRUE(invoker->Invoke(new CCounted(count, [&] { invoker.reset(); }), true));
    EXPECT_EQ(count.deleted, 1);
    DestroyWindow(owner);
}

// A project is saved on one thread while another one closes the window.
TEST_F(InvokersThreadsTest, WindowsThatEndReleaseWhoWaits) {
    for (int round = 0; round < 50; ++round) {
        auto window =
            CreateWindowExA(0, "Static", "", WS_POPUP, 0, 0, 10, 10, nullptr, nullptr, nullptr, nullptr);
        CWin32ThreadInvoker invoker(window);
        std::atomic<int> answers = 0;
        // The counters run on over all rounds, so each round compares only its own share.
        const int before = count.ran;
        std::thread other([&] {
            for (int i = 0; i < 20; ++i)
                answers += invoker.Invoke(new CCounted(count), true);
        });
        // Between 0 and 9 passes, so that the window ends at varying points of the other thread's
        // work.
        for (int i = 0; i < round % 10; ++i)
            Desktop::ProcessMessages();
        DestroyWindow(window);
        // No more messages are processed here, so this returns only if the window's end has
        // released a waiting call.
        other.join();
        // A call may answer true only if its command ran. Whichever way the 50 * 20 calls end, all
        // 1000 commands are deleted.
        EXPECT_EQ(answers, count.ran - before);
    }
    EXPECT_EQ(count.deleted, 1000);
    DestroyWindow(owner);
}
