/*
 * Keeps the texts of the tabs and works out their places anew from the measured widths, so drawing
 * and hit testing agree. Clicks and keys go through Choose, which asks the parent first and tells
 * it afterwards; the TCM_ messages change the tabs and the selection without notifying. selected_
 * and hot_ are indices into tabs_, or -1 for none, and have to follow whenever tabs come or go.
 */
#include "tabcontrol.h"

#include "drawing/shapes.h"

#include <algorithm>

using Shapes::Fill;

namespace {

constexpr int ROW_PADDING = 9; // above and below the text together
constexpr int TAB_PADDING = 9; // on each side of the text
constexpr int INDENT = 2;      // by as much the selected tab is larger than the others
constexpr COLORREF BORDER = RGB(200, 200, 200);
constexpr COLORREF HOT_FACE = RGB(224, 238, 250);

// The halves are signed: coordinates left of or above the window are negative and would otherwise
// become large numbers.
POINT ToPoint(LPARAM parameter) {
    return {static_cast<SHORT>(LOWORD(parameter)), static_cast<SHORT>(HIWORD(parameter))};
}

} // namespace

int TabControl::GetRowHeight() const { return GetLineHeight() + ROW_PADDING; }

// The index must exist. With texts 40 and 30 wide, the first tab reaches from 2 to 60 and the
// second from 60 to 108. The selected tab's extra size isn't included; DrawTab adds it.
RECT TabControl::GetPlace(int index) const {
    int left = INDENT;
    for (int i = 0; i < index; ++i) {
        left += MeasureText(tabs_[i]) + 2 * TAB_PADDING;
    }
    return {left, INDENT, left + MeasureText(tabs_[index]) + 2 * TAB_PADDING, GetRowHeight() - 1};
}

int TabControl::FindTab(POINT point) const {
    for (int i = 0; i < GetCount(); ++i) {
        const RECT place = GetPlace(i);
        // PtInRect leaves out the right edge, so a point where two tabs meet belongs to the right
        // one only.
        if (PtInRect(&place, point)) {
            return i;
        }
    }
    return -1;
}

void TabControl::RedrawRow() {
    const RECT row = {0, 0, GetClient().right, GetRowHeight()};
    InvalidateRect(GetWindow(), &row, FALSE);
}

LRESULT TabControl::Insert(int index, const TCITEMA& item) {
    // An index beyond the end appends, and the caller gets the one really used.
    index = std::clamp(index, 0, GetCount());
    const bool hasText = item.mask & TCIF_TEXT && item.pszText;
    tabs_.insert(tabs_.begin() + index, hasText ? item.pszText : "");
    // The first tab becomes the selected one. Later ones put in at or before the selection push it
    // along, so the same tab stays selected.
    if (GetCount() == 1) {
        selected_ = 0;
    } else if (selected_ >= index) {
        ++selected_;
    }
    RedrawRow();
    return index;
}

LRESULT TabControl::SetSelected(int index) {
    // -1 is allowed and selects nothing. The result for a refused index is also -1, as when
    // nothing was selected before.
    if (index < -1 || index >= GetCount()) {
        return -1;
    }
    const int previous = selected_;
    selected_ = index;
    RedrawRow();
    return previous;
}

LRESULT TabControl::NotifyTabs(int code) {
    NMHDR header = {GetWindow(), static_cast<UINT_PTR>(GetWindowLongA(GetWindow(), GWL_ID)), code};
    // The header may live on the stack because SendMessageA returns only after the parent has
    // handled it.
    return SendMessageA(GetParent(GetWindow()), WM_NOTIFY, header.idFrom, reinterpret_cast<LPARAM>(&header));
}

// Callers needn't check the index: a click beside the tabs brings -1, and the arrow keys simply
// stop at the ends. The parent is asked only when the selection would really change, and any
// answer but 0 refuses.
void TabControl::Choose(int index) {
    if (index < 0 || index >= GetCount() || index == selected_ || NotifyTabs(TCN_SELCHANGING) != 0) {
        return;
    }
    // Comes before TCN_SELCHANGE, so a parent that asks for the selection then gets the new one.
    // SetSelected checks the index again, as the parent may have removed tabs meanwhile.
    SetSelected(index);
    NotifyTabs(TCN_SELCHANGE);
}

bool TabControl::OnKey(int key) {
    switch (key) {
    case VK_LEFT:
        Choose(selected_ - 1);
        return true;
    case VK_RIGHT:
        Choose(selected_ + 1);
        return true;
    case VK_HOME:
        Choose(0);
        return true;
    case VK_END:
        Choose(GetCount() - 1);
        return true;
    default:
        return false;
    }
}

