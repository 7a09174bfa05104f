/*
 * Measures, draws and hit-tests the frame around a window's client area, and handles presses on
 * it. GetWidths is the common measure: GetClientInside goes inwards by it and AdjustWindowRectEx
 * outwards, so the two agree as long as there are no scroll bars. Drawing and hit testing work on
 * a copy made by GetFrame, without holding the lock. A hit found by HitTestFrame goes to
 * PressFrame, which closes, scrolls, moves or sizes in a loop of its own. Places in the frame
 * count from the window's top left corner, while the pointer is given in screen coordinates.
 */
#include "windowframe.h"

#include "drawing/shapes.h"
#include "modalloop.h"
#include "scrollbars.h"

#include <algorithm>

using namespace Windowing;
using Shapes::Fill;
using Shapes::Outline;

namespace {

constexpr int SIZING_BORDER = 4;
constexpr int THIN_BORDER = 1;
constexpr int CLIENT_EDGE = 2;
// GetSystemMetrics also gives this out as SM_CXVSCROLL, from which the bars take the length of
// their arrows; so these are square unless the bar is very short.
constexpr int SCROLL_BAR = 17;
constexpr int CAPTION = 28;
constexpr int TOOL_CAPTION = 22;
constexpr int CORNER = 12; // from where on a border sizes both ways

constexpr COLORREF EDGE = RGB(122, 122, 122);

struct Frame {
    DWORD style = 0;
    DWORD extendedStyle = 0;
    RECT whole = {0, 0, 0, 0};
    std::string title;
    bool isActive = false;
    bool isChild = false;
};

// WS_CAPTION is made of WS_BORDER and WS_DLGFRAME, so both bits must be there; one alone means
// just a thin border.
bool HasCaption(DWORD style) { return (style & WS_CAPTION) == WS_CAPTION; }

int GetBorder(DWORD style) {
    return style & WS_THICKFRAME ? SIZING_BORDER : style & (WS_BORDER | WS_DLGFRAME) ? THIN_BORDER : 0;
}

int GetCaptionHeight(DWORD style, DWORD extendedStyle) {
    return !HasCaption(style) ? 0 : extendedStyle & WS_EX_TOOLWINDOW ? TOOL_CAPTION : CAPTION;
}

// How far the frame reaches into the window on each side, without scroll bars.
RECT GetWidths(DWORD style, DWORD extendedStyle) {
    // With WS_CAPTION and WS_THICKFRAME the sides are 4, 32, 4 and 4; a client edge adds 2 to
    // each.
    const int border = GetBorder(style) + (extendedStyle & WS_EX_CLIENTEDGE ? CLIENT_EDGE : 0);
    return {border, border + GetCaptionHeight(style, extendedStyle), border, border};
}

// False for an unknown window and for one without a parent; the frame is then left as it was. The
// lock ends with this call, so the copy can be used while messages are sent.
bool GetFrame(HWND handle, Frame& frame) {
    const DesktopLock desktop;
    const Window* window = desktop->Find(handle);
    if (!window || !window->parent) {
        return false;
    }
    frame = {
        window->style, window->extendedStyle,     {0, 0, GetWidth(window->place), GetHeight(window->place)},
        window->text,  desktop->active == handle, !IsTopLevel(*window)};
    return true;
}

RECT GetCaptionPlace(const Frame& frame) {
    const int border = GetBorder(frame.style);
    return {border, border, frame.whole.right - border,
            border + GetCaptionHeight(frame.style, frame.extendedStyle)};
}

RECT GetCloseBox(const Frame& frame) {
    RECT box = GetCaptionPlace(frame);
    // Half as wide again as it is high, 42 for a caption of 28, but not wider than the caption
    // itself.
    box.left = std::max(box.left, box.right - GetHeight(box) * 3 / 2);
    return box;
}

void DrawCross(HDC dc, const RECT& box, COLORREF colour) {
    constexpr int ARM = 4;
    const LOGPEN description = {PS_SOLID, {1, 0}, colour};
    const HPEN pen = CreatePenIndirect(&description);
    const HGDIOBJ previous = SelectObject(dc, pen);
    const int x = (box.left + box.right) / 2, y = (box.top + box.bottom) / 2;
    MoveToEx(dc, x - ARM, y - ARM, nullptr);
    // LineTo leaves out its last point, hence the 1 more; both strokes then reach equally far from
    // the middle.
    LineTo(dc, x + ARM + 1, y + ARM + 1);
    MoveToEx(dc, x + ARM, y - ARM, nullptr);
    LineTo(dc, x - ARM - 1, y + ARM + 1);
    // The pen must be out of the context before it can be deleted.
    SelectObject(dc, previous);
    DeleteObject(pen);
}

void DrawCaption(HDC dc, const Frame& frame) {
    const RECT caption = GetCaptionPlace(frame);
    const COLORREF colour = GetSysColor(frame.isActive ? COLOR_CAPTIONTEXT : COLOR_INACTIVECAPTIONTEXT);
    const bool hasCloseBox = (frame.style & WS_SYSMENU) != 0;
    RECT text = {caption.left + 8, caption.top, hasCloseBox ? GetCloseBox(frame).left : caption.right,
                 caption.bottom};
    const HGDIOBJ previous = SelectObject(dc, GetStockObject(DEFAULT_GUI_FONT));
    SetBkMode(dc, TRANSPARENT);
    SetTextColor(dc, colour);
    DrawTextA(dc, frame.title.c_str(), -1, &text, DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX);
    SelectObject(dc, previous);
    if (hasCloseBox) {
        DrawCross(dc, GetCloseBox(frame), colour);
    }
}

COLORREF GetInnerEdgeColour(HWND window, HDC dc) {
    const LRESULT brush = SendMessageA(window, WM_EDGEBRUSH, reinterpret_cast<WPARAM>(dc), 0);
    // Starts as BS_NULL, so that the window colour is used if the answer is no brush that can be
    // read. A brush with a pattern ends there too.
    LOGBRUSH description = {BS_NULL, 0, 0};
    GetObjectA(reinterpret_cast<HBRUSH>(brush), sizeof(description), &description);
    return description.lbStyle == BS_SOLID ? description.lbColor : GetSysColor(COLOR_WINDOW);
}

void DrawScrollBars(HWND window, const Frame& frame, HDC dc) {
    for (const int bar : {SB_HORZ, SB_VERT}) {
        if (frame.style & (bar == SB_HORZ ? WS_HSCROLL : WS_VSCROLL)) {
            DrawScrollBar(window, bar, dc);
        }
    }
    // Where both bars show, the square between their ends belongs to neither and would otherwise
    // stay unpainted.
    const RECT horizontal = GetScrollBarPlace(window, SB_HORZ), vertical = GetScrollBarPlace(window, SB_VERT);
    if (GetWidth(horizontal) > 0 && GetHeight(vertical) > 0) {
        Fill(dc, {vertical.left, horizontal.top, vertical.right, horizontal.bottom},
             GetSysColor(COLOR_BTNFACE));
    }
}

// Each step is worked out from the place and pointer at the start, not from the step before, so
// limits on the size don't add up to a drift.
void MoveOrSize(HWND window, int hit, POINT start) {
    RECT place = {};
    GetWindowRect(window, &place);
    const bool left = hit == HTLEFT || hit == HTTOPLEFT || hit == HTBOTTOMLEFT;
    const bool right = hit == HTRIGHT || hit == HTTOPRIGHT || hit == HTBOTTOMRIGHT;
    const bool top = hit == HTTOP || hit == HTTOPLEFT || hit == HTTOPRIGHT;
    const bool bottom = hit == HTBOTTOM || hit == HTBOTTOMLEFT || hit == HTBOTTOMRIGHT;
    RunWhileCaptured(window, [&](const MSG& message) {
        if (message.message == WM_LBUTTONUP) {
            ReleaseCapture();
        } else if (message.message == WM_MOUSEMOVE) {
            const int dx = message.pt.x - start.x, dy = message.pt.y - start.y;
            if (hit == HTCAPTION) {
                SetWindowPos(window, nullptr, place.left + dx, place.top + dy, 0, 0,
                             SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
                return true;
            }
            int width = GetWidth(place) + (left ? -dx : right ? dx : 0);
            int height = GetHeight(place) + (top ? -dy : bottom ? dy : 0);
            LimitSize(window, width, height);
            // The edge opposite the dragged one stays put, even when LimitSize steps in. With a
            // window from 100 to 400 and the left edge moved by 30, the width is 270 and the left
            // edge 130; a least width of 280 makes it 120.
            SetWindowPos(window, nullptr, left ? place.right - width : place.left,
                         top ? place.bottom - height : place.top, width, height,
                         SWP_NOZORDER | SWP_NOACTIVATE);
        } else {
            return false;
        }
        return true;
    });
}

void PressCloseBox(HWND window) {
    bool isClosing = false;
    RunWhileCaptured(window, [&](const MSG& message) {
        if (message.message != WM_LBUTTONUP) {
            return message.message == WM_MOUSEMOVE;
        }
        // Only where the button goes up counts, so one can still change one's mind by moving off
        // the box.
        isClosing = HitTestFrame(window, message.pt) == HTCLOSE;
        ReleaseCapture();
        return true;
    });
    if (isClosing) {
        // Posted and not sent, so that the window closes after this press is dealt with and not in
        // the middle of it.
        PostMessageA(window, WM_SYSCOMMAND, SC_CLOSE, 0);
    }
}

} // namespace

RECT Windowing::GetClientInside(const RECT& window, DWORD style, DWORD extendedStyle) {
    const RECT widths = GetWidths(style, extendedStyle);
    RECT client = {window.left + widths.left, window.top + widths.top, window.right - widths.right,
                   window.bottom - widths.bottom};
    // A bar that doesn't fit takes no room. A window of 200 by 100 with WS_CAPTION, WS_THICKFRAME
    // and WS_VSCROLL gets a client area from (4, 32) to (179, 96).
    if (style & WS_VSCROLL && GetWidth(client) >= SCROLL_BAR) {
        client.right -= SCROLL_BAR;
    }
    if (style & WS_HSCROLL && GetHeight(client) >= SCROLL_BAR) {
        client.bottom -= SCROLL_BAR;
    }
    // In a window smaller than its frame the sides would cross; the area becomes empty instead.
    client.right = std::max(client.right, client.left);
    client.bottom = std::max(client.bottom, client.top);
    return client;
}

RECT GetScrollBarPlace(HWND handle, int bar) {
    const DesktopLock desktop;
    const Window* window = desktop->Find(handle);
    if (!window || !window->parent) {
        return {0, 0, 0, 0};
    }
    const RECT whole = {0, 0, GetWidth(window->place), GetHeight(window->place)};
    // A bar lies between the stored client area and the one there would be without bars. If it
    // isn't shown or didn't fit, the two meet and the result is empty. After a change of style
    // this is right only once the client area has been set anew.
    const RECT without =
        GetClientInside(whole, window->style & ~(WS_VSCROLL | WS_HSCROLL), window->extendedStyle);
    const RECT& client = window->client;
    return bar == SB_VERT ? RECT{client.right, client.top, without.right, client.bottom}
                          : RECT{client.left, client.bottom, client.right, without.bottom};
}

int Windowing::HitTestFrame(HWND handle, POINT point) {
    Frame frame;
    RECT place = {};
    if (!GetFrame(handle, frame) || !GetWindowRect(handle, &place)) {
        return HTNOWHERE;
    }
    const POINT inside = {point.x - place.left, point.y - place.top};
    POINT inClient = point;
    RECT client = {};
    ScreenToClient(handle, &inClient);
    GetClientRect(handle, &client);
    if (Contains(client, inClient)) {
        return HTCLIENT;
    }
    if (!Contains(frame.whole, inside)) {
        return HTNOWHERE;
    }
    if (Contains(GetScrollBarPlace(handle, SB_VERT), inside)) {
        return HTVSCROLL;
    }
    if (Contains(GetScrollBarPlace(handle, SB_HORZ), inside)) {
        return HTHSCROLL;
    }
    // The close box is part of the caption, so it must be tested before it.
    if (frame.style & WS_SYSMENU && Contains(GetCloseBox(frame), inside)) {
        return HTCLOSE;
    }
    if (Contains(GetCaptionPlace(frame), inside)) {
        return HTCAPTION;
    }
    // A border that can't size the window, along with whatever else is left of the frame.
    if (!(frame.style & WS_THICKFRAME)) {
        return HTBORDER;
    }
    // In a window 200 wide and 100 high, (190, 2) is column 2 and row 0, so HTTOPRIGHT. The middle
    // cell can be reached too, for instance in the square between two scroll bars, and sizes
    // nothing.
    const int column = inside.x < CORNER ? 0 : inside.x >= frame.whole.right - CORNER ? 2 : 1;
    const int row = inside.y < CORNER ? 0 : inside.y >= frame.whole.bottom - CORNER ? 2 : 1;
    constexpr int HITS[3][3] = {
        {HTTOPLEFT, HTTOP, HTTOPRIGHT}, {HTLEFT, HTBORDER, HTRIGHT}, {HTBOTTOMLEFT, HTBOTTOM, HTBOTTOMRIGHT}};
    return HITS[row][column];
}

void Windowing::PressFrame(HWND window, int hit, POINT point) {
    if (hit == HTCLOSE) {
        PressCloseBox(window);
    } else if (hit == HTHSCROLL || hit == HTVSCROLL) {
        // The eight sizing hits follow one another from HTLEFT to HTBOTTOMRIGHT, which is what the
        // range below relies on; HTBORDER lies outside it and does nothing.
        TrackScrollBar(window, hit == HTHSCROLL ? SB_HORZ : SB_VERT, point);
    } else if (hit == HTCAPTION || (hit >= HTLEFT && hit <= HTBOTTOMRIGHT)) {
        MoveOrSize(window, hit, point);
    }
}

void Windowing::DrawFrame(HWND window, HDC dc) {
    Frame frame;
    if (!GetFrame(window, frame)) {
        return;
    }
    // Shrinks from the outside to the inside as each layer is drawn.
    RECT inner = frame.whole;
    if (const int border = GetBorder(frame.style)) {
        const COLORREF band = GetSysColor(frame.isActive ? COLOR_ACTIVECAPTION : COLOR_INACTIVECAPTION);
        if (HasCaption(frame.style)) {
            // The order matters: the caption's band covers the upper part of this border, and the
            // thin outer line then goes over both.
            Outline(dc, inner, border, GetSysColor(COLOR_BTNFACE));
            Fill(dc, {0, 0, inner.right, GetCaptionPlace(frame).bottom}, band);
            DrawCaption(dc, frame);
        }
        Outline(dc, inner, THIN_BORDER,
                GetSysColor(frame.isActive ? COLOR_ACTIVEBORDER : COLOR_INACTIVEBORDER));
        InflateRect(&inner, -border, -border);
        inner.top += GetCaptionHeight(frame.style, frame.extendedStyle);
    }
    if (frame.extendedStyle & WS_EX_CLIENTEDGE) {
        Outline(dc, inner, THIN_BORDER, EDGE);
        InflateRect(&inner, -THIN_BORDER, -THIN_BORDER);
        // The inner line of the client edge takes the window's own colour and so looks like part
        // of its content.
        Outline(dc, inner, CLIENT_EDGE - THIN_BORDER, GetInnerEdgeColour(window, dc));
    }
    DrawScrollBars(window, frame, dc);
}

// The reverse of GetClientInside, but without room for scroll bars. With WS_CAPTION and
// WS_THICKFRAME, a client area from (0, 0) to (100, 100) becomes (-4, -32) to (104, 104).
BOOL AdjustWindowRectEx(LPRECT rectangle, DWORD style, BOOL, DWORD extendedStyle) {
    const RECT widths = GetWidths(style, extendedStyle);
    *rectangle = {rectangle->left - widths.left, rectangle->top - widths.top, rectangle->right + widths.right,
                  rectangle->bottom + widths.bottom};
    return TRUE;
}

// Answers 0 for an index it doesn't know.
int GetSystemMetrics(int index) {
    switch (index) {
    case SM_CXSCREEN:
    case SM_CYSCREEN: {
        const DesktopLock desktop;
        return index == SM_CXSCREEN ? GetWidth(desktop->root.place) : GetHeight(desktop->root.place);
    }
    case SM_CXVSCROLL:
        return SCROLL_BAR;
    case SM_CYCAPTION:
        return CAPTION;
    default:
        return 0;
    }
}
