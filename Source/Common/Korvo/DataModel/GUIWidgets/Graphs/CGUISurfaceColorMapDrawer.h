// A surface seen from above: a colour for each height. Computed at the resolution of the axes, then
// stretched.
#pragma once

#include "Korvo/DataModel/Controls/ISurfaceViewer.h"
#include "Korvo/DataModel/GUIWidgets/Graphs/CPlotGraphics.h"
#include "Korvo/Graphics/CColorGradient.h"
#include "Korvo/Graphics/Surfaces/CDIBBitmap.h"

namespace Korvo::DataModel::GUIWidgets {

class CGUISurfaceColorMapDrawer : public CPlotGraphics {
public:
    explicit CGUISurfaceColorMapDrawer(Controls::ISurfaceViewer& viewer); // which outlives the graphics

    // These show with the next repaint, and don't ask for one.
    void SetLowColor(const Graphics::CColor& color);
    void SetHighColor(const Graphics::CColor& color);
    void SetSampleRate(float samplesPerPixel); // where an axis has no steps
    Core::IEventProvider& GetSettingsEvents() { return settingsChanged_; }

    // Colours run into each other, or fill sharp rectangles.
    void SetAntiAlias(bool antiAlias) { Set(isAntiAliased_, antiAlias); }

    void Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion* region) override;
    bool IsTransparent() const override { return false; }

private:
    int GetPositionsCount(const Controls::IParamViewerConfig& axis, int length) const;
    void UpdateMap(const Core::C2DPoint& counts);

    Controls::ISurfaceViewer& viewer_;
    Graphics::CColor lowColor_, highColor_{255, 255, 255};
    Graphics::CColorGradient gradient_;
    float sampleRate_ = 1;
    bool isAntiAliased_ = true;
    Graphics::CDIBBitmap map_{32, {}};
    Core::CEventProvider settingsChanged_;
};

} // namespace Korvo::DataModel::GUIWidgets
