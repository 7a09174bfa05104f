// Buttons that step a parameter through its positions, and switches that hold it for a moment: each with
// images, or invisible over whatever else shows the parameter.
#pragma once

#include "Korvo/DataModel/Controls/CParamControl.h"
#include "Korvo/DataModel/GUIWidgets/CButtonUserControl.h"
#include "Korvo/DataModel/GUIWidgets/CPushableImageWidgetGraphics.h"
#include "Korvo/DataModel/GUIWidgets/CToggleSwitchUserControl.h"
#include "Korvo/DataModel/GUIWidgets/TFilmStripGraphics.h"
#include "Korvo/Graphics/C2DEmptyGraphics.h"

namespace Korvo::DataModel::GUIWidgets {

// What the four have in common. TUserControl turns the mouse and the keys into positions.
template <class TUserControl>
class TParamButton : public GUI::CLightWidget {
public:
    Controls::CParamControl& GetControl() { return control_; }
    CPushableWidgetState& GetState() { return state_; }
    TUserControl& GetUserControl() { return user_; }
    GUI::IMouseTarget& GetMouseControl() override { return user_; }
    GUI::IKeyboardTarget& GetKeyboardControl() override { return user_; }

protected:
    explicit TParamButton(Objects::ICaptureParam* param) : control_(param) {}

    Controls::CParamControl control_;
    CPushableWidgetState state_{*this};

private:
    CParamGesture gesture_{control_};
    TUserControl user_{*this, gesture_, state_};
};

class CGUIImageParamButton : public TParamButton<CButtonUserControl> {
public:
    explicit CGUIImageParamButton(Objects::ICaptureParam* param) : TParamButton(param) {
        SetAutoFocus(true);
        ConnectGraphics();
    }
    ~CGUIImageParamButton() override { DisconnectGraphics(); }

    void SetLoop(bool loop) { GetUserControl().SetLoop(loop); }
    CParamKnobGraphics& GetGraphics() override {
        return graphics_;
    } // its images count is the number of positions

private:
    CParamKnobGraphics graphics_{control_, state_};
};

class CGUIInvisibleParamButton : public TParamButton<CButtonUserControl> {
public:
    explicit CGUIInvisibleParamButton(Objects::ICaptureParam* param) : TParamButton(param) {
        SetAutoFocus(true);
        ConnectGraphics();
    }
    ~CGUIInvisibleParamButton() override { DisconnectGraphics(); }

    void SetLoop(bool loop) { GetUserControl().SetLoop(loop); }
    Graphics::C2DEmptyGraphics& GetGraphics() override { return graphics_; }

private:
    Graphics::C2DEmptyGraphics graphics_;
};

class CGUIImageParamToggleSwitch : public TParamButton<CToggleSwitchUserControl> {
public:
    explicit CGUIImageParamToggleSwitch(Objects::ICaptureParam* param) : TParamButton(param) {
        SetAutoFocus(true);
        control_.SetStepsCount(2);
        ConnectGraphics();
    }
    ~CGUIImageParamToggleSwitch() override { DisconnectGraphics(); }

    CPushableImageWidgetGraphics& GetGraphics() override { return graphics_; }

private:
    CPushableImageWidgetGraphics graphics_{state_};
};

class CGUIInvisibleParamToggleSwitch : public TParamButton<CToggleSwitchUserControl> {
public:
    explicit CGUIInvisibleParamToggleSwitch(Objects::ICaptureParam* param) : TParamButton(param) {
        SetAutoFocus(true);
        control_.SetStepsCount(2);
        ConnectGraphics();
    }
    ~CGUIInvisibleParamToggleSwitch() override { DisconnectGraphics(); }

    Graphics::C2DEmptyGraphics& GetGraphics() override { return graphics_; }

private:
    Graphics::C2DEmptyGraphics graphics_;
};

} // namespace Korvo::DataModel::GUIWidgets
