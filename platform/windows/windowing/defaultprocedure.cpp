// What windows do with the messages that they don't handle themselves.
#include "windowframe.h"

#include <cstring>

using namespace Windowing;

namespace {

HDC ToContext(WPARAM parameter) { return reinterpret_cast<HDC>(parameter); }

POINT ToPoint(LPARAM parameter) {
    return {static_cast<SHORT>(LOWORD(parameter)), static_cast<SHORT>(HIWORD(parameter))};
}

bool IsChildWindow(HWND window) { return (GetWindowLongA(window, GWL_STYLE) & WS_CHILD) != 0; }

void CalculateClient(HWND handle, RECT& area) {
    const DesktopLock desktop;
    if (const Window* window = desktop->Find(handle)) {
        area = GetClientInside(area, window->style, window->extendedStyle);
    }
}

void TellNewPlace(HWND handle, const WINDOWPOS& position) {
    RECT client = {};
    {
        const DesktopLock desktop;
        const Window* window = desktop->Find(handle);
        if (!window) {
            return;
        }
        client = Shift(window->client, window->place.left, window->place.top);
    }
    if (!(position.flags & SWP_NOCLIENTMOVE)) {
        SendMessageA(handle, WM_MOVE, 0, MAKELPARAM(client.left, client.top));
    }
    if (!(position.flags & SWP_NOCLIENTSIZE)) {
        SendMessageA(handle, WM_SIZE, SIZE_RESTORED, MAKELPARAM(GetWidth(client), GetHeight(client)));
    }
}

void DrawFrameOnScreen(HWND window) {
    if (const HDC dc = GetWindowDC(window)) {
        DrawFrame(window, dc);
        ReleaseDC(window, dc);
    }
}

bool EraseBackground(HWND handle, HDC dc) {
    HBRUSH brush = nullptr;
    {
        const DesktopLock desktop;
        const Window* window = desktop->Find(handle);
        brush = window && window->windowClass ? window->windowClass->description.hbrBackground : nullptr;
    }
    if (!brush) {
        return false;
    }
    const auto colour = reinterpret_cast<UINT_PTR>(brush);
    if (colour <= COLOR_HOTLIGHT + 1) {
        brush = GetSysColorBrush(static_cast<int>(colour) - 1);
    }
    RECT client = {};
    GetClientRect(handle, &client);
    FillRect(dc, &client, brush);
    return true;
}

void PrintChildren(HWND window, HDC dc, LPARAM flags) {
    // The lowest first, as they cover each other on the screen.
    HWND child = GetWindow(window, GW_CHILD);
    for (child = child ? GetWindow(child, GW_HWNDLAST) : nullptr; child;
         child = GetWindow(child, GW_HWNDPREV)) {
        if (!(GetWindowLongA(child, GWL_STYLE) & WS_VISIBLE)) {
            continue;
        }
        RECT place = {};
        POINT origin = {0, 0};
        GetWindowRect(child, &place);
        ClientToScreen(window, &origin);
        const int level = SaveDC(dc);
        OffsetViewportOrgEx(dc, place.left - origin.x, place.top - origin.y, nullptr);
        IntersectClipRect(dc, 0, 0, GetWidth(place), GetHeight(place));
        SendMessageA(child, WM_PRINT, reinterpret_cast<WPARAM>(dc), flags | PRF_NONCLIENT);
        RestoreDC(dc, level);
    }
}

void Print(HWND window, HDC dc, LPARAM flags) {
    if (flags & PRF_CHECKVISIBLE && !IsWindowVisible(window)) {
        return;
    }
    RECT place = {}, client = {};
    POINT origin = {0, 0};
    GetWindowRect(window, &place);
    GetClientRect(window, &client);
    ClientToScreen(window, &origin);
    const int level = SaveDC(dc);
    if (flags & PRF_NONCLIENT) {
        DrawFrame(window, dc);
        OffsetViewportOrgEx(dc, origin.x - place.left, origin.y - place.top, nullptr);
    }
    // Always a clip: windows that paint themselves take its region as what is asked for.
    IntersectClipRect(dc, 0, 0, client.right, client.bottom);
    if (flags & PRF_ERASEBKGND) {
        SendMessageA(window, WM_ERASEBKGND, reinterpret_cast<WPARAM>(dc), 0);
    }
    if (flags & PRF_CLIENT) {
        SendMessageA(window, WM_PRINTCLIENT, reinterpret_cast<WPARAM>(dc), flags);
    }
    if (flags & PRF_CHILDREN) {
        PrintChildren(window, dc, flags);
    }
    RestoreDC(dc, level);
}

LPCSTR GetFrameCursor(int hit) {
    switch (hit) {
    case HTLEFT:
    case HTRIGHT:
        return IDC_SIZEWE;
    case HTTOP:
    case HTBOTTOM:
        return IDC_SIZENS;
    case HTTOPLEFT:
    case HTBOTTOMRIGHT:
        return IDC_SIZENWSE;
    case HTTOPRIGHT:
    case HTBOTTOMLEFT:
        return IDC_SIZENESW;
    default:
        return IDC_ARROW;
    }
}

LRESULT ChooseCursor(HWND handle, WPARAM pointed, LPARAM lParam) {
    // Parents decide first.
    if (IsChildWindow(handle) && SendMessageA(GetParent(handle), WM_SETCURSOR, pointed, lParam)) {
        return TRUE;
    }
    const int hit = static_cast<SHORT>(LOWORD(lParam));
    if (reinterpret_cast<HWND>(pointed) != handle) {
        return FALSE;
    }
    if (hit != HTCLIENT) {
        SetCursor(LoadCursorA(nullptr, GetFrameCursor(hit)));
        return TRUE;
    }
    HCURSOR cursor = nullptr;
    {
        const DesktopLock desktop;
        const Window* window = desktop->Find(handle);
        cursor = window ? window->windowClass->description.hCursor : nullptr;
    }
    if (!cursor) {
        return FALSE;
    }
    SetCursor(cursor);
    return TRUE;
}

void SetText(HWND handle, const char* text) {
    const DesktopLock desktop;
    if (Window* window = desktop->Find(handle)) {
        window->text = text ? text : "";
        window->isFrameInvalid |= IsShown(*window) && (window->style & WS_CAPTION) == WS_CAPTION;
    }
}

std::string GetText(HWND handle) {
    const DesktopLock desktop;
    const Window* window = desktop->Find(handle);
    return window ? window->text : std::string();
}

LRESULT CopyText(HWND window, char* target, size_t size) {
    if (!target || size == 0) {
        return 0;
    }
    const std::string text = GetText(window);
    const size_t length = std::min(text.size(), size - 1);
    std::memcpy(target, text.data(), length);
    target[length] = 0;
    return static_cast<LRESULT>(length);
}

// A child that has the mouse keeps it; open menus go even when a child has opened them.
void EndModes(HWND handle) {
    bool hasCapture = false;
    {
        const DesktopLock desktop;
        const Window* window = desktop->Find(handle);
        const Window* capture = desktop->Find(desktop->capture);
        hasCapture =
            window && capture && (capture == window || IsInside(desktop->Find(capture->menuUser), *window));
    }
    if (hasCapture) {
        ReleaseCapture();
    }
}

LRESULT ChooseColours(HDC dc, int background) {
    SetTextColor(dc, GetSysColor(COLOR_WINDOWTEXT));
    SetBkColor(dc, GetSysColor(background));
    return reinterpret_cast<LRESULT>(GetSysColorBrush(background));
}

} // namespace

