// Turns the mouse into positions of a parameter: what knobs, sliders and texts have in common.
//
// Dragging upwards raises the parameter, with Shift ten times finer. Alt and a click, or the right button, go
// back to the default, the wheel moves by notches, and a double click opens a field to type into.
#pragma once

#include "Korvo/DataModel/GUIWidgets/CParamGesture.h"
#include "Korvo/DataModel/GUIWidgets/FineEditDialogs.h"
#include "Korvo/DataModel/GUIWidgets/WidgetStates.h"
#include "Korvo/GUI/CLightWidget.h"

namespace Korvo::DataModel::GUIWidgets {

class CParamKnobMouseControl : public GUI::CMouseTarget {
public:
    // All of them belong to the widget, as this object does. Events go on to the widget's own mouse target.
    CParamKnobMouseControl(GUI::CLightWidget& widget, CParamGesture& gesture, CPushableWidgetState& state)
        : CMouseTarget(&widget.GetMouseTarget()), gesture_(gesture), widget_(widget), state_(state) {}

    void SetPixelRange(int pixels) { pixelRange_ = static_cast<float>(pixels); } // for the whole range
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
    // From a point on: a change of the sensitivity begins anew where the mouse is.
    struct CDrag {
        Core::C2DPoint anchor;
        Core::C2DPoint last;
        float startPosition = 0;
        bool isFine = false;
    };

    bool Turn(const GUI::IMouseEvent& event);

    GUI::CLightWidget& widget_;
    CPushableWidgetState& state_;
    CDrag drag_;
    float pixelRange_ = 60;
    bool isHorizontal_ = false;
    std::unique_ptr<CGUISysParamFineEditDialog> dialog_; // the last one it opened
    Core::CLifeMark life_;
};

// How much finer a continuous control moves now: 1, or 0.1 and the like with Shift.
float GetFineFactor(const Controls::IParamControl& control);
// What a notch of the wheel or a key moves, as a part of the range. A continuous control has as many steps as
// the caller says; 0 for none.
float GetStep(const Controls::IParamControl& control, float stepsOfRange);

} // namespace Korvo::DataModel::GUIWidgets
