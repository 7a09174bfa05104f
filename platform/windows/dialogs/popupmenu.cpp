/*
 * Runs pop-up menus over the item lists in desktop->menus and posts the choice to the owner
 * window. TrackPopupMenu either follows a path from DialogAnswers or lets PopupMenus::Run open the
 * first menu and pass messages to Take while the mouse is captured. Open menus form the stack
 * levels_, the first menu at the front and the deepest sub-menu at the back, each with its window
 * and a copy of its items. Choose stores choice_ and gives up the capture, which ends the run.
 */
#include "popupmenu.h"

#include "codepage.h"
#include "dialoganswers.h"
#include "drawing/shapes.h"
#include "windowing/modalloop.h"
#include "windowing/windowmanager.h"

#include <algorithm>
#include <cstdlib>

using Shapes::DrawArrow;
using Shapes::DrawTick;
using Windowing::GetHeight;
using Windowing::GetWidth;
using Windowing::MenuItem;

namespace {

constexpr char CLASS_NAME[] = "#32768";
constexpr int BORDER = 3;      // with the outline
constexpr int MARK_WIDTH = 26; // for the tick before the text
constexpr int ARROW_WIDTH = 30;
constexpr int SEPARATOR = 9;
constexpr int ITEM_PADDING = 5; // above and below the text
constexpr int EDGE = 16;        // where a menu that is too long scrolls

enum Timer : UINT_PTR { SCROLL = 1, LEAVE };
constexpr UINT SCROLL_PERIOD = 40;
constexpr UINT LEAVE_TIME = 400;

bool IsSeparator(const MenuItem& item) { return (item.type & MFT_SEPARATOR) != 0; }
bool IsEnabled(const MenuItem& item) { return !IsSeparator(item) && !(item.state & MFS_DISABLED); }

// A copy, so the lock is not held while the menu is on screen and later changes leave an open menu
// alone. An unknown or null menu gives no items.
std::vector<MenuItem> GetItems(HMENU menu) {
    const Windowing::DesktopLock desktop;
    const auto found = desktop->menus.find(menu);
    return found == desktop->menus.end() ? std::vector<MenuItem>() : found->second.items;
}

// Whether the owner hears of a choice by its position, or else by the item's id.
bool TellsPositions(HMENU menu) {
    const Windowing::DesktopLock desktop;
    const auto found = desktop->menus.find(menu);
    return found != desktop->menus.end() && found->second.style & MNS_NOTIFYBYPOS;
}

// The text as it is seen: "&" only marks a letter.
std::string GetShownText(const std::string& text) {
    std::string shown;
    for (size_t i = 0; i < text.size(); ++i) {
        // Steps over the "&" and takes the next character as it is: "&Open" gives "Open", "A && B"
        // gives "A & B", and a last lone "&" is dropped.
        i += text[i] == '&';
        if (i < text.size()) {
            shown += text[i];
        }
    }
    return shown;
}

// The marked letter, else the first one.
char GetLetter(const std::string& text) {
    for (size_t i = 0; i + 1 < text.size(); ++i) {
        if (text[i] == '&' && text[i + 1] != '&') {
            return CodePage::ToLower(text[i + 1]);
        }
        i += text[i] == '&';
    }
    return text.empty() ? 0 : CodePage::ToLower(text[0]);
}

SIZE Measure(HDC dc, const std::string& text) {
    // An empty text is measured as "X" so that its row keeps the height of a line.
    const std::string shown = GetShownText(text.empty() ? "X" : text);
    SIZE size = {0, 0};
    GetTextExtentPoint32A(dc, shown.c_str(), static_cast<int>(shown.size()), &size);
    return size;
}

void Fill(HDC dc, const RECT& area, int colour) { FillRect(dc, &area, GetSysColorBrush(colour)); }

void SetUser(HWND menu, HWND user) {
    const Windowing::DesktopLock desktop;
    if (Windowing::Window* window = desktop->Find(menu)) {
        window->menuUser = user;
    }
}

// Item by item into the sub-menus, by what the items show.
MenuChoice Follow(HMENU menu, const std::vector<std::string>& path) {
    // Steps match enabled items by stored or shown text. After an item without a sub-menu the next
    // list is empty, so a path that is too long finds nothing.
    MenuChoice choice;
    for (const std::string& text : path) {
        const std::vector<MenuItem> items = GetItems(menu);
        const auto found = std::find_if(items.begin(), items.end(), [&text](const MenuItem& item) {
            return IsEnabled(item) && (item.text == text || GetShownText(item.text) == text);
        });
        if (found == items.end()) {
            return MenuChoice();
        }
        choice = {menu, static_cast<int>(found - items.begin())};
        menu = found->subMenu;
    }
    // A path that is empty or stops at an item with a sub-menu chooses nothing, as such an item
    // only opens.
    return menu ? MenuChoice() : choice;
}

Desktop::DialogRecord Describe(HWND owner, HMENU menu, const MenuChoice& choice) {
    Desktop::DialogRecord record = {Desktop::DialogRecord::Kind::Menu, owner, "", "", 0, ""};
    for (const MenuItem& item : GetItems(menu)) {
        record.text += (record.text.empty() ? "" : "\n") + item.text;
    }
    if (choice.menu) {
        record.answer = GetItems(choice.menu)[choice.position].text;
    }
    return record;
}

} // namespace

