// Tooltips: when they come and go, and that they don't get in the way.
#include "clock.h"
#include "controltesting.h"

#include <commctrl.h>

namespace {

// The fixture gives each test a tool, a tip that knows it, and helpers to move the mouse and step
// the clock. The tool is not subclassed, so the tip learns of a move when Point relays it;
// IsShownAfter then lets time pass and looks. The tip is no child of the tool, so the destructor
// has to end it.
class Tooltips : public ControlTest {
protected:
    Tooltips() {
        TOOLINFOA description = Describe("No text");
        Ask(tip, TTM_ADDTOOLA, 0, reinterpret_cast<LPARAM>(&description));
        // A tip breaks its text at newlines once it has a maximum width, which the two-line text
        // in ChangeWhileTheyShow needs.
        Ask(tip, TTM_SETMAXTIPWIDTH, 0, 4096);
        SetTipText("One line");
    }
    ~Tooltips() override { DestroyWindow(tip); }

    TOOLINFOA Describe(const char* text) {
        // TOOLINFOA wants a writable string that outlives this call, so the fixture keeps it. The
        // next Describe overwrites it: use one description before asking for another.
        text_ = text;
        TOOLINFOA description = {};
        description.cbSize = sizeof(description);
        description.uFlags = TTF_IDISHWND | TTF_TRANSPARENT;
        // Window and id together name the tool, so a later description finds the one added in the
        // constructor.
        description.hwnd = tool;
        description.uId = reinterpret_cast<UINT_PTR>(tool);
        description.lpszText = &text_[0];
        return description;
    }
    void SetTipText(const char* text) {
        TOOLINFOA description = Describe(text);
        Ask(tip, TTM_UPDATETIPTEXTA, 0, reinterpret_cast<LPARAM>(&description));
    }
    // Moves the mouse, and hands the move to the tip as its users do.
    void Point(int x, int y) {
        // The message below carries no position, so the pointer must be in place before it is
        // relayed.
        MoveTo(tool, x, y);
        MSG message = {tool, WM_MOUSEMOVE, 0, 0, 0, {0, 0}};
        Ask(tip, TTM_RELAYEVENT, 0, reinterpret_cast<LPARAM>(&message));
    }
    bool IsShownAfter(int milliseconds) {
        Clock::Step(milliseconds);
        Settle();
        return IsWindowVisible(tip);
    }
    SIZE GetSize() {
        RECT place = {};
        GetWindowRect(tip, &place);
        return {place.right - place.left, place.bottom - place.top};
    }

    // Members are made in the order of their declaration, and the tip is created with the tool as
    // its parent, so the tool must come first.
    HWND tool = Add("tool", "Button", "Tool", 0, {10, 10, 110, 40});
    HWND tip = CreateWindowExA(0, TOOLTIPS_CLASSA, nullptr, TTS_ALWAYSTIP | TTS_NOPREFIX, CW_USEDEFAULT,
                               CW_USEDEFAULT, CW_USEDEFAULT, CW_USEDEFAULT, tool, nullptr, nullptr, nullptr);

private:
    std::string text_;
};

} // namespace

TEST_F(Tooltips, ComeWhenThePointerRestsAndGoWithTime) {
    Point(10, 10);
    EXPECT_FALSE(IsShownAfter(400));
    Point(20, 10);
    EXPECT_FALSE(IsShownAfter(400));
    // 400 + 100 = 500 ms after the move to 20; the 400 ms before that move no longer count.
    EXPECT_TRUE(IsShownAfter(100));
    Point(22, 10);
    EXPECT_TRUE(IsShownAfter(4900));
    // 4900 + 100 = 5000 ms after the tip came.
    EXPECT_FALSE(IsShownAfter(100));
    // Once is enough, until the pointer has been elsewhere.
    Point(24, 10);
    EXPECT_FALSE(IsShownAfter(1000));
    // Or until it is asked for, even at the same place.
    Ask(tip, TTM_ACTIVATE, TRUE);
    Point(24, 10);
    EXPECT_TRUE(IsShownAfter(500));
    // This move is not relayed, so the tip has to notice by itself that the pointer has left the
    // 30 pixel high tool.
    MoveTo(tool, 10, 100);
    EXPECT_FALSE(IsShownAfter(200));
}

