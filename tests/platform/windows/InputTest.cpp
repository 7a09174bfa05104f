// What windows hear of the mouse and the keyboard.
#include "clock.h"
#include "windowtesting.h"

#include <gtest/gtest.h>

namespace {

// A filter for Record: only the messages named here appear in the recorded text, so others don't
// disturb what a test expects.
const std::string MOUSE = " MOUSEACTIVATE ACTIVATE MOUSEMOVE LBUTTONDOWN LBUTTONUP LBUTTONDBLCLK RBUTTONDOWN "
                          "RBUTTONUP MOUSEWHEEL MOUSEHOVER MOUSELEAVE CAPTURECHANGED ";
const std::string KEYS = " KEYDOWN KEYUP CHAR SYSKEYDOWN SYSCOMMAND ";

class Input : public testing::Test {
protected:
    // With the clock stopped, double clicks and hovering depend only on Clock::Step and not on how
    // fast the test runs.
    Input() { Clock::Freeze(); }
    ~Input() override {
        // Takes the pointer off the windows and lets the messages for that be handled while the
        // windows still exist, since members are destroyed after this body.
        Desktop::MoveMouse(-1, -1);
        Settle();
        Clock::Resume();
    }

    void Track(HWND window) {
        // A request holds for one hover and one leave. After that a window has to ask again.
        TRACKMOUSEEVENT request = {sizeof(request), TME_HOVER | TME_LEAVE, window, HOVER_DEFAULT};
        TrackMouseEvent(&request);
    }

    // The classes stand before the frame because its initialiser uses one of them.
    TestClass plain;
    TestClass doubled{CS_DBLCLKS};
    HWND frame = plain.Create("f", POPUP, {100, 100, 300, 300});
};

} // namespace

TEST_F(Input, DoubleClicksComeToClassesThatWantThem) {
    doubled.Create("d", CHILD, {0, 0, 50, 50}, frame);
    plain.Create("p", CHILD, {50, 0, 100, 50}, frame);
    Settle();
    const auto click = [](int x, int times) {
        // All the clicks are waiting before Settle handles the first one, and no time passes
        // between them.
        return Record(" LBUTTONDOWN LBUTTONUP LBUTTONDBLCLK ", [=] {
            for (int i = 0; i < times; ++i) {
                Desktop::Click(x, 120);
            }
            Settle();
        });
    };
    // The third press is an ordinary one: a double click uses up both of its presses, so the third
    // doesn't make another pair with the second.
    EXPECT_EQ(
        "d:LBUTTONDOWN(1) d:LBUTTONUP(0) d:LBUTTONDBLCLK(1) d:LBUTTONUP(0) d:LBUTTONDOWN(1) d:LBUTTONUP(0)",
        click(120, 3));
    EXPECT_EQ("p:LBUTTONDOWN(1) p:LBUTTONUP(0) p:LBUTTONDOWN(1) p:LBUTTONUP(0)", click(170, 2));
    click(120, 1);
    // Longer than the time allowed for a double click, so the press that follows is a first one
    // again.
    Clock::Step(600);
    EXPECT_EQ("d:LBUTTONDOWN(1) d:LBUTTONUP(0)", click(120, 1));
}

TEST_F(Input, ThePressActivatesBeforeItArrives) {
    // Created after the frame and therefore active, which makes the click on the frame change the
    // activation.
    const HWND other = plain.Create("o", POPUP, {0, 0, 50, 50});
    Settle();
    // The 2 says that a click was the cause. The button message comes only after the activation is
    // complete.
    EXPECT_EQ(
        "f:MOUSEMOVE(10,20) f:MOUSEACTIVATE o:ACTIVATE(0) f:ACTIVATE(2) f:LBUTTONDOWN(1) f:LBUTTONUP(0)",
        Record(MOUSE, [] {
            Desktop::Click(110, 120);
            Settle();
        }));
    DestroyWindow(other);
}