PopupMenus::PopupMenus(HWND owner, HMENU menu, bool bothButtons)
    : owner_(owner), menu_(menu), bothButtons_(bothButtons) {
    WNDCLASSA description = {};
    description.lpfnWndProc = Procedure;
    description.hCursor = LoadCursorA(nullptr, IDC_ARROW);
    description.lpszClassName = CLASS_NAME;
    RegisterClassA(&description); // refused from the second time on
}

PopupMenus::~PopupMenus() { CloseBeyond(0); }

MenuChoice PopupMenus::Run(POINT point) {
    opened_ = point;
    Open(menu_, point, point.x);
    if (!levels_.empty()) {
        RunWhileCaptured(levels_[0].window, [this](const MSG& message) { return Take(message); });
    }
    return choice_;
}

// otherX is where the right edge goes when the menu does not fit to the right of point.
void PopupMenus::Open(HMENU menu, POINT point, int otherX) {
    Level level = {menu, GetItems(menu), nullptr, {}, -1, 0};
    const HDC dc = CreateCompatibleDC(nullptr);
    SelectObject(dc, GetStockObject(DEFAULT_GUI_FONT));
    int width = 0, top = 0;
    for (const MenuItem& item : level.items) {
        const SIZE size = Measure(dc, item.text);
        // tops gets one entry more than there are items, the last being the whole height, so
        // tops[i + 1] is valid for each item. Rows of 23 around a separator of 9 give 0, 23, 32,
        // 55.
        level.tops.push_back(top);
        top += IsSeparator(item) ? SEPARATOR : size.cy + 2 * ITEM_PADDING;
        width = std::max(width, size.cx);
    }
    level.tops.push_back(top);
    DeleteDC(dc);

    const int screenWidth = GetSystemMetrics(SM_CXSCREEN), screenHeight = GetSystemMetrics(SM_CYSCREEN);
    width += MARK_WIDTH + ARROW_WIDTH + 2 * BORDER;
    const int height = std::min(top + 2 * BORDER, screenHeight);
    // To the other side when there is no room.
    const int left = point.x + width <= screenWidth ? point.x : std::max(0, otherX - width);
    const int upper = point.y + height <= screenHeight ? point.y : std::max(0, screenHeight - height);
    level.window = CreateWindowExA(WS_EX_TOOLWINDOW | WS_EX_TOPMOST | WS_EX_NOACTIVATE, CLASS_NAME, "",
                                   WS_POPUP, left, upper, width, height, owner_, nullptr, nullptr, nullptr);
    if (!level.window) {
        return;
    }
    SetUser(level.window, owner_);
    // Pointer and level are in place before the window shows, for Procedure needs both to paint.
    SetWindowLongA(level.window, GWL_USERDATA, reinterpret_cast<LONG_PTR>(this));
    levels_.push_back(std::move(level));
    ShowWindow(levels_.back().window, SW_SHOWNOACTIVATE);
    if (top + 2 * BORDER > screenHeight) {
        SetTimer(levels_.back().window, SCROLL, SCROLL_PERIOD, nullptr);
    }
}

