// The slider: a track that fills with a parameter, and a thumb to move it by. A click on the track jumps
// there.
#pragma once

#include "Korvo/DataModel/Controls/CParamControl.h"
#include "Korvo/DataModel/GUIWidgets/CParamKnobKeyboardControl.h"
#include "Korvo/DataModel/GUIWidgets/CParamKnobMouseControl.h"
#include "Korvo/DataModel/GUIWidgets/TGUISkinParamLinearMeterGraphics.h"

namespace Korvo::DataModel::GUIWidgets {

class CSkinParamLinearSliderGraphics
    : public TGUISkinParamLinearMeterGraphics<GUI::IWidgetBase::EWidgetState, 4> {
public:
    CSkinParamLinearSliderGraphics(Controls::IParamViewer& viewer,
                                   Core::TIConstValue<GUI::IWidgetBase::EWidgetState>& state)
        : TGUISkinParamLinearMeterGraphics(viewer, state) {
        UpdateState();
        UpdateValue();
    }

protected:
    int MapState(GUI::IWidgetBase::EWidgetState state) const override { return state; }
};

class CParamSliderMouseTarget : public CParamKnobMouseControl {
public:
    CParamSliderMouseTarget(GUI::CLightWidget& widget, CParamGesture& gesture, CPushableWidgetState& state,
                            CSkinParamLinearSliderGraphics& graphics)
        : CParamKnobMouseControl(widget, gesture, state), graphics_(graphics) {}

protected:
    bool Press(const GUI::IMouseEvent& event) override;

private:
    float GetPositionAt(const Core::C2DPoint& point) const;

    CSkinParamLinearSliderGraphics& graphics_;
};

class CSkinLinearParamSlider : public GUI::CLightWidget {
public:
    explicit CSkinLinearParamSlider(Objects::ICaptureParam* param);
    ~CSkinLinearParamSlider() override;

    Controls::CParamControl& GetControl() { return control_; }
    CPushableWidgetState& GetState() { return state_; }
    CSkinParamLinearSliderGraphics& GetGraphics() override { return graphics_; }
    GUI::IMouseTarget& GetMouseControl() override { return mouse_; }
    GUI::IKeyboardTarget& GetKeyboardControl() override { return keyboard_; }

    // Until the track changes its size: then the thumb follows the mouse again.
    void SetPixelRange(int pixels);
    void SetHorizontal(bool horizontal); // the track and the way to drag
    void UpdatePixelRange();

private:
    Controls::CParamControl control_;
    CPushableWidgetState state_{*this};
    CSkinParamLinearSliderGraphics graphics_{control_, GetWidgetState()};
    CParamGesture gesture_{control_};
    CParamSliderMouseTarget mouse_{*this, gesture_, state_, graphics_};
    CParamKnobKeyboardControl keyboard_{*this, gesture_};
    Core::TCommand<CSkinLinearParamSlider> followTrack_{this, &CSkinLinearParamSlider::UpdatePixelRange};
};

} // namespace Korvo::DataModel::GUIWidgets
