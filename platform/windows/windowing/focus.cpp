// Who is active, who has the keyboard focus and who has captured the mouse.
#include "desktop.h"
#include "windowmanager.h"

#include <algorithm>
#include <utility>

using namespace Windowing;

namespace {

WPARAM ToParameter(HWND window) { return reinterpret_cast<WPARAM>(window); }

bool CanBeActive(const Window& window) {
    return (window.style & (WS_VISIBLE | WS_DISABLED)) == WS_VISIBLE && !window.isEnding;
}

// The last active window lies on top. When one is leaving, another one of its thread is meant.
HWND FindTopmost(const DesktopState& desktop, const Window* leaving = nullptr) {
    const auto& order = desktop.root.children;
    const auto found = std::find_if(order.begin(), order.end(), [leaving](const Window* window) {
        return CanBeActive(*window) && !(window->extendedStyle & (WS_EX_TOOLWINDOW | WS_EX_NOACTIVATE)) &&
               (!leaving || (window != leaving && window->thread == leaving->thread));
    });
    return found == order.end() ? nullptr : (*found)->handle;
}

// Who becomes active when the window goes: its owner, else whichever lies on top.
HWND FindHeir(const DesktopState& desktop, const Window& leaving) {
    const Window* owner = leaving.owner;
    const bool isOwnerFree = owner && CanBeActive(*owner) && owner->thread == leaving.thread;
    return isOwnerFree ? owner->handle : FindTopmost(desktop, &leaving);
}

void SetFocusWindow(HWND handle) {
    HWND previous = nullptr;
    {
        const DesktopLock desktop;
        previous = std::exchange(desktop->focus, handle);
    }
    if (previous == handle) {
        return;
    }
    // The old window already finds the new one when it asks for the focus. It may give the focus to yet
    // another one, too.
    Notify(previous, WM_KILLFOCUS, ToParameter(handle), 0);
    {
        const DesktopLock desktop;
        if (desktop->focus != handle) {
            return;
        }
    }
    Notify(handle, WM_SETFOCUS, ToParameter(previous), 0);
}

void SendInactive(HWND previous, HWND next) {
    Notify(previous, WM_NCACTIVATE, FALSE, 0);
    Notify(previous, WM_ACTIVATE, WA_INACTIVE, reinterpret_cast<LPARAM>(next));
}

void ActivateNobody() {
    HWND previous = nullptr;
    {
        const DesktopLock desktop;
        previous = std::exchange(desktop->active, nullptr);
    }
    SendInactive(previous, nullptr);
}

bool IsFocusInside(DesktopState& desktop, HWND handle) {
    const Window* window = desktop.Find(handle);
    return window && desktop.focus && IsInside(desktop.Find(desktop.focus), *window);
}

void LeaveForeground() {
    {
        const DesktopLock desktop;
        if (!desktop->active) {
            return;
        }
        desktop->resting = desktop->focus;
    }
    ActivateNobody();
    SetFocusWindow(nullptr);
}

void ReturnToForeground() {
    HWND topmost = nullptr;
    {
        const DesktopLock desktop;
        // A click that brings the person back has chosen a window by itself.
        topmost = desktop->active ? nullptr : FindTopmost(*desktop);
    }
    if (!Activate(topmost, WA_ACTIVE)) {
        return;
    }
    HWND field = nullptr;
    {
        const DesktopLock desktop;
        const Window* resting = desktop->Find(std::exchange(desktop->resting, nullptr));
        field = resting && IsInside(resting, *desktop->Find(topmost)) ? resting->handle : topmost;
    }
    SetFocus(field);
}

bool IsOwn(DesktopState& desktop, HWND handle, const ThreadQueue& queue) {
    const Window* window = desktop.Find(handle);
    return window && window->thread == &queue;
}

} // namespace

bool Windowing::Activate(HWND handle, int how) {
    HWND previous = nullptr;
    {
        const DesktopLock desktop;
        const Window* window = desktop->Find(handle);
        if (!window || !IsTopLevel(*window) || window->style & WS_DISABLED || window->isEnding) {
            return false;
        }
        previous = std::exchange(desktop->active, handle);
    }
    if (previous == handle) {
        return true;
    }
    SendInactive(previous, handle);
    SetWindowPos(handle, HWND_TOP, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE | SWP_NOACTIVATE);
    Notify(handle, WM_NCACTIVATE, TRUE, 0);
    Notify(handle, WM_ACTIVATE, how, reinterpret_cast<LPARAM>(previous));
    {
        const DesktopLock desktop;
        if (desktop->active != handle) {
            return false;
        }
        RepeatMove(*desktop); // the window there may want the keys now
        if (IsFocusInside(*desktop, handle)) {
            return true;
        }
    }
    SetFocusWindow(handle);
    return IsWindow(handle) != FALSE;
}