void PopupMenus::OpenSubMenu(bool highlightFirst) {
    const Level& level = levels_.back();
    if (level.highlighted < 0) {
        return;
    }
    const MenuItem& item = level.items[level.highlighted];
    if (!item.subMenu || !IsEnabled(item)) {
        return;
    }
    RECT place = {};
    GetWindowRect(level.window, &place);
    // The new window has the same border, so without adding it here its first item lines up with
    // this one.
    const int top = place.top + level.tops[level.highlighted] - level.scroll;
    // Open appends to levels_, which may move the levels, so level and item must not be used after
    // it; the index still holds.
    const size_t index = levels_.size() - 1;
    Open(item.subMenu, {place.right - BORDER, top}, place.left + BORDER);
    levels_[index].opened = levels_[index].highlighted;
    if (highlightFirst) {
        Step(1);
    }
}

// Closes from the deepest level up. A level leaves levels_ and its window loses the pointer before
// DestroyWindow, so messages sent on the way get the default treatment. What remains last has no
// open sub-menu, hence -1.
void PopupMenus::CloseBeyond(size_t count) {
    while (levels_.size() > count) {
        const HWND window = levels_.back().window;
        levels_.pop_back();
        SetWindowLongA(window, GWL_USERDATA, 0);
        DestroyWindow(window);
    }
    if (!levels_.empty()) {
        levels_.back().opened = -1;
    }
}

// Brings the open sub-menus back in line with the highlights: where the two differ, the deeper
// levels close and the highlighted item's sub-menu, if it has one, opens instead. The size is read
// anew in each round because both calls can change it.
void PopupMenus::CloseLeftSubMenu() {
    KillTimer(levels_[0].window, LEAVE);
    for (size_t i = 0; i + 1 < levels_.size(); ++i) {
        if (levels_[i].highlighted != levels_[i].opened) {
            CloseBeyond(i + 1);
            OpenSubMenu(false);
        }
    }
}

bool PopupMenus::Take(const MSG& message) {
    switch (message.message) {
    case WM_KEYDOWN:
    case WM_SYSKEYDOWN:
        OnKey(static_cast<int>(message.wParam));
        return true;
    case WM_KEYUP:
    case WM_SYSKEYUP:
        return true;
    case WM_MOUSEWHEEL:
        // Handled ahead of the mouse range, which includes this message. One notch up, 120,
        // scrolls back 60 pixels.
        Scroll(levels_.back(), -static_cast<SHORT>(HIWORD(message.wParam)) / 2);
        return true;
    default:
        if (message.message < WM_MOUSEFIRST || message.message > WM_MOUSELAST) {
            return false;
        }
        OnMouse(message.message, message.pt);
        return true;
    }
}

void PopupMenus::OnMouse(UINT message, POINT point) {
    size_t index = levels_.size();
    RECT place = {};
    // Searches from the deepest level, since sub-menus overlap the menus they come from. Index 0
    // means outside all of them.
    while (index > 0 && GetWindowRect(levels_[index - 1].window, &place) && !PtInRect(&place, point)) {
        --index;
    }
    const bool isPress = message == WM_LBUTTONDOWN || message == WM_RBUTTONDOWN || message == WM_MBUTTONDOWN;
    if (index == 0) {
        if (isPress) {
            Windowing::IgnoreReleases();
            ReleaseCapture();
        }
        return;
    }
    const size_t level = index - 1;
    // Keeps the release of the click that opened the menu from choosing an item. Opened at (100,
    // 100), a release at (102, 101) does nothing by itself, while x = 103 or a press inside arms
    // the menus for good.
    isArmed_ |= isPress || std::abs(point.x - opened_.x) > 2 || std::abs(point.y - opened_.y) > 2;
    const int item = FindItem(levels_[level], point);
    // Whatever the pointer crossed on its way here, the way to this menu shows again.
    for (size_t i = 0; i < level; ++i) {
        Mark(i, levels_[i].opened);
    }
    const bool isNew = item != levels_[level].highlighted;
    Mark(level, item);
    // The last level opens a sub-menu as soon as its highlight changes. Further up one is open
    // already: back on its item the timer stops, a button acts at once, and a move onto another
    // item starts the timer, so the pointer may cross other items on its way to the sub-menu.
    // Moves within one item do not restart it.
    if (level + 1 == levels_.size()) {
        if (isNew) {
            OpenSubMenu(false);
        }
    } else if (item == levels_[level].opened) {
        KillTimer(levels_[0].window, LEAVE);
    } else if (message != WM_MOUSEMOVE) {
        CloseLeftSubMenu();
    } else if (isNew) {
        SetTimer(levels_[0].window, LEAVE, LEAVE_TIME, nullptr);
    }
    const bool isRelease = message == WM_LBUTTONUP || (message == WM_RBUTTONUP && bothButtons_);
    // With its sub-menu open, an item's level is no longer the last, so a release there leaves the
    // sub-menu open and chooses nothing.
    if (isRelease && isArmed_ && level + 1 == levels_.size() && item >= 0) {
        Choose();
    }
}

