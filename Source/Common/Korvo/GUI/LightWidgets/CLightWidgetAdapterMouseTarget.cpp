/*
 * Turns the mouse events of one window into those of single light widgets. The target is the
 * captured widget or, without one, the topmost at the point; Press sets the capture, and Release
 * gives it up with the last button. Follow compares the target with the hovered widget and sends
 * the enter and leave events that result. Since handlers may delete widgets or the adapter,
 * targets are held as CRecipient and asked again after each call that matters.
 */
#include "Korvo/GUI/LightWidgets/CLightWidgetAdapterMouseTarget.h"

#include "Korvo/GUI/Native/Win32Events.h"
#include "Korvo/GUI/PrivateEvents.h"

namespace Korvo::GUI {

using Core::C2DPoint;
using Core::C2DRectangle;

namespace {

// The offset is the negated origin: for a widget at (30, 20) in the window, the point (35, 28)
// becomes (5, 8).
Private::CTranslatedMouseEvent Translate(const IMouseEvent& event, const ILightWidget& widget) {
    C2DPoint offset = widget.GetOriginInWindow();
    offset.Negate();
    return {event, offset};
}

// Texts and others take every point for theirs, so it has to lie in the widget's rectangle, too.
bool IsInside(const ILightWidget& widget, const IMouseEvent& event) {
    const C2DPoint point = Translate(event, widget).GetPosition();
    return C2DRectangle({}, widget.GetSize()).Contains(point) && widget.HitTest(point);
}

void Send(ILightWidget* widget, void (IMouseTarget::*operation)(const IMouseEvent&),
          const IMouseEvent& event) {
    // A null widget is allowed, so callers needn't check whether a target was found or has gone
    // since.
    if (widget) (widget->GetLightMouseTarget().*operation)(Translate(event, *widget));
}

// Else the mouse was taken away from the window.
bool IsRelease(const IEvent& event) {
    const UINT message = event.GetNativeEvent().GetMessageNumber();
    return message == WM_LBUTTONUP || message == WM_RBUTTONUP;
}

} // namespace

// The captured widget comes first wherever the mouse is, so it also gets events from outside its
// rectangle.
ILightWidget* CLightWidgetAdapter::CMouseTarget::FindTarget(const C2DPoint& point) const {
    ILightWidget* const captured = manager_.GetCaptureWidget();
    return captured ? captured : FindLightWidgetAt(root_, point);
}

void CLightWidgetAdapter::CMouseTarget::Press(int button, Operation onDown, const IMouseEvent& event) {
    const CRecipient target(manager_, FindTarget(event.GetPosition()));
    Follow(target, event); // a press needs no move before it
    // The enter or leave handlers may have deleted the adapter and this object with it, so no
    // member may be used before this check. If only the widget has gone, the capture becomes null
    // and nothing is sent.
    if (!target.IsHostAlive()) return;
    pressedButtons_ |= 1 << button;
    manager_.SetCaptureWidget(target.Get());
    Send(target.Get(), onDown, event);
}

void CLightWidgetAdapter::CMouseTarget::Release(int button, Operation onUp, Operation onClick,
                                                const IMouseEvent& event) {
    const CRecipient target(manager_, FindTarget(event.GetPosition()));
    // Settled before onUp is sent, because that handler may change the capture. A release without
    // a press that captured the widget is no click, nor is a loss of the mouse.
    const bool isClick = target.Get() && manager_.IsCaptureWidget(*target.Get()) && IsRelease(event);
    pressedButtons_ &= ~(1 << button);
    // A release may have gone elsewhere and left its bit set. When the system reports that no
    // button is down, all bits are dropped, or the capture would never end.
    if (IsRelease(event) && !event.IsAnyButtonDown()) pressedButtons_ = 0;
    Send(target.Get(), onUp, event);
    if (isClick) Send(target.Get(), onClick, event);
    // With left and right both pressed, letting go of the left one leaves the right one's bit, and
    // the widget keeps the mouse.
    if (target.IsHostAlive() && !pressedButtons_) manager_.SetCaptureWidget(nullptr);
}

// The mouse is at the widget if it is inside, and else at none. True when it has just come.
bool CLightWidgetAdapter::CMouseTarget::Follow(const CRecipient& widget, const IMouseEvent& event) {
    // Evaluated anew at each use, since the leave handler may move or delete the widget.
    const auto isInside = [&] { return widget.Get() && IsInside(*widget.Get(), event); };
    ILightWidget* const hovered = manager_.GetHoveredWidget();
    if (hovered && (hovered != widget.Get() || !isInside())) Leave(*hovered, event);
    // The order matters: if the adapter has gone, the recipient is null and isInside answers false
    // before manager_ is touched. A widget that is hovered by now either was so already or was set
    // by a handler, and gets no second enter.
    if (!isInside() || manager_.GetHoveredWidget()) return false;
    manager_.SetHoveredWidget(widget.Get());
    Send(widget.Get(), &IMouseTarget::OnMouseEnter, event);
    return true;
}

void CLightWidgetAdapter::CMouseTarget::Leave(ILightWidget& widget, const IEvent& event) {
    // Cleared before the handler runs, so that an event raised from within it doesn't send a
    // second leave.
    if (manager_.GetHoveredWidget() == &widget) manager_.SetHoveredWidget(nullptr);
    widget.GetLightMouseTarget().OnMouseLeave(Private::CEvent(event.GetNativeEvent()));
}

void CLightWidgetAdapter::CMouseTarget::OnLeftButtonDown(const IMouseEvent& event) {
    Press(MouseButtonLeft, &IMouseTarget::OnLeftButtonDown, event);
}

void CLightWidgetAdapter::CMouseTarget::OnLeftButtonUp(const IMouseEvent& event) {
    Release(MouseButtonLeft, &IMouseTarget::OnLeftButtonUp, &IMouseTarget::OnLeftClick, event);
}

void CLightWidgetAdapter::CMouseTarget::OnLeftDoubleClick(const IMouseEvent& event) {
    // Goes straight to the target, without touching the capture or the pressed buttons.
    Send(FindTarget(event.GetPosition()), &IMouseTarget::OnLeftDoubleClick, event);
}

void CLightWidgetAdapter::CMouseTarget::OnRightButtonDown(const IMouseEvent& event) {
    Press(MouseButtonRight, &IMouseTarget::OnRightButtonDown, event);
}

void CLightWidgetAdapter::CMouseTarget::OnRightButtonUp(const IMouseEvent& event) {
    Release(MouseButtonRight, &IMouseTarget::OnRightButtonUp, &IMouseTarget::OnRightClick, event);
}

void CLightWidgetAdapter::CMouseTarget::OnRightDoubleClick(const IMouseEvent& event) {
    Send(FindTarget(event.GetPosition()), &IMouseTarget::OnRightDoubleClick, event);
}

void CLightWidgetAdapter::CMouseTarget::OnMouseEnter(const IMouseEvent& event) {
    Follow({manager_, FindTarget(event.GetPosition())}, event);
}

void CLightWidgetAdapter::CMouseTarget::OnMouseMove(const IMouseEvent& event) {
    const CRecipient target(manager_, FindTarget(event.GetPosition()));
    // The enter event already carries this position, so the widget that has just been entered gets
    // no move as well.
    if (!Follow(target, event)) Send(target.Get(), &IMouseTarget::OnMouseMove, event);
}

void CLightWidgetAdapter::CMouseTarget::OnMouseDrag(const IMouseEvent& event) {
    const CRecipient captured(manager_, manager_.GetCaptureWidget());
    // A widget that was disabled during the drag gets no more drag events, but its enter and leave
    // are still followed.
    if (captured.Get() && captured.Get()->IsEnabled())
        Send(captured.Get(), &IMouseTarget::OnMouseDrag, event);
    if (captured.Get()) Follow(captured, event); // the widget may have moved meanwhile
}

// Only where the mouse has come to: a drag may rest over others, which would never hear of its leaving.
void CLightWidgetAdapter::CMouseTarget::OnMouseHover(const IMouseEvent& event) {
    ILightWidget* const hovered = manager_.GetHoveredWidget();
    if (hovered == FindTarget(event.GetPosition())) Send(hovered, &IMouseTarget::OnMouseHover, event);
}

void CLightWidgetAdapter::CMouseTarget::OnMouseLeave(const IEvent& event) {
    if (ILightWidget* const hovered = manager_.GetHoveredWidget()) Leave(*hovered, event);
}

// Whoever takes the wheel answers with 0, as windows do. Else it goes on to the window's parents.
void CLightWidgetAdapter::CMouseTarget::OnMouseWheel(const IMouseWheelEvent& event) {
    INativeEvent& native = event.GetNativeEvent();
    // Wheel messages carry screen coordinates, unlike the other mouse messages, so the point is
    // converted to the window's own before the search.
    const C2DPoint onScreen = CWin32PositionEvent(native).GetPosition();
    POINT point = {onScreen.x, onScreen.y};
    ScreenToClient(native.GetWindowHandle(), &point);
    const CRecipient target(manager_, FindTarget({point.x, point.y}));
    // Starts as not taken, so that a 0 found afterwards can only have been set by a handler. With
    // no enabled target it stays 1 and the window gets the event.
    native.SetResult(1);
    if (target.Get() && target.Get()->IsEnabled()) target.Get()->GetLightMouseTarget().OnMouseWheel(event);
    if (target.IsHostAlive() && native.GetResult() != 0) window_.OnMouseWheel(event);
}

} // namespace Korvo::GUI
