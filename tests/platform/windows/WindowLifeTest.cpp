// In which order windows hear of their making, their changes and their end.
#include "windowtesting.h"

#include <gtest/gtest.h>

// Follows a visible child from creation to its end. Record returns what the windows heard while
// its callable ran, each message after the window's name, so the strings check the order as well
// as the messages.
TEST(WindowLife, AChildHearsOfItsSizeBeforeItIsShown) {
    // Counted outside the block, so that the test class has gone too when the numbers are
    // compared.
    const size_t handles = Desktop::CountHandles();
    {
        TestClass tested;
        const HWND frame = tested.Create("frame", POPUP, {10, 20, 210, 120});
        Settle();
        HWND child = nullptr;
        // Places are given as edges: {5, 6, 35, 26} is 30 wide and 20 high, at (5,6) in the
        // parent.
        EXPECT_EQ("a:NCCREATE a:NCCALCSIZE a:CREATE a:SIZE(30,20) a:MOVE(5,6) "
                  "a:SHOWWINDOW(1) a:CHANGING a:CHANGED",
                  Record([&] {
                      child = tested.Create("a", CHILD, {5, 6, 35, 26}, frame);
                  }));
        EXPECT_TRUE(IsWindowVisible(child));
        // Creation only marks the window for painting; the message comes when the queue is worked
        // off. The background is erased from within the painting, hence the order.
        EXPECT_EQ("a:PAINT a:ERASEBKGND", Record([] { Settle(); }));
        // A visible window is hidden before it hears of its end.
        EXPECT_EQ("a:SHOWWINDOW(0) a:CHANGING a:CHANGED a:DESTROY a:NCDESTROY",
                  Record([&] { DestroyWindow(child); }));
        EXPECT_FALSE(IsWindow(child));
        DestroyWindow(frame);
    }
    EXPECT_EQ(handles, Desktop::CountHandles());
}

TEST(WindowLife, AShownFrameBecomesActive) {
    TestClass tested;
    HWND frame = nullptr;
    // Without WS_VISIBLE creation stops after the move, and nothing is activated. Unlike the child
    // above, a top-level window is first asked for its size limits.
    EXPECT_EQ("f:GETMINMAXINFO f:NCCREATE f:NCCALCSIZE f:CREATE f:SIZE(100,50) f:MOVE(0,0)", Record([&] {
                  frame = tested.Create("f", WS_POPUP, {0, 0, 100, 50});
              }));
    EXPECT_EQ("f:SHOWWINDOW(1) f:CHANGING f:CHANGED f:NCACTIVATE(1) f:ACTIVATE(1) f:SETFOCUS()",
              Record([&] { ShowWindow(frame, SW_SHOWNORMAL); }));
    EXPECT_EQ(frame, GetFocus());
    // Showing it again must not take the focus away from anyone inside.
    const HWND child = tested.Create("c", CHILD, {0, 0, 10, 10}, frame);
    SetFocus(child);
    // The frame is visible already, so there is nothing to tell, and the focus stays with the
    // child.
    EXPECT_EQ("", Record([&] { ShowWindow(frame, SW_SHOWNORMAL); }));
    EXPECT_EQ(child, GetFocus());
    DestroyWindow(frame);
    EXPECT_EQ(nullptr, GetActiveWindow());
}

TEST(WindowLife, ARefusedCreationEndsTheWindow) {
    HWND seen = nullptr;
    TestClass tested(0, [&seen](HWND window, UINT message, WPARAM, LPARAM, LRESULT& result) {
        // Create returns null here, so the handler is where the handle can be had.
        seen = window;
        // -1 as the answer to WM_CREATE refuses the window. It is stored for every message, but
        // true is returned for that one alone.
        result = -1;
        return message == WM_CREATE;
    });
    HWND made = nullptr;
    // No SIZE or MOVE follows the refusal, yet the window still gets both messages of its end, so
    // cleanup in either of them runs.
    EXPECT_EQ("a:GETMINMAXINFO a:NCCREATE a:NCCALCSIZE a:CREATE a:DESTROY a:NCDESTROY", Record([&] {
                  made = tested.Create("a", POPUP, {0, 0, 10, 10});
              }));
    EXPECT_EQ(nullptr, made);
    EXPECT_FALSE(IsWindow(seen));
}

TEST(WindowLife, ParentsEndFirstAndAreGoneLast) {
    TestClass tested;
    const HWND frame = tested.Create("f", WS_POPUP, {0, 0, 100, 100});
    const HWND outer = tested.Create("o", CHILD, {0, 0, 50, 50}, frame);
    tested.Create("i", CHILD, {0, 0, 20, 20}, outer);
    // A child as its parent makes the frame the owner, so a tip outlives its tool.
    const HWND owned = tested.Create("tip", WS_POPUP, {0, 0, 10, 10}, outer);
    EXPECT_EQ(frame, GetWindow(owned, GW_OWNER));
    // The owned tip ends completely before the frame starts. Then DESTROY runs from the parent
    // down, while the children still exist, and NCDESTROY from the innermost child up.
    EXPECT_EQ("tip:DESTROY tip:NCDESTROY f:DESTROY o:DESTROY i:DESTROY i:NCDESTROY o:NCDESTROY f:NCDESTROY",
              Record([&] { DestroyWindow(frame); }));
}

