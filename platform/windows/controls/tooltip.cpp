/*
 * Shows a short text beside the pointer once it has rested on one of the registered tools. Mouse
 * messages handed over with TTM_RELAYEVENT go to Relay, which finds the tool and starts the SHOW
 * timer; when that fires, Show places the window and starts END and WATCH. phase_, current_ and
 * pointer_ carry the state from one step to the next, and End and Forget lead back out of it.
 * Place measures the text and decides on which side of the pointer the window goes, and Draw
 * relies on that choice.
 */
#include "tooltip.h"

#include "drawing/shapes.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <utility>

using Shapes::Fill;

namespace {

// Setting a timer whose id already runs on the window starts it anew instead of adding a second
// one, which Wait relies on.
enum Timer { SHOW = 1, END, WATCH };
constexpr UINT WATCH_PERIOD = 200;

constexpr int POINTER_HEIGHT = 21;
constexpr SIZE PADDING = {7, 4};
constexpr int TIP = 10;      // of balloons: how far it reaches out
constexpr int TIP_LEFT = 16; // and where it begins
constexpr int RADIUS = 6;
constexpr COLORREF BORDER = RGB(118, 118, 118);
// As the colour key of the layered window this shows what lies beneath wherever a pixel has
// exactly this value, so nothing inside the balloon may be painted with it.
constexpr COLORREF INVISIBLE = RGB(255, 0, 254); // around balloons

// Paints row by row and indents the rows near the top and bottom along a circle. With radius 6 the
// first row has toEdge 0.5 and rise 5.5, so the inset is 6 - 2.4 + 0.5, cut to 4; the next rows
// get 2, 1, 1, 0 and 0.
void FillRounded(HDC dc, const RECT& area, int radius, COLORREF colour) {
    for (int y = area.top; y < area.bottom; ++y) {
        const double toEdge = std::min(y - area.top, area.bottom - 1 - y) + 0.5;
        const double rise = std::max(radius - toEdge, 0.0);
        const int inset = static_cast<int>(radius - std::sqrt(radius * radius - rise * rise) + 0.5);
        Fill(dc, {area.left + inset, y, area.right - inset, y + 1}, colour);
    }
}

} // namespace

// Runs while the window is being created. Without caption and border the client area fills the
// window, and Place can count its size without a frame.
void Tooltip::BecomePopup() {
    SetWindowLongA(GetWindow(), GWL_STYLE, (GetStyle() & ~(WS_CAPTION | WS_BORDER)) | WS_POPUP);
    const LONG_PTR extended = GetWindowLongA(GetWindow(), GWL_EXSTYLE);
    SetWindowLongA(GetWindow(), GWL_EXSTYLE,
                   extended | WS_EX_TOOLWINDOW | WS_EX_TOPMOST | WS_EX_NOACTIVATE |
                       (IsBalloon() ? WS_EX_LAYERED : 0));
    SetLayeredWindowAttributes(GetWindow(), INVISIBLE, 255, LWA_COLORKEY);
}

// Place measures and Draw paints with these same flags; if they differed, the window would not
// suit its text.
UINT Tooltip::GetTextFormat() const {
    return (widest_ < 0 ? DT_SINGLELINE : DT_WORDBREAK) | (GetStyle() & TTS_NOPREFIX ? DT_NOPREFIX : 0);
}

// Window and id together name a tool; of duplicates the first one added is found. The pointer
// leads into tools_ and is void once another tool is added.
Tooltip::Tool* Tooltip::FindTool(const TOOLINFOA& description) {
    const auto found = std::find_if(tools_.begin(), tools_.end(), [&description](const Tool& tool) {
        return tool.window == description.hwnd && tool.id == description.uId;
    });
    return found == tools_.end() ? nullptr : &*found;
}

// A tool is either a whole window, named by its id, or an area in client coordinates of its
// window. Where areas overlap the first one added wins; -1 means none.
int Tooltip::FindToolAt(HWND window, POINT point) const {
    for (size_t i = 0; i < tools_.size(); ++i) {
        const Tool& tool = tools_[i];
        const bool isWindow = (tool.flags & TTF_IDISHWND) != 0;
        if (isWindow ? reinterpret_cast<HWND>(tool.id) == window
                     : tool.window == window && PtInRect(&tool.area, point)) {
            return static_cast<int>(i);
        }
    }
    return -1;
}

