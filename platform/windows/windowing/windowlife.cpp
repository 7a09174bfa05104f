// The making and the end of windows, and the queues of the threads that own them.
#include "controls/controls.h"
#include "modalloop.h"
#include "windowmanager.h"

#include <algorithm>
#include <cstring>

using namespace Windowing;

namespace {

constexpr int DEFAULT_WIDTH = 640;
constexpr int DEFAULT_HEIGHT = 480;

// A dead window's handle never comes back.
HWND GetNextHandle() {
    static uintptr_t last = 0x10000;
    return reinterpret_cast<HWND>(last += 4);
}

void StartDesktop() {
    {
        const DesktopLock desktop;
        desktop->root.handle = GetNextHandle();
        desktop->root.style = WS_VISIBLE | WS_CLIPCHILDREN;
    }
    RegisterStandardControls();
}

// What has to be given back once the lock is free.
struct Remains {
    HWND window;
    HDC context;
};

// Takes a window out of everything. Its children must be gone.
Remains Remove(DesktopState& desktop, Window& window) {
    const HWND handle = window.handle;
    std::vector<Window*>& siblings = window.parent->children;
    siblings.erase(std::find(siblings.begin(), siblings.end(), &window));
    --window.windowClass->windowCount;
    for (const auto& other : desktop.windows) {
        if (other.second->owner == &window) {
            other.second->owner = nullptr;
        }
    }
    for (const auto& queue : desktop.threads) {
        auto& posted = queue->posted;
        posted.erase(std::remove_if(posted.begin(), posted.end(),
                                    [handle](const MSG& message) { return message.hwnd == handle; }),
                     posted.end());
        auto& calls = queue->calls;
        for (size_t i = 0; i < calls.size();) {
            if (calls[i]->window == handle) {
                calls[i]->isDone = true;
                if (calls[i]->caller) {
                    calls[i]->caller->Wake();
                }
                calls.erase(calls.begin() + i);
            } else {
                ++i;
            }
        }
    }
    auto& timers = desktop.timers;
    timers.erase(std::remove_if(timers.begin(), timers.end(),
                                [handle](const Timer& timer) { return timer.window == handle; }),
                 timers.end());
    for (HWND* reference : {&desktop.active, &desktop.focus, &desktop.capture, &desktop.pointed}) {
        if (*reference == handle) {
            *reference = nullptr;
        }
    }
    if (desktop.tracking.window == handle) {
        desktop.tracking = PointerTracking();
    }
    const Remains remains = {handle, window.ownContext};
    desktop.windows.erase(handle);
    return remains;
}

void Bury(const Remains& remains) {
    ForgetWindowDrawing(remains.window);
    if (remains.context) {
        DeleteWindowDC(remains.context);
    }
}

// The windows of a thread end with it; nobody is left to take their messages.
void EndThread(ThreadQueue& queue) {
    std::vector<Remains> remains;
    {
        const DesktopLock desktop;
        for (;;) {
            // Children first; those of other threads move to the desktop and stay.
            const auto found =
                std::find_if(desktop->windows.begin(), desktop->windows.end(), [&queue](const auto& entry) {
                    const std::vector<Window*>& children = entry.second->children;
                    return entry.second->thread == &queue &&
                           std::none_of(children.begin(), children.end(),
                                        [&queue](const Window* child) { return child->thread == &queue; });
                });
            if (found == desktop->windows.end()) {
                break;
            }
            for (Window* child : found->second->children) {
                child->parent = &desktop->root;
                child->style &= ~WS_VISIBLE;
                desktop->root.children.push_back(child);
            }
            remains.push_back(Remove(*desktop, *found->second));
        }
        if (desktop->pointedThread == &queue) {
            desktop->pointedThread = nullptr;
        }
        auto& threads = desktop->threads;
        threads.erase(std::find_if(threads.begin(), threads.end(),
                                   [&queue](const auto& known) { return known.get() == &queue; }));
    }
    std::for_each(remains.begin(), remains.end(), Bury);
}

// Plain, so that it can still be read while the thread takes down what else it has.
thread_local ThreadQueue* ownQueue = nullptr;

struct ThreadEnd {
    ~ThreadEnd() {
        EndThread(*ownQueue);
        ownQueue = nullptr;
    }
};

bool IsEnding(HWND handle) {
    const DesktopLock desktop;
    const Window* window = desktop->Find(handle);
    return !window || window->isEnding;
}

std::vector<HWND> GetChildren(HWND handle) {
    std::vector<HWND> children;
    const DesktopLock desktop;
    if (const Window* window = desktop->Find(handle)) {
        for (const Window* child : window->children) {
            children.push_back(child->handle);
        }
    }
    return children;
}

void SendDestroy(HWND handle) {
    {
        const DesktopLock desktop;
        Window* window = desktop->Find(handle);
        if (!window) {
            return;
        }
        window->isEnding = true;
    }
    SendMessageA(handle, WM_DESTROY, 0, 0);
    for (const HWND child : GetChildren(handle)) {
        SendDestroy(child);
    }
}

void SendFinalDestroy(HWND handle) {
    // A child made by now gets no WM_DESTROY, but it mustn't stay.
    for (std::vector<HWND> children = GetChildren(handle); !children.empty();
         children = GetChildren(handle)) {
        std::for_each(children.begin(), children.end(), SendFinalDestroy);
    }
    SendMessageA(handle, WM_NCDESTROY, 0, 0);
    Remains remains = {};
    {
        const DesktopLock desktop;
        Window* window = desktop->Find(handle);
        if (!window) {
            return;
        }
        remains = Remove(*desktop, *window);
    }
    Bury(remains);
}

void DestroyOwnedWindows(HWND handle) {
    for (;;) {
        HWND owned = nullptr;
        {
            const DesktopLock desktop;
            const Window* owner = desktop->Find(handle);
            if (!owner) {
                return;
            }
            for (const Window* window : desktop->root.children) {
                if (window->owner == owner && !window->isEnding && window->thread == owner->thread) {
                    owned = window->handle;
                    break;
                }
            }
        }
        if (!owned) {
            return;
        }
        DestroyWindow(owned);
    }
}

// The window as it is before its first message.
struct NewWindow {
    HWND handle = nullptr;
    bool isChild = false;
    CREATESTRUCTA description = {};
};

bool Make(NewWindow& made, LPCSTR className, ThreadQueue& queue) {
    CREATESTRUCTA& create = made.description;
    const DesktopLock desktop;
    WindowClass* windowClass = desktop->FindClass(className);
    Window* parent = desktop->Find(create.hwndParent);
    DWORD style = static_cast<DWORD>(create.style);
    made.isChild = (style & WS_CHILD) != 0;
    if (!windowClass || (create.hwndParent && !parent) || (made.isChild && !parent) ||
        (parent && parent->isEnding)) {
        return false;
    }
    if (!made.isChild) {
        style |= WS_CLIPSIBLINGS;
        if (!(style & WS_POPUP)) {
            style |= WS_CAPTION;
        }
    }
    if (create.x == CW_USEDEFAULT) {
        // Each new frame a little further down, so that none covers the last one.
        const int step = made.isChild ? 0 : 26 * (1 + static_cast<int>(desktop->root.children.size() % 8));
        create.x = step;
        create.y = step;
    } else if (create.y == CW_USEDEFAULT) {
        create.y = 0;
    }
    if (create.cx == CW_USEDEFAULT) {
        create.cx = made.isChild ? 0 : DEFAULT_WIDTH;
        create.cy = made.isChild ? 0 : DEFAULT_HEIGHT;
    } else if (create.cy == CW_USEDEFAULT) {
        create.cy = made.isChild ? 0 : DEFAULT_HEIGHT;
    }
    create.cx = std::max(create.cx, 0);
    create.cy = std::max(create.cy, 0);
    create.style = static_cast<LONG>(style);

    auto window = std::make_unique<Window>();
    made.handle = GetNextHandle();
    window->handle = made.handle;
    window->thread = &queue;
    window->windowClass = windowClass;
    window->procedure = windowClass->description.lpfnWndProc;
    window->style = style & ~WS_VISIBLE; // it becomes visible when all is ready
    window->extendedStyle = create.dwExStyle;
    window->id = made.isChild ? reinterpret_cast<LONG_PTR>(create.hMenu) : 0;
    window->extra.resize((std::max(windowClass->description.cbWndExtra, 0) + sizeof(LONG_PTR) - 1) /
                         sizeof(LONG_PTR));
    window->text = create.lpszName ? create.lpszName : "";
    window->place = {create.x, create.y, create.x + create.cx, create.y + create.cy};
    window->client = {0, 0, create.cx, create.cy};
    ++windowClass->windowCount;
    if (made.isChild) {
        window->parent = parent;
        parent->children.push_back(window.get());
    } else {
        window->parent = &desktop->root;
        window->owner = parent && parent->parent ? &GetRoot(*parent) : nullptr;
        desktop->root.children.push_back(window.get());
        create.hwndParent = window->owner ? window->owner->handle : nullptr;
    }
    desktop->windows[made.handle] = std::move(window);
    return true;
}

LPARAM GetSizeParameter(const RECT& client) { return MAKELPARAM(GetWidth(client), GetHeight(client)); }

} // namespace

