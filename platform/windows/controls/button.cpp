/*
 * Turns mouse, keyboard and BM_ messages into presses, and presses into BN_CLICKED for the parent.
 * Handle starts a press with BeginPress and finishes it with EndPress, which toggles a check box
 * and reports the click; losing the capture or the focus ends a press without one. Draw goes by
 * the pushed state, the pointer and the check mark, so a change to one of them asks for a redraw.
 */
#include "button.h"

#include "drawing/shapes.h"

using namespace Shapes;

namespace {

constexpr int BOX = 13;
constexpr int BOX_GAP = 5;

struct Look {
    COLORREF face, border;
};
constexpr Look PLAIN = {RGB(225, 225, 225), RGB(173, 173, 173)};
constexpr Look HOT = {RGB(224, 238, 250), RGB(0, 103, 192)};
constexpr Look PUSHED = {RGB(196, 222, 244), RGB(0, 78, 146)};
constexpr Look DISABLED = {RGB(236, 236, 236), RGB(200, 200, 200)};
constexpr COLORREF BOX_BORDER = RGB(90, 90, 90);

} // namespace

void Button::Change(bool& state, bool value) {
    if (state != value) {
        state = value;
        Redraw();
    }
}

void Button::SetPushed(bool isPushed) { Change(isPushed_, isPushed); }

// A second press is ignored while one runs: held Space repeats WM_KEYDOWN, and a mouse button may
// go down during a key press.
void Button::BeginPress(Press press) {
    if (press_ != Press::None) {
        return;
    }
    press_ = press;
    SetCapture(GetWindow());
    if (GetFocus() != GetWindow()) {
        SetFocus(GetWindow());
    }
    // SetFocus sends messages that can end the press before it returns; press_ is None again then,
    // and the button must not stay pushed.
    SetPushed(press_ != Press::None);
}

void Button::EndPress(bool isClick) {
    if (press_ == Press::None) {
        return;
    }
    // Cleared first, because ReleaseCapture below sends WM_CAPTURECHANGED, which comes back here
    // and must find no press to end.
    press_ = Press::None;
    SetPushed(false);
    if (GetWindow() && GetCapture() == GetWindow()) {
        ReleaseCapture();
    }
    if (!isClick || !GetWindow()) {
        return;
    }
    if (IsCheckBox()) {
        check_ = check_ == BST_UNCHECKED ? BST_CHECKED : BST_UNCHECKED;
        Redraw();
    }
    // Comes last, with check_ already changed, so that a parent asking with BM_GETCHECK gets the
    // new state.
    Notify(BN_CLICKED);
}

void Button::OnMouseMove(LPARAM point) {
    const RECT client = GetClient();
    const bool isInside =
        PtInRect(&client, {static_cast<SHORT>(LOWORD(point)), static_cast<SHORT>(HIWORD(point))});
    if (press_ == Press::Mouse) {
        SetPushed(isInside);
    }
    if (isInside && !isHot_) {
        // One request yields one WM_MOUSELEAVE, so each entry of the pointer asks anew.
        TRACKMOUSEEVENT request = {sizeof(request), TME_LEAVE, GetWindow(), 0};
        TrackMouseEvent(&request);
        Change(isHot_, true);
    }
}

LRESULT Button::Handle(UINT message, WPARAM wParam, LPARAM lParam) {
    switch (message) {
    case WM_GETDLGCODE:
        return IsCheckBox()                                     ? DLGC_BUTTON
               : (GetStyle() & BS_TYPEMASK) == BS_DEFPUSHBUTTON ? DLGC_BUTTON | DLGC_DEFPUSHBUTTON
                                                                : DLGC_BUTTON | DLGC_UNDEFPUSHBUTTON;
    case WM_LBUTTONDOWN:
    case WM_LBUTTONDBLCLK:
        BeginPress(Press::Mouse);
        return 0;
    case WM_LBUTTONUP:
        if (press_ == Press::Mouse) {
            // The place of the release decides: outside the client area this clears isPushed_, so
            // EndPress gets false and no click follows.
            OnMouseMove(lParam);
            EndPress(isPushed_);
        }
        return 0;
    case WM_MOUSEMOVE:
        OnMouseMove(lParam);
        return 0;
    case WM_MOUSELEAVE:
        Change(isHot_, false);
        return 0;
    case WM_KEYDOWN:
        if (wParam == VK_SPACE) {
            BeginPress(Press::Key);
        }
        return 0;
    case WM_KEYUP:
        if (wParam == VK_SPACE && press_ == Press::Key) {
            EndPress(true);
        }
        return 0;
    case WM_CAPTURECHANGED:
        // lParam names the window that takes the capture; taking it again oneself doesn't break
        // off the press.
        if (reinterpret_cast<HWND>(lParam) != GetWindow()) {
            EndPress(false);
        }
        return 0;
    case WM_SETFOCUS:
        Redraw();
        return 0;
    case WM_KILLFOCUS:
        EndPress(false);
        Redraw();
        return 0;

    case BM_GETCHECK:
        return check_;
    case BM_SETCHECK:
        if (IsCheckBox() && check_ != static_cast<int>(wParam)) {
            check_ = static_cast<int>(wParam);
            Redraw();
        }
        return 0;
    case BM_GETSTATE:
        return check_ | (isPushed_ ? BST_PUSHED : 0);
    case BM_SETSTYLE:
        SetWindowLongA(GetWindow(), GWL_STYLE, (GetStyle() & ~0xFFFFu) | LOWORD(wParam));
        if (LOWORD(lParam)) {
            Redraw();
        }
        return 0;
    case BM_CLICK:
        // As a person would do it, so that whoever stands before the window sees the press too.
        if (IsWindowEnabled(GetWindow())) {
            // Position 0 is the top left corner of the client area, which lies inside, so the
            // release counts as a click.
            SendMessageA(GetWindow(), WM_LBUTTONDOWN, MK_LBUTTON, 0);
            SendMessageA(GetWindow(), WM_LBUTTONUP, 0, 0);
        }
        return 0;
    default:
        return Control::Handle(message, wParam, lParam);
    }
}

