#include "Korvo/DataModel/GUIWidgets/Graphs/CGUISurfaceColorMapDrawer.h"

#include "Korvo/Core/TruncateToInt.h"
#include "Korvo/DataModel/GUIWidgets/Graphs/ColorPixels.h"
#include "Korvo/Graphics/IDrawSurface.h"

#include <algorithm>

namespace Korvo::DataModel::GUIWidgets {

using Core::C2DPoint;

CGUISurfaceColorMapDrawer::CGUISurfaceColorMapDrawer(Controls::ISurfaceViewer& viewer)
    : CPlotGraphics(viewer.GetXConfig(), viewer.GetYConfig()), viewer_(viewer) {
    RepaintOn(viewer_.GetChangedEventProvider());
}

void CGUISurfaceColorMapDrawer::SetLowColor(const Graphics::CColor& color) {
    if (color == lowColor_) return;
    lowColor_ = color;
    gradient_.SetLowColor(color);
    settingsChanged_.Notify();
}

void CGUISurfaceColorMapDrawer::SetHighColor(const Graphics::CColor& color) {
    if (color == highColor_) return;
    highColor_ = color;
    gradient_.SetHighColor(color);
    settingsChanged_.Notify();
}

void CGUISurfaceColorMapDrawer::SetSampleRate(float samplesPerPixel) {
    if (samplesPerPixel == sampleRate_) return;
    sampleRate_ = samplesPerPixel;
    settingsChanged_.Notify();
}

int CGUISurfaceColorMapDrawer::GetPositionsCount(const Controls::IParamViewerConfig& axis, int length) const {
    const float steps = axis.GetCoarseStepsCount();
    const double count = steps == -1 ? static_cast<double>(length) * sampleRate_ : steps + 0.5;
    return std::min(Core::TruncateToInt(count), MaxColorPositions);
}

void CGUISurfaceColorMapDrawer::UpdateMap(const C2DPoint& counts) {
    map_.Resize(counts);
    auto pixel = static_cast<uint32_t*>(map_.GetBits());
    if (!pixel) return;
    const float xStep = 1 / static_cast<float>(counts.x - 1), yStep = 1 / static_cast<float>(counts.y - 1);
    for (int row = 0; row < counts.y; ++row) // the bottom one first
        for (int column = 0; column < counts.x; ++column)
            *pixel++ = GetPixelAt(gradient_, viewer_.GetPosition(static_cast<float>(column) * xStep,
                                                                 static_cast<float>(row) * yStep, true));
}

void CGUISurfaceColorMapDrawer::Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion*) {
    const C2DPoint size = GetSize();
    if (size.x < 1 || size.y < 1) return;
    const C2DPoint counts(GetPositionsCount(viewer_.GetXConfig(), size.x),
                          GetPositionsCount(viewer_.GetYConfig(), size.y));
    if (counts.x > 1 && counts.y > 1) UpdateMap(counts);
    const C2DPoint mapSize = map_.GetSize();
    if (isAntiAliased_) {
        surface.StretchBitmap(map_, {{}, mapSize}, {{}, size});
    } else if (const std::unique_ptr<Graphics::IDrawSurface> source = map_.CreateDrawSurface(&surface)) {
        const int mode = SetStretchBltMode(surface.GetDC(), COLORONCOLOR);
        StretchBlt(surface.GetDC(), 0, 0, size.x, size.y, source->GetDC(), 0, 0, mapSize.x, mapSize.y,
                   SRCCOPY);
        SetStretchBltMode(surface.GetDC(), mode);
    }
}

} // namespace Korvo::DataModel::GUIWidgets
