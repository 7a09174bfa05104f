// The receivers of a widget that installs none of its own: they hand each message back to its window, so that
// native controls behave as the system made them.
#pragma once

#include "Korvo/GUI/IKeyboardTarget.h"
#include "Korvo/GUI/IMouseTarget.h"
#include "Korvo/GUI/IWidgetEventsTarget.h"
#include "Korvo/GUI/IWindowProc.h"

namespace Korvo::GUI {

// Clicks, entering and dragging have no message of their own and do nothing.
class CNativeMouseTarget : public virtual IMouseTarget {
public:
    explicit CNativeMouseTarget(IWindowProc& window) : window_(window) {}

    void OnLeftButtonDown(const IMouseEvent& event) override;
    void OnLeftButtonUp(const IMouseEvent& event) override;
    void OnLeftClick(const IMouseEvent&) override {}
    void OnLeftDoubleClick(const IMouseEvent& event) override;
    void OnRightButtonDown(const IMouseEvent& event) override;
    void OnRightButtonUp(const IMouseEvent& event) override;
    void OnRightClick(const IMouseEvent&) override {}
    void OnRightDoubleClick(const IMouseEvent& event) override;
    void OnMouseEnter(const IMouseEvent&) override {}
    void OnMouseMove(const IMouseEvent& event) override;
    void OnMouseHover(const IMouseEvent& event) override;
    void OnMouseLeave(const IEvent& event) override;
    void OnMouseDrag(const IMouseEvent&) override {}
    void OnMouseWheel(const IMouseWheelEvent& event) override;

private:
    IWindowProc& window_;
};

// Asks the window which keys it wants, as dialogs do.
class CNativeKeyboardTarget : public virtual IKeyboardTarget {
public:
    explicit CNativeKeyboardTarget(IWindowProc& window) : window_(window) {}

    void OnKeyDown(const IKeyEvent& event) override;
    void OnKeyUp(const IKeyEvent& event) override;
    void OnHotKey(const IHotKeyEvent& event) override;
    bool WantsKey(const IKeyEvent& event) override;
    void OnFocusGained(const IEvent& event) override;
    void OnFocusLost(const IEvent& event) override;

private:
    IWindowProc& window_;
};

class CNativeWidgetEventsHandler : public virtual IWidgetEventsTarget {
public:
    explicit CNativeWidgetEventsHandler(IWindowProc& window) : window_(window) {}

    void OnSize(const ISizeEvent& event) override;
    void OnMove(const IPositionEvent& event) override;
    void OnEnable(const IEnableEvent& event) override;
    bool OnCreate(const IWindowCreateEvent&) override { return true; }
    void OnDestroy(const IEvent& event) override;

private:
    IWindowProc& window_;
};

} // namespace Korvo::GUI
