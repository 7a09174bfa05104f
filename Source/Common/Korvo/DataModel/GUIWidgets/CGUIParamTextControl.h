// A parameter as text that is edited like a knob. Its colour says what the mouse is doing with it.
#pragma once

#include "Korvo/DataModel/GUIWidgets/Native/CGUIParamTextWidget.h"
#include "Korvo/DataModel/GUIWidgets/TDraggedParamWidget.h"

#include <array>

namespace Korvo::DataModel::GUIWidgets {

class CTextControlGraphics : public Graphics::CTextDrawer {
public:
    // Both outlive the graphics.
    CTextControlGraphics(Core::TIConstValue<const char*>& text,
                         Core::TIConstValue<PushableWidget::EStateValue>& state)
        : CTextDrawer(text), state_(state) {}

    void SetStateTextColor(PushableWidget::EStateValue state, const Graphics::CColor& color) {
        if (color == colors_[state]) return;
        colors_[state] = color;
        FollowState();
    }

private:
    void FollowState() { SetTextColor(colors_[state_.GetValue()]); }

    Core::TIConstValue<PushableWidget::EStateValue>& state_;
    std::array<Graphics::CColor, PushableWidget::StatesCount> colors_; // black
    Core::TReaction<CTextControlGraphics> followState_{state_.GetValueChangedEventProvider(), this,
                                                       &CTextControlGraphics::FollowState};
};

class CGUIParamTextControl : public TDraggedParamWidget<> {
public:
    CGUIParamTextControl(Objects::ICaptureParam* param, bool transparent)
        : TDraggedParamWidget(param), viewer_(param) {
        graphics_.SetTransparentBackground(transparent);
        CGUIParamTextWidget::SetSystemTextColors(graphics_);
    }

    // Connects the text along with the control.
    void Connect(Objects::ICaptureParam* param) {
        GetControl().Connect(param);
        viewer_.Connect(param);
    }

    Controls::CParamTextViewer& GetTextViewer() { return viewer_; }
    CTextControlGraphics& GetGraphics() override { return graphics_; }

private:
    Controls::CParamTextViewer viewer_;
    CTextControlGraphics graphics_{viewer_, GetState()};
    CGraphicsConnection connection_{*this};
};

} // namespace Korvo::DataModel::GUIWidgets
