// From what a person does to the messages of windows: whom it concerns, double clicks, hovering and
// characters.
#include "windowmanager.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

using namespace Windowing;

namespace {

constexpr UINT DOUBLE_CLICK_TIME = 500;
constexpr int DOUBLE_CLICK_DISTANCE = 2;
constexpr int HOVER_DISTANCE = 2;
constexpr DWORD HOVER_TIME = 400;

constexpr SHORT KEY_DOWN = -128;

struct Target {
    HWND window = nullptr;
    int hit = HTNOWHERE;
};

// An input as the message that it becomes unless something happens on the way.
struct Preview {
    Target target;
    MSG message = {};
};

bool IsPress(UINT message) {
    return message == WM_LBUTTONDOWN || message == WM_RBUTTONDOWN || message == WM_MBUTTONDOWN;
}

LPARAM ToParameter(POINT point) { return MAKELPARAM(point.x, point.y); }

// The windows of the thread at a point, those in front first. A disabled child leaves its place to its
// parent.
void CollectAt(const Window& window, POINT point, const ThreadQueue& queue, std::vector<Target>& found) {
    const POINT origin = GetScreenOrigin(window);
    const RECT whole = {0, 0, GetWidth(window.place), GetHeight(window.place)};
    const POINT inside = {point.x - origin.x, point.y - origin.y};
    if (!(window.style & WS_VISIBLE) || !Contains(whole, inside)) {
        return;
    }
    const bool isDisabled = (window.style & WS_DISABLED) != 0;
    if (isDisabled && !IsTopLevel(window)) {
        return;
    }
    if (!isDisabled && Contains(window.client, inside)) {
        for (const Window* child : window.children) {
            CollectAt(*child, point, queue, found);
        }
    }
    if (window.thread == &queue) {
        found.push_back({window.handle, isDisabled ? HTERROR : HTTRANSPARENT});
    }
}

Target FindTargetAt(const ThreadQueue& queue, POINT point) {
    std::vector<Target> candidates;
    {
        const DesktopLock desktop;
        for (const Window* window : desktop->root.children) {
            CollectAt(*window, point, queue, candidates);
        }
    }
    for (Target& candidate : candidates) {
        if (candidate.hit == HTTRANSPARENT) {
            candidate.hit =
                static_cast<int>(SendMessageA(candidate.window, WM_NCHITTEST, 0, ToParameter(point)));
        }
        if (candidate.hit != HTTRANSPARENT) {
            return candidate;
        }
    }
    return Target();
}

Target FindTarget(const ThreadQueue& queue, POINT point) {
    {
        const DesktopLock desktop;
        if (desktop->capture) {
            const bool isOwn = desktop->Find(desktop->capture)->thread == &queue;
            return isOwn ? Target{desktop->capture, HTCLIENT} : Target();
        }
    }
    return FindTargetAt(queue, point);
}

bool IsDoubleClick(DesktopState& desktop, const InputEvent& event, const Target& target) {
    const ButtonPress& last = desktop.lastPress;
    const Window* window = desktop.Find(target.window);
    return IsPress(event.message) && last.window == target.window && last.message == event.message &&
           event.time - last.time <= DOUBLE_CLICK_TIME &&
           std::abs(event.point.x - last.point.x) <= DOUBLE_CLICK_DISTANCE &&
           std::abs(event.point.y - last.point.y) <= DOUBLE_CLICK_DISTANCE && window &&
           (target.hit != HTCLIENT || window->windowClass->description.style & CS_DBLCLKS);
}

Preview PreviewMouse(const ThreadQueue& queue, const InputEvent& event) {
    Preview preview;
    preview.target = FindTarget(queue, event.point);
    const Target& target = preview.target;
    POINT point = event.point;
    if (target.hit == HTCLIENT) {
        ScreenToClient(target.window, &point);
    }
    const DesktopLock desktop;
    UINT message = event.message == WM_NULL ? WM_MOUSEMOVE : event.message;
    if (IsDoubleClick(*desktop, event, target)) {
        message += WM_LBUTTONDBLCLK - WM_LBUTTONDOWN;
    }
    if (target.hit == HTCLIENT) {
        preview.message = {target.window, message, event.buttons, ToParameter(point), 0, event.point};
    } else {
        preview.message = {target.window,
                           message - WM_MOUSEMOVE + WM_NCMOUSEMOVE,
                           static_cast<WPARAM>(target.hit),
                           ToParameter(point),
                           0,
                           event.point};
    }
    return preview;
}

// The wheel is for the window with the keyboard. While another program has that, it is for what lies under
// the mouse, and for nothing behind a dialog.
Target FindWheelTarget(const ThreadQueue& queue, POINT point) {
    {
        const DesktopLock desktop;
        if (const Window* focus = desktop->Find(desktop->focus)) {
            return focus->thread == &queue ? Target{focus->handle, HTCLIENT} : Target();
        }
    }
    const Target target = FindTarget(queue, point);
    return target.hit == HTERROR ? Target() : target;
}

Preview PreviewWheel(const ThreadQueue& queue, const InputEvent& event) {
    const Target target = FindWheelTarget(queue, event.point);
    return {target,
            {target.window, WM_MOUSEWHEEL, MAKEWPARAM(event.buttons, event.detail), ToParameter(event.point),
             0, event.point}};
}

struct ModifierKey {
    int either, left, right;
};
constexpr ModifierKey MODIFIERS[] = {
    {VK_SHIFT, VK_LSHIFT, VK_RSHIFT}, {VK_CONTROL, VK_LCONTROL, VK_RCONTROL}, {VK_MENU, VK_LMENU, VK_RMENU}};

// Messages name the modifier keys without their side.
int WithoutSide(int key) {
    for (const ModifierKey& modifier : MODIFIERS) {
        if (key == modifier.left || key == modifier.right) {
            return modifier.either;
        }
    }
    return key;
}

Preview PreviewKey(const ThreadQueue& queue, const InputEvent& event) {
    Preview preview;
    const int key = WithoutSide(event.detail & 0xFF);
    const bool isUp = event.message == WM_KEYUP;
    const bool wasDown = queue.keys[key];
    const bool isWithAlt = (queue.keys[VK_MENU] || key == VK_MENU) && !queue.keys[VK_CONTROL];
    const DesktopLock desktop;
    const Window* target = desktop->Find(desktop->focus ? desktop->focus : desktop->active);
    if (target && target->thread == &queue) {
        const bool isSystemKey = isWithAlt || key == VK_F10 || !desktop->focus;
        const DWORD state = 1u | (static_cast<DWORD>(event.detail) >> 8 & 0xFF) << 16 |
                            (isWithAlt ? 1u << 29 : 0) | (wasDown ? 1u << 30 : 0) | (isUp ? 1u << 31 : 0);
        preview.target = {target->handle, HTCLIENT};
        preview.message = {target->handle,
                           event.message + (isSystemKey ? WM_SYSKEYDOWN - WM_KEYDOWN : 0),
                           static_cast<WPARAM>(key),
                           static_cast<LPARAM>(state),
                           0,
                           event.point};
    }
    return preview;
}

bool IsKey(UINT message) { return message == WM_KEYDOWN || message == WM_KEYUP; }

Preview GetPreview(const ThreadQueue& queue, const InputEvent& event) {
    return IsKey(event.message)             ? PreviewKey(queue, event)
           : event.message == WM_MOUSEWHEEL ? PreviewWheel(queue, event)
                                            : PreviewMouse(queue, event);
}

constexpr struct {
    int key;
    WORD flag;
    UINT down;
} BUTTONS[] = {{VK_LBUTTON, MK_LBUTTON, WM_LBUTTONDOWN},
               {VK_RBUTTON, MK_RBUTTON, WM_RBUTTONDOWN},
               {VK_MBUTTON, MK_MBUTTON, WM_MBUTTONDOWN}};

// Nobody gets the release of a press that was for a menu or a list.
bool TakeIgnored(const InputEvent& event) {
    const DesktopLock desktop;
    for (const auto& button : BUTTONS) {
        const bool isRelease = event.message == button.down + WM_LBUTTONUP - WM_LBUTTONDOWN;
        if (isRelease || event.message == button.down) {
            const bool isIgnored = isRelease && desktop->ignoredReleases & button.flag;
            desktop->ignoredReleases &= ~button.flag;
            return isIgnored;
        }
    }
    return false;
}

// What GetKeyState tells from now on.
void TakeKeyState(ThreadQueue& queue, const InputEvent& event) {
    for (const auto& button : BUTTONS) {
        queue.keys[button.key] = (event.buttons & button.flag) != 0;
    }
    if (!IsKey(event.message)) {
        return;
    }
    const int key = event.detail & 0xFF;
    const bool isDown = event.message == WM_KEYDOWN;
    queue.keys[key] = isDown;
    for (const ModifierKey& modifier : MODIFIERS) {
        if (key == modifier.either) {
            queue.keys[modifier.left] = isDown;
            queue.keys[modifier.right] &= isDown;
        } else if (key == modifier.left || key == modifier.right) {
            queue.keys[modifier.either] = queue.keys[modifier.left] || queue.keys[modifier.right];
        }
    }
}

bool MustLeave(DesktopState& desktop, const Target& target) {
    const PointerTracking& tracking = desktop.tracking;
    return tracking.wantsLeave && !desktop.capture &&
           (tracking.window != target.window || target.hit != HTCLIENT);
}

// A press on a disabled window leads to the dialog that disabled it.
void ActivateDialogOf(HWND handle) {
    HWND dialog = nullptr;
    {
        const DesktopLock desktop;
        const Window* owner = desktop->Find(handle);
        for (const Window* window : desktop->root.children) {
            if (owner && window->owner == owner &&
                (window->style & (WS_VISIBLE | WS_DISABLED)) == WS_VISIBLE) {
                dialog = window->handle;
                break;
            }
        }
    }
    Activate(dialog, WA_CLICKACTIVE);
}

void ActivateByPress(const Target& target, UINT message) {
    const HWND root = GetAncestor(target.window, GA_ROOT);
    if (root == GetActiveWindow() || GetWindowLongA(root, GWL_EXSTYLE) & WS_EX_NOACTIVATE) {
        return;
    }
    const LRESULT answer = SendMessageA(target.window, WM_MOUSEACTIVATE, reinterpret_cast<WPARAM>(root),
                                        MAKELPARAM(target.hit, message));
    if (answer != MA_NOACTIVATE) {
        Activate(root, WA_CLICKACTIVE);
    }
}

// What taking a mouse message brings about. False when no message is left.
bool TakeMouse(const InputEvent& event, const Preview& preview) {
    const Target& target = preview.target;
    bool isCaptured = false;
    {
        const DesktopLock desktop;
        isCaptured = desktop->capture != nullptr;
        desktop->pointed = target.window;
        desktop->pointedHit = target.hit;
        PointerTracking& tracking = desktop->tracking;
        if (std::abs(event.point.x - tracking.hoverPoint.x) > HOVER_DISTANCE ||
            std::abs(event.point.y - tracking.hoverPoint.y) > HOVER_DISTANCE) {
            tracking.hoverPoint = event.point;
            tracking.hoverDue = event.time + tracking.hoverTime;
        }
        if (IsPress(event.message)) {
            const bool isDoubleClick = IsDoubleClick(*desktop, event, target);
            desktop->lastPress = isDoubleClick
                                     ? ButtonPress()
                                     : ButtonPress{target.window, event.message, event.point, event.time};
        }
    }
    if (IsPress(event.message)) {
        if (target.hit == HTERROR) {
            ActivateDialogOf(target.window);
        } else {
            ActivateByPress(target, event.message);
        }
    }
    if (!isCaptured) {
        const UINT message = event.message == WM_NULL ? WM_MOUSEMOVE : event.message;
        SendMessageA(target.window, WM_SETCURSOR, reinterpret_cast<WPARAM>(target.window),
                     MAKELPARAM(target.hit, message));
    }
    return target.hit != HTERROR && target.hit != HTNOWHERE && IsWindow(target.window);
}

bool IsInputAsked(UINT first, UINT last) {
    const auto overlaps = [=](UINT from, UINT to) { return first <= to && last >= from; };
    return overlaps(WM_NCMOUSEMOVE, WM_NCMBUTTONDBLCLK) || overlaps(WM_KEYFIRST, WM_KEYLAST) ||
           overlaps(WM_MOUSEFIRST, WM_MOUSELAST);
}

bool Fits(const MSG& message, HWND filter, UINT first, UINT last) {
    return message.message >= first && message.message <= last &&
           (!filter || message.hwnd == filter || IsChild(filter, message.hwnd));
}

bool GetEvent(const ThreadQueue& queue, size_t index, InputEvent& event) {
    const DesktopLock desktop;
    if (index >= queue.input.size()) {
        return false;
    }
    event = queue.input[index];
    return true;
}

// The questions that were asked meanwhile may have taken it already.
void RemoveEvent(ThreadQueue& queue, const InputEvent& event) {
    const DesktopLock desktop;
    const auto found =
        std::find_if(queue.input.begin(), queue.input.end(),
                     [&event](const InputEvent& waiting) { return waiting.number == event.number; });
    if (found != queue.input.end()) {
        queue.input.erase(found);
    }
}

// The window that the pointer has left hears it before the next one hears anything. True when that comes
// first.
bool PostLeave(const ThreadQueue& queue, const InputEvent& event, const Target& target) {
    const DesktopLock desktop;
    if (!MustLeave(*desktop, target)) {
        return false;
    }
    const HWND left = std::exchange(desktop->tracking, PointerTracking()).window;
    ThreadQueue& thread = *desktop->Find(left)->thread;
    thread.posted.push_back({left, WM_MOUSELEAVE, 0, 0, static_cast<DWORD>(event.time), event.point});
    thread.Wake();
    return &thread == &queue;
}

// The pointer is surely not on the window, nor does the window have it: a click by BM_CLICK, for one.
bool IsElsewhere(const DesktopState& desktop, const Window& window) {
    const POINT origin = GetScreenOrigin(window);
    const RECT place = {origin.x, origin.y, origin.x + GetWidth(window.place),
                        origin.y + GetHeight(window.place)};
    return desktop.isPointerKnown && desktop.pointed != window.handle && !Contains(place, desktop.pointer);
}

// The pointer has not moved, so whoever is still under it needn't know.
bool IsNeedless(const InputEvent& event, const Target& target) {
    const DesktopLock desktop;
    return event.message == WM_NULL &&
           (desktop->capture || (target.window == desktop->pointed && target.hit == desktop->pointedHit));
}

} // namespace

