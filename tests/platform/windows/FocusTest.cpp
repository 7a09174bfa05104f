// Activation, focus, capture and the disabling of windows.
#include "windowtesting.h"

#include <gtest/gtest.h>

#include <thread>

TEST(Focus, TheNewWindowIsKnownWhileTheOldOneLosesTheFocus) {
    // The wParam of WM_KILLFOCUS is the window that gets the focus. When the focus is cleared it
    // is null, and GetFocus has to be null by then as well.
    TestClass tested(0, [](HWND, UINT message, WPARAM next, LPARAM, LRESULT&) {
        if (message == WM_KILLFOCUS) {
            EXPECT_EQ(reinterpret_cast<HWND>(next), GetFocus());
        }
        return false;
    });
    const HWND frame = tested.Create("f", POPUP, {0, 0, 100, 100});
    const HWND first = tested.Create("a", CHILD, {0, 0, 10, 10}, frame);
    const HWND second = tested.Create("b", CHILD, {0, 0, 10, 10}, frame);
    EXPECT_EQ("f:KILLFOCUS(a) a:SETFOCUS(f)", Record([&] { SetFocus(first); }));
    // Setting the focus where it is already sends nothing.
    EXPECT_EQ("", Record([&] { SetFocus(first); }));
    EXPECT_EQ("a:KILLFOCUS(b) b:SETFOCUS(a)", Record([&] { EXPECT_EQ(first, SetFocus(second)); }));
    EXPECT_EQ("b:KILLFOCUS()", Record([&] { SetFocus(nullptr); }));
    // A hidden field hands the focus to its parent.
    SetFocus(first);
    EXPECT_EQ("a:KILLFOCUS(f) f:SETFOCUS(a)",
              Record(" KILLFOCUS SETFOCUS ", [&] { ShowWindow(first, SW_HIDE); }));
    DestroyWindow(frame);
}

// As a small dialog opens: its field has the focus before the dialog is seen, and losing it would close it.
TEST(Focus, AFieldOfAHiddenDialogKeepsTheFocusWhenTheDialogIsShown) {
    HWND field = nullptr;
    TestClass tested;
    TestClass dialogs;
    dialogs.handle = [&](HWND window, UINT message, WPARAM, LPARAM, LRESULT&) {
        if (message == WM_CREATE) {
            field = tested.Create("field", CHILD, {0, 0, 10, 10}, window);
            // Happens within CreateWindow, before the dialog's handle has been returned and before
            // it is visible.
            SetFocus(field);
        }
        return false;
    };
    const HWND owner = tested.Create("owner", POPUP, {0, 0, 100, 100});
    HWND dialog = nullptr;
    // The dialog is activated first and gets the focus itself. Only then does the field take it
    // over, so each of the two hears of its gain and the dialog also of its loss.
    EXPECT_EQ("owner:ACTIVATE(0) dialog:ACTIVATE(1) owner:KILLFOCUS(dialog) dialog:SETFOCUS(owner) "
              "dialog:KILLFOCUS(field) field:SETFOCUS(dialog)",
              Record(" ACTIVATE KILLFOCUS SETFOCUS ", [&] {
                  dialog = dialogs.Create("dialog", WS_OVERLAPPEDWINDOW, {0, 0, 90, 90}, owner);
              }));
    // Showing it brings no activation and no change of focus, since the dialog is already active.
    EXPECT_EQ("dialog:SHOWWINDOW(1) dialog:CHANGING dialog:CHANGED",
              Record([&] { ShowWindow(dialog, SW_SHOWNORMAL); }));
    EXPECT_EQ(field, GetFocus());
    DestroyWindow(owner);
}