TEST_F(Tooltips, AreSilentWhileInactiveOrWithoutText) {
    Point(10, 10);
    EXPECT_TRUE(IsShownAfter(500));
    Ask(tip, TTM_ACTIVATE, FALSE);
    EXPECT_FALSE(IsWindowVisible(tip));
    Point(12, 10);
    EXPECT_FALSE(IsShownAfter(500));
    Ask(tip, TTM_ACTIVATE, TRUE);
    Ask(tip, TTM_SETDELAYTIME, TTDT_INITIAL, 50);
    Point(14, 10);
    EXPECT_TRUE(IsShownAfter(50));
    SetTipText("");
    EXPECT_FALSE(IsWindowVisible(tip));
    // Switching off and on lets a tip come again, as the first test shows, so here the empty text
    // alone keeps it away.
    Ask(tip, TTM_ACTIVATE, FALSE);
    Ask(tip, TTM_ACTIVATE, TRUE);
    Point(16, 10);
    EXPECT_FALSE(IsShownAfter(500));
}

TEST_F(Tooltips, ChangeWhileTheyShow) {
    Ask(tip, TTM_SETTIPBKCOLOR, RGB(30, 40, 50));
    Point(10, 10);
    ASSERT_TRUE(IsShownAfter(500));
    const SIZE small = GetSize();
    SetTipText("Two much longer\nlines & more");
    EXPECT_TRUE(IsShownAfter(0));
    EXPECT_GT(GetSize().cx, small.cx);
    EXPECT_GT(GetSize().cy, small.cy);
    EXPECT_EQ(RGB(30, 40, 50), GetColour(tip, 3, 3));
    char text[64] = "";
    // This empties text_ too, so the tip must answer from a copy of its own.
    TOOLINFOA description = Describe("");
    description.lpszText = text;
    Ask(tip, TTM_GETTEXTA, sizeof(text), reinterpret_cast<LPARAM>(&description));
    EXPECT_STREQ("Two much longer\nlines & more", text);
}

TEST_F(Tooltips, LeaveTheMouseAndTheFocusAlone) {
    SetFocus(tool);
    Point(10, 2);
    ASSERT_TRUE(IsShownAfter(500));
    EXPECT_EQ(tool, GetFocus());
    POINT origin = {0, 0};
    ClientToScreen(tip, &origin);
    ScreenToClient(tool, &origin);
    // The tip's corner, in the tool's coordinates: the click falls on the tip, yet the button must
    // get it.
    Click(tool, origin.x + 2, origin.y + 2);
    EXPECT_EQ("tool:CLICKED", TakeNotes());
}

TEST_F(Tooltips, BalloonsShowWhatLiesAroundThem) {
    const HWND plain =
        std::exchange(tip, CreateWindowExA(0, TOOLTIPS_CLASSA, nullptr, TTS_ALWAYSTIP | TTS_BALLOON, 0, 0, 0,
                                           0, tool, nullptr, nullptr, nullptr));
    // The constructor registered the tool with the old tip, so the new one needs its own
    // TTM_ADDTOOLA. The destructor ends whichever tip the member holds.
    DestroyWindow(plain);
    TOOLINFOA description = Describe("A balloon");
    Ask(tip, TTM_ADDTOOLA, 0, reinterpret_cast<LPARAM>(&description));
    Point(50, 10);
    ASSERT_TRUE(IsShownAfter(500));
    const SIZE size = GetSize();
    EXPECT_EQ(GetSysColor(COLOR_INFOBK), GetColour(tip, size.cx / 2, 3));
    EXPECT_EQ(GetSysColor(COLOR_BACKGROUND), GetColour(tip, 0, 0)); // above the frame
}
