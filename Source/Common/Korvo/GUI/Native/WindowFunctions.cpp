/*
 * Measures, moves and resizes windows, with nothing cached: each call asks the system anew. Child
 * windows are measured by their outer rectangle and placed in the client area of their parent;
 * top-level windows are measured by their client area and placed on the screen. Most conversions
 * therefore go through screen coordinates. The rest sets opacity and cursor and finds light
 * widgets on the screen.
 */
#include "Korvo/GUI/Native/WindowFunctions.h"

#include "Korvo/GUI/ILightWidget.h"
#include "Korvo/GUI/IWidget.h"

namespace Korvo::GUI {

using Core::C2DPoint;
using Core::C2DRectangle;

namespace {

RECT GetOuterRect(HWND window) {
    RECT rectangle = {};
    GetWindowRect(window, &rectangle);
    return rectangle;
}

C2DPoint GetSize(const RECT& rectangle) {
    return {rectangle.right - rectangle.left, rectangle.bottom - rectangle.top};
}

C2DPoint Subtract(const C2DPoint& a, const C2DPoint& b) { return {a.x - b.x, a.y - b.y}; }

void MoveTo(HWND window, const C2DPoint& position) {
    // MoveWindow always sets a size as well, so the present one is passed again. The position is
    // in the parent's client area for a child, else on the screen.
    const C2DPoint size = GetSize(GetOuterRect(window));
    MoveWindow(window, position.x, position.y, size.x, size.y, TRUE);
}

} // namespace

bool IsChildWindow(HWND window) { return (GetWindowLongA(window, GWL_STYLE) & WS_CHILD) != 0; }

HWND GetTopLevelWindow(HWND window) {
    // GetParent gives the owner of a popup window, so the style has to be checked first, or the
    // loop would run on into the owner.
    while (window && IsChildWindow(window))
        window = GetParent(window);
    return window;
}

C2DPoint GetWindowSize(HWND window) {
    // The same meaning of size as in ResizeWindow, so that a size read here can be set there.
    return IsChildWindow(window) ? GetSize(GetOuterRect(window)) : GetWindowClientSize(window);
}

C2DPoint GetWindowClientSize(HWND window) {
    RECT client = {};
    GetClientRect(window, &client);
    return GetSize(client);
}

C2DPoint GetWindowScreenPosition(HWND window) {
    const RECT rectangle = GetOuterRect(window);
    return {rectangle.left, rectangle.top};
}

C2DPoint GetPositionInParentWindow(HWND window) {
    const HWND parent = IsChildWindow(window) ? GetParent(window) : nullptr;
    // Measured from the outer corner of the parent, with its border and caption. With the parent
    // at (100, 100), its client area at (108, 131) and the child at (118, 141), this gives (18,
    // 41), but GetPositionInParentClient gives (10, 10).
    return parent ? Subtract(GetWindowScreenPosition(window), GetWindowScreenPosition(parent)) : C2DPoint();
}

C2DPoint GetPositionInParentClient(HWND window) {
    const C2DPoint position = GetWindowScreenPosition(window);
    const HWND parent = IsChildWindow(window) ? GetParent(window) : nullptr;
    POINT point = {position.x, position.y};
    // Without a parent the point stays on the screen.
    if (parent) ScreenToClient(parent, &point);
    return {point.x, point.y};
}

C2DRectangle GetWindowClientArea(HWND window) {
    if (!window) return {};
    POINT corner = {0, 0};
    ClientToScreen(window, &corner);
    // The offset is the thickness of the border and caption at the upper left.
    return {Subtract({corner.x, corner.y}, GetWindowScreenPosition(window)), GetWindowClientSize(window)};
}

C2DRectangle GetClientRectInWindow(HWND window) {
    if (IsChildWindow(window)) return GetWindowClientArea(window);
    // The size of a top-level window is that of its client area, which therefore starts at zero.
    return {C2DPoint(), GetWindowClientSize(window)};
}

void MoveChildWindowTo(HWND window, const C2DPoint& position) {
    if (IsChildWindow(window)) MoveTo(window, position);
}

void MoveWindowBy(HWND window, const C2DPoint& offset) {
    // In the client area of the parent, as MoveWindow expects it for a child; any other origin
    // would make the window jump.
    C2DPoint position = GetPositionInParentClient(window);
    position += offset;
    if (offset != C2DPoint()) MoveChildWindowTo(window, position);
}

void MoveWindowKeepSize(HWND window, const C2DPoint& position) { MoveTo(window, position); }

void MoveTopLevelWindowBy(HWND window, const C2DPoint& offset) {
    C2DPoint position = GetWindowScreenPosition(window);
    position += offset;
    if (offset != C2DPoint()) MoveTo(window, position);
}

void ResizeWindow(HWND window, const C2DPoint& size) {
    RECT outer = {0, 0, size.x, size.y};
    if (!IsChildWindow(window)) {
        // Left and top become negative, and GetSize adds them in. With borders of 8 and a top of
        // 31, 400 x 300 becomes {-8, -31, 408, 308}, which is 416 x 339.
        AdjustWindowRectEx(&outer, static_cast<DWORD>(GetWindowLongA(window, GWL_STYLE)),
                           GetMenu(window) != nullptr,
                           static_cast<DWORD>(GetWindowLongA(window, GWL_EXSTYLE)));
    }
    const C2DPoint outerSize = GetSize(outer);
    SetWindowPos(window, nullptr, 0, 0, outerSize.x, outerSize.y,
                 SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE | SWP_NOOWNERZORDER);
}

void SetWindowOpacity(HWND window, float opacity) {
    // Rounded down: 0.5 gives 127, and only 1 or more counts as opaque. The opacity must not be
    // negative, as the cast to BYTE would wrap.
    const int alpha = static_cast<int>(opacity * 255);
    const LONG_PTR style = GetWindowLongA(window, GWL_EXSTYLE);
    const LONG_PTR layered = WS_EX_LAYERED;
    if (alpha >= 255) {
        if (style & layered) SetWindowLongA(window, GWL_EXSTYLE, style & ~layered);
        return;
    }
    // The style must be set first, since SetLayeredWindowAttributes fails on a window without it.
    if (!(style & layered)) SetWindowLongA(window, GWL_EXSTYLE, style | layered);
    SetLayeredWindowAttributes(window, 0, static_cast<BYTE>(alpha), LWA_ALPHA);
}

void SetCursorIfChanged(HCURSOR cursor) {
    if (cursor != GetCursor()) SetCursor(cursor);
}

C2DPoint WidgetPointToScreen(const C2DPoint& point, const ILightWidget& widget) {
    const IWidget* host = widget.GetHostWidget();
    // Without a host there is no window to convert with, and the point comes back unchanged.
    if (!host) return point;
    const C2DPoint origin = widget.GetOriginInWindow();
    POINT onScreen = {origin.x + point.x, origin.y + point.y};
    ClientToScreen(host->GetHandle(), &onScreen);
    return {onScreen.x, onScreen.y};
}

C2DPoint GetWidgetScreenOrigin(const ILightWidget& widget) { return WidgetPointToScreen({}, widget); }

} // namespace Korvo::GUI
