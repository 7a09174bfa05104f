// The knob: a film strip that turns with a parameter, and turns it.
#pragma once

#include "Korvo/DataModel/Controls/CParamControl.h"
#include "Korvo/DataModel/GUIWidgets/CParamKnobKeyboardControl.h"
#include "Korvo/DataModel/GUIWidgets/CParamKnobMouseControl.h"
#include "Korvo/DataModel/GUIWidgets/TFilmStripGraphics.h"

namespace Korvo::DataModel::GUIWidgets {

class CGUIImageParamKnob : public GUI::CLightWidget {
public:
    explicit CGUIImageParamKnob(Objects::ICaptureParam* param) : control_(param) {
        SetAutoFocus(true);
        graphics_.SetImagesCount(2);
        ConnectGraphics();
    }
    ~CGUIImageParamKnob() override { DisconnectGraphics(); }

    Controls::CParamControl& GetControl() { return control_; }
    CPushableWidgetState& GetState() { return state_; }
    CParamKnobGraphics& GetGraphics() override { return graphics_; }
    GUI::IMouseTarget& GetMouseControl() override { return mouse_; }
    GUI::IKeyboardTarget& GetKeyboardControl() override { return keyboard_; }

    void SetPixelRange(int pixels) {
        mouse_.SetPixelRange(pixels);
        keyboard_.SetSteps(pixels);
    }
    void SetHorizontal(bool horizontal) { mouse_.SetHorizontal(horizontal); }

private:
    Controls::CParamControl control_;
    CPushableWidgetState state_{*this};
    CParamKnobGraphics graphics_{control_, state_};
    CParamGesture gesture_{control_};
    CParamKnobMouseControl mouse_{*this, gesture_, state_};
    CParamKnobKeyboardControl keyboard_{*this, gesture_};
};

} // namespace Korvo::DataModel::GUIWidgets
