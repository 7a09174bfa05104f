/*
 * Shows a scrolling list of named rows with icons and lets mouse, wheel and keys work on it.
 * Procedure finds the object through the pointer in GWL_USERDATA, and Handle sorts the messages.
 * Clicks and keys end in Select, which clamps the index, scrolls it into view and tells the
 * parent. The scroll bar itself holds the first visible row, so GetTop asks it and no field
 * repeats the number.
 */
#include "filelist.h"

#include "drawing/shapes.h"
#include "windowing/scrollbars.h"

#include <algorithm>

using Shapes::Fill;

namespace {

constexpr char CLASS_NAME[] = "FileList";
constexpr int ROW = 20;
constexpr int ICON_WIDTH = 24;

void DrawIcon(HDC dc, int left, int top, bool isFolder) {
    if (isFolder) {
        Fill(dc, {left, top, left + 6, top + 2}, RGB(214, 160, 50));
        Fill(dc, {left, top + 2, left + 14, top + 11}, RGB(244, 198, 94));
        return;
    }
    Fill(dc, {left + 2, top - 1, left + 12, top + 12}, RGB(140, 140, 140));
    Fill(dc, {left + 3, top, left + 11, top + 11}, RGB(255, 255, 255));
    for (int line = 3; line <= 7; line += 2) {
        Fill(dc, {left + 5, top + line, left + 9, top + line + 1}, RGB(170, 170, 170));
    }
}

} // namespace

FileList::FileList(HWND parent, const RECT& place, int id) {
    WNDCLASSA description = {};
    description.style = CS_DBLCLKS;
    description.lpfnWndProc = Procedure;
    description.hCursor = LoadCursorA(nullptr, IDC_ARROW);
    description.lpszClassName = CLASS_NAME;
    RegisterClassA(&description); // refused from the second time on
    window_ = CreateWindowExA(WS_EX_CLIENTEDGE, CLASS_NAME, "", WS_CHILD | WS_VISIBLE | WS_TABSTOP,
                              place.left, place.top, place.right - place.left, place.bottom - place.top,
                              parent, reinterpret_cast<HMENU>(static_cast<LONG_PTR>(id)), nullptr, nullptr);
    // Messages sent while CreateWindowExA runs find no pointer yet and get the default treatment.
    // From here on the window holds the address of this object, which must therefore stay where it
    // is.
    SetWindowLongA(window_, GWL_USERDATA, reinterpret_cast<LONG_PTR>(this));
}

// The window is not destroyed here and may live on, so the pointer is cleared to keep Procedure
// from calling a dead object.
FileList::~FileList() { SetWindowLongA(window_, GWL_USERDATA, 0); }

// Pointers from GetSelected end here with the old entries, and the parent is not told that the
// selection is gone.
void FileList::SetEntries(std::vector<Entry> entries) {
    entries_ = std::move(entries);
    selected_ = -1;
    const SCROLLINFO information = {sizeof(SCROLLINFO),
                                    SIF_RANGE | SIF_PAGE | SIF_POS,
                                    0,
                                    static_cast<int>(entries_.size()) - 1,
                                    static_cast<UINT>(GetRowCount()),
                                    0,
                                    0};
    SetScrollInfo(window_, SB_VERT, &information, TRUE);
    InvalidateRect(window_, nullptr, TRUE);
}

const FileList::Entry* FileList::GetSelected() const {
    return selected_ < 0 ? nullptr : &entries_[selected_];
}

int FileList::GetTop() const {
    SCROLLINFO information = {sizeof(SCROLLINFO), SIF_POS, 0, 0, 0, 0, 0};
    return GetScrollInfo(window_, SB_VERT, &information) ? information.nPos : 0;
}

int FileList::GetRowCount() const {
    RECT client = {};
    GetClientRect(window_, &client);
    // Counts whole rows: a client height of 195 gives 9, and Draw adds the cut one below.
    return client.bottom / ROW;
}

// Callers do not clamp the number, which may lie outside the list; GetTop reads back what the
// scroll bar made of it.
void FileList::ScrollTo(int top) {
    const SCROLLINFO information = {sizeof(SCROLLINFO), SIF_POS, 0, 0, 0, top, 0};
    SetScrollInfo(window_, SB_VERT, &information, TRUE);
    InvalidateRect(window_, nullptr, TRUE);
}