TEST(Focus, LeavesWithThePersonAndComesBackToTheSameField) {
    TestClass tested;
    const HWND below = tested.Create("below", POPUP, {0, 0, 100, 100});
    const HWND window = tested.Create("window", POPUP, {0, 0, 100, 100});
    const HWND field = tested.Create("field", CHILD, {0, 0, 10, 10}, window);
    SetFocus(field);
    const std::string wanted = " ACTIVATE KILLFOCUS SETFOCUS ";
    // The empty brackets mean that no window of the program receives the focus.
    EXPECT_EQ("window:ACTIVATE(0) field:KILLFOCUS()", Record(wanted, [] { Desktop::SetForeground(false); }));
    EXPECT_EQ(nullptr, GetActiveWindow());
    Desktop::SetForeground(true);
    // Activating the window again isn't enough: the focus has to return to the child that had it.
    EXPECT_EQ(field, GetFocus());
    // What the pointer rests on is entered again.
    Desktop::MoveMouse(50, 50);
    Settle();
    // A pointer at rest gives no further messages, so the move recorded next can only come from
    // the return to the program.
    EXPECT_EQ("", Record(" MOUSEMOVE ", [] { Settle(); }));
    Desktop::SetForeground(false);
    EXPECT_EQ("window:MOUSEMOVE(50,50)", Record(" MOUSEMOVE ", [] {
                  Desktop::SetForeground(true);
                  Settle();
              }));
    // Who comes back by a click has chosen another window.
    Desktop::SetForeground(false);
    // This is chosen while the program is in the background, and counts for more than the field
    // remembered from before.
    SetFocus(below);
    Desktop::SetForeground(true);
    EXPECT_EQ(below, GetFocus());
    SetFocus(field);
    // A small dialog that closes when it loses the focus isn't there any more.
    Desktop::SetForeground(false);
    // The field goes with its window, so what was remembered no longer exists and the focus falls
    // to the window that is left.
    DestroyWindow(window);
    Desktop::SetForeground(true);
    EXPECT_EQ(below, GetFocus());
}

// The program may be busy while the person passes by something else, or moves its window by a little.
TEST(Focus, ComesBackToABusyProgram) {
    TestClass tested;
    const HWND window = tested.Create("window", POPUP, {0, 0, 100, 100});
    SetFocus(window);
    // Both changes are made on another thread and are complete before this one handles either of
    // them, as when the program is busy.
    std::thread([] {
        Desktop::SetForeground(false);
        Desktop::SetForeground(true);
    }).join();
    Settle();
    EXPECT_EQ(window, GetFocus());
    DestroyWindow(window);
}

// Alt and a drag move windows on many desktops. A click afterwards is a plain one.
TEST(Focus, KeysAreReleasedAlsoWhileThePersonIsAway) {
    TestClass tested;
    const HWND window = tested.Create("window", POPUP, {0, 0, 100, 100});
    SetFocus(window);
    std::thread([] { Desktop::PressKey(VK_MENU); }).join();
    Settle();
    // GetKeyState is negative while a key is down.
    EXPECT_LT(GetKeyState(VK_MENU), 0);
    Desktop::SetForeground(false);
    // The release comes while the program is in the background. If it were dropped, Alt would
    // still seem to be held after the return.
    std::thread([] { Desktop::ReleaseKey(VK_MENU); }).join();
    Desktop::SetForeground(true);
    Settle();
    EXPECT_GE(GetKeyState(VK_MENU), 0);
    DestroyWindow(window);
}