TEST_F(Input, TheMouseFallsThroughTransparentAndDisabledWindows) {
    // The answer to WM_NCHITTEST says that the mouse should go to whatever lies beneath.
    TestClass transparent(0, [](HWND, UINT message, WPARAM, LPARAM, LRESULT& result) {
        result = HTTRANSPARENT;
        return message == WM_NCHITTEST;
    });
    transparent.Create("t", CHILD, {0, 0, 50, 50}, frame);
    // Half as high as the transparent child. At y = 10 the mouse finds this window under it, at y
    // = 40 only the frame.
    plain.Create("below", CHILD, {0, 0, 50, 25}, frame);
    plain.Create("disabled", CHILD | WS_DISABLED, {50, 0, 100, 50}, frame);
    // Also a whole window can let the mouse through, as tips do.
    const HWND tip = transparent.Create("tip", POPUP, {100, 100, 300, 300});
    Settle();
    struct Case {
        int x, y;
        const char* expected;
    };
    for (const Case& point : {Case{110, 110, "below:MOUSEMOVE(10,10)"}, Case{110, 140, "f:MOUSEMOVE(10,40)"},
                              Case{160, 110, "f:MOUSEMOVE(60,10)"}}) {
        EXPECT_EQ(point.expected, Record(MOUSE, [&] {
                      Desktop::MoveMouse(point.x, point.y);
                      Settle();
                  }));
    }
    DestroyWindow(tip);
}

TEST_F(Input, ACapturedMouseStaysWithItsWindow) {
    const HWND left = plain.Create("a", CHILD, {0, 0, 50, 50}, frame);
    plain.Create("b", CHILD, {50, 0, 100, 50}, frame);
    Desktop::MoveMouse(110, 110);
    Settle();
    // Asked for while the pointer is inside, so that its leaving can be told later.
    Track(left);
    SetCapture(left);
    const auto moveTo = [](int x, int y) {
        return Record(MOUSE, [=] {
            Desktop::MoveMouse(x, y);
            Settle();
        });
    };
    // Positions count from the window with the capture, whose corner is at (100, 100) on the
    // screen. Thus 70 becomes -30.
    EXPECT_EQ("a:MOUSEMOVE(-30,60)", moveTo(70, 160));
    // The pointer is over the other child now, which hears nothing as long as the capture lasts.
    EXPECT_EQ("a:MOUSEMOVE(60,10)", moveTo(160, 110));
    // Only now has the pointer left it, and the next window hears of it after that.
    EXPECT_EQ("a:CAPTURECHANGED a:MOUSELEAVE b:MOUSEMOVE(10,10)", Record(MOUSE, [] {
                  ReleaseCapture();
                  Settle();
              }));
}

TEST_F(Input, HoveringAndLeavingAreToldOnce) {
    Desktop::MoveMouse(110, 110);
    Settle();
    Track(frame);
    const auto wait = [](int milliseconds) {
        return Record(MOUSE, [=] {
            Clock::Step(milliseconds);
            Settle();
        });
    };
    EXPECT_EQ("", wait(399));
    // The 399 milliseconds before and this one make 400, the default hover time.
    EXPECT_EQ("f:MOUSEHOVER", wait(1));
    // The hover isn't repeated, but the request to hear of the leaving is still open.
    EXPECT_EQ("", wait(1000));
    EXPECT_EQ("f:MOUSELEAVE", Record(MOUSE, [] {
                  Desktop::MoveMouse(20, 20);
                  Settle();
              }));
    // Nobody asked again.
    EXPECT_EQ("f:MOUSEMOVE(10,10)", Record(MOUSE, [] {
                  Desktop::MoveMouse(110, 110);
                  Settle();
                  Desktop::MoveMouse(20, 20);
                  Settle();
              }));
}

TEST_F(Input, ADisabledOwnerSendsThePressToItsDialog) {
    const HWND dialog = plain.Create("dialog", POPUP, {0, 0, 50, 50}, frame);
    const HWND other = plain.Create("o", POPUP, {400, 0, 450, 50});
    EnableWindow(frame, FALSE);
    Settle();
    // The click lands on the disabled frame. Its dialog is activated instead, although the pointer
    // isn't over it, and no window receives the press itself.
    EXPECT_EQ("o:ACTIVATE(0) dialog:ACTIVATE(2)", Record(MOUSE, [] {
                  Desktop::Click(110, 110);
                  Settle();
              }));
    DestroyWindow(other);
    DestroyWindow(dialog);
}

TEST_F(Input, TheWheelGoesToTheFocusAndOnToTheParents) {
    const HWND child = plain.Create("c", CHILD, {0, 0, 50, 50}, frame);
    SetFocus(child);
    // Outside the frame, so only the focus can have brought the wheel to the child.
    Desktop::MoveMouse(20, 20);
    Settle();
    EXPECT_EQ("c:MOUSEWHEEL f:MOUSEWHEEL", Record(MOUSE, [] {
                  Desktop::TurnWheel(-2 * WHEEL_DELTA);
                  Settle();
              }));
}

