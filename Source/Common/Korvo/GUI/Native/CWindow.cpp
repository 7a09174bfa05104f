#include "Korvo/GUI/Native/CWindow.h"

#include "Korvo/GUI/ILightWidget.h"
#include "Korvo/GUI/Native/Win32Events.h"
#include "Korvo/GUI/Native/WindowFunctions.h"
#include "Korvo/GUI/PrivateEvents.h"

namespace Korvo::GUI {

CWindow::CWindow() : eventsHandler_(*this), nativeKeyboardTarget_(*this) {}

bool CWindow::CreateInLightWidget(ILightWidget& parent) {
    const IWidget* host = parent.GetHostWidget();
    if (!host) return false;
    SetPosition(GetWidgetScreenOrigin(parent));
    return Create(host->GetHandle());
}

void CWindow::HandleMessage(INativeEvent& event) {
    switch (event.GetMessageNumber()) {
    case WM_CREATE:
        return HandleCreation(event);
    case WM_DESTROY:
        return GetEventsTarget().OnDestroy(Private::CEvent(event));
    case WM_MOVE:
        return GetEventsTarget().OnMove(CWin32PositionEvent(event));
    case WM_SIZE:
        return GetEventsTarget().OnSize(CWin32SizeEvent(event));
    case WM_ENABLE:
        return GetEventsTarget().OnEnable(CWin32EnableEvent(event));
    case WM_SETFOCUS:
        return GetNativeKeyboardTarget().OnFocusGained(Private::CEvent(event));
    case WM_KILLFOCUS:
        return GetNativeKeyboardTarget().OnFocusLost(Private::CEvent(event));
    case WM_HOTKEY:
        return GetNativeKeyboardTarget().OnHotKey(CWin32HotKeyEvent(event));
    case WM_GETDLGCODE:
        if (&GetNativeKeyboardTarget() == &nativeKeyboardTarget_) return WindowProc(event);
        return event.SetResult(DLGC_WANTALLKEYS);
    case WM_KEYDOWN:
    case WM_KEYUP:
    case WM_CHAR:
        return HandleKey(event);
    default:
        return WindowProc(event);
    }
}

void CWindow::HandleCreation(INativeEvent& event) {
    if (!GetEventsTarget().OnCreate(CWin32OpenEvent(event))) return event.SetResult(-1);
    event.SetResult(0);
    defaultButton_.SetDefaultButton(defaultButton_.GetDefaultButton());
}

void CWindow::HandleKey(INativeEvent& event) {
    const CWin32KeyEvent key(event);
    const bool goesDown = event.GetMessageNumber() != WM_KEYUP;
    if (event.GetMessageNumber() == WM_KEYDOWN && key.GetKey() == KeyTab) return MoveFocus();
    IKeyboardTarget& target = GetNativeKeyboardTarget();
    if (!target.WantsKey(key)) return WindowProc(event);
    if (goesDown) {
        target.OnKeyDown(key);
    } else {
        target.OnKeyUp(key);
    }
}

// New children lie on top, so the order in which they were made goes upwards.
void CWindow::MoveFocus() const {
    const bool isBackwards = (GetKeyState(VK_SHIFT) & 0x8000) != 0;
    const UINT step = isBackwards ? GW_HWNDNEXT : GW_HWNDPREV;
    const UINT around = isBackwards ? GW_HWNDFIRST : GW_HWNDLAST;
    const auto getNext = [step, around](HWND window) {
        const HWND next = GetWindow(window, step);
        return next ? next : GetWindow(window, around);
    };

    const HWND focused = GetFocus();
    const HWND start = focused == window_ ? GetWindow(window_, GW_CHILD) : getNext(focused);
    if (!start) return;
    HWND found = start;
    do {
        if (IsWindowEnabled(found) && IsWindowVisible(found) &&
            (GetWindowLongA(found, GWL_STYLE) & WS_TABSTOP)) {
            break;
        }
        found = getNext(found);
    } while (found != start);
    ::SetFocus(found);
    // What is typed next takes the place of what stands there.
    if (SendMessageA(found, WM_GETDLGCODE, 0, 0) & DLGC_HASSETSEL) SendMessageA(found, EM_SETSEL, 0, -1);
}

} // namespace Korvo::GUI