// Asks for the pointer's present position instead of using pointer_, because no move is relayed
// once the pointer has gone to a window whose messages aren't handed over.
bool Tooltip::IsPointerOnTool() const {
    if (current_ < 0) {
        return false;
    }
    const Tool& tool = tools_[current_];
    const bool isWindow = (tool.flags & TTF_IDISHWND) != 0;
    const HWND window = isWindow ? reinterpret_cast<HWND>(tool.id) : tool.window;
    POINT point = {};
    GetCursorPos(&point);
    ScreenToClient(window, &point);
    RECT area = tool.area;
    if (isWindow) {
        GetClientRect(window, &area);
    }
    return IsWindowVisible(window) && PtInRect(&area, point);
}

// A negative time brings the usual one back, so -1 for TTDT_INITIAL gives 500; 0 is kept as it is.
void Tooltip::SetDelay(UINT kind, int milliseconds) {
    const auto choose = [milliseconds](int usual) { return milliseconds < 0 ? usual : milliseconds; };
    switch (kind) {
    case TTDT_RESHOW:
        delays_.reshow = choose(USUAL_DELAYS.reshow);
        break;
    case TTDT_AUTOPOP:
        delays_.shown = choose(USUAL_DELAYS.shown);
        break;
    case TTDT_INITIAL:
        delays_.initial = choose(USUAL_DELAYS.initial);
        break;
    }
}

void Tooltip::Relay(const MSG& message) {
    if (!isActive_ || message.message < WM_MOUSEFIRST || message.message > WM_MOUSELAST) {
        return;
    }
    // A button or the wheel ends the text for this tool. current_ stays, so further moves on the
    // same tool find Phase::Over and start nothing.
    if (message.message != WM_MOUSEMOVE) {
        End(Phase::Over);
        return;
    }
    // The halves are signed: with the mouse captured, a point left of the window comes as 0xFFFB
    // and has to become -5.
    const int tool = FindToolAt(message.hwnd, {static_cast<SHORT>(LOWORD(message.lParam)),
                                               static_cast<SHORT>(HIWORD(message.lParam))});
    POINT pointer = {};
    // In screen coordinates, to tell real movement from a WM_MOUSEMOVE that comes without any;
    // only the former restarts the wait.
    GetCursorPos(&pointer);
    if (tool != current_) {
        // Has to be read before Forget, which sets the phase to Idle. Going from a shown text
        // straight to another tool takes the shorter reshow delay, 100 instead of 500 by default.
        const bool wasShown = phase_ == Phase::Shown;
        Forget();
        current_ = tool;
        if (tool >= 0) {
            Wait(wasShown ? delays_.reshow : delays_.initial);
        }
    } else if (tool >= 0 &&
               (phase_ == Phase::Idle ||
                (phase_ == Phase::Waiting && (pointer.x != pointer_.x || pointer.y != pointer_.y)))) {
        Wait(delays_.initial); // the pointer has to rest
    }
    pointer_ = pointer;
}

void Tooltip::OnTimer(UINT_PTR timer) {
    switch (timer) {
    case SHOW:
        // Windows timers repeat until they are killed, and this one is meant to fire once.
        KillTimer(GetWindow(), SHOW);
        Show();
        break;
    case END:
        End(Phase::Over);
        break;
    case WATCH:
        // Catches the pointer leaving, or the tool's window being hidden, without a mouse message
        // that would tell.
        if (!IsPointerOnTool()) {
            Forget();
        }
        break;
    }
}

void Tooltip::Show() {
    if (!IsPointerOnTool()) {
        return Forget();
    }
    const Tool& tool = tools_[current_];
    const bool isInFront = GetAncestor(tool.window, GA_ROOT) == GetActiveWindow();
    // The phase stays Waiting here although the timer is gone, so the next real movement on the
    // tool starts a new wait.
    if (tool.text.empty() || (!isInFront && !(GetStyle() & TTS_ALWAYSTIP))) {
        return;
    }
    phase_ = Phase::Shown;
    // The pointer may have moved since the last relayed message, and Place works from pointer_.
    GetCursorPos(&pointer_);
    Place();
    ShowWindow(GetWindow(), SW_SHOWNOACTIVATE);
    SetTimer(GetWindow(), END, delays_.shown, nullptr);
    SetTimer(GetWindow(), WATCH, WATCH_PERIOD, nullptr);
}

