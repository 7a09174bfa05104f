// Turns the mouse into positions of a parameter: what knobs, sliders and texts have in common.
//
// Dragging upwards raises the parameter, with Shift ten times finer. Alt and a click, or the right button, go
// back to the default, the wheel moves by notches, and a double click opens a field to type into.
#pragma once

#include "Korvo/DataModel/GUIWidgets/Input/CParamDrag.h"
#include "Korvo/DataModel/GUIWidgets/Input/CParamGesture.h"
#include "Korvo/DataModel/GUIWidgets/Input/WidgetStates.h"
#include "Korvo/GUI/LightWidgets/CLightWidget.h"

namespace Korvo::DataModel::GUIWidgets {

class CParamKnobMouseControl : public GUI::CMouseTarget {
public:
    // All of them belong to the widget, as this object does. Events go on to the widget's own mouse target.
    CParamKnobMouseControl(GUI::CLightWidget& widget, CParamGesture& gesture, CPushableWidgetState& state)
        : CMouseTarget(&widget.GetMouseTarget()), gesture_(gesture), widget_(widget), state_(state) {}

    void SetPixelRange(int pixels) { pixelRange_ = pixels; } // for the whole range
    void SetHorizontal(bool horizontal) { isHorizontal_ = horizontal; }
    bool IsHorizontal() const { return isHorizontal_; }

    void OnLeftButtonDown(const GUI::IMouseEvent& event) override;
    void OnLeftButtonUp(const GUI::IMouseEvent& event) override;
    void OnLeftDoubleClick(const GUI::IMouseEvent& event) override;
    void OnRightButtonDown(const GUI::IMouseEvent& event) override;
    void OnRightButtonUp(const GUI::IMouseEvent& event) override;
    void OnMouseDrag(const GUI::IMouseEvent& event) override;
    void OnMouseWheel(const GUI::IMouseWheelEvent& event) override;

protected:
    // Where a press on the widget begins: sliders jump first. False when the widget is gone.
    virtual bool Press(const GUI::IMouseEvent& event);

    CParamGesture& gesture_;

private:
    bool Turn(const GUI::IMouseEvent& event);
    // Along the way to drag, upwards or to the right.
    int GetPixel(const GUI::IMouseEvent& event) const;

    GUI::CLightWidget& widget_;
    CPushableWidgetState& state_;
    CParamDrag drag_;
    int pixelRange_ = 60;
    bool isHorizontal_ = false;
    Core::CLifeMark life_;
};

} // namespace Korvo::DataModel::GUIWidgets
