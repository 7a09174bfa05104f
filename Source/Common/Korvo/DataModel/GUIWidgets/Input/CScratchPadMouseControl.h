// Two or three parameters under one mouse: dragging moves x to the right and y upwards, with Shift finer, and
// the wheel moves z. Alt and a click, or the right button, go back to the defaults; a double click opens a
// field to type z into.
#pragma once

#include "Korvo/DataModel/GUIWidgets/Input/CPadAxes.h"
#include "Korvo/DataModel/GUIWidgets/Input/CParamDrag.h"
#include "Korvo/DataModel/GUIWidgets/Input/WidgetStates.h"
#include "Korvo/GUI/LightWidgets/CLightWidget.h"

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
    // All of them return false when the widget is gone.
    bool Press(const GUI::IMouseEvent& event);
    bool Move(const GUI::IMouseEvent& event);

    void SetFineMode(bool fine);
    bool IsFineMode() const { return axes_.x.control.IsFineMode() || axes_.y.control.IsFineMode(); }

    GUI::CLightWidget& widget_;
    CPadAxes& axes_;
    CPushableWidgetState* state_;
    CParamDrag xDrag_, yDrag_;
    Core::CLifeMark life_;
};

} // namespace Korvo::DataModel::GUIWidgets
