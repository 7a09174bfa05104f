// Painting: what is invalid, the contexts to draw on, and the moving of what was drawn.
#include "windowmanager.h"

#include "gdihandles.h"

#include <algorithm>
#include <cstring>
#include <utility>

using namespace Windowing;

namespace {

// A window at 100, 50 in the picture of its root, with its client area at 4, 24 inside the frame,
// gives 104, 74.
POINT GetPictureClientOrigin(const Window& window) {
    const POINT origin = GetPictureOrigin(window);
    return {origin.x + window.client.left, origin.y + window.client.top};
}

Region Shifted(Region region, int dx, int dy) {
    region.Offset(dx, dy);
    return region;
}

bool Covers(const RECT& outer, const RECT& inner) {
    return outer.left <= inner.left && outer.top <= inner.top && outer.right >= inner.right &&
           outer.bottom >= inner.bottom;
}

// The region is in the coordinates of the window with its frame.
void InvalidateFrame(Window& window, const Region& region) {
    // The client area is given relative to the whole window, so taking it away from this rectangle
    // leaves just the frame.
    const RECT whole = {0, 0, GetWidth(window.place), GetHeight(window.place)};
    if (!region.Intersect(Region(whole).Subtract(Region(window.client))).IsEmpty()) {
        window.isFrameInvalid = true;
    }
}

bool HasOwnContext(const Window& window) {
    return window.windowClass && window.windowClass->description.style & CS_OWNDC;
}

// A context over the client area or, with the frame, over the whole window, that draws only inside `clip`.
HDC MakeContext(Window& window, bool withFrame, const Region& clip) {
    Window& root = GetRoot(window);
    const POINT origin = withFrame ? GetPictureOrigin(window) : GetPictureClientOrigin(window);
    // A context with the frame is always a new one, even for a window that has its own.
    if (withFrame || !HasOwnContext(window)) {
        return CreateWindowDC(window.handle, root.picture, origin, clip);
    }
    // The window's own context is made once and afterwards only moved, so the handle that the
    // program keeps stays valid.
    if (!window.ownContext) {
        window.ownContext = CreateWindowDC(window.handle, root.picture, origin, clip);
    } else {
        MoveWindowDC(window.ownContext, root.picture, origin, clip);
    }
    return window.ownContext;
}

HDC GetContext(HWND handle, bool withFrame) {
    const DesktopLock desktop;
    // No window, or the root, means the whole background, with a context that belongs to no
    // window.
    if (!handle || handle == desktop->root.handle) {
        const std::shared_ptr<Picture>& screen = desktop->GetBackground();
        return CreateWindowDC(nullptr, screen, {0, 0}, Region({0, 0, screen->width, screen->height}));
    }
    Window* window = desktop->Find(handle);
    if (!window) {
        return nullptr;
    }
    return MakeContext(*window, withFrame, withFrame ? GetVisibleFrame(*window) : GetVisibleClient(*window));
}

// Moves pixels within a picture; the areas may overlap.
void CopyWithin(Picture& picture, const RECT& target, int dx, int dy) {
    picture.changes.Add();
    const int width = GetWidth(target);
    // Row y comes from row y - dy, and its pixels from dx further left: with a target from 10 and
    // dx 3, reading starts at 7. memmove allows for the overlap within a row.
    const auto copyRow = [&](int y) {
        uint32_t* row = &picture.pixels[static_cast<size_t>(y) * picture.width + target.left];
        const uint32_t* source =
            &picture.pixels[static_cast<size_t>(y - dy) * picture.width + target.left - dx];
        std::memmove(row, source, static_cast<size_t>(width) * sizeof(uint32_t));
    };
    // Moving down has to begin with the lowest row, else rows would be overwritten before they are
    // read. Moving up is the reverse.
    if (dy > 0) {
        for (int y = target.bottom - 1; y >= target.top; --y) {
            copyRow(y);
        }
    } else {
        for (int y = target.top; y < target.bottom; ++y) {
            copyRow(y);
        }
    }
}

// Lists parents before children and lower siblings before upper ones, so that painting in this
// order leaves the upper ones on top. It keeps handles, since windows may go before their turn
// comes.
void CollectInvalid(const Window& window, std::vector<HWND>& invalid) {
    if (!window.invalid.IsEmpty()) {
        invalid.push_back(window.handle);
    }
    for (auto child = window.children.rbegin(); child != window.children.rend(); ++child) {
        CollectInvalid(**child, invalid);
    }
}

// Windows above that don't keep out of their children would paint over what is about to be painted here.
void ValidateAbove(const Window& window, const Region& painted) {
    // The window must have a parent. The loop stops short of the root, and `painted` is in the
    // coordinates of the picture, hence the shift for each ancestor.
    for (Window* above = window.parent; above->parent; above = above->parent) {
        if (!(above->style & WS_CLIPCHILDREN)) {
            const POINT origin = GetPictureClientOrigin(*above);
            above->invalid = above->invalid.Subtract(Shifted(painted, -origin.x, -origin.y));
        }
    }
}

bool IsInvalid(HWND handle) {
    const DesktopLock desktop;
    const Window* window = desktop->Find(handle);
    return window && !window->invalid.IsEmpty();
}

} // namespace

