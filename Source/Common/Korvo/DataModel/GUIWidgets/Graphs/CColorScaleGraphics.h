// A bar with the colours of a range of values. The colours follow the values, whatever the scale of the axis.
#pragma once

#include "Korvo/Core/TCommand.h"
#include "Korvo/DataModel/Controls/IParamViewerConfig.h"
#include "Korvo/Graphics/CColorGradient.h"
#include "Korvo/Graphics/Drawers/C2DGraphicsBase.h"
#include "Korvo/Graphics/Surfaces/CDIBBitmap.h"

namespace Korvo::DataModel::GUIWidgets {

class CColorScaleGraphics : public Graphics::C2DGraphicsBase {
public:
    explicit CColorScaleGraphics(Controls::IParamViewerConfig& config); // which outlives the graphics
    ~CColorScaleGraphics() override;
    CColorScaleGraphics(const CColorScaleGraphics&) = delete;
    CColorScaleGraphics& operator=(const CColorScaleGraphics&) = delete;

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
    Core::TCommand<C2DGraphicsBase> repaint_{this, &C2DGraphicsBase::Invalidate};
};

} // namespace Korvo::DataModel::GUIWidgets
