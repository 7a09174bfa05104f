// Threads, events and critical sections, as code written for Windows relies on them.
#include <windows.h>

#include <atomic>
#include <gtest/gtest.h>
#include <set>
#include <thread>
#include <vector>

namespace {

// Shared by a test and the threads it starts. The count is atomic because the waiters raise it
// while the test polls it.
struct Turn {
    HANDLE event;
    std::atomic<int> released{0};
};

DWORD WaitForTurn(void* argument) {
    Turn& turn = *static_cast<Turn*>(argument);
    const DWORD result = WaitForSingleObject(turn.event, INFINITE);
    // Counted after the wait, so a count of 2 means that two threads have got past the event.
    ++turn.released;
    return result;
}

DWORD AnswerOwnId(void*) { return GetCurrentThreadId(); }

TEST(Threads, AreWaitableAfterTheirEndAndNeverShareAnId) {
    std::set<DWORD> ids{GetCurrentThreadId()};
    for (int i = 0; i < 20; ++i) {
        DWORD id = 0, exitCode = 0;
        const HANDLE thread = CreateThread(nullptr, 0, AnswerOwnId, nullptr, 0, &id);
        // The thread may have ended by now, but the first handle, still open, keeps its id valid.
        const HANDLE other = OpenThread(SYNCHRONIZE, FALSE, id);
        EXPECT_EQ(WAIT_OBJECT_0, WaitForSingleObject(thread, INFINITE));
        EXPECT_EQ(WAIT_OBJECT_0, WaitForSingleObject(thread, 0));
        EXPECT_TRUE(CloseHandle(thread));
        // The second handle must work without the first, for waiting and for the exit code, which
        // is the thread's own id.
        EXPECT_EQ(WAIT_OBJECT_0, WaitForSingleObject(other, INFINITE));
        EXPECT_TRUE(GetExitCodeThread(other, &exitCode));
        EXPECT_EQ(id, exitCode);
        EXPECT_TRUE(ids.insert(id).second);
        CloseHandle(other);
    }
    EXPECT_EQ(nullptr, OpenThread(SYNCHRONIZE, FALSE, 0));
}

TEST(Events, AutomaticResetReleasesOneWaiterForEachSignal) {
    Turn turn{CreateEventA(nullptr, FALSE, FALSE, nullptr)};
    HANDLE threads[3];
    for (HANDLE& thread : threads)
        thread = CreateThread(nullptr, 0, WaitForTurn, &turn, 0, nullptr);
    for (int released = 1; released <= 3; ++released) {
        SetEvent(turn.event);
        // Setting an event that is already signalled adds nothing, so two quick signals could
        // release one thread. Each must be used up before the next.
        while (turn.released < released)
            Sleep(1);
    }
    for (const HANDLE thread : threads) {
        EXPECT_EQ(WAIT_OBJECT_0, WaitForSingleObject(thread, INFINITE));
        CloseHandle(thread);
    }
    // Had one signal released two threads, the third would have found no waiter and the event
    // would still be signalled here.
    EXPECT_EQ(WAIT_TIMEOUT, WaitForSingleObject(turn.event, 0));
    SetEvent(turn.event);
    // With nobody waiting the signal is kept, and the wait that takes it also resets the event, so
    // the next one times out.
    EXPECT_EQ(WAIT_OBJECT_0, WaitForSingleObject(turn.event, 0));
    EXPECT_EQ(WAIT_TIMEOUT, WaitForSingleObject(turn.event, 5));
    CloseHandle(turn.event);
    EXPECT_EQ(WAIT_FAILED, WaitForSingleObject(nullptr, 0));
}

// Whoever asks another thread for something waits on an event of its own and closes it at once.
TEST(Events, MayBeClosedWhileTheirSetterIsStillInsideItsCall) {
    constexpr int rounds = 20000;
    std::atomic<HANDLE> asked{nullptr};
    std::thread setter([&asked] {
        for (int i = 0; i < rounds; ++i) {
            HANDLE event;
            // The exchange takes the handle and empties the slot in one step, so no event is set
            // twice.
            while (!(event = asked.exchange(nullptr)))
                std::this_thread::yield();
            SetEvent(event);
        }
    });
    for (int i = 0; i < rounds; ++i) {
        const HANDLE event = CreateEventA(nullptr, TRUE, FALSE, nullptr);
        // The slot is free again by now: the previous wait ended after the setter had taken its
        // handle.
        asked = event;
        ASSERT_EQ(WAIT_OBJECT_0, WaitForSingleObject(event, INFINITE));
        // The wait can return before SetEvent does, so this may close the handle during that call.
        // The many rounds are there to hit that moment.
        CloseHandle(event);
    }
    setter.join();
}

TEST(CriticalSections, AreLeftAsOftenAsTheyWereEntered) {
    CRITICAL_SECTION section;
    InitializeCriticalSection(&section);
    const auto isFree = [&section] {
        bool entered = false;
        // The try needs another thread, since the owner could simply enter again. Joining it
        // before the return makes the plain bool enough.
        std::thread([&] {
            entered = TryEnterCriticalSection(&section);
            if (entered) LeaveCriticalSection(&section);
        }).join();
        return entered;
    };
    EnterCriticalSection(&section);
    EnterCriticalSection(&section);
    LeaveCriticalSection(&section);
    // Entered twice and left once, the section still belongs to this thread.
    EXPECT_FALSE(isFree());
    LeaveCriticalSection(&section);
    EXPECT_TRUE(isFree());
    DeleteCriticalSection(&section);
}

} // namespace