std::optional<MSG> Windowing::NextInput(ThreadQueue& queue, HWND filter, UINT first, UINT last, bool take) {
    if (!IsInputAsked(first, last)) {
        return std::nullopt;
    }
    InputEvent event;
    for (size_t index = 0; GetEvent(queue, index, event);) {
        const Preview preview = GetPreview(queue, event);
        const bool isMouse = !IsKey(event.message) && event.message != WM_MOUSEWHEEL;
        const bool isLeaveAsked = first <= WM_MOUSELEAVE && last >= WM_MOUSELEAVE;
        if (isMouse && PostLeave(queue, event, preview.target) && isLeaveAsked) {
            return std::nullopt;
        }
        if (!preview.target.window || (isMouse && IsNeedless(event, preview.target))) {
            RemoveEvent(queue, event);
            TakeKeyState(queue, event);
            const DesktopLock desktop;
            if (isMouse) {
                desktop->pointed = preview.target.window;
            }
            continue;
        }
        if (!Fits(preview.message, filter, first, last)) {
            ++index;
            continue;
        }
        MSG message = preview.message;
        message.time = static_cast<DWORD>(event.time);
        if (!take) {
            return message;
        }
        RemoveEvent(queue, event);
        TakeKeyState(queue, event);
        if (isMouse && TakeIgnored(event)) {
            continue;
        }
        if (!isMouse || TakeMouse(event, preview)) {
            return message;
        }
    }
    return std::nullopt;
}