// Another program has the keyboard.
TEST_F(Input, TheWheelTurnsWhatIsUnderTheMouseWhileThePersonTypesElsewhere) {
    const HWND child = plain.Create("c", CHILD, {0, 0, 50, 50}, frame);
    SetFocus(child);
    Desktop::MoveMouse(250, 250);
    Settle();
    Desktop::SetForeground(false);
    Settle();
    const auto turn = [] {
        return Record(" MOUSEWHEEL ", [] {
            Desktop::TurnWheel(WHEEL_DELTA);
            Settle();
        });
    };
    // The child still has the focus to come back to, but the pointer is over the bare frame.
    EXPECT_EQ("f:MOUSEWHEEL", turn());
    Desktop::MoveMouse(120, 120);
    EXPECT_EQ("c:MOUSEWHEEL f:MOUSEWHEEL", turn());
    EnableWindow(frame, FALSE); // for a dialog
    // The pointer is over the child, whose parent is disabled, so nobody gets the wheel.
    EXPECT_EQ("", turn());
    EnableWindow(frame, TRUE);
    Desktop::SetForeground(true);
    Settle();
}

TEST_F(Input, CharactersComeBeforeTheirKeyIsHandled) {
    // A key that the field refuses goes on to its parent, after the character that it gave.
    TestClass fields;
    fields.handle = [](HWND window, UINT message, WPARAM wParam, LPARAM lParam, LRESULT&) {
        // For a key press this posts the message to the parent and returns true, so that it counts
        // as handled. For anything else it returns false without posting.
        return message == WM_KEYDOWN && PostMessageA(GetParent(window), message, wParam, lParam);
    };
    const HWND field = fields.Create("field", CHILD, {0, 0, 50, 50}, frame);
    SetFocus(field);
    Settle();
    // The field's character is put in the queue before its key is dispatched, so it is ahead of
    // the message that the field posts. The parent's key gives a character of its own when it is
    // taken, and the release comes after the posted messages.
    EXPECT_EQ("field:KEYDOWN(13) field:CHAR(13) f:KEYDOWN(13) f:CHAR(13) field:KEYUP(13)", Record(KEYS, [] {
                  Desktop::PressKey(VK_RETURN);
                  Desktop::ReleaseKey(VK_RETURN);
                  Settle();
              }));
    DestroyWindow(field);
}

TEST_F(Input, KeyStatesFollowTheMessagesTaken) {
    SetFocus(frame);
    Settle();
    Desktop::PressKey(VK_LSHIFT);
    // The key is pressed but its message hasn't been taken yet, so the state is still that of
    // before.
    EXPECT_GE(GetKeyState(VK_SHIFT), 0);
    // The left key arrives as the general VK_SHIFT, 16. Which side it was is seen from GetKeyState
    // below.
    EXPECT_EQ("f:KEYDOWN(16) f:KEYDOWN(65) f:CHAR(65)", Record(KEYS, [] {
                  Desktop::PressKey('A');
                  Settle();
              }));
    EXPECT_LT(GetKeyState(VK_SHIFT), 0);
    EXPECT_LT(GetKeyState(VK_LSHIFT), 0);
    EXPECT_GE(GetKeyState(VK_RSHIFT), 0);
    Desktop::ReleaseKey(VK_LSHIFT);
    // Whoever has another keyboard says himself what his keys give.
    EXPECT_EQ("f:KEYUP(16) f:KEYDOWN(65) f:CHAR(228)", Record(KEYS, [] {
                  // The character given here, 228, takes the place of the one that the key would
                  // have.
                  Desktop::PressKey('A', '\xE4');
                  Settle();
              }));
    EXPECT_GE(GetKeyState(VK_SHIFT), 0);
    Desktop::PressKey(VK_MENU);
    // With Alt held, F4 comes as a system key and leads to the command that closes the window.
    EXPECT_EQ("f:SYSKEYDOWN(18) f:SYSKEYDOWN(115) f:SYSCOMMAND", Record(KEYS, [] {
                  Desktop::PressKey(VK_F4);
                  Settle();
              }));
    EXPECT_FALSE(IsWindow(frame));
    // Otherwise Alt would still be down when the next test begins.
    Desktop::ReleaseKey(VK_MENU);
}