TEST(WindowLife, AnEndInsideTheEndIsHarmless) {
    int ends = 0;
    HWND dialog = nullptr;
    TestClass tested(0, [&](HWND, UINT message, WPARAM, LPARAM, LRESULT&) {
        ends += message == WM_NCDESTROY;
        // Both messages reach the field while the dialog is being destroyed, so this call is
        // nested in the outer DestroyWindow, and again in itself.
        if (message == WM_KILLFOCUS || message == WM_DESTROY) {
            DestroyWindow(dialog);
        }
        return false;
    });
    // Owner and dialog use a class without the handler, so the field alone starts the nested
    // calls.
    TestClass plain;
    const HWND owner = plain.Create("owner", POPUP, {0, 0, 100, 100});
    dialog = plain.Create("dialog", POPUP, {0, 0, 50, 50}, owner);
    const HWND field = tested.Create("field", CHILD, {0, 0, 10, 10}, dialog);
    // The nested call from KILLFOCUS carries out the whole destruction before the change of focus
    // is finished. That is why the owner's SETFOCUS comes last and names a field that is already
    // gone.
    SetFocus(field);
    // The field hears that it loses the focus while it is still there.
    EXPECT_EQ("dialog:ACTIVATE(0) owner:ACTIVATE(1) field:KILLFOCUS(owner) "
              "dialog:DESTROY field:DESTROY field:NCDESTROY dialog:NCDESTROY owner:SETFOCUS(field)",
              Record(" ACTIVATE KILLFOCUS SETFOCUS DESTROY NCDESTROY ", [&] { DestroyWindow(dialog); }));
    // Several calls destroyed the dialog, but the field must hear of its end once.
    EXPECT_EQ(1, ends);
    EXPECT_EQ(owner, GetActiveWindow());
    DestroyWindow(owner);
}

TEST(WindowLife, NobodyMovesOutOfOrIntoAWindowThatEnds) {
    TestClass tested;
    const HWND frame = tested.Create("f", POPUP, {0, 0, 100, 100});
    const HWND child = tested.Create("c", CHILD, {0, 0, 50, 50}, frame);
    const HWND other = tested.Create("o", POPUP, {0, 0, 100, 100});
    // Set after the windows are made, since the handler compares against their handles.
    tested.handle = [&](HWND window, UINT message, WPARAM, LPARAM, LRESULT&) {
        if (message == WM_DESTROY && window == child) {
            // Tries to save the child by moving it to the desktop while its parent is ending. It
            // must end all the same.
            SetParent(child, nullptr);
        } else if (message == WM_NCDESTROY && window == frame) {
            // The reverse: a live window tries to move into one at its last message. Were that to
            // succeed, it would be lost with the frame.
            SetParent(other, frame);
        }
        return false;
    };
    DestroyWindow(frame);
    EXPECT_FALSE(IsWindow(child));
    EXPECT_TRUE(IsWindowVisible(other));
    DestroyWindow(other);
}

// A handler that runs while somebody draws may do that.
TEST(WindowLife, DrawingGoesOnWhenTheWindowShrinksOrEnds) {
    TestClass tested;
    const HWND window = tested.Create("a", POPUP, {0, 0, 200, 200});
    const HDC dc = GetDC(window);
    const RECT all = {0, 0, 200, 200};
    FillRect(dc, &all, GetSysColorBrush(COLOR_WINDOW));
    MoveWindow(window, 0, 0, 20, 10, TRUE);
    FillRect(dc, &all, GetSysColorBrush(COLOR_WINDOW));
    RECT box = {};
    // The DC was taken at 200 by 200, but its clipping must follow the window, now 10 high.
    GetClipBox(dc, &box);
    EXPECT_EQ(10, box.bottom);
    DestroyWindow(window);
    // Nothing is compared after this: it is enough that drawing through the DC of a dead window,
    // and releasing it, does no harm.
    FillRect(dc, &all, GetSysColorBrush(COLOR_WINDOW));
    ReleaseDC(window, dc);
}

