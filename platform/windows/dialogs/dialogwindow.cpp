/*
 * Builds a captioned popup with a band of buttons and runs it as a modal dialog, leaving its
 * content and its commands to a derived class. The constructor creates the window and stores the
 * object in GWL_USERDATA, where Procedure finds it and passes messages on to Handle. Handle calls
 * Draw and OnCommand of the derived class. Run disables the owner and stays in the loop until the
 * window is gone; Close ends that, usually from within OnCommand.
 */
#include "dialogwindow.h"

#include "windowing/modalloop.h"

#include <algorithm>

namespace {

constexpr char CLASS_NAME[] = "#32770";
constexpr DWORD STYLE = WS_POPUP | WS_CAPTION | WS_SYSMENU | WS_CLIPCHILDREN;
constexpr int BAND = 48;
constexpr int BUTTON_WIDTH = 84;
constexpr int BUTTON_HEIGHT = 26;
constexpr int GAP = 8;

void Fill(HDC dc, const RECT& area, int colour) { FillRect(dc, &area, GetSysColorBrush(colour)); }

// In the middle of the owner, or of the screen, and never out of sight.
POINT GetPlace(HWND owner, int width, int height) {
    const int screenWidth = GetSystemMetrics(SM_CXSCREEN), screenHeight = GetSystemMetrics(SM_CYSCREEN);
    RECT around = {0, 0, screenWidth, screenHeight};
    const HWND program = GetAncestor(owner, GA_ROOT);
    // A hidden owner would give a place that means nothing to the person, so the screen is used
    // instead.
    if (IsWindowVisible(program)) { // the owner may not be yet
        GetWindowRect(program, &around);
    }
    const int x = (around.left + around.right - width) / 2, y = (around.top + around.bottom - height) / 2;
    // The maximum comes last: a dialog larger than the screen starts at 0, with its caption in
    // sight.
    return {std::max(0, std::min(x, screenWidth - width)), std::max(0, std::min(y, screenHeight - height))};
}

} // namespace

DialogWindow::DialogWindow(HWND owner, const char* caption, SIZE client,
                           const std::vector<DialogButton>& buttons)
    : user_(IsWindow(owner) ? owner : nullptr), client_(client) {
    WNDCLASSA description = {};
    description.lpfnWndProc = Procedure;
    description.hCursor = LoadCursorA(nullptr, IDC_ARROW);
    description.lpszClassName = CLASS_NAME;
    RegisterClassA(&description); // refused from the second time on

    // From the client size with the band to the outer size that CreateWindowExA expects.
    RECT size = {0, 0, client.cx, client.cy + BAND};
    AdjustWindowRectEx(&size, STYLE, FALSE, 0);
    const int width = size.right - size.left, height = size.bottom - size.top;
    const POINT place = GetPlace(owner, width, height);
    window_ = CreateWindowExA(0, CLASS_NAME, caption, STYLE, place.x, place.y, width, height, owner, nullptr,
                              nullptr, nullptr);
    // Until now Procedure found no object, and the messages of the creation went to
    // DefWindowProcA.
    SetWindowLongA(window_, GWL_USERDATA, reinterpret_cast<LONG_PTR>(this));

    const int count = static_cast<int>(buttons.size());
    for (int i = 0; i < count; ++i) {
        // Counted from the right edge. For two buttons and a width of 580 they start at 580 - 184
        // - 4 = 392 and at 484, and the last ends at 568.
        const int left = client.cx - (count - i) * (BUTTON_WIDTH + GAP) - GAP / 2;
        const int top = client.cy + (BAND - BUTTON_HEIGHT) / 2;
        const HWND button =
            Add("Button", buttons[i].text, WS_TABSTOP | (i == 0 ? BS_DEFPUSHBUTTON : BS_PUSHBUTTON), 0,
                {left, top, left + BUTTON_WIDTH, top + BUTTON_HEIGHT}, buttons[i].id);
        defaultButton_ = i == 0 ? button : defaultButton_;
    }
}

DialogWindow::~DialogWindow() { Close(); }

