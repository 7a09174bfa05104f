// Push buttons and check boxes under the mouse and the keyboard.
#include "controltesting.h"
#include "TestBitmap.h"

namespace {

// A push button of 75 by 23 and a check box of 75 by 17 below it, made anew for each test. Tests
// act on them by mouse, keys or messages, then compare TakeNotes, which lists the notifications
// since it was last asked as "name:what".
class Buttons : public ControlTest {
protected:
    bool IsChecked(HWND box) { return Ask(box, BM_GETCHECK) == BST_CHECKED; }

    HWND push = Add("push", "Button", "Push", WS_TABSTOP, {10, 10, 85, 33});
    HWND box = Add("box", "Button", "Box", WS_TABSTOP | BS_AUTOCHECKBOX, {10, 40, 85, 57});
};

} // namespace

TEST_F(Buttons, AreClickedByARelease) {
    Click(push, 5, 5);
    EXPECT_EQ("push:CLICKED", TakeNotes());
    EXPECT_EQ(push, GetFocus());
    // Double clicks are two clicks; a press that ends elsewhere is none.
    Click(push, 5, 5);
    EXPECT_EQ("push:CLICKED", TakeNotes());
    // Neither leaving the button before the release nor entering it with the mouse already down
    // counts. The drag to (60, 15) below stays inside and does.
    Drag(push, {5, 5}, {200, 5});
    Drag(push, {200, 5}, {5, 5});
    EXPECT_EQ("", TakeNotes());
    Drag(push, {5, 5}, {60, 15});
    EXPECT_EQ("push:CLICKED", TakeNotes());
}

TEST_F(Buttons, FollowThePointerWhilePressed) {
    const auto isPushed = [this] { return (Ask(push, BM_GETSTATE) & BST_PUSHED) != 0; };
    MoveTo(push, 5, 5);
    Desktop::PressButton(Desktop::Button::Left);
    Settle();
    EXPECT_TRUE(isPushed());
    // The capture lets the button hear of moves outside its area, which it needs to pop up and go
    // down again.
    EXPECT_EQ(push, GetCapture());
    MoveTo(push, -20, 5);
    EXPECT_FALSE(isPushed());
    MoveTo(push, 5, 5);
    EXPECT_TRUE(isPushed());
    // Whoever takes the mouse away ends the press.
    ReleaseCapture();
    EXPECT_FALSE(isPushed());
    // The pointer is over the button again, but the press has ended with the capture, so this
    // release clicks nothing.
    Desktop::ReleaseButton(Desktop::Button::Left);
    Settle();
    EXPECT_EQ("", TakeNotes());
}

TEST_F(Buttons, TakeSpaceButNotReturn) {
    SetFocus(push);
    Press({VK_RETURN});
    EXPECT_EQ("", TakeNotes());
    Press({VK_SPACE});
    EXPECT_EQ("push:CLICKED", TakeNotes());
    // Space clicks when it is let go. Here the focus moves in between: the push button never sees
    // the release, and the box sees one without a press.
    Desktop::PressKey(VK_SPACE);
    Settle();
    SetFocus(box);
    Desktop::ReleaseKey(VK_SPACE);
    Settle();
    EXPECT_EQ("", TakeNotes());
    EXPECT_FALSE(IsChecked(box));
}

TEST_F(Buttons, HaveChangedBeforeTheyTell) {
    bool wasChecked = false;
    // Reads the state during the notification, when a parent would ask for it.
    onNotify = [&](HWND control, int) { wasChecked = IsChecked(control); };
    Click(box, 5, 5);
    EXPECT_TRUE(wasChecked);
    Ask(box, BM_CLICK);
    EXPECT_FALSE(wasChecked);
    EXPECT_EQ("box:CLICKED box:CLICKED", TakeNotes());
    // Setting the state by message sends no notification, and a disabled box ignores BM_CLICK; the
    // empty notes at the end cover both.
    Ask(box, BM_SETCHECK, BST_CHECKED);
    EXPECT_TRUE(IsChecked(box));
    EnableWindow(box, FALSE);
    Ask(box, BM_CLICK);
    EXPECT_TRUE(IsChecked(box));
    EXPECT_EQ("", TakeNotes());
}

TEST_F(Buttons, LeaveThePointerToOthersWhenClickedByAMessage) {
    MoveTo(push, 5, 5);
    // The colour under the pointer serves as the sign of being hot. Clicking the box by message
    // must not take that from the push button; moving the pointer away must.
    const COLORREF hot = GetColour(push, 10, 3);
    Ask(box, BM_CLICK);
    Settle();
    EXPECT_EQ(hot, GetColour(push, 10, 3));
    MoveTo(push, 200, 5);
    EXPECT_NE(hot, GetColour(push, 10, 3));
}

TEST_F(Buttons, SayWhichKeysTheyWant) {
    EXPECT_EQ(DLGC_BUTTON | DLGC_UNDEFPUSHBUTTON, Ask(push, WM_GETDLGCODE));
    EXPECT_EQ(DLGC_BUTTON, Ask(box, WM_GETDLGCODE));
    // Adding the bit is enough, since the style of a plain push button is 0.
    SetWindowLongA(push, GWL_STYLE, GetWindowLongA(push, GWL_STYLE) | BS_DEFPUSHBUTTON);
    EXPECT_EQ(DLGC_BUTTON | DLGC_DEFPUSHBUTTON, Ask(push, WM_GETDLGCODE));
}

TEST_F(Buttons, MayGoInTheirOwnNotification) {
    const size_t handles = Desktop::CountHandles();
    // The window is gone when the call that sent the notification returns, so the button must not
    // touch its own data after that.
    onNotify = [](HWND control, int) { DestroyWindow(control); };
    Click(push, 5, 5);
    SetFocus(box);
    Press({VK_SPACE});
    EXPECT_EQ("push:CLICKED box:CLICKED", TakeNotes());
    // Both windows have given back their handles, and no capture is left on a destroyed one.
    EXPECT_EQ(handles - 2, Desktop::CountHandles());
    EXPECT_EQ(nullptr, GetCapture());
}

TEST_F(Buttons, LieOnWhatTheirParentHasThere) {
    const auto blue = RGB(0, 0, 200);
    onMessage = [&](HWND, UINT message, WPARAM wParam, LPARAM, LRESULT& result) {
        if (message != WM_ERASEBKGND) {
            // Leaves other messages to the usual handling.
            return false;
        }
        // A square behind the right part of the box, in the parent's own coordinates.
        const HDC dc = reinterpret_cast<HDC>(wParam);
        const HBRUSH brush = CreateSolidBrush(blue);
        // The box starts at x = 10 in the parent, so the edge at 60 is at 50 in the box. Columns
        // 48 and 52 lie on either side; a background drawn without that shift would put the edge
        // at 60 and fail at 52.
        const RECT square = {60, 0, 100, 100};
        FillRect(dc, &square, brush);
        DeleteObject(brush);
        result = TRUE;
        return true;
    };
    InvalidateRect(box, nullptr, TRUE);
    Settle();
    EXPECT_EQ(GetSysColor(COLOR_BTNFACE), GetColour(box, 48, 2));
    EXPECT_EQ(blue, GetColour(box, 52, 2));
    // The same when a picture of it is asked for.
    const TestBitmap picture(75, 17);
    Ask(box, WM_PRINTCLIENT, reinterpret_cast<WPARAM>(picture.dc), PRF_CLIENT);
    EXPECT_EQ(GetSysColor(COLOR_BTNFACE), GetPixel(picture.dc, 48, 2));
    EXPECT_EQ(blue, GetPixel(picture.dc, 52, 2));
}