ThreadQueue& Windowing::GetOwnQueue() {
    if (!ownQueue) {
        thread_local ThreadEnd end;
        const DesktopLock desktop;
        desktop->threads.push_back(std::make_unique<ThreadQueue>());
        ownQueue = desktop->threads.back().get();
    }
    return *ownQueue;
}

HWND CreateWindowExA(DWORD extendedStyle, LPCSTR className, LPCSTR text, DWORD style, int x, int y, int width,
                     int height, HWND parent, HMENU menu, HINSTANCE instance, LPVOID parameter) {
    static std::once_flag started;
    std::call_once(started, StartDesktop);

    NewWindow made;
    made.description = {
        parameter, instance,  menu,         parent, height, width, y, x, static_cast<LONG>(style),
        text,      className, extendedStyle};
    CREATESTRUCTA& create = made.description;
    if (!Make(made, className, GetOwnQueue())) {
        return nullptr;
    }
    const HWND window = made.handle;
    if (!made.isChild) {
        LimitSize(window, create.cx, create.cy);
        const DesktopLock desktop;
        if (Window* kept = desktop->Find(window)) {
            kept->place.right = kept->place.left + create.cx;
            kept->place.bottom = kept->place.top + create.cy;
        }
    }
    if (!SendMessageA(window, WM_NCCREATE, 0, reinterpret_cast<LPARAM>(&create))) {
        SendFinalDestroy(window);
        return nullptr;
    }
    RECT client = {create.x, create.y, create.x + create.cx, create.y + create.cy};
    SendMessageA(window, WM_NCCALCSIZE, FALSE, reinterpret_cast<LPARAM>(&client));
    {
        const DesktopLock desktop;
        Window* kept = desktop->Find(window);
        if (!kept) {
            return nullptr;
        }
        kept->client = Shift(client, -kept->place.left, -kept->place.top);
        if (IsTopLevel(*kept)) { // still, for its messages may have moved it
            PlaceOnTop(*desktop, *kept);
            ResizePicture(*kept);
        }
    }
    if (SendMessageA(window, WM_CREATE, 0, reinterpret_cast<LPARAM>(&create)) == -1) {
        DestroyWindow(window);
        return nullptr;
    }
    RECT place = {};
    if (!GetClientRect(window, &client)) {
        return nullptr;
    }
    SendMessageA(window, WM_SIZE, SIZE_RESTORED, GetSizeParameter(client));
    {
        const DesktopLock desktop;
        const Window* kept = desktop->Find(window);
        if (!kept) {
            return nullptr;
        }
        place = Shift(kept->client, kept->place.left, kept->place.top);
    }
    SendMessageA(window, WM_MOVE, 0, MAKELPARAM(place.left, place.top));
    if (style & WS_VISIBLE) {
        ShowWindow(window, SW_SHOW);
    }
    return IsWindow(window) ? window : nullptr;
}

BOOL DestroyWindow(HWND handle) {
    const ThreadQueue& queue = GetOwnQueue();
    {
        const DesktopLock desktop;
        const Window* window = desktop->Find(handle);
        if (!window || window->thread != &queue || window->isEnding) {
            return FALSE;
        }
    }
    // Handlers of these messages may destroy the window themselves.
    ShowWindow(handle, SW_HIDE);
    LeaveWindow(handle);
    DestroyOwnedWindows(handle);
    if (IsEnding(handle)) {
        return TRUE;
    }
    SendDestroy(handle);
    SendFinalDestroy(handle);
    CancelDialogsWithoutUser();
    return TRUE;
}

BOOL IsWindow(HWND handle) {
    const DesktopLock desktop;
    return desktop->Find(handle) != nullptr;
}