TEST(WindowLife, TheProcedureCanChangeWhileTheWindowIsMade) {
    // Static, because the inner lambda becomes a plain function pointer and so cannot capture
    // anything.
    static int seen = 0;
    TestClass tested(0, [](HWND window, UINT message, WPARAM, LPARAM, LRESULT&) {
        if (message == WM_CREATE) {
            // The unary plus turns the lambda into a function pointer, which the cast needs.
            // WM_SIZE comes after WM_CREATE, so it must already go to the new procedure.
            SetWindowLongA(
                window, GWL_WNDPROC,
                reinterpret_cast<LONG_PTR>(+[](HWND own, UINT later, WPARAM wParam, LPARAM lParam) {
                    seen += later == WM_SIZE;
                    return DefWindowProcA(own, later, wParam, lParam);
                }));
        }
        return false;
    });
    DestroyWindow(tested.Create("a", POPUP, {0, 0, 10, 10}));
    EXPECT_EQ(1, seen);
}

TEST(WindowLife, ClassesStayWhileTheyHaveWindows) {
    TestClass tested;
    const HWND window = tested.Create("a", WS_POPUP, {0, 0, 10, 10});
    WNDCLASSA description = {};
    char name[64];
    // The name is read back from the window, as the calls below need the very class that TestClass
    // registered.
    GetClassNameA(window, name, sizeof(name));
    description.lpfnWndProc = DefWindowProcA;
    description.lpszClassName = name;
    // The name is taken, and a class with a living window cannot be unregistered. Once the window
    // has gone it can, and then creating another fails.
    EXPECT_FALSE(RegisterClassA(&description));
    EXPECT_FALSE(UnregisterClassA(name, nullptr));
    DestroyWindow(window);
    EXPECT_TRUE(UnregisterClassA(name, nullptr));
    EXPECT_EQ(nullptr, tested.Create("b", WS_POPUP, {0, 0, 10, 10}));
}

TEST(WindowLife, DefaultPlacesAndSizes) {
    TestClass tested;
    const int unset = CW_USEDEFAULT;
    // Needed for its class name and as the parent of the child below.
    const HWND frame = tested.Create("f", WS_OVERLAPPEDWINDOW, {0, 0, 0, 0});
    const auto create = [&](DWORD style, HWND parent) {
        char name[64];
        GetClassNameA(frame, name, sizeof(name));
        RECT place = {};
        const HWND window =
            CreateWindowExA(0, name, "", style, 3, 4, unset, unset, parent, nullptr, nullptr, nullptr);
        GetWindowRect(window, &place);
        DestroyWindow(window);
        return SIZE{place.right - place.left, place.bottom - place.top};
    };
    // CW_USEDEFAULT has a meaning for overlapped windows; a child gets no width from it.
    EXPECT_EQ(0, create(WS_CHILD, frame).cx);
    EXPECT_GT(create(WS_OVERLAPPEDWINDOW, nullptr).cx, 100);
    DestroyWindow(frame);
}

TEST(WindowLife, CallsOnDeadWindowsFail) {
    TestClass tested;
    const HWND dead = tested.Create("a", POPUP, {0, 0, 10, 10});
    DestroyWindow(dead);
    // A handle that was once valid and one that never was must fail alike, without a crash.
    for (const HWND window : {dead, HWND(nullptr)}) {
        RECT place = {};
        POINT point = {};
        PAINTSTRUCT paint;
        EXPECT_FALSE(DestroyWindow(window));
        EXPECT_FALSE(ShowWindow(window, SW_SHOW));
        EXPECT_FALSE(MoveWindow(window, 0, 0, 5, 5, TRUE));
        EXPECT_FALSE(EnableWindow(window, FALSE));
        EXPECT_FALSE(GetWindowRect(window, &place));
        EXPECT_FALSE(ClientToScreen(window, &point));
        EXPECT_FALSE(InvalidateRect(window, nullptr, TRUE));
        EXPECT_FALSE(UpdateWindow(window));
        EXPECT_FALSE(ScrollWindow(window, 1, 1, nullptr, nullptr));
        EXPECT_FALSE(SetPropA(window, "name", &place));
        EXPECT_FALSE(SetWindowTextA(window, "text"));
        EXPECT_FALSE(PostMessageA(window, WM_APP, 0, 0));
        EXPECT_EQ(0u, SetTimer(window, 1, 10, nullptr));
        EXPECT_EQ(0, GetWindowLongA(window, GWL_STYLE));
        EXPECT_EQ(nullptr, GetParent(window));
        EXPECT_EQ(nullptr, SetParent(window, nullptr));
        EXPECT_EQ(nullptr, GetWindow(window, GW_CHILD));
        EXPECT_EQ(nullptr, SetCapture(window));
        EXPECT_EQ(nullptr, BeginPaint(window, &paint));
        EXPECT_FALSE(TrackPopupMenu(nullptr, 0, 0, 0, 0, window, nullptr));
        EXPECT_EQ(0, Desktop::GetWindowPicture(window).width);
    }
    // Outside the loop, because GetDC accepts null and then gives the DC of the screen.
    EXPECT_EQ(nullptr, GetDC(dead));
    EXPECT_EQ(nullptr, tested.Create("b", CHILD, {0, 0, 10, 10}, dead));
}
