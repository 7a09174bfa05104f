/*
 * Carries what the controls share: the way from a window to its object, painting, font, colours
 * and codes for the parent. Dispatch fetches the Control that Attach stored in the window and
 * hands the message to the virtual Handle; derived classes pass on what they don't treat to
 * Control::Handle, whose WM_PAINT leads through Paint to Draw. The object lives as long as its
 * window, or until the last message still running in it returns.
 */
#include "control.h"

HFONT Control::GetFont() const {
    return font_ ? font_ : static_cast<HFONT>(GetStockObject(DEFAULT_GUI_FONT));
}

RECT Control::GetClient() const {
    RECT client = {};
    GetClientRect(window_, &client);
    return client;
}

std::string Control::GetText() const {
    // One more for the ending 0, which WM_GETTEXT writes but doesn't count; the resize then cuts
    // it off.
    std::string text(DefWindowProcA(window_, WM_GETTEXTLENGTH, 0, 0) + 1, 0);
    text.resize(DefWindowProcA(window_, WM_GETTEXT, text.size(), reinterpret_cast<LPARAM>(&text[0])));
    return text;
}

int Control::MeasureText(const std::string& text) const {
    const HDC dc = CreateCompatibleDC(nullptr);
    SelectObject(dc, GetFont());
    SIZE size = {0, 0};
    GetTextExtentPoint32A(dc, text.c_str(), static_cast<int>(text.size()), &size);
    DeleteDC(dc);
    return size.cx;
}

int Control::GetLineHeight() const {
    const HDC dc = CreateCompatibleDC(nullptr);
    SelectObject(dc, GetFont());
    SIZE size = {0, 0};
    GetTextExtentPoint32A(dc, "X", 1, &size);
    DeleteDC(dc);
    return size.cy;
}

// The parent's handler runs before this returns and may destroy the control. Dispatch keeps the
// object until then, but GetWindow() is null afterwards, so callers that go on must check it.
void Control::Notify(int code) {
    SendMessageA(GetParent(window_), WM_COMMAND, MAKEWPARAM(GetWindowLongA(window_, GWL_ID), code),
                 reinterpret_cast<LPARAM>(window_));
}

HBRUSH Control::AskColours(HDC dc, UINT question) const {
    const HWND parent = GetParent(window_);
    const auto wParam = reinterpret_cast<WPARAM>(dc);
    const auto lParam = reinterpret_cast<LPARAM>(window_);
    LRESULT brush = SendMessageA(parent, question, wParam, lParam);
    // A parent that answers 0 leaves the colours and the brush to the system's defaults.
    if (!brush) {
        brush = DefWindowProcA(parent, question, wParam, lParam);
    }
    // A disabled control turns grey where the text has the standard colour; another colour, chosen
    // by the parent, stays.
    if (!IsWindowEnabled(window_) && GetTextColor(dc) == GetSysColor(COLOR_WINDOWTEXT)) {
        SetTextColor(dc, GetSysColor(COLOR_GRAYTEXT));
    }
    return reinterpret_cast<HBRUSH>(brush);
}

void Control::DrawParent(HDC dc) const {
    const HWND parent = GetParent(window_);
    const RECT client = GetClient();
    POINT origin = {0, 0};
    ClientToScreen(window_, &origin);
    ScreenToClient(parent, &origin);
    const int level = SaveDC(dc);
    // Clips before the shift, while coordinates are still the control's. For a control at (40, 25)
    // the origin then moves by (-40, -25), so the parent's point (40, 25) lands on the control's
    // (0, 0).
    IntersectClipRect(dc, 0, 0, client.right, client.bottom);
    OffsetViewportOrgEx(dc, -origin.x, -origin.y, nullptr);
    SendMessageA(parent, WM_ERASEBKGND, reinterpret_cast<WPARAM>(dc), 0);
    RestoreDC(dc, level);
}

void Control::Paint(HDC dc) {
    const int level = SaveDC(dc);
    SelectObject(dc, GetFont());
    SetBkMode(dc, TRANSPARENT);
    Draw(dc);
    RestoreDC(dc, level);
}

// Tab held down as the focus arrives means that it came by keyboard. Later a WM_KEYDOWN sets the
// flag too, and it stays set until the focus comes anew.
void Control::WatchKeyboard(UINT message) {
    const bool usesKeyboard =
        message == WM_SETFOCUS ? GetKeyState(VK_TAB) < 0 : usesKeyboard_ || message == WM_KEYDOWN;
    if (usesKeyboard != usesKeyboard_) {
        usesKeyboard_ = usesKeyboard;
        Redraw();
    }
}

LRESULT Control::Handle(UINT message, WPARAM wParam, LPARAM lParam) {
    switch (message) {
    case WM_PAINT: {
        PAINTSTRUCT paint;
        if (const HDC dc = BeginPaint(window_, &paint)) {
            Paint(dc);
            EndPaint(window_, &paint);
        }
        return 0;
    }
    case WM_PRINTCLIENT:
        Paint(reinterpret_cast<HDC>(wParam));
        return 0;
    case WM_ERASEBKGND:
        return TRUE; // painting covers everything
    case WM_SETFONT:
        font_ = reinterpret_cast<HFONT>(wParam);
        if (LOWORD(lParam)) {
            Redraw();
        }
        return 0;
    case WM_GETFONT:
        // Null while the default font is in use, unlike the result of GetFont.
        return reinterpret_cast<LRESULT>(font_);
    case WM_ENABLE:
        Redraw();
        return 0;
    case WM_SETTEXT: {
        const LRESULT result = DefWindowProcA(window_, message, wParam, lParam);
        Redraw();
        return result;
    }
    case WM_SIZE:
        Redraw();
        return 0;
    default:
        return DefWindowProcA(window_, message, wParam, lParam);
    }
}

void Control::Register(const char* className, UINT style, LPCSTR cursor, WNDPROC procedure) {
    WNDCLASSA description = {};
    description.style = style;
    description.lpfnWndProc = procedure;
    // Room for the pointer that Attach stores at offset 0.
    description.cbWndExtra = sizeof(Control*);
    description.hCursor = LoadCursorA(nullptr, cursor);
    description.lpszClassName = className;
    RegisterClassA(&description);
}

void Control::Attach(HWND window, Control* control) {
    SetWindowLongA(window, 0, reinterpret_cast<LONG_PTR>(control));
}

LRESULT Control::Dispatch(HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
    Control* control = reinterpret_cast<Control*>(GetWindowLongA(window, 0));
    if (!control) {
        return DefWindowProcA(window, message, wParam, lParam);
    }
    // Counts nested calls: a handler may notify the parent, which destroys the window, and
    // WM_NCDESTROY then runs inside the first call. The outermost call deletes the object, so that
    // handlers still on the stack keep valid members.
    ++control->running_;
    control->WatchKeyboard(message);
    const LRESULT result = control->Handle(message, wParam, lParam);
    if (message == WM_NCDESTROY) {
        control->window_ = nullptr;
        Attach(window, nullptr);
    }
    if (--control->running_ == 0 && !control->window_) {
        delete control;
    }
    return result;
}