void PopupMenus::OnKey(int key) {
    // A highlight may still wait for the LEAVE timer; settling it first makes the key act on the
    // menu that belongs to the highlight.
    CloseLeftSubMenu();
    switch (key) {
    case VK_UP:
        Step(-1);
        break;
    case VK_DOWN:
        Step(1);
        break;
    case VK_RIGHT:
        OpenSubMenu(true);
        break;
    case VK_LEFT:
        // At least one level stays: Left does not close the first menu, while Escape ends it.
        CloseBeyond(std::max<size_t>(levels_.size() - 1, 1));
        break;
    case VK_ESCAPE:
        levels_.size() > 1 ? CloseBeyond(levels_.size() - 1) : static_cast<void>(ReleaseCapture());
        break;
    case VK_RETURN:
    case VK_SPACE:
        Choose();
        break;
    default:
        if ((key >= 'A' && key <= 'Z') || (key >= '0' && key <= '9')) {
            OnLetter(CodePage::ToLower(static_cast<char>(key)));
        }
    }
}

// Chooses the item if it is the only one with the letter, else goes from one to the next.
void PopupMenus::OnLetter(char letter) {
    const Level& level = levels_.back();
    const int count = static_cast<int>(level.items.size());
    int next = -1, matches = 0;
    for (int i = 1; i <= count; ++i) {
        // Starts after the highlight and wraps round, so the highlighted item comes last: with 5
        // items and 3 highlighted the order is 4, 0, 1, 2, 3. Without a highlight it starts at 0.
        const int index = (std::max(level.highlighted, -1) + i) % count;
        if (IsEnabled(level.items[index]) && GetLetter(level.items[index].text) == letter) {
            next = next < 0 ? index : next;
            ++matches;
        }
    }
    if (matches > 0) {
        Highlight(levels_.size() - 1, next);
    }
    if (matches == 1) {
        Choose();
    }
}

void PopupMenus::Highlight(size_t index, int item) {
    CloseBeyond(index + 1);
    Mark(index, item);
}

// Leaves deeper levels alone, unlike Highlight. Draw fills the whole client area, so no erasing is
// asked for.
void PopupMenus::Mark(size_t index, int item) {
    Level& level = levels_[index];
    if (level.highlighted != item) {
        level.highlighted = item;
        InvalidateRect(level.window, nullptr, FALSE);
    }
}

void PopupMenus::Step(int direction) {
    Level& level = levels_.back();
    const int count = static_cast<int>(level.items.size());
    // Up with no highlight starts at count, so the first step gives the last item; Down starts at
    // -1 and gets 0.
    int item = level.highlighted < 0 && direction < 0 ? count : level.highlighted;
    for (int i = 0; i < count; ++i) {
        item = (item + direction + count) % count;
        // Separators are passed over, disabled items are not. The loop ends after count steps,
        // even if there are only separators.
        if (!IsSeparator(level.items[item])) {
            break;
        }
    }
    Highlight(levels_.size() - 1, count ? item : -1);
    if (count) {
        const RECT view = GetView(level);
        // Keeps EDGE pixels free beside the item, where the arrow strips lie. With a view of 400
        // at scroll 0, an item from 391 to 414 gives 414 + 16 - 400 = 30. Scroll cuts what goes
        // too far at the ends.
        const int above = level.scroll + EDGE - level.tops[item];
        const int below = level.tops[item + 1] + EDGE - level.scroll - GetHeight(view);
        Scroll(level, above > 0 ? -above : std::max(below, 0));
    }
}

