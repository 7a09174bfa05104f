// Holds a parameter at its upper position for as long as the widget or a key is held.
#pragma once

#include "Korvo/DataModel/GUIWidgets/Input/CParamGesture.h"
#include "Korvo/DataModel/GUIWidgets/Input/WidgetStates.h"
#include "Korvo/GUI/LightWidgets/CLightWidget.h"

namespace Korvo::DataModel::GUIWidgets {

class CToggleSwitchUserControl : public GUI::CMouseTarget, public GUI::CKeyboardTarget {
public:
    // All of them belong to the widget, as this object does.
    CToggleSwitchUserControl(GUI::CLightWidget& widget, CParamGesture& gesture, CPushableWidgetState& state)
        : CMouseTarget(&widget.GetMouseTarget()),
          CKeyboardTarget(&widget.GetKeyboardTarget()),
          gesture_(gesture),
          state_(state) {
        gesture_.GetControl().SetStepsCount(2);
    }
    ~CToggleSwitchUserControl() override;

    void OnLeftButtonDown(const GUI::IMouseEvent& event) override;
    void OnLeftButtonUp(const GUI::IMouseEvent& event) override;
    void OnLeftDoubleClick(const GUI::IMouseEvent& event) override;
    void OnMouseEnter(const GUI::IMouseEvent& event) override;
    void OnMouseLeave(const GUI::IEvent& event) override;

    void OnKeyDown(const GUI::IKeyEvent& event) override;
    void OnKeyUp(const GUI::IKeyEvent& event) override;
    bool WantsKey(const GUI::IKeyEvent& event) override;
    void OnFocusLost(const GUI::IEvent& event) override;

private:
    bool SetPressed(bool pressed); // false when the widget is gone

    CParamGesture& gesture_;
    CPushableWidgetState& state_;
    bool isPressed_ = false;
    bool wasPressedAtLeave_ = false;
    Core::CLifeMark life_;
};

} // namespace Korvo::DataModel::GUIWidgets