std::optional<MSG> Windowing::NextHover(DesktopState& desktop, ThreadQueue& queue) {
    PointerTracking& tracking = desktop.tracking;
    const Window* window = desktop.Find(tracking.window);
    if (!window || window->thread != &queue || !tracking.wantsHover || tracking.hoverDue > desktop.Now()) {
        return std::nullopt;
    }
    tracking.wantsHover = false;
    const POINT origin = GetScreenClientOrigin(*window);
    const POINT point = {desktop.pointer.x - origin.x, desktop.pointer.y - origin.y};
    return MSG{tracking.window,
               WM_MOUSEHOVER,
               desktop.buttons,
               ToParameter(point),
               static_cast<DWORD>(desktop.Now()),
               desktop.pointer};
}

void Windowing::IgnoreReleases() {
    const ThreadQueue& queue = GetOwnQueue();
    const DesktopLock desktop;
    for (const auto& button : BUTTONS) {
        desktop->ignoredReleases |= queue.keys[button.key] ? button.flag : 0;
    }
}

void Windowing::RefreshPointer(DesktopState& desktop) {
    if (!desktop.isPointerKnown) {
        return;
    }
    for (const auto& queue : desktop.threads) {
        const bool isQueued = !queue->input.empty() && queue->input.back().message == WM_NULL;
        const bool isConcerned = std::any_of(
            desktop.root.children.begin(), desktop.root.children.end(), [&queue](const Window* window) {
                return window->style & WS_VISIBLE && window->thread == queue.get();
            });
        if (isConcerned && !isQueued) {
            queue->AddInput({WM_NULL, desktop.pointer, desktop.buttons, 0, desktop.Now()});
        }
    }
}

