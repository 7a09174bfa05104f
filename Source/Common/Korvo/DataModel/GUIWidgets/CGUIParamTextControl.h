// A parameter as text that is edited like a knob. Its colour says what the mouse is doing with it.
#pragma once

#include "Korvo/DataModel/Controls/CParamControl.h"
#include "Korvo/DataModel/GUIWidgets/CGUIParamTextWidget.h"
#include "Korvo/DataModel/GUIWidgets/CParamKnobKeyboardControl.h"
#include "Korvo/DataModel/GUIWidgets/CParamKnobMouseControl.h"

#include <array>

namespace Korvo::DataModel::GUIWidgets {

class CTextControlGraphics : public Graphics::CTextDrawer {
public:
    // Both outlive the graphics.
    CTextControlGraphics(Core::TIConstValue<const char*>& text,
                         Core::TIConstValue<PushableWidget::EStateValue>& state)
        : CTextDrawer(text), state_(state) {
        state_.GetValueChangedEventProvider().AddListener(followState_);
    }
    ~CTextControlGraphics() override { state_.GetValueChangedEventProvider().RemoveListener(&followState_); }

    void SetStateTextColor(PushableWidget::EStateValue state, const Graphics::CColor& color) {
        if (color == colors_[state]) return;
        colors_[state] = color;
        FollowState();
    }

private:
    void FollowState() { SetTextColor(colors_[state_.GetValue()]); }

    Core::TIConstValue<PushableWidget::EStateValue>& state_;
    std::array<Graphics::CColor, PushableWidget::StatesCount> colors_; // black
    Core::TCommand<CTextControlGraphics> followState_{this, &CTextControlGraphics::FollowState};
};

class CGUIParamTextControl : public GUI::CLightWidget {
public:
    CGUIParamTextControl(Objects::ICaptureParam* param, bool transparent) : control_(param), viewer_(param) {
        SetAutoFocus(true);
        ConnectGraphics();
        graphics_.SetTransparentBackground(transparent);
        CGUIParamTextWidget::SetSystemTextColors(graphics_);
    }
    ~CGUIParamTextControl() override { DisconnectGraphics(); }

    // Connects the text along with the control.
    void Connect(Objects::ICaptureParam* param) {
        control_.Connect(param);
        viewer_.Connect(param);
    }

    Controls::CParamControl& GetControl() { return control_; }
    Controls::CParamTextViewer& GetTextViewer() { return viewer_; }
    CPushableWidgetState& GetState() { return state_; }
    CTextControlGraphics& GetGraphics() override { return graphics_; }
    GUI::IMouseTarget& GetMouseControl() override { return mouse_; }
    GUI::IKeyboardTarget& GetKeyboardControl() override { return keyboard_; }

    void SetPixelRange(int pixels) {
        mouse_.SetPixelRange(pixels);
        keyboard_.SetSteps(pixels);
    }
    void SetHorizontal(bool horizontal) { mouse_.SetHorizontal(horizontal); }

private:
    Controls::CParamControl control_;
    Controls::CParamTextViewer viewer_;
    CPushableWidgetState state_{*this};
    CTextControlGraphics graphics_{viewer_, state_};
    CParamGesture gesture_{control_};
    CParamKnobMouseControl mouse_{*this, gesture_, state_};
    CParamKnobKeyboardControl keyboard_{*this, gesture_};
};

} // namespace Korvo::DataModel::GUIWidgets