// Each call starts the whole time again, which is how movement puts off the text.
void Tooltip::Wait(int milliseconds) {
    phase_ = Phase::Waiting;
    SetTimer(GetWindow(), SHOW, milliseconds, nullptr);
}

// Stops all three timers whatever the phase was. current_ is kept, so Relay still knows which tool
// the phase belongs to.
void Tooltip::End(Phase next) {
    for (const UINT_PTR timer : {SHOW, END, WATCH}) {
        KillTimer(GetWindow(), timer);
    }
    if (phase_ == Phase::Shown) {
        ShowWindow(GetWindow(), SW_HIDE);
    }
    phase_ = next;
}

// With current_ at -1 even the same tool counts as a new one at the next move.
void Tooltip::Forget() {
    End(Phase::Idle);
    current_ = -1;
}

// Beside the pointer and on the screen, as large as the text wants it.
void Tooltip::Place() {
    const int screenWidth = GetSystemMetrics(SM_CXSCREEN), screenHeight = GetSystemMetrics(SM_CYSCREEN);
    // A widest_ of -1 becomes 0, and measuring a single line widens the rectangle to the text.
    // Otherwise this is where lines break, at most 1920 - 14 = 1906 on a screen 1920 wide.
    RECT text = {0, 0, std::clamp<int>(widest_, 0, screenWidth - 2 * PADDING.cx), 0};
    const HDC dc = CreateCompatibleDC(nullptr);
    SelectObject(dc, GetFont());
    DrawTextA(dc, tools_[current_].text.c_str(), -1, &text, GetTextFormat() | DT_CALCRECT);
    DeleteDC(dc);
    const int tip = IsBalloon() ? TIP : 0;
    // A balloon is at least 16 + 10 + 6 = 32 wide, so the bounds that DrawBalloon clamps the tip
    // to stay in order: 6 and 32 - 16 = 16.
    const int width = std::max(text.right + 2 * PADDING.cx, IsBalloon() ? TIP_LEFT + TIP + RADIUS : 0);
    const int height = text.bottom + 2 * PADDING.cy + tip;
    // With the pointer at 500 and a height of 24, below is 521 and above is 475; the latter ends
    // before 499 and leaves a row free at the pointer.
    const int below = pointer_.y + POINTER_HEIGHT, above = pointer_.y - height - 1;
    const bool fitsBelow = below + height <= screenHeight;
    // A balloon prefers to be above and goes below only when the top of the screen is too near; a
    // plain text prefers below.
    isBelow_ = IsBalloon() ? above < 0 : fitsBelow;
    const int left = pointer_.x - (IsBalloon() ? TIP_LEFT : 0);
    // The maximum comes last, so a window wider than the screen starts at 0 and loses its right
    // end.
    SetWindowPos(GetWindow(), HWND_TOPMOST, std::max(0, std::min(left, screenWidth - width)),
                 std::max(0, isBelow_ ? below : above), width, height, SWP_NOACTIVATE);
    Redraw();
}

void Tooltip::SetText(Tool& tool, const char* text) {
    tool.text = text ? text : "";
    // The difference gives the index, so `tool` has to be an element of tools_. A shown text is
    // measured and placed anew, but END runs on and the new text gets only the time that is left.
    if (phase_ == Phase::Shown && current_ == &tool - tools_.data()) {
        tool.text.empty() ? End(Phase::Over) : Place();
    }
}

