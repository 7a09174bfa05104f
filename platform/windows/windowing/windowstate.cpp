/*
 * Keeps the one desktop state behind its mutex and works out where windows lie and how much of
 * them can be seen. A DesktopLock gives access to that state, which the first one creates. Places
 * are found by walking up the parents and adding offsets, as far as the top-level window's picture
 * or the screen. The visible part starts as a rectangle in picture coordinates and shrinks on the
 * same walk, cut by the parents' client areas and, where the style asks for it, by the siblings
 * above. The functions on windows and queues take no lock themselves: their callers must hold it.
 */
#include "windowstate.h"

#include "clock.h"

using namespace Windowing;

namespace {

constexpr int SCREEN_WIDTH = 1280;
constexpr int SCREEN_HEIGHT = 800;

// Never destroyed: plug-in libraries still call when the process ends.
DesktopState& GetState() {
    // The first caller builds the state while others that arrive wait, for C++ initialises such a
    // static once. So nobody meets a desktop without its size.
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

// A region that loses rectangles one after the other. Most of them lie elsewhere, for a page may hold
// hundreds of controls, and cost next to nothing.
class Remainder {
public:
    explicit Remainder(Region region) : region_(std::move(region)), bounds_(region_.GetBounds()) {}

    void Keep(const RECT& area) {
        region_ = region_.Intersect(Region(area));
        bounds_ = region_.GetBounds();
    }
    // The bounds are tested first, so an area elsewhere costs no work on the region. One that
    // covers them wholly leaves nothing, which needs no subtraction either.
    void Remove(const RECT& area) {
        RECT common = {};
        if (IntersectRect(&common, &bounds_, &area)) {
            const bool isAll =
                GetWidth(common) == GetWidth(bounds_) && GetHeight(common) == GetHeight(bounds_);
            region_ = isAll ? Region() : region_.Subtract(Region(common));
            bounds_ = region_.GetBounds();
        }
    }
    const Region& Get() const { return region_; }

private:
    Region region_;
    RECT bounds_;
};

// `area` is in picture coordinates. The walk must end at a top-level window, so the desktop itself
// can't be passed.
Region GetVisible(const Window& window, const RECT& area, const RECT& wanted) {
    if (!IsShown(window)) {
        return Region();
    }
    Remainder visible{Region(area)};
    visible.Keep(wanted);
    const Window* inner = &window;
    POINT origin = GetPictureOrigin(window); // of `inner`
    for (; !IsTopLevel(*inner); inner = inner->parent) {
        const Window& parent = *inner->parent;
        // Undoes one step of GetPictureOrigin, which moves `origin` to the parent's corner. A
        // child at 10 in a top-level window whose client area begins at 4 lies at 14, and 14 - (10
        // + 4) is that window's 0.
        origin.x -= inner->place.left + parent.client.left;
        origin.y -= inner->place.top + parent.client.top;
        const RECT client = Shift(parent.client, origin.x, origin.y);
        visible.Keep(client);
        if (visible.Get().IsEmpty()) {
            return Region();
        }
        if (!(inner->style & WS_CLIPSIBLINGS)) {
            continue;
        }
        // Siblings are listed from the top down: those before `inner` may cover it, those after it
        // can't.
        for (const Window* sibling : parent.children) {
            if (sibling == inner || visible.Get().IsEmpty()) {
                break;
            }
            if (sibling->style & WS_VISIBLE) {
                visible.Remove(Shift(sibling->place, client.left, client.top));
            }
        }
    }
    // A window may claim a client area beyond itself.
    visible.Keep({0, 0, inner->picture->width, inner->picture->height});
    return visible.Get();
}

} // namespace

// A notice reaches only threads that are waiting at that moment; the count stays for one that
// looks later.
void ThreadQueue::Wake() {
    ++changes;
    wake.notify_all();
}

void ThreadQueue::AddInput(InputEvent event) {
    event.number = ++lastInput;
    input.push_back(event);
    Wake();
}

void ThreadQueue::EndRound() {
    roundStart.reset();
    for (PostedMessage& message : posted) {
        message.isForNextRound = false;
    }
}

void DesktopState::SetScreenSize(int width, int height) {
    root.place = {0, 0, width, height};
    root.client = root.place;
    // Has to be read before the pixels go. The picture is overwritten in place, so whoever shares
    // it sees the new size.
    const bool isUsed = !background->pixels.empty();
    background->changes.Add();
    *background = {width, height, {}, background->changes};
    if (isUsed) GetBackground();
}

const std::shared_ptr<Picture>& DesktopState::GetBackground() {
    constexpr uint32_t COLOUR = 0xFF3A4858;
    if (background->pixels.empty()) {
        background->pixels.assign(static_cast<size_t>(background->width) * background->height, COLOUR);
    }
    return background;
}

// The clock's steps are 100 nanoseconds, 10000 to the millisecond: 25000000 becomes 2500.
uint64_t DesktopState::Now() { return static_cast<uint64_t>(Clock::GetNow() / 10000); }

// The desktop isn't in `windows` and is compared first. A null handle doesn't match it, even while
// its own is null.
Window* DesktopState::Find(HWND handle) {
    if (handle && handle == root.handle) {
        return &root;
    }
    const auto found = windows.find(handle);
    return found == windows.end() ? nullptr : found->second.get();
}

// The mutex isn't recursive: a thread that holds one DesktopLock must not make a second.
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

// The walk stops at a hidden window, which still has a parent, or at the desktop, which has none
// and whose own style doesn't count.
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

Region Windowing::GetVisibleClient(const Window& window, const RECT& wanted) {
    const RECT client = GetClientInPicture(window);
    const Region visible = GetVisibleClientWithChildren(window, wanted);
    if (!(window.style & WS_CLIPCHILDREN) || visible.IsEmpty()) {
        return visible;
    }
    Remainder rest(visible);
    for (const Window* child : window.children) {
        if (child->style & WS_VISIBLE) {
            rest.Remove(Shift(child->place, client.left, client.top));
        }
    }
    return rest.Get();
}

Region Windowing::GetVisibleClientWithChildren(const Window& window, const RECT& wanted) {
    return GetVisible(window, GetClientInPicture(window), wanted);
}

// `place` counts from the parent's client area, so only its size is of use here.
Region Windowing::GetVisibleFrame(const Window& window) {
    const POINT origin = GetPictureOrigin(window);
    return GetVisible(
        window, {origin.x, origin.y, origin.x + GetWidth(window.place), origin.y + GetHeight(window.place)},
        EVERYWHERE);
}
