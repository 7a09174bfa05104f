#include "windowstate.h"

#include "clock.h"

using namespace Windowing;

namespace {

constexpr int SCREEN_WIDTH = 1280;
constexpr int SCREEN_HEIGHT = 800;

// Never destroyed: plug-in libraries still call when the process ends.
DesktopState& GetState() {
    static DesktopState& state = [&]() -> DesktopState& {
        auto& made = *new DesktopState;
        made.SetScreenSize(SCREEN_WIDTH, SCREEN_HEIGHT);
        made.cursor = LoadCursorA(nullptr, IDC_ARROW);
        return made;
    }();
    return state;
}

RECT GetClientInPicture(const Window& window) {
    const POINT origin = GetPictureOrigin(window);
    return Shift(window.client, origin.x, origin.y);
}

Region GetVisible(const Window& window, const RECT& area) {
    if (!IsShown(window)) {
        return Region();
    }
    Region visible(area);
    const Window* inner = &window;
    for (; !IsTopLevel(*inner); inner = inner->parent) {
        const Window& parent = *inner->parent;
        const RECT client = GetClientInPicture(parent);
        visible = visible.Intersect(Region(client));
        if (!(inner->style & WS_CLIPSIBLINGS)) {
            continue;
        }
        for (const Window* sibling : parent.children) {
            if (sibling == inner) {
                break;
            }
            if (sibling->style & WS_VISIBLE) {
                visible = visible.Subtract(Region(Shift(sibling->place, client.left, client.top)));
            }
        }
    }
    // A window may claim a client area beyond itself.
    return visible.Intersect(Region({0, 0, inner->picture->width, inner->picture->height}));
}

} // namespace

void ThreadQueue::Wake() {
    ++changes;
    wake.notify_all();
}

void ThreadQueue::AddInput(InputEvent event) {
    event.number = ++lastInput;
    input.push_back(event);
    Wake();
}

void DesktopState::SetScreenSize(int width, int height) {
    constexpr uint32_t COLOUR = 0xFF3A4858;
    root.place = {0, 0, width, height};
    root.client = root.place;
    *background = {width, height, std::vector<uint32_t>(static_cast<size_t>(width) * height, COLOUR)};
}

uint64_t DesktopState::Now() { return static_cast<uint64_t>(Clock::GetNow() / 10000); }

Window* DesktopState::Find(HWND handle) {
    if (handle && handle == root.handle) {
        return &root;
    }
    const auto found = windows.find(handle);
    return found == windows.end() ? nullptr : found->second.get();
}

DesktopLock::DesktopLock() : state_(GetState()), lock_(state_.mutex) {}

Window& Windowing::GetRoot(Window& window) {
    Window* root = &window;
    while (root->parent && root->parent->parent) {
        root = root->parent;
    }
    return *root;
}

bool Windowing::IsInside(const Window* window, const Window& ancestor) {
    while (window && window != &ancestor) {
        window = window->parent;
    }
    return window != nullptr;
}

bool Windowing::IsShown(const Window& window) {
    const Window* shown = &window;
    while (shown->parent && shown->style & WS_VISIBLE) {
        shown = shown->parent;
    }
    return !shown->parent;
}

POINT Windowing::GetPictureOrigin(const Window& window) {
    POINT origin = {0, 0};
    for (const Window* inner = &window; inner->parent && !IsTopLevel(*inner); inner = inner->parent) {
        origin.x += inner->place.left + inner->parent->client.left;
        origin.y += inner->place.top + inner->parent->client.top;
    }
    return origin;
}

POINT Windowing::GetScreenOrigin(const Window& window) {
    POINT origin = {0, 0};
    for (const Window* inner = &window; inner->parent; inner = inner->parent) {
        origin.x += inner->place.left + inner->parent->client.left;
        origin.y += inner->place.top + inner->parent->client.top;
    }
    return origin;
}

POINT Windowing::GetScreenClientOrigin(const Window& window) {
    const POINT origin = GetScreenOrigin(window);
    return {origin.x + window.client.left, origin.y + window.client.top};
}

Region Windowing::GetVisibleClient(const Window& window) {
    const RECT client = GetClientInPicture(window);
    Region visible = GetVisibleClientWithChildren(window);
    if (window.style & WS_CLIPCHILDREN) {
        for (const Window* child : window.children) {
            if (child->style & WS_VISIBLE) {
                visible = visible.Subtract(Region(Shift(child->place, client.left, client.top)));
            }
        }
    }
    return visible;
}

Region Windowing::GetVisibleClientWithChildren(const Window& window) {
    return GetVisible(window, GetClientInPicture(window));
}

Region Windowing::GetVisibleFrame(const Window& window) {
    const POINT origin = GetPictureOrigin(window);
    return GetVisible(
        window, {origin.x, origin.y, origin.x + GetWidth(window.place), origin.y + GetHeight(window.place)});
}
