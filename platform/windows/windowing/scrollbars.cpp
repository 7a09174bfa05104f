/*
 * Keeps the range, page and position of the scroll bars in a window's frame, draws them and turns
 * a press into scroll messages. The state sits in the desktop's record of the window; it is read
 * as a copy or changed under DesktopLock, which is let go before a message is sent or anything is
 * drawn. Layout turns such a copy into pixels for drawing and pressing alike, so a press hits what
 * is seen. A drag changes just the tracked position; the window moves the real one by answering
 * with SetScrollInfo, which also lets FitBars show or hide bars.
 */
#include "scrollbars.h"

#include "drawing/shapes.h"
#include "modalloop.h"
#include "windowmanager.h"

#include <algorithm>

using namespace Windowing;

namespace {

constexpr int THUMB = 17; // its shortest length
// Timers are told apart by window and id, so this must differ from the ids the window uses itself.
constexpr UINT_PTR REPEAT_TIMER = 0xFFF1;
// In milliseconds, and longer than the next ones, so that a short click makes a single step.
constexpr UINT FIRST_DELAY = 300;
constexpr UINT NEXT_DELAY = 50;

constexpr COLORREF THUMB_COLOUR = RGB(205, 205, 205);
constexpr COLORREF PRESSED_COLOUR = RGB(120, 120, 120);
constexpr COLORREF ARROW_COLOUR = RGB(80, 80, 80);
constexpr COLORREF IDLE_COLOUR = RGB(180, 180, 180);

DWORD GetStyleOf(int bar) { return bar == SB_VERT ? WS_VSCROLL : WS_HSCROLL; }

bool IsBar(int bar) { return bar == SB_HORZ || bar == SB_VERT; }

// The last position: the page then ends with the range.
int GetLast(const ScrollBar& state) {
    // With positions 0 to 99 and a page of 10 this is 90. A page of 0 counts like 1, and the sum
    // is done in 64 bits because it can leave the range of an int.
    return static_cast<int>(
        std::max<LONGLONG>(state.minimum, LONGLONG(state.maximum) - std::max(state.page - 1, 0)));
}

// Gives a copy that may be used without the lock. A window that is gone gives a default state, so
// callers needn't check. The bar is used as an index and must be SB_HORZ or SB_VERT.
ScrollBar GetState(HWND handle, int bar) {
    const DesktopLock desktop;
    const Window* window = desktop->Find(handle);
    return window ? window->scrollBars[bar] : ScrollBar();
}

// SB_ENDSCROLL as the pressed part means that nothing is pressed.
void SetDrag(HWND handle, int bar, int pressed, int position) {
    const DesktopLock desktop;
    if (Window* window = desktop->Find(handle)) {
        window->scrollBars[bar].pressed = pressed;
        window->scrollBars[bar].tracked = position;
    }
}

// Along the bar, from its beginning.
struct Layout {
    // For positions 0 to 99, a page of 10, position 45 and a length of 234, the arrows take 17
    // each and leave 200. The thumb is 20 long and can go 180, so it lies from 107 to 127.
    Layout(const ScrollBar& state, int length)
        : length(length), arrow(std::min(GetSystemMetrics(SM_CXVSCROLL), length / 2)) {
        const int room = length - 2 * arrow;
        const int last = GetLast(state);
        span = LONGLONG(last) - state.minimum;
        // Leaves the thumb out when there is nothing to scroll or no room for it. This also keeps
        // the division by the span below from meeting 0. The arrows still work if only the room is
        // lacking.
        if (span == 0 || room < THUMB) {
            return;
        }
        const LONGLONG range = LONGLONG(state.maximum) - state.minimum + 1;
        const int size = std::max(THUMB, static_cast<int>(room * LONGLONG(state.page) / range));
        free = room - size;
        // While the thumb is dragged it follows the tracked position, even if the window hasn't
        // taken that over yet.
        const int position = state.pressed == SB_THUMBTRACK ? state.tracked : state.position;
        thumb = arrow + static_cast<int>(free * (LONGLONG(position) - state.minimum) / span);
        thumbEnd = thumb + size;
    }

