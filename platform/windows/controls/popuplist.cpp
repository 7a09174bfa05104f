/*
 * Shows rows in a popup window that never takes the activation, so the keyboard stays with the
 * owner. The constructor measures a row, picks the side of the field and the number of rows, and
 * only then creates and shows the window; the destructor destroys it. The owner steers it through
 * Highlight, ScrollBy and FindRow. The first visible row is kept nowhere but in the window's
 * scroll bar, which GetTop reads and ScrollTo sets.
 */
#include "popuplist.h"

#include "windowing/scrollbars.h"

#include <algorithm>

namespace {

constexpr char CLASS_NAME[] = "ComboLBox";
constexpr int ROW_PADDING = 3; // above and below the text
constexpr int INDENT = 5;
constexpr int BORDER = 1;
constexpr int MOST_ROWS = 30;

} // namespace

// Copies the rows but only borrows the font, which has to outlive the list.
PopupList::PopupList(HWND owner, const RECT& field, const std::vector<std::string>& rows, HFONT font,
                     int height)
    : rows_(rows), font_(font) {
    WNDCLASSA description = {};
    description.lpfnWndProc = Procedure;
    description.hCursor = LoadCursorA(nullptr, IDC_ARROW);
    description.lpszClassName = CLASS_NAME;
    RegisterClassA(&description); // refused from the second time on

    const HDC dc = CreateCompatibleDC(nullptr);
    SelectObject(dc, font);
    SIZE size = {0, 0};
    GetTextExtentPoint32A(dc, "X", 1, &size);
    DeleteDC(dc);
    rowHeight_ = std::max(size.cy, 1) + 2 * ROW_PADDING;

    const int below = GetSystemMetrics(SM_CYSCREEN) - field.bottom, above = field.top;
    const int count = static_cast<int>(rows.size());
    const int fitting = (height - 2 * BORDER) / rowHeight_;
    // With rows of 19 pixels and a height of 100, 98 / 19 = 5 rows fit, so 8 entries want 5. An
    // empty list still gets one blank row.
    const int wanted = std::max(1, std::min(count, fitting > 0 ? fitting : MOST_ROWS));
    const bool isBelow = wanted * rowHeight_ + 2 * BORDER <= below || below >= above;
    // 5 rows need 97 pixels. With 60 below the field and 40 above, the list stays below, as there
    // is more room, and shrinks to 58 / 19 = 3 rows.
    const int shown = std::max(1, std::min(wanted, ((isBelow ? below : above) - 2 * BORDER) / rowHeight_));
    const int fullHeight = shown * rowHeight_ + 2 * BORDER;
    window_ =
        CreateWindowExA(WS_EX_TOOLWINDOW | WS_EX_TOPMOST | WS_EX_NOACTIVATE, CLASS_NAME, "",
                        WS_POPUP | WS_BORDER, field.left, isBelow ? field.bottom : field.top - fullHeight,
                        field.right - field.left, fullHeight, owner, nullptr, nullptr, nullptr);
    // Until this is set, Procedure leaves the messages to DefWindowProcA. The window is shown
    // afterwards, so its first painting finds the list.
    SetWindowLongA(window_, GWL_USERDATA, reinterpret_cast<LONG_PTR>(this));
    // For 8 rows with 5 shown the range is 0 to 7 and the page 5, so the top can't go beyond 3.
    // When all rows fit, Windows hides the bar.
    const SCROLLINFO range = {
        sizeof(range), SIF_RANGE | SIF_PAGE, 0, std::max(count - 1, 0), static_cast<UINT>(shown), 0, 0};
    SetScrollInfo(window_, SB_VERT, &range, FALSE);
    ShowWindow(window_, SW_SHOWNOACTIVATE);
}

PopupList::~PopupList() {
    // Messages sent during the destruction then no longer reach this object.
    SetWindowLongA(window_, GWL_USERDATA, 0);
    DestroyWindow(window_);
}

int PopupList::GetPageSize() const {
    RECT client = {};
    GetClientRect(window_, &client);
    // Counts whole rows, and at least one, so that paging always moves.
    return std::max(1, client.bottom / rowHeight_);
}