void Button::Draw(HDC dc) {
    const RECT client = GetClient();
    const bool isBox = IsCheckBox() && !(GetStyle() & BS_PUSHLIKE);
    // Asking also sets the text colour in dc. DrawBox uses it for the label, while DrawFace sets
    // its own.
    FillRect(dc, &client, AskColours(dc, isBox ? WM_CTLCOLORSTATIC : WM_CTLCOLORBTN));
    DrawParent(dc);
    SetBkMode(dc, TRANSPARENT);
    isBox ? DrawBox(dc) : DrawFace(dc);
}

void Button::DrawFace(HDC dc) const {
    RECT area = GetClient();
    const bool isEnabled = IsWindowEnabled(GetWindow());
    const bool isFocused = GetFocus() == GetWindow();
    const bool isDefault = !IsCheckBox() && (GetStyle() & BS_TYPEMASK) == BS_DEFPUSHBUTTON;
    // The first state that holds wins. A check box that looks like a push button keeps the pushed
    // look while it is checked.
    const Look& look = !isEnabled                             ? DISABLED
                       : isPushed_ || check_ != BST_UNCHECKED ? PUSHED
                       : isHot_                               ? HOT
                                                              : PLAIN;
    // Compares addresses, which works because look is a reference to one of the constants; a copy
    // would never match PLAIN.
    const bool isMarked = isEnabled && &look == &PLAIN && (isDefault || isFocused);
    Fill(dc, area, look.face);
    Outline(dc, area, isMarked ? 2 : 1, isMarked ? HOT.border : look.border);
    SetTextColor(dc, GetSysColor(isEnabled ? COLOR_BTNTEXT : COLOR_GRAYTEXT));
    InflateRect(&area, -3, -3);
    DrawTextA(dc, GetText().c_str(), -1, &area, DT_SINGLELINE | DT_CENTER | DT_VCENTER);
    if (IsFocusMarked()) {
        DrawFocus(dc, area);
    }
}

void Button::DrawBox(HDC dc) const {
    const RECT client = GetClient();
    const bool isEnabled = IsWindowEnabled(GetWindow());
    // Centres the box: in a client area 21 high, top is (21 - 13) / 2 = 4 and the box reaches from
    // 4 to 17.
    const int top = (client.bottom - BOX) / 2;
    const RECT box = {0, top, BOX, top + BOX};
    const bool isChecked = check_ != BST_UNCHECKED;
    if (!isEnabled) {
        Fill(dc, box, DISABLED.face);
        Outline(dc, box, 1, DISABLED.border);
    } else if (isChecked) {
        Fill(dc, box, isPushed_ ? PUSHED.border : HOT.border);
    } else {
        Fill(dc, box, isPushed_ ? PUSHED.face : isHot_ ? HOT.face : RGB(255, 255, 255));
        Outline(dc, box, 1, isPushed_ || isHot_ ? HOT.border : BOX_BORDER);
    }
    const COLORREF mark = isEnabled ? RGB(255, 255, 255) : GetSysColor(COLOR_GRAYTEXT);
    if (check_ == BST_CHECKED) {
        DrawTick(dc, {BOX / 2 - 1, top + BOX / 2}, mark);
    } else if (isChecked) {
        // A state that is neither checked nor unchecked gets a bar, 7 wide and 2 high: with top at
        // 4, from (3, 9) to (10, 11).
        Fill(dc, {3, top + BOX / 2 - 1, BOX - 3, top + BOX / 2 + 1}, mark);
    }

    const std::string text = GetText();
    if (text.empty()) {
        if (IsFocusMarked()) {
            DrawFocus(dc, {1, top + 1, BOX - 1, top + BOX - 1});
        }
        return;
    }
    RECT area = {BOX + BOX_GAP, 0, client.right, client.bottom};
    DrawTextA(dc, text.c_str(), -1, &area, DT_SINGLELINE | DT_VCENTER);
    if (IsFocusMarked()) {
        RECT shown = area;
        // DT_CALCRECT draws nothing and fits shown to the text, so that the focus mark surrounds
        // the words and not the whole rest of the window.
        const int height = DrawTextA(dc, text.c_str(), -1, &shown, DT_SINGLELINE | DT_CALCRECT);
        const int upper = (client.bottom - height) / 2;
        DrawFocus(dc, {area.left - 2, upper - 1, shown.right + 2, upper + height + 1});
    }
}
