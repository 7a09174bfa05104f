#include "Korvo/GUI/LightWidgets/CLightMouseTarget.h"

#include "Korvo/GUI/IEvent.h"
#include "Korvo/GUI/IInputManager.h"
#include "Korvo/GUI/IWidget.h"
#include "Korvo/GUI/Native/KeyboardUse.h"

namespace Korvo::GUI {

void CLightWidget::CLightMouseTarget::SetAutoFocus(bool autoFocus) {
    if (autoFocus == autoFocus_) return;
    autoFocus_ = autoFocus;
    if (autoFocus_ && mouseOver_) widget_.SetFocus(true);
}

template <class TEvent>
void CLightWidget::CLightMouseTarget::Pass(Operation<TEvent> operation, const TEvent& event) {
    const Core::CLifeMark::CWatch watch(widget_.life_);
    (widget_.GetMouseControl().*operation)(event);
    if (watch.IsAlive()) widget_.events_.Notify(event);
}

void CLightWidget::CLightMouseTarget::SetMouseOver(bool over) {
    mouseOver_ = over;
    widget_.UpdateWidgetState();
}

// In a window that isn't active, it would be taken from whoever works in another one.
void CLightWidget::CLightMouseTarget::TakeKeyboard() {
    refusedFor_.reset();
    const HWND window = widget_.GetTopLevelHandle();
    if (!autoFocus_ || widget_.HasFocus() || !window) return;
    if (window != GetActiveWindow())
        refusedFor_ = nullptr;
    else if (!MayTakeKeyboard())
        refusedFor_ = GetFocus();
    else
        widget_.SetFocus(true);
}

// While the mouse moves in the widget. A control that somebody has reached by Tab keeps the keyboard: a
// resting mouse is easily nudged.
bool CLightWidget::CLightMouseTarget::MayAskAgain() const {
    if (refusedFor_ && (!*refusedFor_ || *refusedFor_ == GetFocus())) return true;
    const IWidget* const host = widget_.GetHostWidget();
    return host && !widget_.GetInputManager()->GetFocusedWidget() && IsKeyboardFree(host->GetHandle());
}

void CLightWidget::CLightMouseTarget::Press(Operation<IMouseEvent> operation, const IMouseEvent& event) {
    const Core::CLifeMark::CWatch watch(widget_.life_);
    // Whoever has the keyboard may be changing the same value, and is done before the press begins.
    if (autoFocus_ && !widget_.HasFocus()) widget_.SetFocus(true);
    if (watch.IsAlive()) Pass(operation, event);
    if (watch.IsAlive()) widget_.SetFocus(true);
}

void CLightWidget::CLightMouseTarget::OnLeftButtonDown(const IMouseEvent& event) {
    Press(&IMouseTarget::OnLeftButtonDown, event);
}

void CLightWidget::CLightMouseTarget::OnRightButtonDown(const IMouseEvent& event) {
    Press(&IMouseTarget::OnRightButtonDown, event);
}

void CLightWidget::CLightMouseTarget::OnMouseEnter(const IMouseEvent& event) {
    const Core::CLifeMark::CWatch watch(widget_.life_);
    SetMouseOver(true);
    if (watch.IsAlive()) Pass(&IMouseTarget::OnMouseEnter, event);
    if (watch.IsAlive()) widget_.mouseOverChanged_.Notify();
    if (watch.IsAlive()) TakeKeyboard();
}

void CLightWidget::CLightMouseTarget::OnMouseHover(const IMouseEvent& event) {
    const Core::CLifeMark::CWatch watch(widget_.life_);
    SetMouseOver(true);
    if (watch.IsAlive()) Pass(&IMouseTarget::OnMouseHover, event);
    if (watch.IsAlive()) widget_.hovered_.Notify(event.GetPosition());
}

void CLightWidget::CLightMouseTarget::OnMouseLeave(const IEvent& event) {
    const Core::CLifeMark::CWatch watch(widget_.life_);
    SetMouseOver(false);
    if (watch.IsAlive()) Pass(&IMouseTarget::OnMouseLeave, event);
    if (watch.IsAlive()) widget_.mouseOverChanged_.Notify();
}

void CLightWidget::CLightMouseTarget::OnLeftButtonUp(const IMouseEvent& event) {
    Pass(&IMouseTarget::OnLeftButtonUp, event);
}

void CLightWidget::CLightMouseTarget::OnLeftClick(const IMouseEvent& event) {
    Pass(&IMouseTarget::OnLeftClick, event);
}

void CLightWidget::CLightMouseTarget::OnLeftDoubleClick(const IMouseEvent& event) {
    Pass(&IMouseTarget::OnLeftDoubleClick, event);
}

void CLightWidget::CLightMouseTarget::OnRightButtonUp(const IMouseEvent& event) {
    Pass(&IMouseTarget::OnRightButtonUp, event);
}

void CLightWidget::CLightMouseTarget::OnRightClick(const IMouseEvent& event) {
    Pass(&IMouseTarget::OnRightClick, event);
}

void CLightWidget::CLightMouseTarget::OnRightDoubleClick(const IMouseEvent& event) {
    Pass(&IMouseTarget::OnRightDoubleClick, event);
}

void CLightWidget::CLightMouseTarget::OnMouseMove(const IMouseEvent& event) {
    const Core::CLifeMark::CWatch watch(widget_.life_);
    Pass(&IMouseTarget::OnMouseMove, event);
    if (watch.IsAlive() && MayAskAgain()) TakeKeyboard();
}

void CLightWidget::CLightMouseTarget::OnMouseDrag(const IMouseEvent& event) {
    Pass(&IMouseTarget::OnMouseDrag, event);
}

void CLightWidget::CLightMouseTarget::OnMouseWheel(const IMouseWheelEvent& event) {
    Pass(&IMouseTarget::OnMouseWheel, event);
}

} // namespace Korvo::GUI