LRESULT Tooltip::Handle(UINT message, WPARAM wParam, LPARAM lParam) {
    // Only meaningful for the messages that carry a TOOLINFOA; the others must not read through
    // it.
    const auto description = reinterpret_cast<TOOLINFOA*>(lParam);
    switch (message) {
    case WM_NCCREATE:
        BecomePopup();
        return TRUE;
    case WM_NCHITTEST:
        // The mouse goes to what lies beneath, so the text never takes a click or a move from its
        // tool.
        return HTTRANSPARENT;
    case WM_MOUSEACTIVATE:
        return MA_NOACTIVATE;
    case WM_TIMER:
        OnTimer(wParam);
        return 0;

    case TTM_ACTIVATE:
        isActive_ = wParam != 0;
        if (!isActive_) {
            Forget();
        } else if (phase_ == Phase::Over) {
            phase_ = Phase::Idle; // ready to come again
        }
        return 0;
    case TTM_RELAYEVENT:
        Relay(*reinterpret_cast<const MSG*>(lParam));
        return 0;
    case TTM_SETDELAYTIME:
        // Signed, so that 0xFFFF arrives as -1 and asks for the usual delay.
        SetDelay(static_cast<UINT>(wParam), static_cast<SHORT>(LOWORD(lParam)));
        return 0;

    case TTM_ADDTOOLA:
        tools_.push_back({description->hwnd, description->uId, description->uFlags, description->rect,
                          description->lpszText ? description->lpszText : ""});
        return TRUE;
    case TTM_UPDATETIPTEXTA:
        if (Tool* tool = FindTool(*description)) {
            SetText(*tool, description->lpszText);
        }
        return 0;
    case TTM_GETTEXTA: {
        // wParam is the room for the text; 0 is for those who know that it suffices.
        const Tool* tool = FindTool(*description);
        if (description->lpszText) {
            const std::string text = tool ? tool->text : "";
            // The room includes the final zero: "Volume" with a wParam of 4 gives three
            // characters, "Vol", and the zero.
            const size_t length = wParam ? std::min(text.size(), wParam - 1) : text.size();
            std::memcpy(description->lpszText, text.c_str(), length);
            description->lpszText[length] = 0;
        }
        return 0;
    }

    case TTM_SETTIPBKCOLOR:
        background_ = static_cast<COLORREF>(wParam);
        Redraw();
        return 0;
    case TTM_GETTIPBKCOLOR:
        return background_;
    case TTM_SETTIPTEXTCOLOR:
        textColour_ = static_cast<COLORREF>(wParam);
        Redraw();
        return 0;
    case TTM_SETMAXTIPWIDTH:
        // Returns the previous width. The window keeps its size until the next Place.
        return std::exchange(widest_, static_cast<int>(lParam));
    default:
        return Control::Handle(message, wParam, lParam);
    }
}

void Tooltip::DrawBalloon(HDC dc, const RECT& client) const {
    // What body and tip leave uncovered, such as the corners, keeps this colour and is
    // see-through.
    Fill(dc, client, INVISIBLE);
    RECT body = client;
    (isBelow_ ? body.top : body.bottom) += isBelow_ ? TIP : -TIP;
    RECT window = {};
    GetWindowRect(GetWindow(), &window);
    // The tip stays at the pointer when the edge of the screen pushes the body aside.
    const int left = std::clamp<int>(pointer_.x - window.left, RADIUS, client.right - RADIUS - TIP);
    // The border is what remains visible of the larger shape after the smaller one, one pixel in,
    // has been painted over it.
    FillRounded(dc, body, RADIUS, BORDER);
    InflateRect(&body, -1, -1);
    FillRounded(dc, body, RADIUS - 1, background_);
    // Row 0 lies inside the body and row 1 on its border line, so the background runs from the
    // body into the tip. The width shrinks from 11 pixels at i = 0 to 1 at i = 10.
    for (int i = 0; i <= TIP; ++i) {
        // Away from the body it gets narrower.
        const int y = isBelow_ ? body.top - i : body.bottom - 1 + i;
        const int right = left + TIP + 1 - i;
        Fill(dc, {left, y, right, y + 1}, BORDER);
        Fill(dc, {left + 1, y, right - 1, y + 1}, background_);
    }
}

void Tooltip::Draw(HDC dc) {
    const RECT client = GetClient();
    RECT text = client;
    if (IsBalloon()) {
        DrawBalloon(dc, client);
        text.top += isBelow_ ? TIP : 0;
    } else {
        Fill(dc, client, background_);
        Shapes::Outline(dc, client, 1, BORDER);
    }
    if (current_ >= 0) {
        // Only left and top need the padding; the size from Place already leaves room on the other
        // sides.
        text = {text.left + PADDING.cx, text.top + PADDING.cy, text.right, text.bottom};
        SetTextColor(dc, textColour_);
        DrawTextA(dc, tools_[current_].text.c_str(), -1, &text, GetTextFormat());
    }
}
