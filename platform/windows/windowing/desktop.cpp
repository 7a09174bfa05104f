#include "desktop.h"

#include "clipboard.h"
#include "cursors.h"
#include "gdihandles.h"
#include "windowmanager.h"

#include <algorithm>
#include <atomic>
#include <utility>

using namespace Windowing;

namespace {

std::atomic<bool> isAttended{false};

WORD GetModifiers(const DesktopState& desktop) {
    return static_cast<WORD>((desktop.keys[VK_SHIFT] ? MK_SHIFT : 0) |
                             (desktop.keys[VK_CONTROL] ? MK_CONTROL : 0));
}

void Queue(DesktopState& desktop, ThreadQueue& queue, UINT message, int detail = 0) {
    const InputEvent event = {message, desktop.pointer,
                              static_cast<WORD>(desktop.buttons | GetModifiers(desktop)), detail,
                              desktop.Now()};
    const bool isRepeatedMove = message == WM_MOUSEMOVE && !queue.input.empty() &&
                                queue.input.back().message == WM_MOUSEMOVE &&
                                queue.input.back().buttons == event.buttons;
    if (isRepeatedMove) {
        queue.input.pop_back();
    }
    queue.AddInput(event);
}

// The thread that the mouse belongs to: of the capture, else of whatever is under the pointer. Over nothing
// it stays with the active window, which may be about to open something there. While a button is held it
// stays where it was pressed: that window may be about to capture it.
ThreadQueue* FindMouseThread(DesktopState& desktop) {
    if (const Window* capture = desktop.Find(desktop.capture)) {
        return capture->thread;
    }
    if (desktop.buttons && desktop.pointedThread) {
        return desktop.pointedThread;
    }
    for (const Window* window : desktop.root.children) {
        if (window->style & WS_VISIBLE && Contains(window->place, desktop.pointer)) {
            return window->thread;
        }
    }
    const Window* active = desktop.Find(desktop.active);
    return active ? active->thread : nullptr;
}

// `buttons` are held from now on.
void QueueMouse(DesktopState& desktop, UINT message, WORD buttons) {
    ThreadQueue* queue = FindMouseThread(desktop);
    desktop.buttons = buttons;
    ThreadQueue* left = std::exchange(desktop.pointedThread, queue);
    if (left && left != queue) {
        Queue(desktop, *left, WM_NULL);
    }
    if (queue) {
        Queue(desktop, *queue, message);
    }
}

void ChangeButton(Desktop::Button button, bool isDown) {
    struct Names {
        WORD flag;
        UINT down;
    };
    constexpr Names NAMES[] = {
        {MK_LBUTTON, WM_LBUTTONDOWN}, {MK_RBUTTON, WM_RBUTTONDOWN}, {MK_MBUTTON, WM_MBUTTONDOWN}};
    const Names& names = NAMES[static_cast<int>(button)];
    const DesktopLock desktop;
    const int buttons = isDown ? desktop->buttons | names.flag : desktop->buttons & ~names.flag;
    QueueMouse(*desktop, names.down + (isDown ? 0 : WM_LBUTTONUP - WM_LBUTTONDOWN),
               static_cast<WORD>(buttons));
}

void ChangeKey(int key, char character, bool isDown) {
    ThreadQueue& own = GetOwnQueue();
    const DesktopLock desktop;
    if (key >= 0 && key < static_cast<int>(desktop->keys.size())) {
        desktop->keys[key] = isDown;
    }
    const Window* target = desktop->Find(desktop->focus ? desktop->focus : desktop->active);
    // Without any window to type into, the keys still count for GetKeyState.
    if (!target && !desktop->root.children.empty()) {
        target = desktop->root.children.front();
    }
    Queue(*desktop, target ? *target->thread : own, isDown ? WM_KEYDOWN : WM_KEYUP,
          (key & 0xFF) | static_cast<BYTE>(character) << 8);
}

// The latest copy for other threads still holds.
bool IsShownAsItIs(const Window& window) {
    return window.shown && window.shown->changes.Get() == window.picture->changes.Get();
}

// The window's picture as its own thread sees it now, or as that thread last gave it out. Others don't see it
// half painted.
std::shared_ptr<const Picture> GetShown(HWND handle) {
    const ThreadQueue& own = GetOwnQueue();
    const auto copy = [handle, &own]() -> LRESULT {
        const ThreadQueue& queue = GetOwnQueue();
        const DesktopLock desktop;
        Window* window = desktop->Find(handle);
        if (!window) {
            return 0;
        }
        if (!IsShownAsItIs(*window) && (&queue == &own || !FindInvalidWindow(*window, queue))) {
            window->shown = std::make_shared<const Picture>(*window->picture);
        }
        window->isCopyRequested = false;
        return 0;
    };
    bool isAsked = false;
    {
        const DesktopLock desktop;
        Window* window = desktop->Find(handle);
        if (!window) {
            return nullptr;
        }
        isAsked = !IsShownAsItIs(*window) &&
                  (window->thread == &own || !std::exchange(window->isCopyRequested, true));
    }
    if (isAsked) {
        PostToThreadOf(handle, copy);
    }
    const DesktopLock desktop;
    const Window* window = desktop->Find(handle);
    return window ? window->shown : nullptr;
}

// Pixels like `invisible` are left out.
void Blend(Picture& target, const Picture& source, int left, int top, uint32_t alpha,
           std::optional<uint32_t> invisible) {
    const int first = std::max(0, -left), last = std::min(source.width, target.width - left);
    for (int y = std::max(0, -top); y < std::min(source.height, target.height - top); ++y) {
        const uint32_t* from = source.pixels.data() + static_cast<ptrdiff_t>(y) * source.width;
        uint32_t* to = target.pixels.data() + static_cast<ptrdiff_t>(y + top) * target.width + left;
        if (alpha == 255 && !invisible) {
            std::copy(from + first, from + std::max(first, last), to + first);
            continue;
        }
        for (int x = first; x < last; ++x) {
            if (invisible == from[x]) {
                continue;
            }
            const auto mix = [&](int shift) {
                const uint32_t sum =
                    (from[x] >> shift & 0xFF) * alpha + (to[x] >> shift & 0xFF) * (255 - alpha);
                return (sum + 127) / 255 << shift;
            };
            to[x] = 0xFF000000u | mix(16) | mix(8) | mix(0);
        }
    }
}

Picture Cut(const Picture& picture, const RECT& area) {
    Picture part{GetWidth(area), GetHeight(area), {}};
    part.pixels.reserve(static_cast<size_t>(part.width) * part.height);
    for (int y = area.top; y < area.bottom; ++y) {
        const auto row = picture.pixels.begin() + static_cast<ptrdiff_t>(y) * picture.width;
        part.pixels.insert(part.pixels.end(), row + area.left, row + area.right);
    }
    return part;
}

Picture GetPart(HWND handle, bool isClientOnly) {
    HWND root = nullptr;
    {
        const DesktopLock desktop;
        Window* window = desktop->Find(handle);
        if (!window || !window->parent) {
            return Picture();
        }
        root = GetRoot(*window).handle;
    }
    const std::shared_ptr<const Picture> shown = GetShown(root);
    const DesktopLock desktop;
    const Window* window = desktop->Find(handle);
    if (!shown || !window) {
        return Picture();
    }
    const POINT origin = GetPictureOrigin(*window);
    const RECT whole = {0, 0, GetWidth(window->place), GetHeight(window->place)};
    const RECT wanted = Shift(isClientOnly ? window->client : whole, origin.x, origin.y);
    const RECT available = {0, 0, shown->width, shown->height};
    RECT area = {};
    IntersectRect(&area, &wanted, &available);
    return Cut(*shown, area);
}

} // namespace