void Windowing::RepeatMove(DesktopState& desktop) {
    desktop.pointed = nullptr;
    RefreshPointer(desktop);
}

BOOL TrackMouseEvent(TRACKMOUSEEVENT* request) {
    const DesktopLock desktop;
    const Window* window = request ? desktop->Find(request->hwndTrack) : nullptr;
    if (!window || !window->thread) {
        return FALSE;
    }
    PointerTracking& tracking = desktop->tracking;
    const bool wantsHover = (request->dwFlags & TME_HOVER) != 0;
    const bool wantsLeave = (request->dwFlags & TME_LEAVE) != 0;
    if (IsElsewhere(*desktop, *window)) {
        // It has been left already. That takes nothing from the window that the pointer is on.
        if (wantsLeave) {
            window->thread->posted.push_back({request->hwndTrack, WM_MOUSELEAVE, 0, 0,
                                              static_cast<DWORD>(desktop->Now()), desktop->pointer});
            window->thread->Wake();
        }
        return TRUE;
    }
    if (tracking.window != request->hwndTrack) {
        tracking = PointerTracking();
        tracking.window = request->hwndTrack;
    }
    tracking.wantsLeave |= wantsLeave;
    if (wantsHover) {
        const DWORD time = request->dwHoverTime;
        tracking.wantsHover = true;
        tracking.hoverTime = time == HOVER_DEFAULT || time == 0 ? HOVER_TIME : time;
        tracking.hoverPoint = desktop->pointer;
        tracking.hoverDue = desktop->Now() + tracking.hoverTime;
    }
    if (wantsLeave && desktop->pointed != request->hwndTrack) {
        RefreshPointer(*desktop);
    }
    return TRUE;
}

