#include "Korvo/GUI/Native/CWindow.h"

#include "Korvo/GUI/ILightWidget.h"
#include "Korvo/GUI/Native/Win32Events.h"
#include "Korvo/GUI/Native/WindowFunctions.h"
#include "Korvo/GUI/PrivateEvents.h"

#include <algorithm>
#include <vector>

namespace Korvo::GUI {

namespace {

// What a person can use within a window, in the order in which it was made, each before what lies in it. New
// children lie on top, so that order goes upwards.
std::vector<HWND> GetFocusOrder(HWND parent) {
    std::vector<HWND> order;
    const HWND top = GetWindow(parent, GW_CHILD);
    for (HWND child = top ? GetWindow(top, GW_HWNDLAST) : nullptr; child;
         child = GetWindow(child, GW_HWNDPREV)) {
        if (!IsWindowEnabled(child) || !IsWindowVisible(child)) continue;
        order.push_back(child);
        const std::vector<HWND> inner = GetFocusOrder(child);
        order.insert(order.end(), inner.begin(), inner.end());
    }
    return order;
}

} // namespace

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

void CWindow::MoveFocus() const {
    const std::vector<HWND> windows = GetFocusOrder(window_);
    const std::size_t count = windows.size();
    if (count == 0) return;
    const std::size_t step = (GetKeyState(VK_SHIFT) & 0x8000) != 0 ? count - 1 : 1;
    const auto find = [&windows](HWND window) {
        return static_cast<std::size_t>(std::find(windows.begin(), windows.end(), window) - windows.begin());
    };
    const std::size_t focused = find(GetFocus());
    const std::size_t start = (focused < count ? focused + step : find(GetWindow(window_, GW_CHILD))) % count;
    std::size_t next = start;
    while (!(GetWindowLongA(windows[next], GWL_STYLE) & WS_TABSTOP)) {
        next = (next + step) % count;
        if (next == start) break;
    }
    // Asked before it has the focus: from then on, a text box says so only while somebody types there.
    const bool isText = SendMessageA(windows[next], WM_GETDLGCODE, 0, 0) & DLGC_HASSETSEL;
    ::SetFocus(windows[next]);
    // What is typed next takes the place of what stands there.
    if (isText) SendMessageA(windows[next], EM_SETSEL, 0, -1);
}

} // namespace Korvo::GUI