TEST(Focus, ADialogDisablesItsOwnerAndGivesTheFocusBack) {
    TestClass tested;
    const HWND owner = tested.Create("owner", POPUP, {0, 0, 100, 100});
    const HWND field = tested.Create("field", CHILD, {0, 0, 10, 10}, owner);
    SetFocus(field);
    SetCapture(field);
    // EnableWindow returns whether the window was disabled before. The focus and the capture leave
    // the field, though it is the owner that is disabled, and WM_ENABLE comes last.
    EXPECT_EQ("owner:CANCELMODE field:KILLFOCUS() field:CAPTURECHANGED owner:ENABLE(0)",
              Record([&] { EXPECT_FALSE(EnableWindow(owner, FALSE)); }));
    EXPECT_EQ("", Record([&] { EXPECT_TRUE(EnableWindow(owner, FALSE)); }));
    // The field itself isn't disabled, but a window within a disabled one can't have the focus
    // either.
    EXPECT_EQ(nullptr, SetFocus(field));
    EXPECT_EQ(nullptr, GetFocus());

    const HWND dialog = tested.Create("dialog", POPUP, {0, 0, 50, 50}, owner);
    DestroyWindow(dialog);
    // The owner is still disabled, so it can't take over when the dialog goes.
    EXPECT_EQ(nullptr, GetActiveWindow());
    // Enabling alone doesn't activate the owner. That takes the SetFocus below, which is why
    // programs enable the owner before they close a dialog.
    EXPECT_EQ("owner:ENABLE(1)", Record([&] { EnableWindow(owner, TRUE); }));
    SetFocus(owner);
    EXPECT_EQ(owner, GetActiveWindow());
    DestroyWindow(owner);
}

TEST(Focus, TheCaptureTellsItsOldOwner) {
    TestClass tested;
    const HWND frame = tested.Create("f", POPUP, {0, 0, 100, 100});
    const HWND child = tested.Create("c", CHILD, {0, 0, 10, 10}, frame);
    EXPECT_EQ("", Record([&] { EXPECT_EQ(nullptr, SetCapture(child)); }));
    // SetCapture returns the previous holder. If that is the same window, it isn't told of a loss.
    EXPECT_EQ("", Record([&] { EXPECT_EQ(child, SetCapture(child)); }));
    EXPECT_EQ("c:CAPTURECHANGED", Record([&] { EXPECT_EQ(child, SetCapture(frame)); }));
    EXPECT_EQ("f:CAPTURECHANGED", Record([&] { ReleaseCapture(); }));
    SetCapture(child);
    // A destroyed window gives up the capture and still hears of it.
    EXPECT_EQ("c:CAPTURECHANGED", Record(" CAPTURECHANGED ", [&] { DestroyWindow(child); }));
    EXPECT_EQ(nullptr, GetCapture());
    DestroyWindow(frame);
}

// The loop of a dialog that closes itself by a message, as programs write it.
TEST(Focus, AModalLoopEndsWithItsWindow) {
    TestClass tested(0, [](HWND window, UINT message, WPARAM, LPARAM, LRESULT&) {
        if (message == WM_APP) {
            DestroyWindow(window);
        }
        return message == WM_APP;
    });
    const HWND owner = tested.Create("owner", POPUP, {0, 0, 100, 100});
    const HWND other = tested.Create("other", POPUP, {0, 0, 100, 100});
    const HWND dialog = tested.Create("dialog", POPUP, {0, 0, 50, 50}, owner);
    EnableWindow(owner, FALSE);
    PostMessageA(dialog, WM_APP, 0, 0);
    while (IsWindow(dialog)) {
        MSG message = {};
        // Each message may destroy the dialog, so this is asked again before the next one is
        // taken.
        while (IsWindow(dialog) && PeekMessageA(&message, nullptr, 0, 0, PM_REMOVE)) {
            TranslateMessage(&message);
            DispatchMessageA(&message);
        }
        // After the dialog has gone there may be no further message, and WaitMessage would then
        // wait for ever.
        if (IsWindow(dialog)) {
            WaitMessage();
        }
    }
    // Its owner couldn't become active yet.
    EXPECT_EQ(other, GetActiveWindow());
    // From here on the owner can be activated, and SetFocus moves both activation and focus to it.
    EnableWindow(owner, TRUE);
    EXPECT_EQ("other:ACTIVATE(0) owner:ACTIVATE(1) other:KILLFOCUS(owner) owner:SETFOCUS(other)",
              Record(" ACTIVATE KILLFOCUS SETFOCUS ", [&] { SetFocus(owner); }));
}