void PopupMenus::Choose() {
    const Level& level = levels_.back();
    if (level.highlighted < 0 || !IsEnabled(level.items[level.highlighted])) {
        return;
    }
    if (level.items[level.highlighted].subMenu) {
        OpenSubMenu(true);
        return;
    }
    // Set before the capture goes, as its loss ends the loop in Run, which then returns choice_.
    choice_ = {level.menu, level.highlighted};
    ReleaseCapture();
}

void PopupMenus::Scroll(Level& level, int distance) {
    // The last position puts the end of the items at the bottom of the view: 1200 in a view of
    // 1074 gives 126, and 0 if all fit.
    const int last = std::max(0, level.tops.back() - GetHeight(GetView(level)));
    const int scroll = std::min(std::max(level.scroll + distance, 0), last);
    if (scroll != level.scroll) {
        level.scroll = scroll;
        InvalidateRect(level.window, nullptr, FALSE);
    }
}

// Asks for the pointer instead of waiting for a message, so the menu goes on scrolling while the
// mouse rests, 16 pixels at each tick.
void PopupMenus::ScrollAtEdge() {
    POINT point = {};
    GetCursorPos(&point);
    for (Level& level : levels_) {
        RECT place = {};
        GetWindowRect(level.window, &place);
        if (PtInRect(&place, point)) {
            const int step = point.y < place.top + EDGE ? -EDGE : point.y >= place.bottom - EDGE ? EDGE : 0;
            Scroll(level, step);
        }
    }
}

RECT PopupMenus::GetView(const Level& level) const {
    RECT client = {};
    GetClientRect(level.window, &client);
    InflateRect(&client, -BORDER, -BORDER);
    return client;
}

bool PopupMenus::HasMoreBelow(const Level& level) const {
    return level.tops.back() - level.scroll > GetHeight(GetView(level));
}

int PopupMenus::FindItem(const Level& level, POINT point) const {
    ScreenToClient(level.window, &point);
    RECT view = GetView(level);
    const int y = point.y - view.top + level.scroll;
    // The first top beyond y ends the item: with tops 0, 23, 32, 55, y = 40 finds 55 at index 3,
    // so item 2. Above all items the result is -1, and past them next is end().
    const auto next = std::upper_bound(level.tops.begin(), level.tops.end(), y);
    const int item = static_cast<int>(next - level.tops.begin()) - 1;
    view.top += level.scroll > 0 ? EDGE : 0;
    view.bottom -= HasMoreBelow(level) ? EDGE : 0;
    const bool isItem = PtInRect(&view, point) && item >= 0 && next != level.tops.end();
    return isItem && !IsSeparator(level.items[item]) ? item : -1;
}