std::vector<Desktop::Layer> Desktop::GetLayers() {
    std::vector<Layer> layers;
    {
        const DesktopLock desktop;
        for (const Window* window : desktop->root.children) {
            if (window->style & WS_VISIBLE) {
                const bool isLayered = (window->extendedStyle & WS_EX_LAYERED) != 0;
                layers.push_back({window->handle, nullptr, window->place,
                                  isLayered ? window->alpha : BYTE(255),
                                  isLayered ? window->invisible : std::nullopt, window->text});
            }
        }
    }
    for (Layer& layer : layers) {
        layer.picture = GetShown(layer.window);
    }
    const auto isGone = [](const Layer& layer) { return !layer.picture; };
    layers.erase(std::remove_if(layers.begin(), layers.end(), isGone), layers.end());
    return layers;
}

Picture Desktop::GetScreen() {
    const std::vector<Layer> layers = GetLayers();
    Picture screen = [] {
        const DesktopLock desktop;
        return *desktop->GetBackground();
    }();
    std::for_each(layers.rbegin(), layers.rend(), [&screen](const Layer& layer) {
        Blend(screen, *layer.picture, layer.place.left, layer.place.top, layer.alpha, layer.invisible);
    });
    return screen;
}

Picture Desktop::GetWindowPicture(HWND window) { return GetPart(window, false); }

