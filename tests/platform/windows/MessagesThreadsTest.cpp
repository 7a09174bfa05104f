// Messages between threads, timers, and what happens to windows whose thread ends.
#include "clock.h"
#include "desktop.h"
#include "windowtesting.h"

#include <gtest/gtest.h>

#include <atomic>
#include <thread>

namespace {

// Makes a window on a thread of its own, which takes messages until the window is gone.
class WindowThread {
public:
    // Returns only once the window exists, so GetWindow gives its handle from then on. The windows
    // passed in must outlive this object, since Run uses them.
    explicit WindowThread(TestClass& windows) : thread_([this, &windows] { Run(windows); }) {
        while (!window_) {
            std::this_thread::yield();
        }
    }
    ~WindowThread() { Join(); }

    HWND GetWindow() const { return window_; }
    // The window is asked to close itself, because DestroyWindow fails from any thread but the
    // window's own. After the join the thread is no longer joinable, so a second call, such as the
    // destructor's, does nothing.
    void Join() {
        if (thread_.joinable()) {
            PostMessageA(window_, WM_CLOSE, 0, 0);
            thread_.join();
        }
    }

private:
    void Run(TestClass& windows) {
        const HWND made = windows.Create("w", WS_POPUP, {0, 0, 10, 10});
        window_ = made;
        MSG message;
        while (IsWindow(made)) {
            while (PeekMessageA(&message, nullptr, 0, 0, PM_REMOVE)) {
                DispatchMessageA(&message);
            }
            // Dispatching may have destroyed the window; waiting then could last for ever, with
            // nothing left to wake the thread.
            if (IsWindow(made)) {
                WaitMessage();
            }
        }
    }

    // Declared before thread_, since the new thread writes it at once and it has to be initialised
    // by then.
    std::atomic<HWND> window_{nullptr};
    std::thread thread_;
};

} // namespace

TEST(MessagesThreads, ASentMessageRunsOnTheWindowsThread) {
    std::thread::id seen;
    TestClass tested(0, [&seen](HWND, UINT message, WPARAM wParam, LPARAM, LRESULT& result) {
        if (message == WM_APP) {
            seen = std::this_thread::get_id();
            result = static_cast<LRESULT>(wParam) * 2;
        }
        return message == WM_APP;
    });
    WindowThread other(tested);
    EXPECT_EQ(42, SendMessageA(other.GetWindow(), WM_APP, 21, 0));
    EXPECT_NE(std::this_thread::get_id(), seen);
    // A window can be destroyed only by its own thread, and the focus can't go to a window of
    // another one.
    EXPECT_FALSE(DestroyWindow(other.GetWindow()));
    EXPECT_EQ(nullptr, SetFocus(other.GetWindow()));
}

TEST(MessagesThreads, WhoeverWaitsForAnAnswerStillAnswers) {
    // The other window asks back before it answers.
    HWND own = nullptr;
    TestClass tested(0, [&own](HWND window, UINT message, WPARAM, LPARAM, LRESULT& result) {
        if (message == WM_APP) {
            // The own window answers 5 and the other adds 1, which makes 6. The first thread must
            // run the question from the other while it waits for its own answer, or both would
            // wait for ever.
            result = window == own ? 5 : SendMessageA(own, WM_APP, 0, 0) + 1;
        }
        return message == WM_APP;
    });
    own = tested.Create("own", WS_POPUP, {0, 0, 10, 10});
    WindowThread other(tested);
    EXPECT_EQ(6, SendMessageA(other.GetWindow(), WM_APP, 0, 0));
}

