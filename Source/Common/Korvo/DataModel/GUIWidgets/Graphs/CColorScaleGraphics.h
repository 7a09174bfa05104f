// A bar with the colours of a range of values. The colours follow the values, whatever the scale of the axis.
#pragma once

#include "Korvo/Core/TReaction.h"
#include "Korvo/DataModel/Controls/IParamViewerConfig.h"
#include "Korvo/Graphics/CColorGradient.h"
#include "Korvo/Graphics/Drawers/C2DGraphicsBase.h"
#include "Korvo/Graphics/Surfaces/CDIBBitmap.h"

namespace Korvo::DataModel::GUIWidgets {

class CColorScaleGraphics : public Graphics::C2DGraphicsBase {
public:
    // The axis outlives the graphics.
    explicit CColorScaleGraphics(Controls::IParamViewerConfig& config) : config_(config) {}

    void SetLowColor(const Graphics::CColor& color);
    void SetHighColor(const Graphics::CColor& color);
    void SetVertical(); // the maximum on top instead of right

    void Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion* region) override;
    bool HitTest(const Core::C2DPoint&) const override { return true; }
    bool IsTransparent() const override { return false; }

private:
    void UpdateStrip(int count);

    Controls::IParamViewerConfig& config_;
    bool isVertical_ = false;
    Graphics::CColorGradient gradient_;
    Graphics::CDIBBitmap strip_{32, {}}; // one pixel for each position
    Core::TReaction<C2DGraphicsBase> repaint_{config_.GetChangedEventProvider(), this,
                                              &C2DGraphicsBase::Invalidate};
};

} // namespace Korvo::DataModel::GUIWidgets
