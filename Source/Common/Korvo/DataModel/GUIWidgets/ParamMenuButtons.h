// Buttons that open a menu of a parameter's values, with pictures or invisible over whatever else shows the
// parameter. The wheel and the keys turn it as they turn a knob, and the right button brings the default
// back. A continuous parameter has no menu, unless its control has a number of steps.
#pragma once

#include "Korvo/Core/THolder.h"
#include "Korvo/DataModel/Controls/CParamControl.h"
#include "Korvo/DataModel/Controls/CParamTextViewer.h"
#include "Korvo/DataModel/GUIWidgets/ActionButtons.h"
#include "Korvo/DataModel/GUIWidgets/Input/CParamKnobKeyboardControl.h"
#include "Korvo/DataModel/Objects/CAction.h"

namespace Korvo::DataModel::GUIWidgets {

class CParamMenu {
public:
    explicit CParamMenu(Objects::ICaptureParam* param) : control_(param), texts_(param) {}

    Controls::CParamControl& GetControl() { return control_; }
    Controls::CParamTextViewer& GetTextViewer() { return texts_; } // of the same parameter
    CParamGesture& GetGesture() { return gesture_; }
    Objects::CAction& GetAction() { return action_; } // opens the menu
    void SetWidget(const GUI::ILightWidget& widget) { widget_ = &widget; }

private:
    void Open(); // beside the widget; one gesture, in which the widget may go

    const GUI::ILightWidget* widget_ = nullptr;
    Controls::CParamControl control_;
    Controls::CParamTextViewer texts_;
    CParamGesture gesture_{control_};
    Core::TCommand<CParamMenu> open_{this, &CParamMenu::Open};
    Objects::CAction action_{&open_, false};
    Core::CLifeMark life_;
};

// Stands before the button's own control.
class CParamMenuMouseControl : public GUI::CMouseTarget {
public:
    CParamMenuMouseControl(GUI::IMouseTarget& button, CParamGesture& gesture)
        : CMouseTarget(&button), gesture_(gesture) {}

    void OnRightClick(const GUI::IMouseEvent& event) override;
    void OnMouseWheel(const GUI::IMouseWheelEvent& event) override;

private:
    CParamGesture& gesture_;
    Core::CLifeMark life_;
};

template <class TButton>
class TParamMenuButton : private Core::TRefHolder<CParamMenu>, public TButton {
public:
    explicit TParamMenuButton(Objects::ICaptureParam* param) : TRefHolder(param), TButton(held_.GetAction()) {
        held_.SetWidget(*this);
        keyboard_.SetTarget(&TButton::GetKeyboardControl()); // Return opens the menu
    }

    Controls::CParamControl& GetControl() { return held_.GetControl(); }
    Controls::CParamTextViewer& GetTextViewer() { return held_.GetTextViewer(); }
    GUI::IMouseTarget& GetMouseControl() override { return mouse_; }
    GUI::IKeyboardTarget& GetKeyboardControl() override { return keyboard_; }

private:
    CParamMenuMouseControl mouse_{TButton::GetMouseControl(), held_.GetGesture()};
    CParamKnobKeyboardControl keyboard_{*this, held_.GetGesture()};
};

using CGUIImageParamDropDownList = TParamMenuButton<CGUIImageActionButton>;
using CGUIInvisibleParamDropDownList = TParamMenuButton<CGUIInvisibleActionButton>;

} // namespace Korvo::DataModel::GUIWidgets
