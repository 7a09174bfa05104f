// Where windows are: place, size, order, visibility, and the conversion of points.
#include "windowmanager.h"

#include <algorithm>

using namespace Windowing;

namespace {

constexpr UINT UNCHANGED = SWP_NOSIZE | SWP_NOMOVE | SWP_NOZORDER;
constexpr UINT CHANGES = SWP_FRAMECHANGED | SWP_SHOWWINDOW | SWP_HIDEWINDOW;

using Order = std::vector<Window*>;

// Owned windows lie above their owners.
void RaiseOwned(Order& order) {
    for (auto owned = order.begin(); owned != order.end(); ++owned) {
        const auto owner = std::find(order.begin(), owned, (*owned)->owner);
        std::rotate(owner, owned, owned + 1);
    }
}

bool IsTopmostAfter(const Window& window, HWND after) {
    return after == HWND_TOPMOST ||
           (window.extendedStyle & WS_EX_TOPMOST && after != HWND_NOTOPMOST && after != HWND_BOTTOM);
}

// The siblings from the top down, once the window lies below `after`.
Order GetNewOrder(DesktopState& desktop, Window& window, HWND after) {
    const Order& siblings = window.parent->children;
    Order order = siblings;
    order.erase(std::find(order.begin(), order.end(), &window));
    auto place = order.end();
    if (after == HWND_NOTOPMOST && !(window.extendedStyle & WS_EX_TOPMOST)) {
        return siblings;
    }
    if (after == HWND_TOP || after == HWND_TOPMOST || after == HWND_NOTOPMOST) {
        const bool isTopmost = !IsTopLevel(window) || IsTopmostAfter(window, after);
        place = isTopmost ? order.begin() : std::find_if(order.begin(), order.end(), [](const Window* other) {
            return !(other->extendedStyle & WS_EX_TOPMOST);
        });
    } else if (after != HWND_BOTTOM) {
        place = std::find(order.begin(), order.end(), desktop.Find(after));
        if (place == order.end()) {
            return siblings;
        }
        ++place;
    }
    order.insert(place, &window);
    if (IsTopLevel(window)) {
        RaiseOwned(order);
    }
    return order;
}

// Takes out of the flags what would change nothing.
void Simplify(DesktopState& desktop, Window& window, WINDOWPOS& position) {
    const RECT& place = window.place;
    if (position.cx == GetWidth(place) && position.cy == GetHeight(place)) {
        position.flags |= SWP_NOSIZE;
    }
    if (position.x == place.left && position.y == place.top) {
        position.flags |= SWP_NOMOVE;
    }
    position.flags &= ~(window.style & WS_VISIBLE ? SWP_SHOWWINDOW : SWP_HIDEWINDOW);
    const HWND after = position.hwndInsertAfter;
    if (GetNewOrder(desktop, window, after) == window.parent->children &&
        IsTopmostAfter(window, after) == ((window.extendedStyle & WS_EX_TOPMOST) != 0)) {
        position.flags |= SWP_NOZORDER;
    }
}

bool ChangesNothing(UINT flags) { return (flags & UNCHANGED) == UNCHANGED && !(flags & CHANGES); }

// Asks the window for its client area in a new place.
RECT AskClient(HWND handle, const RECT& oldPlace, const RECT& oldClient, const RECT& place,
               WINDOWPOS& position) {
    NCCALCSIZE_PARAMS parameters = {{place, oldPlace, oldClient}, &position};
    SendMessageA(handle, WM_NCCALCSIZE, TRUE, reinterpret_cast<LPARAM>(&parameters));
    return Shift(parameters.rgrc[0], -place.left, -place.top);
}

// The siblings that cover the window show again what it may have drawn over.
void InvalidateAbove(const Window& window) {
    for (Window* sibling : window.parent->children) {
        if (sibling == &window) {
            return;
        }
        RECT common = {};
        if (IntersectRect(&common, &sibling->place, &window.place)) {
            InvalidateWhole(*sibling);
        }
    }
}

void ChangePlace(DesktopState& desktop, Window& window, const RECT& place, const RECT& client,
                 WINDOWPOS& position) {
    const RECT oldPlace = window.place;
    const RECT oldClient = window.client;
    const bool isSameSize =
        GetWidth(client) == GetWidth(oldClient) && GetHeight(client) == GetHeight(oldClient);
    const bool isSamePlace = client.left + place.left == oldClient.left + oldPlace.left &&
                             client.top + place.top == oldClient.top + oldPlace.top;
    position.flags |= (isSameSize ? SWP_NOCLIENTSIZE : 0) | (isSamePlace ? SWP_NOCLIENTMOVE : 0);

    const bool wasVisible = (window.style & WS_VISIBLE) != 0;
    if (!(position.flags & SWP_NOZORDER)) {
        const bool isTopmost = IsTopmostAfter(window, position.hwndInsertAfter);
        window.parent->children = GetNewOrder(desktop, window, position.hwndInsertAfter);
        window.extendedStyle = (window.extendedStyle & ~WS_EX_TOPMOST) | (isTopmost ? WS_EX_TOPMOST : 0);
    }
    window.place = place;
    window.client = client;
    if (position.flags & SWP_HIDEWINDOW) {
        window.style &= ~WS_VISIBLE;
        ForgetInvalid(window);
    } else if (position.flags & SWP_SHOWWINDOW) {
        window.style |= WS_VISIBLE;
    }
    const bool isFrameNew = (position.flags & (SWP_NOSIZE | SWP_FRAMECHANGED)) != SWP_NOSIZE;
    if (IsTopLevel(window)) {
        // Its picture is its own, so nothing is lost by moving or by being covered.
        ResizePicture(window);
        if (isFrameNew || position.flags & SWP_SHOWWINDOW) {
            InvalidateWhole(window);
        }
    } else if (!(position.flags & SWP_NOREDRAW)) {
        const bool isVisible = (window.style & WS_VISIBLE) != 0;
        if (wasVisible) {
            const Region uncovered = isVisible ? Region(oldPlace).Subtract(Region(place)) : Region(oldPlace);
            Invalidate(*window.parent, uncovered, true, true);
        }
        if (isVisible) {
            InvalidateWhole(window);
            const bool wasAbove = !(position.flags & SWP_NOZORDER);
            if (wasAbove || !(window.style & WS_CLIPSIBLINGS)) {
                InvalidateAbove(window);
            }
        }
    }
    MoveOwnContexts(desktop);
    RefreshPointer(desktop);
}

BOOL Position(WINDOWPOS position) {
    const HWND handle = position.hwnd;
    {
        const DesktopLock desktop;
        Simplify(*desktop, *desktop->Find(handle), position);
    }
    if (!ChangesNothing(position.flags)) {
        if (!(position.flags & SWP_NOSENDCHANGING)) {
            SendMessageA(handle, WM_WINDOWPOSCHANGING, 0, reinterpret_cast<LPARAM>(&position));
        }
        RECT oldPlace = {}, oldClient = {};
        {
            const DesktopLock desktop;
            const Window* window = desktop->Find(handle);
            if (!window) {
                return FALSE;
            }
            oldPlace = window->place;
            oldClient = window->client;
        }
        RECT place = oldPlace;
        if (!(position.flags & SWP_NOMOVE)) {
            place = Shift(place, position.x - place.left, position.y - place.top);
        }
        if (!(position.flags & SWP_NOSIZE)) {
            place.right = place.left + std::max(position.cx, 0);
            place.bottom = place.top + std::max(position.cy, 0);
        }
        const bool isFrameNew = (position.flags & (SWP_NOSIZE | SWP_FRAMECHANGED)) != SWP_NOSIZE;
        const RECT client =
            isFrameNew
                ? AskClient(handle, oldPlace, Shift(oldClient, oldPlace.left, oldPlace.top), place, position)
                : oldClient;
        position.x = place.left;
        position.y = place.top;
        position.cx = GetWidth(place);
        position.cy = GetHeight(place);
        {
            const DesktopLock desktop;
            Window* window = desktop->Find(handle);
            if (!window) {
                return FALSE;
            }
            ChangePlace(*desktop, *window, place, client, position);
        }
        SendMessageA(handle, WM_WINDOWPOSCHANGED, 0, reinterpret_cast<LPARAM>(&position));
    }
    if (!(position.flags & (SWP_NOACTIVATE | SWP_HIDEWINDOW)) && GetAncestor(handle, GA_ROOT) == handle &&
        IsWindowVisible(handle)) {
        Activate(handle, WA_ACTIVE);
    }
    return TRUE;
}

BOOL Show(HWND handle, int command) {
    const bool show = command != SW_HIDE;
    bool wasVisible = false, isTopLevel = false, isActive = false;
    {
        const DesktopLock desktop;
        const Window* window = desktop->Find(handle);
        wasVisible = (window->style & WS_VISIBLE) != 0;
        isTopLevel = IsTopLevel(*window);
        isActive = desktop->active == handle;
    }
    const bool activates = isTopLevel && (command == SW_SHOWNORMAL || command == SW_SHOW);
    if (show != wasVisible) {
        SendMessageA(handle, WM_SHOWWINDOW, show, 0);
        const UINT order = activates ? 0 : SWP_NOZORDER;
        SetWindowPos(handle, HWND_TOP, 0, 0, 0, 0,
                     (show ? SWP_SHOWWINDOW : SWP_HIDEWINDOW) | SWP_NOMOVE | SWP_NOSIZE | SWP_NOACTIVATE |
                         order);
    }
    if (!show && wasVisible) {
        LeaveWindow(handle);
    } else if (show && activates && !isActive) {
        Activate(handle, WA_ACTIVE);
    }
    return wasVisible;
}

// Windows that are ending stay where they are, or somebody would outlive his parent.
bool CanAdopt(const Window* parent, const Window& window) {
    return parent && !parent->isEnding && !window.isEnding && !IsInside(parent, window);
}

HWND Adopt(HWND handle, HWND newParent) {
    const HWND previous = GetAncestor(handle, GA_PARENT);
    bool isSameRoot = false;
    {
        const DesktopLock desktop;
        Window* window = desktop->Find(handle);
        Window* parent = newParent ? desktop->Find(newParent) : &desktop->root;
        if (!CanAdopt(parent, *window)) {
            return nullptr;
        }
        isSameRoot = !IsTopLevel(*window) && parent->parent && &GetRoot(*window) == &GetRoot(*parent);
    }
    if (!isSameRoot) {
        // The focus can't come along to another top-level window.
        LeaveWindow(handle);
    }
    WINDOWPOS position = {handle, HWND_TOP, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE | SWP_NOACTIVATE};
    {
        const DesktopLock desktop;
        Window* window = desktop->Find(handle);
        Window* parent = newParent ? desktop->Find(newParent) : &desktop->root;
        if (!window || !CanAdopt(parent, *window)) {
            return nullptr;
        }
        ForgetInvalid(*window);
        Window& oldParent = *window->parent;
        oldParent.children.erase(std::find(oldParent.children.begin(), oldParent.children.end(), window));
        if (oldParent.parent) {
            Invalidate(oldParent, Region(window->place), true, true);
        }
        window->parent = parent;
        parent->children.insert(parent->children.begin(), window);
        *window->picture = Picture();
        window->shown = nullptr;
        if (IsTopLevel(*window)) {
            PlaceOnTop(*desktop, *window);
            ResizePicture(*window);
        }
        InvalidateWhole(*window);
        MoveOwnContexts(*desktop);
        RefreshPointer(*desktop);
        position.x = window->place.left;
        position.y = window->place.top;
        position.cx = GetWidth(window->place);
        position.cy = GetHeight(window->place);
        position.flags |= SWP_NOCLIENTMOVE | SWP_NOCLIENTSIZE;
    }
    SendMessageA(handle, WM_WINDOWPOSCHANGED, 0, reinterpret_cast<LPARAM>(&position));
    return previous;
}

} // namespace

