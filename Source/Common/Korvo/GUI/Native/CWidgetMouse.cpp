// The gestures of the mouse on a native widget. Every press ends with a button-up, whatever happens
// meanwhile.
#include "Korvo/GUI/Native/CWidget.h"

#include "Korvo/GUI/Native/Win32Events.h"

#include <utility>

namespace Korvo::GUI {

namespace {

using Operation = void (IMouseTarget::*)(const IMouseEvent&);

// In the order of EMouseButton. The middle button only takes and gives back the focus and the mouse.
const struct {
    int key;
    Operation onDown, onUp, onClick;
} Buttons[] = {
    {VK_LBUTTON, &IMouseTarget::OnLeftButtonDown, &IMouseTarget::OnLeftButtonUp, &IMouseTarget::OnLeftClick},
    {VK_RBUTTON, &IMouseTarget::OnRightButtonDown, &IMouseTarget::OnRightButtonUp,
     &IMouseTarget::OnRightClick},
    {VK_MBUTTON, nullptr, nullptr, nullptr},
};

bool IsHeld(EMouseButton button) { return GetKeyState(Buttons[button].key) < 0; }

void Call(IMouseTarget& target, Operation operation, const IMouseEvent& event) {
    if (operation) (target.*operation)(event);
}

} // namespace

void CWidget::HandleMouseMove(INativeEvent& native) {
    const Core::CLifeMark::CWatch watch(life_);
    const CWin32MouseEvent event(native);
    if (!std::exchange(mouseOver_, true)) {
        GetNativeMouseTarget().OnMouseEnter(event);
        if (!watch.IsAlive()) return;
        mouseOverChanged_.Notify();
        if (!watch.IsAlive()) return;
    }
    GetNativeMouseTarget().OnMouseMove(event);
    if (watch.IsAlive() && pressedButtons_) GetNativeMouseTarget().OnMouseDrag(event);
}

void CWidget::HandleMouseLeave(INativeEvent& event) {
    const Core::CLifeMark::CWatch watch(life_);
    const bool wasOver = std::exchange(mouseOver_, false);
    GetNativeMouseTarget().OnMouseLeave(CWin32MouseEvent(event));
    if (watch.IsAlive() && wasOver) mouseOverChanged_.Notify();
}

void CWidget::HandlePress(EMouseButton button, INativeEvent& event) {
    const Core::CLifeMark::CWatch watch(life_);
    const bool wasHeld = IsHeld(button);
    pressedButtons_ |= 1 << button;
    Call(GetNativeMouseTarget(), Buttons[button].onDown, CWin32MouseEvent(event));
    if (!watch.IsAlive()) return;
    if (IsMouseSensitive()) SetFocus(true);
    if (!watch.IsAlive() || !(pressedButtons_ & 1 << button) || !HasOwnMouseTarget()) return;
    // A menu or dialog that was opened by the press took the button's release.
    if ((wasHeld && !IsHeld(button)) || !IsWindowEnabled(window_)) {
        LoseMouse(WM_CAPTURECHANGED);
    } else {
        SetCapture(window_);
    }
}

void CWidget::HandleRelease(EMouseButton button, INativeEvent& native) {
    const Core::CLifeMark::CWatch watch(life_);
    const CWin32MouseEvent event(native);
    const bool wasPressed = (pressedButtons_ & 1 << button) != 0;
    pressedButtons_ &= ~(1 << button);
    Call(GetNativeMouseTarget(), Buttons[button].onUp, event);
    if (!watch.IsAlive()) return;
    if (HasOwnMouseTarget() && !pressedButtons_ && window_ && GetCapture() == window_) ReleaseCapture();
    if (watch.IsAlive() && wasPressed) Call(GetNativeMouseTarget(), Buttons[button].onClick, event);
}

void CWidget::HandleCaptureLoss(INativeEvent& event) {
    const Core::CLifeMark::CWatch watch(life_);
    if (pressedButtons_) LoseMouse(event.GetMessageNumber());
    if (watch.IsAlive()) WindowProc(event);
}

// Native controls learn of it from the message itself.
void CWidget::LoseMouse(UINT reason) {
    const Core::CLifeMark::CWatch watch(life_);
    const int pressed = std::exchange(pressedButtons_, 0);
    const bool wasOver = std::exchange(mouseOver_, false);
    if (!pressed && !wasOver) return;
    CWin32NativeEvent native(window_, reason, 0, lastMousePosition_);
    const CWin32MouseEvent event(native);
    // Leaving comes first: a release inside would be a click for many a control.
    if (HasOwnMouseTarget()) GetNativeMouseTarget().OnMouseLeave(event);
    if (watch.IsAlive() && wasOver) mouseOverChanged_.Notify();
    for (const EMouseButton button : {MouseButtonLeft, MouseButtonRight}) {
        if (watch.IsAlive() && pressed & 1 << button && HasOwnMouseTarget())
            Call(GetNativeMouseTarget(), Buttons[button].onUp, event);
    }
}

} // namespace Korvo::GUI
