// Receives what the mouse does over a widget. Every press ends with a button-up, also when the mouse is taken
// away in between; then no click follows.
//
// From the window to a knob, each calls the next: CWidget (Native/CWidgetMouse.cpp) makes presses, drags and
// clicks of the window's messages; CLightWidgetAdapter::CMouseTarget finds the light widget beneath, and
// keeps to it while a button is held; CLightWidget::CLightMouseTarget keeps that widget's state, and
// afterwards tells its listeners and gives it the keyboard; the widget's control, CParamKnobMouseControl,
// turns the drag into a value. GUI::CMouseTarget is what such controls derive from, and
// COpenGLWidget::CMouseTarget is the control of 3-D views.
//
// The wheel goes the same way once it is at the window under the mouse (Native/MouseWheel.h), and on to the
// window's parents until somebody takes it: a light widget by setting the native event's result to 0, a
// native one by not passing it on.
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