void Windowing::Invalidate(Window& window, const Region& region, bool erase, bool allChildren) {
    if (!window.parent || !IsShown(window)) {
        return;
    }
    const RECT client = {0, 0, GetWidth(window.client), GetHeight(window.client)};
    // A window without children that is wholly invalid and due for erasing can't become more so;
    // this spares working out what is visible.
    if (window.children.empty() && window.isEraseDue && window.invalid == Region(client)) {
        return; // nothing to add
    }
    const POINT origin = GetPictureClientOrigin(window);
    const RECT bounds = region.GetBounds();
    RECT wanted = {};
    IntersectRect(&wanted, &client, &bounds);
    wanted = Shift(wanted, origin.x, origin.y);
    // `wanted` is only the bounding box. For two separate squares it includes the gap between
    // them, which the last intersection takes out again.
    const Region visible = Shifted(GetVisibleClient(window, wanted), -origin.x, -origin.y).Intersect(region);
    if (!visible.IsEmpty()) {
        window.invalid = window.invalid.Unite(visible);
        // Once asked for, erasing stays due even if later calls don't ask for it, until BeginPaint
        // takes it or ForgetInvalid drops it.
        window.isEraseDue |= erase;
        window.thread->Wake();
    }
    if (window.style & WS_CLIPCHILDREN && !allChildren) {
        return;
    }
    // The window paints over everything inside it, so all of that has to come again.
    RECT covered = {0, 0, 0, 0}; // the largest part that a child has covered so far
    for (Window* child : window.children) {
        RECT common = {};
        if (!(child->style & WS_VISIBLE) || !IntersectRect(&common, &bounds, &child->place)) {
            continue;
        }
        // New controls often lie in a heap until they are laid out: only the upper one has anything to paint.
        if (child->style & WS_CLIPSIBLINGS && Covers(covered, common)) {
            continue;
        }
        // Keeps one rectangle, not a union, and replaces it only by one that contains it. A child
        // is thus skipped only if a single sibling before it covers its part, so some may be
        // painted needlessly but none is missed.
        if (GetWidth(covered) == 0 || Covers(common, covered)) {
            covered = common;
        }
        const Region inside =
            Shifted(region.Intersect(Region(common)), -child->place.left, -child->place.top);
        if (!inside.IsEmpty()) {
            InvalidateFrame(*child, inside);
            // From the parent's client area to the child's frame to the child's client area: 50,
            // 40 in a child placed at 30, 30 is 20, 10, and with its client area at 2, 2 it is 18,
            // 8. Everything further down is included.
            Invalidate(*child, Shifted(inside, -child->client.left, -child->client.top), erase, true);
        }
    }
}

void Windowing::InvalidateWhole(Window& window) {
    if (IsShown(window)) {
        InvalidateFrame(window, Region({0, 0, GetWidth(window.place), GetHeight(window.place)}));
        Invalidate(window, Region({0, 0, GetWidth(window.client), GetHeight(window.client)}), true, true);
    }
}

// Works down through all children, so nothing in this tree asks for WM_PAINT until it is
// invalidated again.
void Windowing::ForgetInvalid(Window& window) {
    window.invalid = Region();
    window.isEraseDue = false;
    window.isFrameInvalid = false;
    for (Window* child : window.children) {
        ForgetInvalid(*child);
    }
}