void Windowing::PlaceOnTop(DesktopState& desktop, Window& window) {
    desktop.root.children = GetNewOrder(desktop, window, HWND_TOP);
}

void Windowing::ResizePicture(Window& window) {
    Picture& picture = *window.picture;
    const int width = GetWidth(window.place), height = GetHeight(window.place);
    if (picture.width == width && picture.height == height) {
        return;
    }
    Picture resized{width, height, std::vector<uint32_t>(static_cast<size_t>(width) * height, 0xFF000000u),
                    picture.changes};
    resized.changes.Add();
    const int common = std::min(width, picture.width);
    for (int y = 0; y < std::min(height, picture.height); ++y) {
        std::copy_n(picture.pixels.begin() + static_cast<ptrdiff_t>(y) * picture.width, common,
                    resized.pixels.begin() + static_cast<ptrdiff_t>(y) * width);
    }
    picture = std::move(resized);
}

void Windowing::LimitSize(HWND window, int& width, int& height) {
    MINMAXINFO limits = {};
    limits.ptMaxTrackSize = {INT16_MAX, INT16_MAX};
    SendMessageA(window, WM_GETMINMAXINFO, 0, reinterpret_cast<LPARAM>(&limits));
    const POINT& least = limits.ptMinTrackSize;
    const POINT& most = limits.ptMaxTrackSize;
    width = std::max(std::min(width, most.x), least.x);
    height = std::max(std::min(height, most.y), least.y);
}

