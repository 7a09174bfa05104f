/*
 * Hands widget events back to the window procedure they can be answered by: each handler passes
 * the native message inside the event to the WindowProc of the window given at construction. The
 * result is left in that same native event, where the dispatcher can read it. WantsKey alone makes
 * up a message of its own and decides from the answer. The window is held by reference, so it must
 * outlive its targets.
 */
#include "Korvo/GUI/Native/NativeTargets.h"

#include "Korvo/GUI/Native/Win32Events.h"

namespace Korvo::GUI {

void CNativeMouseTarget::OnLeftButtonDown(const IMouseEvent& event) {
    window_.WindowProc(event.GetNativeEvent());
}

void CNativeMouseTarget::OnLeftButtonUp(const IMouseEvent& event) {
    window_.WindowProc(event.GetNativeEvent());
}

void CNativeMouseTarget::OnLeftDoubleClick(const IMouseEvent& event) {
    window_.WindowProc(event.GetNativeEvent());
}

void CNativeMouseTarget::OnRightButtonDown(const IMouseEvent& event) {
    window_.WindowProc(event.GetNativeEvent());
}

void CNativeMouseTarget::OnRightButtonUp(const IMouseEvent& event) {
    window_.WindowProc(event.GetNativeEvent());
}

void CNativeMouseTarget::OnRightDoubleClick(const IMouseEvent& event) {
    window_.WindowProc(event.GetNativeEvent());
}

void CNativeMouseTarget::OnMouseMove(const IMouseEvent& event) { window_.WindowProc(event.GetNativeEvent()); }

void CNativeMouseTarget::OnMouseHover(const IMouseEvent& event) {
    window_.WindowProc(event.GetNativeEvent());
}

void CNativeMouseTarget::OnMouseLeave(const IEvent& event) { window_.WindowProc(event.GetNativeEvent()); }

void CNativeMouseTarget::OnMouseWheel(const IMouseWheelEvent& event) {
    window_.WindowProc(event.GetNativeEvent());
}

void CNativeKeyboardTarget::OnKeyDown(const IKeyEvent& event) { window_.WindowProc(event.GetNativeEvent()); }

void CNativeKeyboardTarget::OnKeyUp(const IKeyEvent& event) { window_.WindowProc(event.GetNativeEvent()); }

void CNativeKeyboardTarget::OnHotKey(const IHotKeyEvent& event) {
    window_.WindowProc(event.GetNativeEvent());
}

void CNativeKeyboardTarget::OnFocusGained(const IEvent& event) { window_.WindowProc(event.GetNativeEvent()); }

void CNativeKeyboardTarget::OnFocusLost(const IEvent& event) { window_.WindowProc(event.GetNativeEvent()); }

bool CNativeKeyboardTarget::WantsKey(const IKeyEvent& event) {
    const INativeEvent& key = event.GetNativeEvent();
    // A separate event keeps the answer out of the result of the key message itself. The window is
    // told the virtual key in wParam, but gets no message structure, as lParam is 0.
    CWin32NativeEvent question(key.GetWindowHandle(), WM_GETDLGCODE, key.GetWParam(), 0);
    window_.WindowProc(question);
    const LRESULT wanted = question.GetResult();
    if (wanted & DLGC_WANTALLKEYS) return true;
    // Only controls with selectable text answer with this flag, so it stands for an edit box
    // below.
    const bool isEditBox = wanted & DLGC_HASSETSEL;
    switch (event.GetKey()) {
    // This is what a WM_CHAR gives, so here the question is about a character and not a key.
    case KeyNone:
        return isEditBox || (wanted & DLGC_WANTCHARS);
    case KeyReturn:
        // An edit box gets Return only through DLGC_WANTALLKEYS above; otherwise the key is left
        // to others, as in a dialog.
        return !isEditBox && (wanted & DLGC_DEFPUSHBUTTON);
    case KeySpace:
        // An answer of DLGC_BUTTON alone wants Space, but neither Return nor the arrows.
        return isEditBox ||
               (wanted & (DLGC_BUTTON | DLGC_DEFPUSHBUTTON | DLGC_UNDEFPUSHBUTTON | DLGC_RADIOBUTTON));
    case KeyTab:
        return wanted & DLGC_WANTTAB;
    case KeyEscape:
        // Escape, too, reaches a window only if it wants all keys.
        return false;
    case KeyUp:
    case KeyDown:
    case KeyLeft:
    case KeyRight:
        return isEditBox || (wanted & DLGC_WANTARROWS);
    default:
        return isEditBox;
    }
}

void CNativeWidgetEventsHandler::OnSize(const ISizeEvent& event) {
    window_.WindowProc(event.GetNativeEvent());
}

void CNativeWidgetEventsHandler::OnMove(const IPositionEvent& event) {
    window_.WindowProc(event.GetNativeEvent());
}

void CNativeWidgetEventsHandler::OnEnable(const IEnableEvent& event) {
    window_.WindowProc(event.GetNativeEvent());
}

void CNativeWidgetEventsHandler::OnDestroy(const IEvent& event) {
    window_.WindowProc(event.GetNativeEvent());
}

} // namespace Korvo::GUI
