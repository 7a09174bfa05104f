// Two or three parameters under the keyboard: the arrows move x and y, the page keys y, "+" and "-" z. "D"
// goes back to the defaults and "E" opens a field to type z into.
#pragma once

#include "Korvo/DataModel/GUIWidgets/Input/CPadAxes.h"
#include "Korvo/GUI/LightWidgets/CLightWidget.h"

namespace Korvo::DataModel::GUIWidgets {

class CScratchPadKeyboardControl : public GUI::CKeyboardTarget {
public:
    // Both belong to the widget, as this object does.
    CScratchPadKeyboardControl(GUI::CLightWidget& widget, CPadAxes& axes)
        : CKeyboardTarget(&widget.GetKeyboardTarget()), widget_(widget), axes_(axes) {}

    void OnKeyDown(const GUI::IKeyEvent& event) override;
    void OnKeyUp(const GUI::IKeyEvent& event) override;
    bool WantsKey(const GUI::IKeyEvent& event) override;
    void OnFocusLost(const GUI::IEvent& event) override;

private:
    // What a key moves; no axis for other keys.
    struct CMove {
        CPadAxis* axis = nullptr;
        int direction = 0;
        bool isPage = false;
    };

    CMove GetMove(int key) const;
    void SetFineMode(bool fine);
    // Both return false when the widget is gone.
    bool HandleCharacter(const GUI::IKeyEvent& event);
    bool HandleKey(const GUI::IKeyEvent& event);

    GUI::CLightWidget& widget_;
    CPadAxes& axes_;
};

} // namespace Korvo::DataModel::GUIWidgets
