/*
 * Keeps the items and the selected index, and shows the items in a PopupList that exists just
 * while the list is open, so list_ doubles as the open state. Handle turns mouse points into
 * screen coordinates, since field and list are separate windows, and passes input to the On...
 * methods, which work through Select, Open, Pick and Close. The window's text is that of the
 * selected item, kept in step by SetSelected. The parent may call back in when it is notified, so
 * Pick and Close bring the state up to date first.
 */
#include "combobox.h"

#include "codepage.h"
#include "drawing/shapes.h"
#include "windowing/windowmanager.h"

#include <algorithm>

namespace {

constexpr int FIELD_PADDING = 5; // above and below the text, with the border
constexpr int INDENT = 6;
constexpr int ARROW_WIDTH = 20;
constexpr COLORREF BORDER = RGB(122, 122, 122);

} // namespace

int ComboBox::GetFieldHeight() const { return GetLineHeight() + 2 * FIELD_PADDING; }

void ComboBox::FitToFont() {
    RECT place = {};
    GetWindowRect(GetWindow(), &place);
    // The resize comes back as WM_WINDOWPOSCHANGING, whose handler would take the field's height
    // for the whole one; hence the value is put aside and restored.
    const int whole = wholeHeight_;
    SetWindowPos(GetWindow(), nullptr, 0, 0, place.right - place.left, GetFieldHeight(),
                 SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE);
    wholeHeight_ = whole;
}

void ComboBox::SetSelected(int index) {
    selected_ = index;
    const char* text = index < 0 ? "" : items_[index].c_str();
    // Goes past Handle, which refuses WM_SETTEXT so that the text can't be set apart from the
    // selection.
    DefWindowProcA(GetWindow(), WM_SETTEXT, 0, reinterpret_cast<LPARAM>(text));
    if (list_) {
        list_->Highlight(index);
    }
    Redraw();
}

// While the list is closed, each step is a choice of its own.
void ComboBox::Select(int index) {
    index = std::clamp(index, 0, GetCount() - 1);
    if (GetCount() > 0 && index != selected_) {
        SetSelected(index);
        // With the list open, Close sends the code that ends the choice.
        if (!list_) {
            Notify(CBN_SELENDOK);
        }
        Notify(CBN_SELCHANGE);
    }
}

void ComboBox::Open() {
    if (list_) {
        return;
    }
    Notify(CBN_DROPDOWN); // the parent may still fill the list
    // In its answer the parent may have destroyed the window or opened the list already.
    if (!GetWindow() || list_) {
        return;
    }
    ShowList();
    SetCapture(GetWindow());
    Redraw();
}

void ComboBox::ShowList() {
    RECT field = {};
    GetWindowRect(GetWindow(), &field);
    // The list gets what the field leaves of the height asked for: with 200 in all and a line of
    // 13, the field takes 13 + 2 * 5 = 23 and the list 177.
    list_ = std::make_unique<PopupList>(GetWindow(), field, items_, GetFont(),
                                        wholeHeight_ - (field.bottom - field.top));
    list_->Highlight(selected_);
}

// An open list shows the new items at once.
void ComboBox::Refill() {
    if (list_) {
        ShowList();
    }
}

void ComboBox::Close(Ending ending) {
    if (!list_) {
        return;
    }
    // Goes first: ReleaseCapture sends WM_CAPTURECHANGED, whose handler would close a second time
    // if list_ were still set.
    list_.reset();
    if (GetCapture() == GetWindow()) {
        ReleaseCapture();
    }
    Redraw();
    Notify(ending == Ending::Accepted ? CBN_SELENDOK : CBN_SELENDCANCEL);
    Notify(CBN_CLOSEUP);
}

// By the time that the parent hears of the end, the selection is the new one.
void ComboBox::Pick(int index) {
    // With nothing highlighted the index is -1: the list closes as accepted and the selection
    // stays. The same goes for a row that is selected already, such as one reached with the
    // arrows, whose CBN_SELCHANGE went out at that time.
    const bool isNew = index >= 0 && index != selected_;
    if (isNew) {
        SetSelected(index);
    }
    Close(Ending::Accepted);
    if (isNew) {
        Notify(CBN_SELCHANGE);
    }
}

void ComboBox::Toggle() { list_ ? Pick(list_->GetHighlighted()) : Open(); }

