// What buttons and switches have in common: the left button or a key presses the widget, and letting go over
// it counts. What leaves the widget while it is held counts again when it comes back.
#pragma once

#include "Korvo/Core/CLifeMark.h"
#include "Korvo/DataModel/GUIWidgets/Input/WidgetStates.h"
#include "Korvo/GUI/LightWidgets/CLightWidget.h"

namespace Korvo::DataModel::GUIWidgets {

class CPressControl : public GUI::CMouseTarget, public GUI::CKeyboardTarget {
public:
    // Both belong to the widget, as this object does. Events go on to the widget's own targets.
    CPressControl(GUI::CLightWidget& widget, CPushableWidgetState& state)
        : CMouseTarget(&widget.GetMouseTarget()),
          CKeyboardTarget(&widget.GetKeyboardTarget()),
          widget_(widget),
          state_(state) {}

    void OnLeftButtonDown(const GUI::IMouseEvent& event) override;
    void OnLeftButtonUp(const GUI::IMouseEvent& event) override;
    void OnLeftDoubleClick(const GUI::IMouseEvent& event) override; // two clicks press it twice
    void OnMouseEnter(const GUI::IMouseEvent& event) override;
    void OnMouseLeave(const GUI::IEvent& event) override;

    void OnKeyDown(const GUI::IKeyEvent& event) override;
    void OnKeyUp(const GUI::IKeyEvent& event) override;
    bool WantsKey(const GUI::IKeyEvent& event) override;
    void OnFocusLost(const GUI::IEvent& event) override;

protected:
    // What a press does, and its end, which doesn't always count. The widget may go in both.
    virtual void Begin() {}
    virtual void End(bool counts) = 0;
    virtual bool IsPressingKey(int key) const; // Return, the arrows and the page keys

    bool IsPressed() const { return state_.IsPushed(); }

private:
    // Both return false when the widget is gone.
    bool Press();
    bool Release(bool counts);

    GUI::CLightWidget& widget_;
    CPushableWidgetState& state_;
    bool wasPressedAtLeave_ = false;
    Core::CLifeMark life_;
};

} // namespace Korvo::DataModel::GUIWidgets
