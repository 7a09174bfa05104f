// Two or three parameters under one mouse: dragging moves x to the right and y upwards, with Shift finer, and
// the wheel moves z. Alt and a click, or the right button, go back to the defaults; a double click opens a
// field to type z into.
#pragma once

#include "Korvo/DataModel/GUIWidgets/CPadAxes.h"
#include "Korvo/DataModel/GUIWidgets/WidgetStates.h"
#include "Korvo/GUI/CLightWidget.h"

namespace Korvo::DataModel::GUIWidgets {

class CScratchPadMouseControl : public GUI::CMouseTarget {
public:
    // All of them belong to the widget, as this object does. Without a state the widget never looks pressed.
    CScratchPadMouseControl(GUI::CLightWidget& widget, CPadAxes& axes, CPushableWidgetState* state)
        : CMouseTarget(&widget.GetMouseTarget()), widget_(widget), axes_(axes), state_(state) {}

    void OnLeftButtonDown(const GUI::IMouseEvent& event) override;
    void OnLeftButtonUp(const GUI::IMouseEvent& event) override;
    void OnLeftDoubleClick(const GUI::IMouseEvent& event) override;
    void OnRightButtonDown(const GUI::IMouseEvent& event) override;
    void OnRightButtonUp(const GUI::IMouseEvent& event) override;
    void OnMouseDrag(const GUI::IMouseEvent& event) override;
    void OnMouseWheel(const GUI::IMouseWheelEvent& event) override;

private:
    // From a point on: a change of the sensitivity begins anew where the mouse is.
    struct CDrag {
        Core::C2DPoint anchor;
        Core::C2DPoint last;
        float startX = 0;
        float startY = 0;
        bool isFine = false;
    };

    // All of them return false when the widget is gone.
    bool Press(const GUI::IMouseEvent& event);
    bool Move(const GUI::IMouseEvent& event);
    bool MoveAxis(CPadAxis& axis, float start, int distance);

    void SetFineMode(bool fine);
    void StartDrag(const Core::C2DPoint& position);
    bool IsFineMode() const { return axes_.x.control.IsFineMode() || axes_.y.control.IsFineMode(); }

    GUI::CLightWidget& widget_;
    CPadAxes& axes_;
    CPushableWidgetState* state_;
    CDrag drag_;
    Core::CLifeMark life_;
};

} // namespace Korvo::DataModel::GUIWidgets
