// Buttons that step a parameter through its positions, and switches that hold it for a moment: each with
// images, or invisible over whatever else shows the parameter.
#pragma once

#include "Korvo/DataModel/Controls/CParamControl.h"
#include "Korvo/DataModel/GUIWidgets/CPushableImageWidgetGraphics.h"
#include "Korvo/DataModel/GUIWidgets/Input/CButtonUserControl.h"
#include "Korvo/DataModel/GUIWidgets/Input/CToggleSwitchUserControl.h"
#include "Korvo/DataModel/GUIWidgets/TFilmStripGraphics.h"
#include "Korvo/Graphics/Drawers/C2DEmptyGraphics.h"

#include <type_traits>

namespace Korvo::DataModel::GUIWidgets {

// TUserControl turns the mouse and the keys into positions.
template <class TUserControl, class TGraphics>
class TParamButton : public GUI::CLightWidget {
public:
    explicit TParamButton(Objects::ICaptureParam* param) : control_(param) { SetAutoFocus(true); }

    void SetLoop(bool loop) { user_.SetLoop(loop); } // of buttons only

    Controls::CParamControl& GetControl() { return control_; }
    CPushableWidgetState& GetState() { return state_; }
    TGraphics& GetGraphics() override { return graphics_; } // film strips set the number of positions
    GUI::IMouseTarget& GetMouseControl() override { return user_; }
    GUI::IKeyboardTarget& GetKeyboardControl() override { return user_; }

private:
    // Of what there is, each graphics takes what it follows.
    static TGraphics MakeGraphics(Controls::CParamControl& control, CPushableWidgetState& state) {
        if constexpr (std::is_constructible_v<TGraphics, Controls::CParamControl&, CPushableWidgetState&>)
            return TGraphics(control, state);
        else if constexpr (std::is_constructible_v<TGraphics, CPushableWidgetState&>)
            return TGraphics(state);
        else
            return TGraphics();
    }

    Controls::CParamControl control_;
    CPushableWidgetState state_{*this};
    TGraphics graphics_ = MakeGraphics(control_, state_);
    CParamGesture gesture_{control_};
    TUserControl user_{*this, gesture_, state_};
    CGraphicsConnection connection_{*this};
};

using CGUIImageParamButton = TParamButton<CButtonUserControl, CParamKnobGraphics>;
using CGUIInvisibleParamButton = TParamButton<CButtonUserControl, Graphics::C2DEmptyGraphics>;
using CGUIImageParamToggleSwitch = TParamButton<CToggleSwitchUserControl, CPushableImageWidgetGraphics>;
using CGUIInvisibleParamToggleSwitch = TParamButton<CToggleSwitchUserControl, Graphics::C2DEmptyGraphics>;

} // namespace Korvo::DataModel::GUIWidgets