BOOL SetWindowPos(HWND window, HWND insertAfter, int x, int y, int width, int height, UINT flags) {
    const WINDOWPOS position = {window, insertAfter, x, y, width, height, flags};
    return RunOnThreadOf(window, [&position] { return Position(position); }) != 0;
}

BOOL MoveWindow(HWND window, int x, int y, int width, int height, BOOL repaint) {
    return SetWindowPos(window, nullptr, x, y, width, height,
                        SWP_NOZORDER | SWP_NOACTIVATE | (repaint ? 0 : SWP_NOREDRAW));
}

BOOL ShowWindow(HWND window, int command) {
    return RunOnThreadOf(window, [=] { return Show(window, command); }) != 0;
}

HWND SetParent(HWND window, HWND parent) {
    return reinterpret_cast<HWND>(
        RunOnThreadOf(window, [=] { return reinterpret_cast<LRESULT>(Adopt(window, parent)); }));
}

BOOL GetClientRect(HWND handle, LPRECT rectangle) {
    const DesktopLock desktop;
    const Window* window = desktop->Find(handle);
    if (!window) {
        return FALSE;
    }
    *rectangle = {0, 0, GetWidth(window->client), GetHeight(window->client)};
    return TRUE;
}

BOOL GetWindowRect(HWND handle, LPRECT rectangle) {
    const DesktopLock desktop;
    const Window* window = desktop->Find(handle);
    if (!window) {
        return FALSE;
    }
    const POINT origin = GetScreenOrigin(*window);
    *rectangle = {origin.x, origin.y, origin.x + GetWidth(window->place),
                  origin.y + GetHeight(window->place)};
    return TRUE;
}

