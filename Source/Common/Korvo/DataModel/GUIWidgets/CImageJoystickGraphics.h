// A thumb that lies where x and y are, with an image for each state of the widget. Only the thumb can be hit;
// what it moves over is somebody else's picture.
#pragma once

#include "Korvo/DataModel/Controls/IParamControl.h"
#include "Korvo/DataModel/GUIWidgets/Input/WidgetStates.h"
#include "Korvo/Graphics/Drawers/C2DGraphicsBase.h"
#include "Korvo/Graphics/Drawers/CImageCatalog.h"

namespace Korvo::DataModel::GUIWidgets {

class CImageJoystickGraphics : public Graphics::C2DGraphicsBase {
public:
    // All of them outlive it.
    CImageJoystickGraphics(CPushableWidgetState& state, Controls::IParamViewer& x, Controls::IParamViewer& y);

    Graphics::CImageCatalog& GetCatalog() { return thumbs_; } // by state; the normal one gives the size

    // Borders that the middle of the thumb doesn't enter.
    void SetMargins(const Core::C2DPoint& margins);
    const Core::C2DPoint& GetMargins() const { return margins_; }
    Core::IEventProvider& GetMarginsChangedEventProvider() { return marginsChanged_; }
    Core::C2DPoint GetTravel() const; // of the thumb, in pixels

    void Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion* region) override;
    bool HitTest(const Core::C2DPoint& point) const override;
    bool IsTransparent() const override { return true; }

private:
    Core::C2DRectangle GetThumb() const;
    void MoveThumb();

    CPushableWidgetState& state_;
    Controls::IParamViewer& x_;
    Controls::IParamViewer& y_;
    Graphics::CImageCatalog thumbs_{PushableWidget::StatesCount};
    Core::C2DPoint margins_;
    Core::C2DRectangle shownThumb_;
    Core::CEventProvider marginsChanged_;
    using TReaction = Core::TReaction<CImageJoystickGraphics>;
    TReaction moveX_{x_.GetPositionChangedEventProvider(), this, &CImageJoystickGraphics::MoveThumb};
    TReaction moveY_{y_.GetPositionChangedEventProvider(), this, &CImageJoystickGraphics::MoveThumb};
    TReaction resize_{GetSizeChangedEvents(), this, &CImageJoystickGraphics::MoveThumb};
    Core::TReaction<C2DGraphicsBase> invalidate_{state_.GetValueChangedEventProvider(), this,
                                                 &C2DGraphicsBase::Invalidate};
};

} // namespace Korvo::DataModel::GUIWidgets