void Windowing::LeaveWindow(HWND handle) {
    HWND heir = nullptr;
    bool isActive = false, hasCapture = false;
    {
        const DesktopLock desktop;
        const Window* window = desktop->Find(handle);
        if (!window) {
            return;
        }
        isActive = desktop->active == handle;
        heir = isActive ? FindHeir(*desktop, *window) : nullptr;
        hasCapture = HoldsCapture(*desktop, *window);
    }
    if (hasCapture) {
        SetCaptureWindow(nullptr);
    }
    if (isActive && !(heir && Activate(heir, WA_ACTIVE))) {
        ActivateNobody();
    }
    HWND parent = nullptr;
    {
        const DesktopLock desktop;
        if (!IsFocusInside(*desktop, handle)) {
            return;
        }
        const Window* window = desktop->Find(handle);
        parent = IsTopLevel(*window) ? nullptr : window->parent->handle;
    }
    SetFocus(parent);
    bool isRefused = false;
    {
        const DesktopLock desktop;
        isRefused = IsFocusInside(*desktop, handle);
    }
    if (isRefused) {
        SetFocusWindow(nullptr);
    }
}

void Desktop::SetForeground(bool isForeground) {
    HWND window = nullptr, menu = nullptr;
    {
        const DesktopLock desktop;
        const Window* capture = desktop->Find(desktop->capture);
        menu = !isForeground && capture && capture->menuUser ? capture->handle : nullptr;
        window = desktop->active ? desktop->active : FindTopmost(*desktop);
    }
    PostToThreadOf(menu, [] { return ReleaseCapture(); });
    // Whose turn it is shows there: the thread may not have come to the last call yet.
    PostToThreadOf(window, [=]() -> LRESULT {
        isForeground ? ReturnToForeground() : LeaveForeground();
        return 0;
    });
}

HWND SetFocus(HWND handle) {
    const ThreadQueue& queue = GetOwnQueue();
    HWND previous = nullptr, topLevel = nullptr;
    {
        const DesktopLock desktop;
        previous = desktop->focus;
        if (handle == previous) {
            return previous;
        }
        if (handle) {
            if (!IsOwn(*desktop, handle, queue)) {
                return nullptr;
            }
            Window* window = desktop->Find(handle);
            for (const Window* above = window; above->parent; above = above->parent) {
                if (above->style & WS_DISABLED) {
                    return nullptr;
                }
            }
            topLevel = GetRoot(*window).handle;
        }
    }
    // Works for hidden windows too: a dialog gives its first field the focus before it is shown.
    if (topLevel && !Activate(topLevel, WA_ACTIVE)) {
        return nullptr;
    }
    SetFocusWindow(IsWindow(handle) ? handle : nullptr);
    return previous;
}

HWND GetFocus() {
    const ThreadQueue& queue = GetOwnQueue();
    const DesktopLock desktop;
    return IsOwn(*desktop, desktop->focus, queue) ? desktop->focus : nullptr;
}

HWND GetActiveWindow() {
    const ThreadQueue& queue = GetOwnQueue();
    const DesktopLock desktop;
    return IsOwn(*desktop, desktop->active, queue) ? desktop->active : nullptr;
}

BOOL EnableWindow(HWND handle, BOOL enable) {
    bool wasDisabled = false, hasFocus = false, hasCapture = false;
    {
        const DesktopLock desktop;
        const Window* window = desktop->Find(handle);
        if (!window) {
            return FALSE;
        }
        wasDisabled = (window->style & WS_DISABLED) != 0;
    }
    if (wasDisabled == !enable) {
        return wasDisabled;
    }
    if (!enable) {
        SendMessageA(handle, WM_CANCELMODE, 0, 0);
    }
    {
        const DesktopLock desktop;
        Window* window = desktop->Find(handle);
        if (!window) {
            return wasDisabled;
        }
        window->style = enable ? window->style & ~WS_DISABLED : window->style | WS_DISABLED;
        if (!enable) {
            hasFocus = IsFocusInside(*desktop, handle);
            hasCapture = HoldsCapture(*desktop, *window);
        }
    }
    if (hasFocus) {
        SetFocusWindow(nullptr);
    }
    if (hasCapture) {
        SetCaptureWindow(nullptr);
    }
    SendMessageA(handle, WM_ENABLE, enable != FALSE, 0);
    return wasDisabled;
}

bool Windowing::HoldsCapture(DesktopState& desktop, const Window& window) {
    const Window* capture = desktop.Find(desktop.capture);
    return capture && (IsInside(capture, window) || IsInside(desktop.Find(capture->menuUser), window));
}

void Windowing::SetCaptureWindow(HWND handle) {
    HWND previous = nullptr;
    {
        const DesktopLock desktop;
        previous = std::exchange(desktop->capture, handle);
        if (previous && !handle) {
            RefreshPointer(*desktop);
        }
    }
    if (previous != handle) {
        Notify(previous, WM_CAPTURECHANGED, 0, reinterpret_cast<LPARAM>(handle));
    }
}

HWND SetCapture(HWND handle) {
    const HWND previous = GetCapture();
    {
        const ThreadQueue& queue = GetOwnQueue();
        const DesktopLock desktop;
        if (!IsOwn(*desktop, handle, queue)) {
            return nullptr;
        }
    }
    SetCaptureWindow(handle);
    return previous;
}

BOOL ReleaseCapture() {
    if (GetCapture()) {
        SetCaptureWindow(nullptr);
    }
    return TRUE;
}

HWND GetCapture() {
    const ThreadQueue& queue = GetOwnQueue();
    const DesktopLock desktop;
    return IsOwn(*desktop, desktop->capture, queue) ? desktop->capture : nullptr;
}