SHORT GetKeyState(int key) {
    const ThreadQueue& queue = GetOwnQueue();
    const bool isDown = key >= 0 && key < static_cast<int>(queue.keys.size()) && queue.keys[key];
    return isDown ? KEY_DOWN : 0;
}

char Windowing::GetCharacter(WPARAM key, LPARAM lParam) {
    const ThreadQueue& queue = GetOwnQueue();
    const char typed = static_cast<char>(lParam >> 16 & 0xFF);
    const bool isLetter = key >= 'A' && key <= 'Z';
    if (queue.keys[VK_CONTROL] && !queue.keys[VK_MENU]) {
        return isLetter ? static_cast<char>(key - 'A' + 1) : 0;
    }
    if (typed) {
        return typed;
    }
    const bool isShifted = queue.keys[VK_SHIFT];
    if (isLetter) {
        return static_cast<char>(isShifted ? key : key - 'A' + 'a');
    }
    if (key >= '0' && key <= '9') {
        return isShifted ? ")!@#$%^&*("[key - '0'] : static_cast<char>(key);
    }
    switch (key) {
    case VK_RETURN:
    case VK_BACK:
    case VK_TAB:
    case VK_ESCAPE:
    case VK_SPACE:
        return static_cast<char>(key);
    default:
        return 0;
    }
}

HWND WindowFromPoint(POINT point) {
    const Target target = FindTargetAt(GetOwnQueue(), point);
    return target.hit == HTERROR ? nullptr : target.window;
}

BOOL GetCursorPos(LPPOINT point) {
    const DesktopLock desktop;
    *point = desktop->pointer;
    return TRUE;
}

BOOL SetCursorPos(int x, int y) {
    const DesktopLock desktop;
    const bool isThere = desktop->pointer.x == x && desktop->pointer.y == y;
    if (isThere) {
        RepeatMove(*desktop);
    }
    return isThere;
}