// Who comes from another program and is quicker than the window.
TEST(MessagesThreads, AQuickDragEndsAtTheWindowWhereItBegan) {
    TestClass tested(0, [](HWND window, UINT message, WPARAM, LPARAM, LRESULT&) {
        if (message == WM_LBUTTONDOWN) {
            SetCapture(window);
        } else if (message == WM_LBUTTONUP) {
            ReleaseCapture();
        }
        return false;
    });
    tested.Create("own", POPUP, {20, 0, 30, 10});
    WindowThread other(tested);
    ShowWindow(other.GetWindow(), SW_SHOW);
    for (const int end : {5, 50}) { // on the other window, and on none
        Desktop::SetForeground(false);
        Settle();
        EXPECT_EQ("own:LBUTTONDOWN(1) own:LBUTTONUP(0)", Record(" LBUTTONDOWN LBUTTONUP ", [end] {
                      // The whole drag is over before Settle lets the window handle the press, so
                      // SetCapture comes too late to steer the release, which must go to the
                      // window all the same.
                      Desktop::MoveMouse(25, 5);
                      Desktop::PressButton(Desktop::Button::Left);
                      Desktop::MoveMouse(end, 5);
                      Desktop::ReleaseButton(Desktop::Button::Left);
                      Settle();
                  }));
        EXPECT_EQ(nullptr, GetCapture());
    }
}

TEST(MessagesThreads, SendersGetNothingFromAWindowThatDies) {
    TestClass tested;
    const HWND own = tested.Create("own", WS_POPUP, {0, 0, 10, 10});
    std::atomic<bool> isSending{false};
    LRESULT answer = -1;
    std::thread sender([&] {
        isSending = true;
        answer = SendMessageA(own, WM_APP, 0, 0);
    });
    while (!isSending) {
        std::this_thread::yield();
    }
    // The flag is set just before the call, so this gives the sender time to be waiting in
    // SendMessageA. If it is later still, it gets 0 from the dead window too.
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
    DestroyWindow(own);
    sender.join();
    EXPECT_EQ(0, answer);
}

TEST(MessagesThreads, WindowsEndWithTheirThread) {
    TestClass tested;
    const size_t handles = Desktop::CountHandles();
    HWND left = nullptr;
    // The thread destroys neither its windows nor the timer, yet the handle count must be back
    // where it was.
    std::thread([&] {
        left = tested.Create("left", WS_POPUP, {0, 0, 10, 10});
        tested.Create("child", CHILD, {0, 0, 10, 10}, left);
        SetTimer(left, 1, 10, nullptr);
    }).join();
    EXPECT_FALSE(IsWindow(left));
    EXPECT_FALSE(PostMessageA(left, WM_APP, 0, 0));
    EXPECT_EQ(0, SendMessageA(left, WM_APP, 0, 0));
    EXPECT_EQ(handles, Desktop::CountHandles());
}

TEST(MessagesThreads, PostedMessagesKeepTheirOrder) {
    TestClass tested;
    const HWND own = tested.Create("own", WS_POPUP, {0, 0, 10, 10});
    const HWND child = tested.Create("child", WS_CHILD, {0, 0, 10, 10}, own);
    const HWND other = tested.Create("other", WS_POPUP, {0, 0, 10, 10});
    std::thread([&] {
        for (WPARAM i = 0; i < 3; ++i) {
            // Messages 0 and 2 go to own and 1 to its child, with those for other in between; they
            // must still come out as 0, 1, 2.
            PostMessageA(i == 1 ? child : own, WM_APP, i, 0);
            PostMessageA(other, WM_APP, i, 0);
        }
    }).join();
    // Asking for a window includes its children.
    MSG message = {};
    for (WPARAM i = 0; i < 3; ++i) {
        ASSERT_TRUE(PeekMessageA(&message, own, 0, 0, PM_REMOVE));
        EXPECT_EQ(i, message.wParam);
    }
    EXPECT_FALSE(PeekMessageA(&message, own, 0, 0, PM_REMOVE));
    // What waits for a window dies with it.
    DestroyWindow(other);
    EXPECT_FALSE(PeekMessageA(&message, nullptr, 0, 0, PM_REMOVE));
}