void PopupMenus::Draw(const Level& level, HDC dc) const {
    RECT client = {};
    GetClientRect(level.window, &client);
    Fill(dc, client, COLOR_WINDOWFRAME);
    InflateRect(&client, -1, -1);
    Fill(dc, client, COLOR_MENU);
    SelectObject(dc, GetStockObject(DEFAULT_GUI_FONT));
    SetBkMode(dc, TRANSPARENT);
    const RECT view = GetView(level);
    // Rows may be scrolled partly out, so they are clipped to the view. The clip is taken back
    // before the strips are drawn, which reach beyond it to the outline.
    const int saved = SaveDC(dc);
    IntersectClipRect(dc, view.left, view.top, view.right, view.bottom);
    for (size_t i = 0; i < level.items.size(); ++i) {
        const MenuItem& item = level.items[i];
        RECT place = {view.left, view.top + level.tops[i] - level.scroll, view.right,
                      view.top + level.tops[i + 1] - level.scroll};
        const int middle = (place.top + place.bottom) / 2;
        if (IsSeparator(item)) {
            Fill(dc, {place.left + MARK_WIDTH, middle, place.right, middle + 1}, COLOR_BTNSHADOW);
            continue;
        }
        const bool isHighlighted = static_cast<int>(i) == level.highlighted && IsEnabled(item);
        if (isHighlighted) {
            Fill(dc, place, COLOR_HIGHLIGHT);
        }
        const COLORREF colour = GetSysColor(!IsEnabled(item) ? COLOR_GRAYTEXT
                                            : isHighlighted  ? COLOR_HIGHLIGHTTEXT
                                                             : COLOR_MENUTEXT);
        SetTextColor(dc, colour);
        if (item.state & MFS_CHECKED) {
            DrawTick(dc, {place.left + MARK_WIDTH / 2, middle}, colour);
        }
        if (item.subMenu) {
            DrawArrow(dc, {place.right - 8, middle}, 1, 0, colour);
        }
        place.left += MARK_WIDTH;
        DrawTextA(dc, item.text.c_str(), -1, &place, DT_SINGLELINE | DT_VCENTER);
    }
    RestoreDC(dc, saved);
    const int centre = (client.left + client.right) / 2;
    if (level.scroll > 0) {
        Fill(dc, {client.left, client.top, client.right, client.top + EDGE}, COLOR_MENU);
        DrawArrow(dc, {centre, client.top + EDGE / 2 - 2}, 0, -1, GetSysColor(COLOR_MENUTEXT));
    }
    if (HasMoreBelow(level)) {
        Fill(dc, {client.left, client.bottom - EDGE, client.right, client.bottom}, COLOR_MENU);
        DrawArrow(dc, {centre, client.bottom - EDGE / 2 + 1}, 0, 1, GetSysColor(COLOR_MENUTEXT));
    }
}

LRESULT PopupMenus::Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
    // Null until Open stores it and again after CloseBeyond, so the default handling applies then.
    const auto menus = reinterpret_cast<PopupMenus*>(GetWindowLongA(window, GWL_USERDATA));
    if (menus && message == WM_PAINT) {
        PAINTSTRUCT paint;
        const HDC dc = BeginPaint(window, &paint);
        for (const Level& level : menus->levels_) {
            if (level.window == window) {
                menus->Draw(level, dc);
            }
        }
        EndPaint(window, &paint);
        return 0;
    }
    if (menus && message == WM_CAPTURECHANGED) {
        // They are over, even if something else keeps the call from returning.
        for (const Level& level : menus->levels_) {
            ShowWindow(level.window, SW_HIDE);
        }
        return 0;
    }
    if (menus && message == WM_TIMER) {
        wParam == LEAVE ? menus->CloseLeftSubMenu() : menus->ScrollAtEdge();
        return 0;
    }
    return DefWindowProcA(window, message, wParam, lParam);
}

BOOL TrackPopupMenu(HMENU menu, UINT flags, int x, int y, int, HWND window, const RECT*) {
    if (!IsMenu(menu) || !IsWindow(window)) {
        return FALSE;
    }
    // Read before the menu runs, since it may be destroyed meanwhile.
    const bool isByPosition = TellsPositions(menu);
    MenuChoice choice;
    if (const auto path = DialogAnswers::TakeForMenu()) {
        // A menu that opens takes the mouse from whoever has it.
        ReleaseCapture();
        choice = Follow(menu, *path);
    } else {
        choice = PopupMenus(window, menu, (flags & TPM_RIGHTBUTTON) != 0).Run({x, y});
    }
    // What ran meanwhile may have taken the item away.
    const std::vector<MenuItem> items = GetItems(choice.menu);
    // A menu that is gone gives an empty list, so the choice is dropped as well. Describe and the
    // id lookup below rely on the position checked here.
    if (choice.position >= static_cast<int>(items.size())) {
        choice = MenuChoice();
    }
    DialogAnswers::Record(Describe(window, menu, choice));
    if (choice.menu && isByPosition) {
        PostMessageA(window, WM_MENUCOMMAND, choice.position, reinterpret_cast<LPARAM>(choice.menu));
    } else if (choice.menu) {
        // Posted, so the owner gets it from its message loop later; the TRUE below does not tell
        // whether something was chosen.
        PostMessageA(window, WM_COMMAND, items[choice.position].id, 0);
    }
    return TRUE;
}