int PopupList::GetTop() const {
    SCROLLINFO information = {sizeof(information), SIF_POS, 0, 0, 0, 0, 0};
    GetScrollInfo(window_, SB_VERT, &information);
    return information.nPos;
}

// SetScrollInfo limits the position to the range, so callers such as ScrollBy may go past either
// end.
void PopupList::ScrollTo(int top) {
    const SCROLLINFO position = {sizeof(position), SIF_POS, 0, 0, 0, top, 0};
    SetScrollInfo(window_, SB_VERT, &position, TRUE);
    InvalidateRect(window_, nullptr, FALSE);
}

void PopupList::ScrollBy(int rows) { ScrollTo(GetTop() + rows); }

void PopupList::Highlight(int row) {
    if (row == highlighted_) {
        return;
    }
    highlighted_ = row;
    const int top = GetTop(), page = GetPageSize();
    if (row >= 0 && (row < top || row >= top + page)) {
        // Scrolls no further than needed: with a page of 5 from the top 0, row 7 makes row 3 the
        // first. A row of -1 removes the highlight without scrolling.
        ScrollTo(row < top ? row : row - page + 1);
    }
    InvalidateRect(window_, nullptr, FALSE);
}

bool PopupList::Contains(POINT point) const {
    RECT place = {};
    GetWindowRect(window_, &place);
    return PtInRect(&place, point);
}

int PopupList::FindRow(POINT point) const {
    RECT client = {};
    GetClientRect(window_, &client);
    ScreenToClient(window_, &point);
    const int row = GetTop() + point.y / rowHeight_;
    // The scroll bar and the border lie outside the client area, and the space below the last row
    // has no entry; both give -1.
    return PtInRect(&client, point) && row < static_cast<int>(rows_.size()) ? row : -1;
}

bool PopupList::PressScrollBar(POINT point) {
    RECT place = {};
    GetWindowRect(window_, &place);
    const RECT bar = GetScrollBarPlace(window_, SB_VERT);
    // The bar's rectangle counts from the window's corner, the point from the screen's.
    if (!PtInRect(&bar, {point.x - place.left, point.y - place.top})) {
        return false;
    }
    TrackScrollBar(window_, SB_VERT, point);
    return true;
}

void PopupList::Draw(HDC dc) const {
    RECT client = {};
    GetClientRect(window_, &client);
    FillRect(dc, &client, GetSysColorBrush(COLOR_WINDOW));
    SelectObject(dc, font_);
    SetBkMode(dc, TRANSPARENT);
    const int top = GetTop();
    // One row beyond the page, for the one that may be cut off at the lower edge.
    const int end = std::min(static_cast<int>(rows_.size()), top + GetPageSize() + 1);
    for (int i = top; i < end; ++i) {
        RECT row = {0, (i - top) * rowHeight_, client.right, (i - top + 1) * rowHeight_};
        if (i == highlighted_) {
            FillRect(dc, &row, GetSysColorBrush(COLOR_HIGHLIGHT));
        }
        SetTextColor(dc, GetSysColor(i == highlighted_ ? COLOR_HIGHLIGHTTEXT : COLOR_WINDOWTEXT));
        row.left += INDENT;
        // DT_NOPREFIX shows an ampersand as it is instead of underlining the next letter.
        DrawTextA(dc, rows_[i].c_str(), -1, &row, DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX);
    }
}

LRESULT PopupList::Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
    const auto list = reinterpret_cast<PopupList*>(GetWindowLongA(window, GWL_USERDATA));
    if (list && message == WM_PAINT) {
        PAINTSTRUCT paint;
        list->Draw(BeginPaint(window, &paint));
        EndPaint(window, &paint);
        return 0;
    }
    if (list && message == WM_VSCROLL) {
        list->ScrollTo(GetRequestedPosition(window, SB_VERT, LOWORD(wParam)));
        return 0;
    }
    return DefWindowProcA(window, message, wParam, lParam);
}
