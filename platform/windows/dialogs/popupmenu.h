// The menus that are open during one TrackPopupMenu: the first one and the sub-menus to its right. They live
// as long as the call.
#pragma once

#include "windowing/windowstate.h"

struct MenuChoice {
    HMENU menu = nullptr; // none when the menu was dismissed
    int position = -1;
};

class PopupMenus {
public:
    // Both mouse buttons choose, or the left one only.
    PopupMenus(HWND owner, HMENU menu, bool bothButtons);
    PopupMenus(const PopupMenus&) = delete;
    PopupMenus& operator=(const PopupMenus&) = delete;
    ~PopupMenus();

    // Opens at a point of the screen and returns when something was chosen or the menus were dismissed.
    MenuChoice Run(POINT point);

private:
    struct Level {
        HMENU menu;
        std::vector<Windowing::MenuItem> items;
        HWND window;
        std::vector<int> tops; // of the items, and the end of the last one
        int highlighted;
        int scroll;      // how much of the top is out of sight when the screen is too low
        int opened = -1; // whose sub-menu is open
    };

    static LRESULT Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam);

    void Open(HMENU menu, POINT point, int otherX);
    void OpenSubMenu(bool highlightFirst);
    void CloseBeyond(size_t count);
    // Sub-menus stay for a while when the pointer leaves their item: it may be on its way to them.
    void CloseLeftSubMenu();

    bool Take(const MSG& message);
    void OnMouse(UINT message, POINT point);
    void OnKey(int key);
    void OnLetter(char letter);

    void Highlight(size_t level, int item); // closes what lies beyond
    void Mark(size_t level, int item);
    void Step(int direction);
    void Choose();
    void Scroll(Level& level, int distance);
    void ScrollAtEdge();
    int FindItem(const Level& level, POINT point) const;
    bool HasMoreBelow(const Level& level) const;
    RECT GetView(const Level& level) const; // the items' part of the window

    void Draw(const Level& level, HDC dc) const;

    const HWND owner_;
    const HMENU menu_;
    const bool bothButtons_;
    std::vector<Level> levels_;
    // A release chooses only after the person has done something in the menu: the press that opened it
    // doesn't count.
    POINT opened_ = {0, 0};
    bool isArmed_ = false;
    MenuChoice choice_;
};