LRESULT DefWindowProcA(HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
    switch (message) {
    case WM_NCCREATE:
        return TRUE;
    case WM_NCCALCSIZE:
        // Both forms begin with the rectangle.
        CalculateClient(window, *reinterpret_cast<RECT*>(lParam));
        return 0;
    case WM_WINDOWPOSCHANGED:
        TellNewPlace(window, *reinterpret_cast<const WINDOWPOS*>(lParam));
        return 0;
    case WM_CLOSE:
        DestroyWindow(window);
        return 0;
    case WM_SYSCOMMAND:
        if (wParam == SC_CLOSE) {
            SendMessageA(window, WM_CLOSE, 0, 0);
        }
        return 0;
    case WM_SYSKEYDOWN:
        if (wParam == VK_F4 && GetKeyState(VK_MENU) < 0) {
            PostMessageA(GetAncestor(window, GA_ROOT), WM_SYSCOMMAND, SC_CLOSE, 0);
        }
        return 0;

    case WM_ACTIVATE:
        if (LOWORD(wParam) != WA_INACTIVE) {
            SetFocus(window);
        }
        return 0;
    case WM_NCACTIVATE:
        DrawFrameOnScreen(window);
        return TRUE;
    case WM_MOUSEACTIVATE:
        return IsChildWindow(window) && GetParent(window)
                   ? SendMessageA(GetParent(window), message, wParam, lParam)
                   : MA_ACTIVATE;
    case WM_CANCELMODE:
        EndModes(window);
        return 0;
    case WM_MOUSEWHEEL:
        return IsChildWindow(window) ? SendMessageA(GetParent(window), message, wParam, lParam) : 0;

    case WM_NCHITTEST:
        return HitTestFrame(window, ToPoint(lParam));
    case WM_NCLBUTTONDOWN:
        PressFrame(window, static_cast<int>(wParam), ToPoint(lParam));
        return 0;
    case WM_SETCURSOR:
        return ChooseCursor(window, wParam, lParam);

    case WM_NCPAINT:
        DrawFrameOnScreen(window);
        return 0;
    case WM_ERASEBKGND:
        return EraseBackground(window, ToContext(wParam));
    case WM_PAINT: {
        PAINTSTRUCT paint;
        BeginPaint(window, &paint);
        EndPaint(window, &paint);
        return 0;
    }
    case WM_PRINT:
        Print(window, ToContext(wParam), lParam);
        return 0;
    case WM_CTLCOLOREDIT:
        return ChooseColours(ToContext(wParam), COLOR_WINDOW);
    case WM_CTLCOLORBTN:
    case WM_CTLCOLORSTATIC:
        return ChooseColours(ToContext(wParam), COLOR_BTNFACE);

    case WM_SETTEXT:
        SetText(window, reinterpret_cast<const char*>(lParam));
        return TRUE;
    case WM_GETTEXT:
        return CopyText(window, reinterpret_cast<char*>(lParam), wParam);
    case WM_GETTEXTLENGTH:
        return static_cast<LRESULT>(GetText(window).size());
    default:
        return 0;
    }
}
