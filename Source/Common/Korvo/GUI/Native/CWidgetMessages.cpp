// Which event of which target a message becomes. Every target may delete the widget.
#include "Korvo/GUI/Native/CWidget.h"

#include "Korvo/GUI/Native/Win32Events.h"
#include "Korvo/GUI/PrivateEvents.h"

#include <utility>

namespace Korvo::GUI {

using Core::C2DPoint;

void CWidget::HandleMessage(INativeEvent& event) {
    const UINT message = event.GetMessageNumber();
    if (message >= WM_MOUSEFIRST && message < WM_MOUSEWHEEL) lastMousePosition_ = event.GetLParam();
    switch (message) {
    case WM_CREATE:
        event.SetResult(GetEventsTarget().OnCreate(CWin32OpenEvent(event)) ? 0 : -1);
        return;
    case WM_DESTROY:
        HandleDestroy(event);
        return;
    case WM_MOVE:
        FollowPlace();
        GetEventsTarget().OnMove(CWin32PositionEvent(event));
        return;
    case WM_SIZE:
        HandleSize(event);
        return;
    case WM_ENABLE:
        GetEventsTarget().OnEnable(CWin32EnableEvent(event));
        return;

    case WM_PAINT:
        Paint(event);
        return;
    case WM_ERASEBKGND:
        Erase(event);
        return;
    case WM_PRINTCLIENT:
        PrintClient(event);
        return;

    case WM_SETFOCUS:
        GetNativeKeyboardTarget().OnFocusGained(Private::CEvent(event));
        return;
    case WM_KILLFOCUS:
        GetNativeKeyboardTarget().OnFocusLost(Private::CEvent(event));
        return;
    case WM_GETDLGCODE:
        if (&GetNativeKeyboardTarget() == &nativeKeyboardTarget_) {
            WindowProc(event);
        } else {
            event.SetResult(DLGC_WANTALLKEYS);
        }
        return;
    case WM_KEYDOWN:
    case WM_CHAR:
    case WM_KEYUP:
        HandleKey(event);
        return;
    case WM_HOTKEY:
        GetNativeKeyboardTarget().OnHotKey(CWin32HotKeyEvent(event));
        return;

    case WM_NCHITTEST:
        HandleHitTest(event);
        return;
    case WM_MOUSEMOVE:
        HandleMouseMove(event);
        return;
    case WM_LBUTTONDOWN:
        HandlePress(MouseButtonLeft, event);
        return;
    case WM_LBUTTONUP:
        HandleRelease(MouseButtonLeft, event);
        return;
    case WM_LBUTTONDBLCLK:
        GetNativeMouseTarget().OnLeftDoubleClick(CWin32MouseEvent(event));
        return;
    case WM_RBUTTONDOWN:
        HandlePress(MouseButtonRight, event);
        return;
    case WM_RBUTTONUP:
        HandleRelease(MouseButtonRight, event);
        return;
    case WM_RBUTTONDBLCLK:
        GetNativeMouseTarget().OnRightDoubleClick(CWin32MouseEvent(event));
        return;
    case WM_MBUTTONDOWN:
        HandlePress(MouseButtonMiddle, event);
        return;
    case WM_MBUTTONUP:
        HandleRelease(MouseButtonMiddle, event);
        return;
    case WM_MOUSEWHEEL:
        GetNativeMouseTarget().OnMouseWheel(CWin32MouseWheelEvent(event));
        return;
    case WM_MOUSEHOVER:
        GetNativeMouseTarget().OnMouseHover(CWin32MouseEvent(event));
        return;
    case WM_MOUSELEAVE:
        HandleMouseLeave(event);
        return;
    case WM_CAPTURECHANGED:
        HandleCaptureLoss(event);
        return;
    default:
        WindowProc(event);
        return;
    }
}

void CWidget::HandleDestroy(INativeEvent& event) {
    const Core::CLifeMark::CWatch watch(life_);
    LoseMouse(event.GetMessageNumber());
    if (!watch.IsAlive()) return;
    buffer_.ForgetInvalid();
    GetEventsTarget().OnDestroy(Private::CEvent(event));
}

void CWidget::HandleSize(INativeEvent& event) {
    const Core::CLifeMark::CWatch watch(life_);
    const Core::C2DPoint size = GetClientSize();
    if (Graphics::I2DGraphics* const graphics = GetBackgroundGraphics()) graphics->SetSize(size);
    if (!watch.IsAlive()) return;
    buffer_.Invalidate({Core::C2DPoint(), size});
    FollowPlace();
    GetEventsTarget().OnSize(CWin32SizeEvent(event));
}

void CWidget::HandleKey(INativeEvent& event) {
    const CWin32KeyEvent key(event);
    const UINT message = event.GetMessageNumber();
    IKeyboardTarget& target = GetNativeKeyboardTarget();
    const bool isWanted = target.WantsKey(key);
    // The message loop makes the character anew of a key that went on to the parent.
    const bool comesAgain = message == WM_CHAR && std::exchange(passedKeyOn_, false);
    if (message == WM_KEYDOWN) passedKeyOn_ = !isWanted;
    if (!isWanted) {
        const HWND parent = comesAgain ? nullptr : GetParent(event.GetWindowHandle());
        if (parent) PostMessageA(parent, message, event.GetWParam(), event.GetLParam());
    } else if (message == WM_KEYUP) {
        target.OnKeyUp(key);
    } else {
        target.OnKeyDown(key);
    }
}

void CWidget::HandleHitTest(INativeEvent& event) {
    const Core::C2DPoint onScreen = CWin32PositionEvent(event).GetPosition();
    POINT point = {onScreen.x, onScreen.y};
    ScreenToClient(window_, &point);
    if (IsHitAt({point.x, point.y})) {
        WindowProc(event);
    } else {
        event.SetResult(HTTRANSPARENT);
    }
}

} // namespace Korvo::GUI