BOOL ClientToScreen(HWND handle, LPPOINT point) {
    const DesktopLock desktop;
    const Window* window = desktop->Find(handle);
    if (!window) {
        return FALSE;
    }
    const POINT origin = GetScreenClientOrigin(*window);
    *point = {point->x + origin.x, point->y + origin.y};
    return TRUE;
}

BOOL ScreenToClient(HWND handle, LPPOINT point) {
    POINT origin = {0, 0};
    if (!ClientToScreen(handle, &origin)) {
        return FALSE;
    }
    *point = {point->x - origin.x, point->y - origin.y};
    return TRUE;
}

BOOL PtInRect(const RECT* rectangle, POINT point) { return Contains(*rectangle, point); }

BOOL IntersectRect(LPRECT result, const RECT* first, const RECT* second) {
    const RECT common = {std::max(first->left, second->left), std::max(first->top, second->top),
                         std::min(first->right, second->right), std::min(first->bottom, second->bottom)};
    const bool isEmpty = common.left >= common.right || common.top >= common.bottom;
    *result = isEmpty ? RECT{0, 0, 0, 0} : common;
    return !isEmpty;
}

BOOL InflateRect(LPRECT rectangle, int dx, int dy) {
    *rectangle = {rectangle->left - dx, rectangle->top - dy, rectangle->right + dx, rectangle->bottom + dy};
    return TRUE;
}