// Parents before their children, and siblings from the bottom up, so that whoever lies above paints later.
Window* Windowing::FindInvalidWindow(Window& ancestor, const ThreadQueue& queue) {
    // A window of another thread isn't returned, but its children are still searched, as they may
    // belong to this one. Hidden children are skipped together with all they contain.
    if (ancestor.thread == &queue && (!ancestor.invalid.IsEmpty() || ancestor.isFrameInvalid)) {
        return &ancestor;
    }
    for (auto child = ancestor.children.rbegin(); child != ancestor.children.rend(); ++child) {
        if (!((*child)->style & WS_VISIBLE) || (*child)->isOutOfSight) {
            continue;
        }
        if (Window* found = FindInvalidWindow(**child, queue)) {
            return found;
        }
    }
    return nullptr;
}

// Programs may hold on to such a context, so each is given the current picture, origin and visible
// area under its old handle.
void Windowing::MoveOwnContexts(DesktopState& desktop) {
    for (const auto& entry : desktop.windows) {
        Window& window = *entry.second;
        if (window.ownContext) {
            MakeContext(window, false, GetVisibleClient(window));
        }
    }
}

HDC GetDC(HWND window) { return GetContext(window, false); }

HDC GetWindowDC(HWND window) { return GetContext(window, true); }

int ReleaseDC(HWND handle, HDC dc) {
    {
        const DesktopLock desktop;
        const Window* window = desktop->Find(handle);
        // The window's own context is kept for later use. Both sides can be null here, and then
        // the answer is 0.
        if (window && window->ownContext == dc) {
            return dc != nullptr;
        }
    }
    DeleteWindowDC(dc);
    return 1;
}

// Takes over all that is invalid and marks it valid before any message is sent, so what the
// procedures invalidate meanwhile counts as new and isn't lost.
HDC BeginPaint(HWND handle, PAINTSTRUCT* paint) {
    *paint = PAINTSTRUCT();
    bool isFrameInvalid = false, isEraseDue = false;
    {
        const DesktopLock desktop;
        Window* window = desktop->Find(handle);
        if (!window || !window->parent) {
            return nullptr;
        }
        const POINT origin = GetPictureClientOrigin(*window);
        const Region invalid = Shifted(window->invalid, origin.x, origin.y);
        // Draws only where the window is both visible and invalid; the context gets this as its
        // clip, and rcPaint gets its bounds in client coordinates.
        const Region clip = GetVisibleClient(*window, invalid.GetBounds()).Intersect(invalid);
        paint->hdc = MakeContext(*window, false, clip);
        paint->rcPaint = Shift(clip.GetBounds(), -origin.x, -origin.y);
        // The shift by the origin may have moved an empty rectangle away from 0, 0.
        if (clip.IsEmpty()) {
            paint->rcPaint = {0, 0, 0, 0};
        }
        isFrameInvalid = std::exchange(window->isFrameInvalid, false);
        isEraseDue = std::exchange(window->isEraseDue, false);
        window->invalid = Region();
        ValidateAbove(*window, clip);
        if (isFrameInvalid) {
            // This is the part that WM_NCPAINT is about to draw, the visible frame without the
            // client area, which ancestors mustn't paint over either.
            ValidateAbove(*window, GetVisibleFrame(*window).Subtract(GetVisibleClientWithChildren(*window)));
        }
    }
    // Sent only after the lock is released, since the procedure may belong to another thread that
    // needs the lock to answer.
    if (isFrameInvalid) {
        SendMessageA(handle, WM_NCPAINT, 1, 0);
    }
    if (isEraseDue) {
        // A result of 0 means that the background wasn't erased, so fErase tells the program to do
        // it.
        paint->fErase = !SendMessageA(handle, WM_ERASEBKGND, reinterpret_cast<WPARAM>(paint->hdc), 0);
    }
    return paint->hdc;
}

BOOL EndPaint(HWND handle, const PAINTSTRUCT* paint) {
    {
        const DesktopLock desktop;
        Window* window = desktop->Find(handle);
        if (window && window->ownContext && window->ownContext == paint->hdc) {
            // BeginPaint narrowed the window's own context to the invalid part; this opens it to
            // the whole visible client area again. Any other context is deleted.
            MakeContext(*window, false, GetVisibleClient(*window));
            return TRUE;
        }
    }
    DeleteWindowDC(paint->hdc);
    return TRUE;
}

