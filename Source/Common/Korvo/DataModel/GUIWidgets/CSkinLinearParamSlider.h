// The slider: a track that fills with a parameter, and a thumb to move it by. A click on the track jumps
// there.
#pragma once

#include "Korvo/DataModel/GUIWidgets/TDraggedParamWidget.h"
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

// Its pixel range can be set until the track changes its size: then the thumb follows the mouse again.
class CSkinLinearParamSlider : public TDraggedParamWidget<CParamSliderMouseTarget> {
public:
    explicit CSkinLinearParamSlider(Objects::ICaptureParam* param);

    CSkinParamLinearSliderGraphics& GetGraphics() override { return graphics_; }

    void SetHorizontal(bool horizontal); // the track and the way to drag
    void UpdatePixelRange();

private:
    CSkinParamLinearSliderGraphics graphics_{GetControl(), GetWidgetState()};
    Core::TReaction<CSkinLinearParamSlider> followTrack_{graphics_.GetTrack().GetSizeChangedEvents(), this,
                                                         &CSkinLinearParamSlider::UpdatePixelRange};
    CGraphicsConnection connection_{*this};
};

} // namespace Korvo::DataModel::GUIWidgets
