// Receives what the mouse does over a widget. Every press ends with a button-up, also when the mouse is taken
// away in between; then no click follows.
#pragma once

namespace Korvo::GUI {

class IEvent;
class IMouseEvent;
class IMouseWheelEvent;

class IMouseTarget {
public:
    virtual void OnLeftButtonDown(const IMouseEvent& event) = 0;
    virtual void OnLeftButtonUp(const IMouseEvent& event) = 0;
    virtual void OnLeftClick(const IMouseEvent& event) = 0;       // after the button-up, wherever that was
    virtual void OnLeftDoubleClick(const IMouseEvent& event) = 0; // in place of the second button-down
    virtual void OnRightButtonDown(const IMouseEvent& event) = 0;
    virtual void OnRightButtonUp(const IMouseEvent& event) = 0;
    virtual void OnRightClick(const IMouseEvent& event) = 0;
    virtual void OnRightDoubleClick(const IMouseEvent& event) = 0;
    virtual void OnMouseEnter(const IMouseEvent& event) = 0;
    virtual void OnMouseMove(const IMouseEvent& event) = 0;
    virtual void OnMouseHover(const IMouseEvent& event) = 0; // it rested for a while
    virtual void OnMouseLeave(const IEvent& event) = 0;
    virtual void OnMouseDrag(const IMouseEvent& event) = 0; // after the move, while a button is held
    virtual void OnMouseWheel(const IMouseWheelEvent& event) = 0;
    virtual ~IMouseTarget() = default;
};

} // namespace Korvo::GUI
