// Steps a parameter through its positions: one for each press that counts. Alt and a click, the right button
// or the D key go back to the default.
#pragma once

#include "Korvo/DataModel/GUIWidgets/Input/CParamGesture.h"
#include "Korvo/DataModel/GUIWidgets/Input/CPressControl.h"

namespace Korvo::DataModel::GUIWidgets {

class CButtonUserControl : public CPressControl {
public:
    // All of them belong to the widget, as this object does.
    CButtonUserControl(GUI::CLightWidget& widget, CParamGesture& gesture, CPushableWidgetState& state)
        : CPressControl(widget, state), gesture_(gesture) {}

    void SetLoop(bool loop) { loops_ = loop; } // from the last position to the first

    void OnLeftButtonDown(const GUI::IMouseEvent& event) override;
    void OnLeftButtonUp(const GUI::IMouseEvent& event) override;
    void OnRightButtonDown(const GUI::IMouseEvent& event) override;
    void OnRightButtonUp(const GUI::IMouseEvent& event) override;

    void OnKeyDown(const GUI::IKeyEvent& event) override;
    bool WantsKey(const GUI::IKeyEvent& event) override;

protected:
    void Begin() override { gesture_.Begin(CParamGesture::ByPress); }
    void End(bool counts) override {
        if (!counts || Advance()) gesture_.End(CParamGesture::ByPress);
    }

private:
    bool Advance(); // false when the widget is gone

    CParamGesture& gesture_;
    bool loops_ = true;
};

} // namespace Korvo::DataModel::GUIWidgets