    // SB_LINEUP and the like; SB_ENDSCROLL where nothing can be scrolled.
    int GetRequest(int place) const {
        if (span == 0 || place < 0 || place >= length) {
            return SB_ENDSCROLL;
        }
        if (place < arrow || place >= length - arrow) {
            return place < arrow ? SB_LINEUP : SB_LINEDOWN;
        }
        // A missing thumb must be tested for first: with both its ends at 0, each place between
        // the arrows would otherwise count as SB_PAGEDOWN.
        return thumbEnd == 0       ? SB_ENDSCROLL
               : place < thumb     ? SB_PAGEUP
               : place >= thumbEnd ? SB_PAGEDOWN
                                   : SB_THUMBTRACK;
    }

    int length, arrow;
    int thumb = 0, thumbEnd = 0; // both 0 without one
    int free = 0;                // how far the thumb can go
    LONGLONG span = 0;           // and the position with it
};

int GetLength(const RECT& place, int bar) { return bar == SB_VERT ? GetHeight(place) : GetWidth(place); }

void DrawNow(HWND window, int bar) {
    if (!IsWindowVisible(window)) {
        return;
    }
    if (const HDC dc = GetWindowDC(window)) {
        DrawScrollBar(window, bar, dc);
        ReleaseDC(window, dc);
    }
}

// Shows the bars that are needed and hides the others. False when that changes nothing.
bool ChangeBars(Window& window) {
    // If one bar must go and the other come, this call only takes the first away. FitBars calls
    // again, and the other comes then if it is still needed.
    DWORD missing = 0, needless = 0;
    for (const int bar : {SB_HORZ, SB_VERT}) {
        const ScrollBar& state = window.scrollBars[bar];
        const DWORD style = GetStyleOf(bar);
        const bool isNeeded = GetLast(state) > state.minimum, isThere = (window.style & style) != 0;
        // A bar whose range or page was never set stays as the window's style has it.
        if (state.hasRange && isNeeded != isThere) {
            (isNeeded ? missing : needless) |= style;
        }
    }
    // A bar that goes may make the other one needless too.
    window.style = needless ? window.style & ~needless : window.style | missing;
    return needless || missing;
}

// A bar that comes or goes changes the size of the client area, and the window then usually sets its ranges
// anew. That is only noted while this runs, and looked at once the window has dealt with its size; else two
// bars could chase each other for ever.
void FitBars(HWND handle) {
    constexpr int MOST_CHANGES = 8; // for windows that never come to rest
    {
        const DesktopLock desktop;
        Window* window = desktop->Find(handle);
        if (!window || window->isFittingBars) {
            return;
        }
        window->isFittingBars = true;
    }
    // Rounds 0 to 7 may change the bars; the last one just clears the mark, so that later calls
    // can work again.
    for (int i = 0; i <= MOST_CHANGES; ++i) {
        {
            const DesktopLock desktop;
            // Looked up anew in each round, since the window may have been destroyed while it
            // dealt with its new size.
            Window* window = desktop->Find(handle);
            if (!window) {
                return;
            }
            if (i == MOST_CHANGES || !ChangeBars(*window)) {
                window->isFittingBars = false;
                return;
            }
        }
        // Nothing moves here: SWP_FRAMECHANGED has the client area worked out again for the new
        // style. The lock is already released, as the window's own code runs in this call.
        SetWindowPos(handle, nullptr, 0, 0, 0, 0,
                     SWP_NOMOVE | SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE | SWP_FRAMECHANGED);
    }
}

// One press on a bar.
class Drag {
public:
    Drag(HWND window, int bar, POINT point) : window_(window), bar_(bar) {
        const Layout layout = GetLayout();
        const int place = GetPlace(point);
        request_ = layout.GetRequest(place);
        // Kept through the drag so that the thumb doesn't jump to the pointer: a press at 112 on a
        // thumb that begins at 107 gives 5.
        grip_ = place - layout.thumb;
        point_ = point;
    }