void ComboBox::OnPress(POINT point) {
    if (!list_) {
        if (GetFocus() != GetWindow()) {
            SetFocus(GetWindow());
        }
        Open();
    } else if (!list_->Contains(point)) {
        Windowing::IgnoreReleases();
        Close(Ending::Dismissed);
    } else if (list_->PressScrollBar(point) && list_) {
        // The list may be gone after PressScrollBar, hence the second test. The field takes the
        // capture again so that moves and releases keep coming here.
        SetCapture(GetWindow());
    }
}

void ComboBox::OnRelease(POINT point) {
    const int row = list_ ? list_->FindRow(point) : -1;
    if (row >= 0) {
        Pick(row);
    }
}

void ComboBox::OnMove(POINT point) {
    if (list_) {
        const int row = list_->FindRow(point);
        if (row >= 0) {
            list_->Highlight(row);
        }
    } else if (!isHot_) {
        TRACKMOUSEEVENT request = {sizeof(request), TME_LEAVE, GetWindow(), 0};
        TrackMouseEvent(&request);
        isHot_ = true;
        Redraw();
    }
}

bool ComboBox::OnKey(int key) {
    // The arrows go on from what the mouse has highlighted.
    const int current = list_ && list_->GetHighlighted() >= 0 ? list_->GetHighlighted() : selected_;
    // One row less than a page, so that paging keeps a row in common; the max below still gives a
    // step of 1 when the page has one row. A closed field steps by 5.
    const int page = list_ ? list_->GetPageSize() - 1 : 5;
    switch (key) {
    case VK_UP:
    case VK_LEFT:
        Select(current - 1);
        return true;
    case VK_DOWN:
    case VK_RIGHT:
        Select(current + 1);
        return true;
    case VK_PRIOR:
        Select(current - std::max(page, 1));
        return true;
    case VK_NEXT:
        Select(current + std::max(page, 1));
        return true;
    case VK_HOME:
        Select(0);
        return true;
    case VK_END:
        Select(GetCount() - 1);
        return true;
    case VK_F4:
        Toggle();
        return true;
    case VK_RETURN:
        if (list_) {
            Pick(list_->GetHighlighted());
        }
        return true;
    case VK_ESCAPE:
        Close(Ending::Dismissed);
        return true;
    default:
        return false;
    }
}

void ComboBox::OnWheel(int delta) {
    const int steps = delta / WHEEL_DELTA;
    // A positive delta goes up: 240 makes 2 steps, so an open list scrolls by -6, and a closed one
    // selects the item 2 places before.
    list_ ? list_->ScrollBy(-3 * steps) : Select(selected_ - steps);
}

// The next item that begins with it.
void ComboBox::OnCharacter(BYTE character) {
    for (int i = 1; character > ' ' && i <= GetCount(); ++i) {
        // Begins after the selected item and wraps round: with 3 items and item 1 selected it
        // tries 2, 0, 1. With none selected, at -1, it starts at 0.
        const int index = (std::max(selected_, -1) + i) % GetCount();
        if (!items_[index].empty() &&
            CodePage::ToLower(items_[index][0]) == CodePage::ToLower(static_cast<char>(character))) {
            return Select(index);
        }
    }
}

