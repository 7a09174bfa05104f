// Steps a parameter through its positions: one for each press and release over the widget, or of a key. What
// leaves the widget while it is held counts again when it comes back.
#pragma once

#include "Korvo/DataModel/GUIWidgets/Input/CParamGesture.h"
#include "Korvo/DataModel/GUIWidgets/Input/WidgetStates.h"
#include "Korvo/GUI/LightWidgets/CLightWidget.h"

namespace Korvo::DataModel::GUIWidgets {

class CButtonUserControl : public GUI::CMouseTarget, public GUI::CKeyboardTarget {
public:
    // All of them belong to the widget, as this object does.
    CButtonUserControl(GUI::CLightWidget& widget, CParamGesture& gesture, CPushableWidgetState& state)
        : CMouseTarget(&widget.GetMouseTarget()),
          CKeyboardTarget(&widget.GetKeyboardTarget()),
          widget_(widget),
          gesture_(gesture),
          state_(state) {}

    void SetLoop(bool loop) { loops_ = loop; } // from the last position to the first

    void OnLeftButtonDown(const GUI::IMouseEvent& event) override;
    void OnLeftButtonUp(const GUI::IMouseEvent& event) override;
    void OnLeftDoubleClick(const GUI::IMouseEvent& event) override;
    void OnRightButtonDown(const GUI::IMouseEvent& event) override;
    void OnRightButtonUp(const GUI::IMouseEvent& event) override;
    void OnMouseEnter(const GUI::IMouseEvent& event) override;
    void OnMouseLeave(const GUI::IEvent& event) override;

    void OnKeyDown(const GUI::IKeyEvent& event) override;
    void OnKeyUp(const GUI::IKeyEvent& event) override;
    bool WantsKey(const GUI::IKeyEvent& event) override;
    void OnFocusLost(const GUI::IEvent& event) override;

private:
    // All of them return false when the widget is gone.
    bool Press();
    bool Release(bool advance);
    bool Advance();

    GUI::CLightWidget& widget_;
    CParamGesture& gesture_;
    CPushableWidgetState& state_;
    bool wasPushedAtLeave_ = false;
    bool loops_ = true;
    Core::CLifeMark life_;
};

// Return, the arrows and the page keys.
bool IsPressingKey(int key);

} // namespace Korvo::DataModel::GUIWidgets