// Ticks come faster than the windows can be painted, from a timer and from another thread.
TEST(MessagesThreads, SlowPaintersAreThroughWithTheirMessagesOnceEachWindowIsPainted) {
    Clock::Freeze();
    HWND first = nullptr, second = nullptr;
    int paintings = 0;
    TestClass tested(0, [&](HWND, UINT message, WPARAM, LPARAM, LRESULT&) {
        if (message == WM_PAINT && ++paintings < 20) { // or it would go on for ever
            // One painting takes longer than the timer's 40 ms, so a tick is due again each time.
            // With the message posted below, each painting brings about the next, and it is up to
            // ProcessMessages to stop.
            Clock::Step(100);
            std::thread([first] { PostMessageA(first, WM_APP, 0, 0); }).join();
        } else if (message == WM_TIMER || message == WM_APP) {
            InvalidateRect(first, nullptr, FALSE);
            InvalidateRect(second, nullptr, FALSE);
        }
        return false;
    });
    first = tested.Create("first", POPUP, {0, 0, 10, 10});
    second = tested.Create("second", POPUP, {20, 0, 30, 10});
    SetTimer(second, 1, 40, nullptr);
    for (int i = 0; i < 3; ++i) {
        const std::string painted = Record(" PAINT ", Desktop::ProcessMessages);
        EXPECT_NE(std::string::npos, painted.find("first:PAINT second:PAINT")) << painted;
    }
    // Twenty would mean that the cap in the handler ended the painting, not ProcessMessages.
    EXPECT_LT(paintings, 20);
    tested.handle = nullptr;
    Clock::Resume();
}

TEST(MessagesThreads, PicturesOfOtherThreadsArriveWhenTheyTakeMessages) {
    TestClass tested;
    WindowThread other(tested);
    Picture picture;
    while (picture.width == 0) {
        picture = Desktop::GetWindowPicture(other.GetWindow());
        std::this_thread::yield();
    }
    EXPECT_EQ(10, picture.width);
}

TEST(MessagesThreads, DialogsEndWhenThePersonIsGone) {
    // While somebody attends, the box waits for an answer; after 50 ms nobody does, and it ends as
    // if cancelled.
    Desktop::SetAttended(true);
    std::thread person([] {
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        Desktop::SetAttended(false);
    });
    EXPECT_EQ(IDCANCEL, MessageBoxA(nullptr, "Text", "Caption", MB_OKCANCEL));
    person.join();
}

TEST(MessagesThreads, TimersComeLastAndNeverPileUp) {
    Clock::Freeze();
    TestClass tested;
    const HWND own = tested.Create("t", POPUP, {0, 0, 10, 10});
    Settle();
    const auto wait = [](int milliseconds) {
        return Record(" TIMER APP PAINT ", [=] {
            Clock::Step(milliseconds);
            Settle();
        });
    };
    SetTimer(own, 1, 100, nullptr);
    // An interval of 1 ms counts as 10, the shortest there is: nothing comes after 9, and a tick
    // after one more.
    SetTimer(own, 2, 1, nullptr);
    EXPECT_EQ("", wait(9));
    EXPECT_EQ("t:TIMER(2)", wait(1));
    PostMessageA(own, WM_APP, 0, 0);
    InvalidateRect(own, nullptr, TRUE);
    // At 355 ms, timer 2 has been due 34 times since its last tick and timer 1 three times, yet
    // each comes once, after the posted message and the painting.
    EXPECT_EQ("t:APP(0) t:PAINT t:TIMER(2) t:TIMER(1)", wait(345));
    // The same id only changes the time.
    SetTimer(own, 1, 250, nullptr);
    EXPECT_TRUE(KillTimer(own, 2));
    EXPECT_FALSE(KillTimer(own, 2));
    // Timer 1 starts anew from here: nothing at 249 ms, a tick at 250.
    EXPECT_EQ("", wait(249));
    EXPECT_EQ("t:TIMER(1)", wait(1));
    DestroyWindow(own);
    EXPECT_EQ("", wait(1000));
    Clock::Resume();
}