LRESULT ComboBox::Handle(UINT message, WPARAM wParam, LPARAM lParam) {
    POINT point = {static_cast<SHORT>(LOWORD(lParam)), static_cast<SHORT>(HIWORD(lParam))};
    const int index = static_cast<int>(wParam);
    switch (message) {
    case WM_NCCREATE:
        // The list scrolls, not the field, which has a border of its own.
        SetWindowLongA(GetWindow(), GWL_STYLE, GetStyle() & ~(WS_VSCROLL | WS_HSCROLL | WS_BORDER));
        SetWindowLongA(GetWindow(), GWL_EXSTYLE,
                       GetWindowLongA(GetWindow(), GWL_EXSTYLE) & ~LONG_PTR(WS_EX_CLIENTEDGE));
        return TRUE;
    case WM_CREATE:
        // The height asked for at creation must be kept before FitToFont shrinks the window to the
        // field.
        wholeHeight_ = reinterpret_cast<const CREATESTRUCTA*>(lParam)->cy;
        FitToFont();
        return 0;
    case WM_WINDOWPOSCHANGING: {
        auto& position = *reinterpret_cast<WINDOWPOS*>(lParam);
        if (!(position.flags & SWP_NOSIZE)) {
            // The height asked for is remembered for the list, while the window itself gets the
            // field's, whatever the caller wanted.
            wholeHeight_ = position.cy;
            position.cy = GetFieldHeight();
        }
        return 0;
    }
    case WM_SETFONT:
        // The new font must be in place before FitToFont measures it.
        Control::Handle(message, wParam, lParam);
        FitToFont();
        return 0;
    case WM_SETTEXT:
        return CB_ERR;
    case WM_GETDLGCODE:
        // Claims Enter and Escape just while the list is open; otherwise a dialog can use them for
        // its default and cancel buttons.
        return DLGC_WANTCHARS | DLGC_WANTARROWS |
               (list_ && (wParam == VK_RETURN || wParam == VK_ESCAPE) ? DLGC_WANTALLKEYS : 0);

    case WM_LBUTTONDOWN:
    case WM_LBUTTONDBLCLK:
        ClientToScreen(GetWindow(), &point);
        OnPress(point);
        return 0;
    case WM_LBUTTONUP:
        ClientToScreen(GetWindow(), &point);
        OnRelease(point);
        return 0;
    case WM_MOUSEMOVE:
        ClientToScreen(GetWindow(), &point);
        OnMove(point);
        return 0;
    case WM_MOUSELEAVE:
        isHot_ = false;
        Redraw();
        return 0;
    case WM_MOUSEWHEEL:
        OnWheel(static_cast<SHORT>(HIWORD(wParam)));
        return 0;
    case WM_CAPTURECHANGED: {
        const HWND taker = reinterpret_cast<HWND>(lParam);
        // The list's own window may take the capture without closing the list; a move to another
        // window dismisses it.
        if (list_ && taker != GetWindow() && taker != list_->GetWindow()) {
            Close(Ending::Dismissed);
        }
        return 0;
    }
    case WM_KEYDOWN:
        return OnKey(index) ? 0 : Control::Handle(message, wParam, lParam);
    case WM_SYSKEYDOWN:
        if (wParam == VK_DOWN || wParam == VK_UP) {
            Toggle();
            return 0;
        }
        return Control::Handle(message, wParam, lParam);
    case WM_CHAR:
        OnCharacter(static_cast<BYTE>(wParam));
        return 0;
    case WM_SETFOCUS:
        Redraw();
        Notify(CBN_SETFOCUS);
        return 0;
    case WM_KILLFOCUS:
        Close(Ending::Dismissed);
        Redraw();
        Notify(CBN_KILLFOCUS);
        return 0;
    case WM_DESTROY:
        // Not through Close, which would notify the parent in the middle of the destruction.
        list_.reset();
        return 0;

    case CB_ADDSTRING:
        items_.emplace_back(lParam ? reinterpret_cast<const char*>(lParam) : "");
        Refill();
        return GetCount() - 1;
    case CB_GETCOUNT:
        return GetCount();
    case CB_GETCURSEL:
        return selected_;
    case CB_SETCURSEL: {
        const bool isItem = index >= 0 && index < GetCount();
        // An index out of range clears the selection and returns CB_ERR. The parent gets no CBN_
        // code, unlike after a choice by Select or Pick.
        if ((isItem ? index : CB_ERR) != selected_) {
            SetSelected(isItem ? index : CB_ERR);
        }
        return selected_;
    }
    case CB_GETDROPPEDSTATE:
        return list_ != nullptr;
    case CB_INITSTORAGE:
        // Reserves memory without adding items, for 65535 more at most, however large the count in
        // wParam.
        items_.reserve(items_.size() + std::min<size_t>(wParam, 0xFFFF));
        return static_cast<LRESULT>(items_.capacity());
    default:
        return Control::Handle(message, wParam, lParam);
    }
}

void ComboBox::Draw(HDC dc) {
    const RECT client = GetClient();
    const bool isEnabled = IsWindowEnabled(GetWindow());
    const bool isFocused = GetFocus() == GetWindow();
    FillRect(dc, &client, AskColours(dc, isEnabled ? WM_CTLCOLOREDIT : WM_CTLCOLORSTATIC));
    Shapes::Outline(dc, client, 1,
                    isEnabled && (isHot_ || isFocused) ? GetSysColor(COLOR_HIGHLIGHT) : BORDER);

    RECT text = {INDENT, 0, client.right - ARROW_WIDTH, client.bottom};
    DrawTextA(dc, GetText().c_str(), -1, &text, DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX);
    Shapes::DrawChevron(dc, {client.right - ARROW_WIDTH / 2, client.bottom / 2},
                        GetSysColor(isEnabled ? COLOR_BTNTEXT : COLOR_GRAYTEXT));
}