// With nothing selected, selected_ is -1, so Up gives max(-2, 0) = 0 and Down gives 0: both start
// at the first row. Select cuts what runs past the end.
void FileList::OnKey(int key) {
    const int last = static_cast<int>(entries_.size()) - 1;
    switch (key) {
    case VK_UP:
        return Select(std::max(selected_ - 1, 0));
    case VK_DOWN:
        return Select(selected_ + 1);
    case VK_PRIOR:
        return Select(std::max(selected_ - GetRowCount(), 0));
    case VK_NEXT:
        return Select(selected_ + GetRowCount());
    case VK_HOME:
        return Select(0);
    case VK_END:
        return Select(last);
    default:
        return;
    }
}

// In an empty list the upper bound is -1, so nothing is selected and the parent is not told.
void FileList::Select(int index) {
    selected_ = std::min(index, static_cast<int>(entries_.size()) - 1);
    if (selected_ < 0) {
        return;
    }
    const int top = GetTop(), rows = GetRowCount();
    if (selected_ < top || selected_ >= top + rows) {
        // Scrolls as little as needed: with top 5 and 10 rows, index 15 gives 15 - 10 + 1 = 6,
        // while index 3 becomes the top itself.
        ScrollTo(selected_ < top ? selected_ : selected_ - rows + 1);
    }
    InvalidateRect(window_, nullptr, TRUE);
    Notify(SELECTED);
}

void FileList::Notify(Notification notification) {
    SendMessageA(GetParent(window_), WM_COMMAND, MAKEWPARAM(GetWindowLongA(window_, GWL_ID), notification),
                 reinterpret_cast<LPARAM>(window_));
}

void FileList::Draw(HDC dc) const {
    RECT client = {};
    GetClientRect(window_, &client);
    // The whole list is painted while the background is erased, which is why the invalidations ask
    // for erasing with TRUE.
    FillRect(dc, &client, GetSysColorBrush(COLOR_WINDOW));
    SelectObject(dc, GetStockObject(DEFAULT_GUI_FONT));
    SetBkMode(dc, TRANSPARENT);
    const int top = GetTop();
    const int end = std::min(static_cast<int>(entries_.size()), top + GetRowCount() + 1);
    for (int i = top; i < end; ++i) {
        RECT row = {0, (i - top) * ROW, client.right, (i - top + 1) * ROW};
        if (i == selected_) {
            FillRect(dc, &row, GetSysColorBrush(COLOR_HIGHLIGHT));
        }
        SetTextColor(dc, GetSysColor(i == selected_ ? COLOR_HIGHLIGHTTEXT : COLOR_WINDOWTEXT));
        DrawIcon(dc, row.left + 5, row.top + 5, entries_[i].isFolder);
        row.left += ICON_WIDTH;
        DrawTextA(dc, entries_[i].name.c_str(), -1, &row, DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX);
    }
}

bool FileList::Handle(UINT message, WPARAM wParam, LPARAM lParam) {
    switch (message) {
    case WM_ERASEBKGND:
        Draw(reinterpret_cast<HDC>(wParam));
        return true;
    case WM_LBUTTONDOWN:
    case WM_LBUTTONDBLCLK: {
        SetFocus(window_);
        // A click at y = 45 with top 3 gives 45 / 20 + 3 = 5. Clicks below the last entry keep the
        // selection.
        const int index = static_cast<SHORT>(HIWORD(lParam)) / ROW + GetTop();
        if (index < static_cast<int>(entries_.size())) {
            Select(index);
            if (message == WM_LBUTTONDBLCLK) {
                Notify(OPENED);
            }
        }
        return true;
    }
    case WM_MOUSEWHEEL:
        // Multiplying first keeps small turns: a delta of 40 gives 120 / 120 = 1 row, a full notch
        // gives 3.
        ScrollTo(GetTop() - 3 * static_cast<SHORT>(HIWORD(wParam)) / WHEEL_DELTA);
        return true;
    case WM_VSCROLL:
        ScrollTo(GetRequestedPosition(window_, SB_VERT, LOWORD(wParam)));
        return true;
    case WM_KEYDOWN:
        OnKey(static_cast<int>(wParam));
        return true;
    default:
        return false;
    }
}

LRESULT FileList::Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
    const auto list = reinterpret_cast<FileList*>(GetWindowLongA(window, GWL_USERDATA));
    return list && list->Handle(message, wParam, lParam) ? TRUE
                                                         : DefWindowProcA(window, message, wParam, lParam);
}