void TabControl::OnMove(POINT point) {
    const int tab = FindTab(point);
    if (tab != hot_) {
        hot_ = tab;
        RedrawRow();
    }
    // A request is used up by the WM_MOUSELEAVE it brings, so each move asks again. Without that
    // message the last tab would stay lit after the pointer has gone.
    TRACKMOUSEEVENT request = {sizeof(request), TME_LEAVE, GetWindow(), 0};
    TrackMouseEvent(&request);
}

LRESULT TabControl::Handle(UINT message, WPARAM wParam, LPARAM lParam) {
    const int index = static_cast<int>(wParam);
    switch (message) {
    case WM_GETDLGCODE:
        return DLGC_WANTCHARS | DLGC_WANTARROWS;
    case WM_LBUTTONDOWN: {
        const int tab = FindTab(ToPoint(lParam));
        if (tab >= 0 && GetFocus() != GetWindow()) {
            SetFocus(GetWindow());
        }
        Choose(tab);
        return 0;
    }
    case WM_MOUSEMOVE:
        OnMove(ToPoint(lParam));
        return 0;
    case WM_MOUSELEAVE:
        hot_ = -1;
        RedrawRow();
        return 0;
    case WM_KEYDOWN:
        return OnKey(index) ? 0 : Control::Handle(message, wParam, lParam);
    case WM_SETFOCUS:
    case WM_KILLFOCUS:
        RedrawRow();
        return 0;

    case TCM_INSERTITEMA:
        return Insert(index, *reinterpret_cast<const TCITEMA*>(lParam));
    case TCM_DELETEALLITEMS:
        tabs_.clear();
        selected_ = hot_ = -1;
        RedrawRow();
        return TRUE;
    case TCM_GETITEMCOUNT:
        return GetCount();
    case TCM_GETITEMRECT:
        if (index < 0 || index >= GetCount()) {
            return FALSE;
        }
        *reinterpret_cast<RECT*>(lParam) = GetPlace(index);
        return TRUE;
    case TCM_GETCURSEL:
        return selected_;
    case TCM_SETCURSEL:
        return SetSelected(index);
    default:
        return Control::Handle(message, wParam, lParam);
    }
}

void TabControl::DrawTab(HDC dc, int index) const {
    RECT place = GetPlace(index);
    const bool isSelected = index == selected_;
    if (isSelected) {
        // It covers the page's upper edge.
        place = {place.left - INDENT, 0, place.right + INDENT, place.bottom + 1};
    }
    Fill(dc, place, BORDER);
    // The inside reaches down to the lower edge, so there is no border line at the bottom. For the
    // selected tab this opens it towards the page.
    Fill(dc, {place.left + 1, place.top + 1, place.right - 1, place.bottom},
         isSelected      ? GetSysColor(COLOR_WINDOW)
         : index == hot_ ? HOT_FACE
                         : GetSysColor(COLOR_BTNFACE));
    if (isSelected) {
        Fill(dc, {place.left, 0, place.right, 2}, GetSysColor(COLOR_HIGHLIGHT));
    }
    RECT text = place;
    DrawTextA(dc, tabs_[index].c_str(), -1, &text, DT_SINGLELINE | DT_CENTER | DT_VCENTER);
    if (isSelected && IsFocusMarked()) {
        Shapes::DrawFocus(dc, {place.left + 3, place.top + 4, place.right - 3, place.bottom - 2});
    }
}

void TabControl::Draw(HDC dc) {
    const RECT client = GetClient();
    const int row = GetRowHeight();
    FillRect(dc, &client, GetSysColorBrush(COLOR_BTNFACE));
    DrawParent(dc);
    SetBkMode(dc, TRANSPARENT);
    SetTextColor(dc, GetSysColor(IsWindowEnabled(GetWindow()) ? COLOR_BTNTEXT : COLOR_GRAYTEXT));
    // Starts on the last pixel row of the tabs: with a row height of 22 the page begins at 21, and
    // the selected tab, one pixel longer than the others, covers its outline there.
    const RECT page = {0, row - 1, client.right, client.bottom};
    Fill(dc, page, GetSysColor(COLOR_WINDOW));
    Shapes::Outline(dc, page, 1, BORDER);
    for (int i = 0; i < GetCount(); ++i) {
        if (i != selected_) {
            DrawTab(dc, i);
        }
    }
    // Comes last because it is wider than its place and overlaps its neighbours on both sides.
    if (selected_ >= 0) {
        DrawTab(dc, selected_);
    }
}