    void Run() {
        if (request_ == SB_ENDSCROLL) {
            return;
        }
        const int position = GetState(window_, bar_).position;
        // Tracking starts at the present position, so a press on the thumb sends no SB_THUMBTRACK
        // until it has moved.
        SetDrag(window_, bar_, request_, position);
        DrawNow(window_, bar_);
        if (request_ != SB_THUMBTRACK) {
            // The first step is sent at once; the timer brings the others while the button stays
            // down.
            SetTimer(window_, REPEAT_TIMER, FIRST_DELAY, nullptr);
            Send(request_, 0);
        }
        RunWhileCaptured(window_, [this](const MSG& message) { return Take(message); });
        KillTimer(window_, REPEAT_TIMER);
        if (request_ == SB_THUMBTRACK) {
            // Must come before the drag is cleared, which sets the tracked position to 0. Until
            // then GetScrollInfo also still answers SIF_TRACKPOS with it.
            Send(SB_THUMBPOSITION, GetState(window_, bar_).tracked);
        }
        SetDrag(window_, bar_, SB_ENDSCROLL, 0);
        DrawNow(window_, bar_);
        Send(SB_ENDSCROLL, 0);
    }

private:
    // Worked out afresh each time, because the window may change its range or size in answer to a
    // message.
    Layout GetLayout() const {
        return Layout(GetState(window_, bar_), GetLength(GetScrollBarPlace(window_, bar_), bar_));
    }

    int GetPlace(POINT point) const {
        RECT window = {};
        GetWindowRect(window_, &window);
        const RECT bar = GetScrollBarPlace(window_, bar_);
        return bar_ == SB_VERT ? point.y - window.top - bar.top : point.x - window.left - bar.left;
    }

    void Send(int request, int position) const {
        // Only the low 16 bits of the position fit in here: 70000 arrives as 4464. A window with a
        // longer range gets the full value from GetScrollInfo with SIF_TRACKPOS.
        SendMessageA(window_, bar_ == SB_VERT ? WM_VSCROLL : WM_HSCROLL, MAKEWPARAM(request, position), 0);
    }

    // True means that the message is dealt with here; false leaves it to the loop.
    bool Take(const MSG& message) {
        switch (message.message) {
        case WM_LBUTTONUP:
            ReleaseCapture();
            return true;
        case WM_MOUSEMOVE:
            point_ = message.pt;
            if (request_ == SB_THUMBTRACK) {
                MoveThumb();
            }
            return true;
        case WM_TIMER:
            if (message.hwnd != window_ || message.wParam != REPEAT_TIMER) {
                return false;
            }
            // Setting the same id again replaces the timer, which turns the first delay into the
            // shorter one.
            SetTimer(window_, REPEAT_TIMER, NEXT_DELAY, nullptr);
            // A page at a time until the thumb has come to the pointer.
            if (GetLayout().GetRequest(GetPlace(point_)) == request_) {
                Send(request_, 0);
            }
            return true;
        default:
            return false;
        }
    }

    void MoveThumb() {
        const ScrollBar state = GetState(window_, bar_);
        const Layout layout = GetLayout();
        const int way = std::clamp(GetPlace(point_) - grip_ - layout.arrow, 0, layout.free);
        // Turns pixels into positions, rounded to the nearest. With 180 pixels for a span of 90, a
        // way of 91 gives (8190 + 90) / 180 = 46. Where the thumb can't move, the result is the
        // minimum.
        const LONGLONG distance = layout.free ? (way * layout.span + layout.free / 2) / layout.free : 0;
        const int position = static_cast<int>(state.minimum + distance);
        if (position != state.tracked) {
            SetDrag(window_, bar_, request_, position);
            DrawNow(window_, bar_);
            Send(SB_THUMBTRACK, position);
        }
    }

    const HWND window_;
    const int bar_;
    int request_;
    int grip_; // where the thumb was taken hold of
    POINT point_;
};

} // namespace

// Takes over the fields named in the mask and returns the position that results, which may differ
// from the one asked for. The result is 0 for an unknown window or bar.
int SetScrollInfo(HWND handle, int bar, const SCROLLINFO* information, BOOL redraw) {
    if (!information || !IsBar(bar)) {
        return 0;
    }
    {
        const DesktopLock desktop;
        Window* window = desktop->Find(handle);
        if (!window) {
            return 0;
        }
        ScrollBar& state = window->scrollBars[bar];
        if (information->fMask & SIF_RANGE) {
            state.minimum = information->nMin;
            state.maximum = std::max(information->nMin, information->nMax);
        }
        if (information->fMask & SIF_PAGE) {
            state.page = static_cast<int>(std::min(information->nPage, 0x7FFFFFFFu));
        }
        if (information->fMask & SIF_POS) {
            state.position = information->nPos;
        }
        // Done on each call, whatever the mask says, since a new range or page can leave the old
        // position outside. With 0 to 99 and a page of 10, position 95 becomes 90.
        const LONGLONG range = LONGLONG(state.maximum) - state.minimum + 1;
        state.page = static_cast<int>(std::min<LONGLONG>(state.page, range));
        state.position = std::clamp(state.position, state.minimum, GetLast(state));
        state.hasRange |= (information->fMask & (SIF_RANGE | SIF_PAGE)) != 0;
    }
    FitBars(handle);
    if (redraw) {
        DrawNow(handle, bar);
    }
    // Read again, since the window may have scrolled while its bars were fitted.
    return GetState(handle, bar).position;
}

