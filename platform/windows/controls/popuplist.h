// The list that a drop-down list opens: a window that only shows rows. The drop-down list keeps the mouse and
// the keyboard and says what is highlighted.
#pragma once

#include "winuser.h"

#include <string>
#include <vector>

class PopupList {
public:
    // Under `field`, a rectangle on the screen, or above it when there is no room. `height` is the most it
    // may take; when not even one row fits in, it doesn't count.
    PopupList(HWND owner, const RECT& field, const std::vector<std::string>& rows, HFONT font, int height);
    PopupList(const PopupList&) = delete;
    PopupList& operator=(const PopupList&) = delete;
    ~PopupList();

    HWND GetWindow() const { return window_; }
    int GetPageSize() const;
    int GetHighlighted() const { return highlighted_; }

    // Scrolls to the row when it is out of sight.
    void Highlight(int row);
    void ScrollBy(int rows);

    // At points of the screen. -1 beside the rows.
    int FindRow(POINT point) const;
    bool Contains(POINT point) const;
    // False where there is no scroll bar; else returns when the button is up again.
    bool PressScrollBar(POINT point);

private:
    static LRESULT Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam);
    int GetTop() const;
    void ScrollTo(int top);
    void Draw(HDC dc) const;

    const std::vector<std::string> rows_;
    const HFONT font_;
    HWND window_ = nullptr;
    int rowHeight_ = 0;
    int highlighted_ = -1;
};