void DialogWindow::Run() {
    // Asked of the window rather than kept from the constructor: for a child window given as
    // owner, Windows takes its top-level window.
    const HWND owner = ::GetWindow(window_, GW_OWNER);
    // An owner that is disabled already, perhaps by another dialog, is left alone, and so Close
    // doesn't enable it too early.
    disabledOwner_ = IsWindowEnabled(owner) ? owner : nullptr;
    EnableWindow(disabledOwner_, FALSE);
    // Not possible in the constructor, where the call would not reach the override in a derived
    // class.
    SetFocus(GetFirstField());
    RunDialog(window_, user_);
}

// `place` is in client coordinates. The id of a child travels in the menu argument and comes back
// in the low word of WM_COMMAND, so it has to fit into 16 bits.
HWND DialogWindow::Add(const char* className, const char* text, DWORD style, DWORD extendedStyle,
                       const RECT& place, int id) {
    const HWND control =
        CreateWindowExA(extendedStyle, className, text, WS_CHILD | WS_VISIBLE | style, place.left, place.top,
                        place.right - place.left, place.bottom - place.top, window_,
                        reinterpret_cast<HMENU>(static_cast<LONG_PTR>(id)), nullptr, nullptr);
    SendMessageA(control, WM_SETFONT, reinterpret_cast<WPARAM>(GetStockObject(DEFAULT_GUI_FONT)), FALSE);
    return control;
}

// Ends the window but not the object, so a derived class can still be asked for its result after
// Run.
void DialogWindow::Close() {
    // The owner first: only then can it become active again when the dialog goes.
    EnableWindow(disabledOwner_, TRUE);
    // Cuts the link first: the messages that DestroyWindow sends must not reach the object, whose
    // derived part is already gone when the destructor calls this.
    SetWindowLongA(window_, GWL_USERDATA, 0);
    DestroyWindow(window_);
}

// Draw finds the font, the text colour and the transparent background already set. All painting
// happens in WM_ERASEBKGND, so a change shows only after an invalidation that also erases.
void DialogWindow::Paint(HDC dc) {
    Fill(dc, {0, 0, client_.cx, client_.cy}, COLOR_WINDOW);
    Fill(dc, {0, client_.cy, client_.cx, client_.cy + BAND}, COLOR_BTNFACE);
    SelectObject(dc, GetStockObject(DEFAULT_GUI_FONT));
    SetBkMode(dc, TRANSPARENT);
    SetTextColor(dc, GetSysColor(COLOR_WINDOWTEXT));
    Draw(dc);
}

LRESULT DialogWindow::Handle(UINT message, WPARAM wParam, LPARAM lParam) {
    switch (message) {
    case WM_ERASEBKGND:
        Paint(reinterpret_cast<HDC>(wParam));
        return TRUE;
    case WM_CTLCOLORSTATIC:
        // Labels get the white of the upper part instead of the grey that is usual for them.
        return reinterpret_cast<LRESULT>(GetSysColorBrush(COLOR_WINDOW));
    case WM_COMMAND:
        OnCommand(LOWORD(wParam), HIWORD(wParam));
        return 0;
    case WM_CLOSE:
        // The caption's close button takes the same way as Cancel and Escape.
        OnCommand(IDCANCEL, 0);
        return 0;
    default:
        return DefWindowProcA(window_, message, wParam, lParam);
    }
}

LRESULT DialogWindow::Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
    const auto dialog = reinterpret_cast<DialogWindow*>(GetWindowLongA(window, GWL_USERDATA));
    return dialog ? dialog->Handle(message, wParam, lParam) : DefWindowProcA(window, message, wParam, lParam);
}

// DT_CALCRECT draws nothing but sets the rectangle to the text, so a short line comes back
// narrower than `width`. The font has to be the one that Paint selects.
SIZE MeasureDialogText(const std::string& text, int width) {
    RECT area = {0, 0, width, 0};
    const HDC dc = CreateCompatibleDC(nullptr);
    SelectObject(dc, GetStockObject(DEFAULT_GUI_FONT));
    DrawTextA(dc, text.c_str(), -1, &area, DT_CALCRECT | DT_WORDBREAK | DT_EDITCONTROL | DT_NOPREFIX);
    DeleteDC(dc);
    return {area.right - area.left, area.bottom - area.top};
}