BOOL GetScrollInfo(HWND handle, int bar, SCROLLINFO* information) {
    if (!information || !IsBar(bar) || !IsWindow(handle)) {
        return FALSE;
    }
    const ScrollBar state = GetState(handle, bar);
    if (information->fMask & SIF_RANGE) {
        information->nMin = state.minimum;
        information->nMax = state.maximum;
    }
    if (information->fMask & SIF_PAGE) {
        information->nPage = static_cast<UINT>(state.page);
    }
    if (information->fMask & SIF_POS) {
        information->nPos = state.position;
    }
    if (information->fMask & SIF_TRACKPOS) {
        // Outside a drag of the thumb the tracked position means nothing, so the real one stands
        // in for it.
        information->nTrackPos = state.pressed == SB_THUMBTRACK ? state.tracked : state.position;
    }
    return TRUE;
}

void DrawScrollBar(HWND window, int bar, HDC dc) {
    const RECT place = GetScrollBarPlace(window, bar);
    const int length = GetLength(place, bar);
    if (GetWidth(place) <= 0 || GetHeight(place) <= 0) {
        return;
    }
    const ScrollBar state = GetState(window, bar);
    const Layout layout(state, length);
    // Turns a stretch along the bar into a rectangle across its whole thickness.
    const auto getPart = [&](int from, int to) {
        return bar == SB_VERT ? RECT{place.left, place.top + from, place.right, place.top + to}
                              : RECT{place.left + from, place.top, place.left + to, place.bottom};
    };
    Shapes::Fill(dc, place, GetSysColor(COLOR_SCROLLBAR));
    for (const int request : {SB_LINEUP, SB_LINEDOWN}) {
        const bool isFirst = request == SB_LINEUP, isPressed = state.pressed == request;
        const RECT part = isFirst ? getPart(0, layout.arrow) : getPart(length - layout.arrow, length);
        if (isPressed) {
            Shapes::Fill(dc, part, PRESSED_COLOUR);
        }
        const int direction = isFirst ? -1 : 1;
        const int dx = bar == SB_VERT ? 0 : direction, dy = bar == SB_VERT ? direction : 0;
        const POINT tip = {(part.left + part.right) / 2 + 2 * dx, (part.top + part.bottom) / 2 + 2 * dy};
        Shapes::DrawArrow(dc, tip, dx, dy,
                          isPressed          ? RGB(255, 255, 255)
                          : layout.span == 0 ? IDLE_COLOUR
                                             : ARROW_COLOUR);
    }
    if (layout.thumbEnd > 0) {
        RECT thumb = getPart(layout.thumb, layout.thumbEnd);
        InflateRect(&thumb, bar == SB_VERT ? -1 : 0, bar == SB_VERT ? 0 : -1);
        Shapes::Fill(dc, thumb, state.pressed == SB_THUMBTRACK ? PRESSED_COLOUR : THUMB_COLOUR);
    }
}

// Only calculates and changes nothing. SB_THUMBPOSITION and SB_ENDSCROLL fall under the default
// and keep the position, so a thumb has to be followed through SB_THUMBTRACK.
int GetRequestedPosition(HWND window, int bar, int request) {
    const ScrollBar state = GetState(window, bar);
    switch (request) {
    case SB_LINEUP:
        return state.position - 1;
    case SB_LINEDOWN:
        return state.position + 1;
    case SB_PAGEUP:
        return state.position - state.page;
    case SB_PAGEDOWN:
        return state.position + state.page;
    case SB_THUMBTRACK:
        return state.tracked;
    default:
        return state.position;
    }
}

void TrackScrollBar(HWND window, int bar, POINT point) { Drag(window, bar, point).Run(); }