BOOL InvalidateRect(HWND handle, const RECT* rectangle, BOOL erase) {
    const DesktopLock desktop;
    Window* window = desktop->Find(handle);
    if (!window) {
        return FALSE;
    }
    const RECT client = {0, 0, GetWidth(window->client), GetHeight(window->client)};
    // No rectangle means the whole client area. Children are left alone if the window keeps out of
    // them by WS_CLIPCHILDREN.
    Invalidate(*window, Region(rectangle ? *rectangle : client), erase != FALSE, false);
    return TRUE;
}

// Sends WM_PAINT directly instead of leaving it to the queue, so the painting is done on return.
// The windows are listed first because the lock can't be held while their procedures run.
BOOL UpdateWindow(HWND handle) {
    std::vector<HWND> invalid;
    {
        const DesktopLock desktop;
        Window* window = desktop->Find(handle);
        if (!window) {
            return FALSE;
        }
        CollectInvalid(*window, invalid);
    }
    for (const HWND window : invalid) {
        // The paint of another one may have come before.
        if (IsInvalid(window)) {
            SendMessageA(window, WM_PAINT, 0, 0);
        }
    }
    return TRUE;
}

int GetUpdateRgn(HWND handle, HRGN target, BOOL) {
    Region invalid;
    {
        const DesktopLock desktop;
        const Window* window = desktop->Find(handle);
        if (!window) {
            return RGN_ERROR;
        }
        // Works on a copy and leaves the window invalid.
        invalid = window->invalid;
    }
    if (!GdiHandles::SetRegion(target, invalid)) {
        return RGN_ERROR;
    }
    const size_t count = invalid.GetRectangles().size();
    return count == 0 ? NULLREGION : count == 1 ? SIMPLEREGION : COMPLEXREGION;
}

// Moves the pixels, then the children, and last invalidates what couldn't be moved. The lock is
// released for moving the children, so everything needed later is worked out before.
BOOL ScrollWindow(HWND handle, int dx, int dy, const RECT* rectangle, const RECT* clip) {
    std::vector<std::pair<HWND, POINT>> children;
    Region stale, uncovered;
    {
        const DesktopLock desktop;
        Window* window = desktop->Find(handle);
        if (!window || !window->parent) {
            return FALSE;
        }
        const RECT client = {0, 0, GetWidth(window->client), GetHeight(window->client)};
        const Region area = Region(rectangle ? *rectangle : client).Intersect(Region(clip ? *clip : client));
        const POINT origin = GetPictureClientOrigin(*window);
        const Region visible = GetVisibleClientWithChildren(*window);
        // An ancestor that still has to paint here would otherwise paint over the moved pixels.
        ValidateAbove(*window, visible);
        const Region moved = area.Intersect(Shifted(visible, -origin.x, -origin.y));
        // `kept` is where a visible pixel lands on a visible place. With an area from 0 to 100 and
        // dy -10, that is 0 to 90, and 90 to 100 is left uncovered.
        const Region kept = moved.Intersect(Shifted(moved, dx, dy));
        // Pixels are copied only from one rectangle to another. With anything more complex,
        // nothing is copied and the whole area is painted again.
        const bool isSimple = moved.GetRectangles().size() == 1 && kept.GetRectangles().size() == 1;
        if (isSimple) {
            CopyWithin(*GetRoot(*window).picture, Shift(kept.GetBounds(), origin.x, origin.y), dx, dy);
        }
        // The children move along only when the whole client area scrolls, not just a rectangle of
        // it.
        if (!rectangle) {
            for (const Window* child : window->children) {
                children.push_back({child->handle, {child->place.left + dx, child->place.top + dy}});
            }
        }
        // What was invalid moves too, and only counts again once the children lie in their new places.
        stale = Shifted(window->invalid.Intersect(area), dx, dy).Intersect(area);
        window->invalid = window->invalid.Subtract(area);
        uncovered = isSimple ? area.Subtract(kept) : area;
    }
    for (const auto& [child, place] : children) {
        // Without redrawing, because the pixels of the children have been moved already or are
        // invalidated below.
        SetWindowPos(child, nullptr, place.x, place.y, 0, 0,
                     SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE | SWP_NOREDRAW);
    }
    const DesktopLock desktop;
    // Looked up again, since the window may have been destroyed while the desktop wasn't locked.
    if (Window* window = desktop->Find(handle)) {
        Invalidate(*window, stale, true, false);
        // Here the children must paint too, as nothing valid was copied to this part; for `stale`
        // that depends on WS_CLIPCHILDREN.
        Invalidate(*window, uncovered, true, true);
    }
    return TRUE;
}