Picture Desktop::GetClientPicture(HWND window) { return GetPart(window, true); }

Desktop::Pointer Desktop::GetPointer() {
    const HCURSOR cursor = GetCursor();
    const Pointer pointer = Cursors::Find(cursor);
    const bool isDead = cursor && !pointer.systemCursor && pointer.picture.pixels.empty();
    return isDead ? Cursors::Find(LoadCursorA(nullptr, IDC_ARROW)) : pointer;
}

void Desktop::SetScreenSize(int width, int height) {
    const DesktopLock desktop;
    desktop->SetScreenSize(width, height);
}

void Desktop::MoveMouse(int x, int y) {
    const DesktopLock desktop;
    desktop->isPointerKnown = true;
    desktop->pointer = {x, y};
    QueueMouse(*desktop, WM_MOUSEMOVE, desktop->buttons);
}

void Desktop::PressButton(Button button) { ChangeButton(button, true); }

void Desktop::ReleaseButton(Button button) { ChangeButton(button, false); }

void Desktop::Click(int x, int y, Button button) {
    MoveMouse(x, y);
    PressButton(button);
    ReleaseButton(button);
}

void Desktop::TurnWheel(int delta) {
    const DesktopLock desktop;
    const Window* focus = desktop->Find(desktop->focus);
    if (ThreadQueue* queue = focus ? focus->thread : FindMouseThread(*desktop)) {
        Queue(*desktop, *queue, WM_MOUSEWHEEL, delta);
    }
}

void Desktop::PlaceWindow(HWND window, int x, int y) {
    PostToThreadOf(window, [=]() -> LRESULT {
        return SetWindowPos(window, nullptr, x, y, 0, 0, SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
    });
}

void Desktop::SetOutOfSight(HWND handle, bool isOutOfSight) {
    const DesktopLock desktop;
    Window* window = desktop->Find(handle);
    if (window && std::exchange(window->isOutOfSight, isOutOfSight) != isOutOfSight) {
        window->thread->Wake();
    }
}

void Desktop::PressKey(int key, char character) { ChangeKey(key, character, true); }

void Desktop::ReleaseKey(int key) { ChangeKey(key, 0, false); }

void Desktop::Type(const char* text) {
    for (; *text; ++text) {
        const bool isLetter = (*text >= 'a' && *text <= 'z') || (*text >= 'A' && *text <= 'Z');
        const bool hasOwnKey = isLetter || (*text >= '0' && *text <= '9') || *text == ' ';
        const int key = !hasOwnKey ? 0 : isLetter ? *text & ~0x20 : *text;
        PressKey(key, *text);
        ReleaseKey(key);
    }
}

void Desktop::ProcessMessages() {
    {
        ThreadQueue& queue = GetOwnQueue();
        const DesktopLock desktop;
        queue.EndRound(); // which a dialog may have left in the middle
    }
    MSG message = {};
    while (PeekMessageA(&message, nullptr, 0, 0, PM_REMOVE) && message.message != WM_QUIT) {
        TranslateMessage(&message);
        DispatchMessageA(&message);
    }
}

void Desktop::SetAttended(bool attended) {
    isAttended = attended;
    // Whoever waits for an answer has to see that none will come.
    const DesktopLock desktop;
    for (const auto& thread : desktop->threads) {
        Queue(*desktop, *thread, WM_NULL);
    }
}

bool Desktop::IsAttended() { return isAttended; }

void Desktop::LogMessages(bool on) {
    const DesktopLock desktop;
    desktop->isLogging = on;
    desktop->log.clear();
}

std::vector<MSG> Desktop::TakeMessageLog() {
    const DesktopLock desktop;
    return std::exchange(desktop->log, {});
}

std::string Desktop::GetClipboard() { return GetClipboardText(); }

void Desktop::SetClipboard(const std::string& text) { SetClipboardText(text); }

size_t Desktop::CountHandles() {
    const DesktopLock desktop;
    return desktop->windows.size() + desktop->menus.size() + Cursors::Count() + GdiHandles::Count();
}
