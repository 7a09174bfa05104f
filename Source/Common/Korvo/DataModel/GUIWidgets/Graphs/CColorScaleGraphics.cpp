#include "Korvo/DataModel/GUIWidgets/Graphs/CColorScaleGraphics.h"

#include "Korvo/Core/TruncateToInt.h"
#include "Korvo/DataModel/GUIWidgets/Graphs/ColorPixels.h"
#include "Korvo/Graphics/IDrawSurface.h"

#include <algorithm>

namespace Korvo::DataModel::GUIWidgets {

void CColorScaleGraphics::SetLowColor(const Graphics::CColor& color) {
    gradient_.SetLowColor(color);
    Invalidate();
}

void CColorScaleGraphics::SetHighColor(const Graphics::CColor& color) {
    gradient_.SetHighColor(color);
    Invalidate();
}

void CColorScaleGraphics::SetVertical() {
    if (isVertical_) return;
    isVertical_ = true;
    Invalidate();
}

void CColorScaleGraphics::UpdateStrip(int count) {
    strip_.Resize(isVertical_ ? Core::C2DPoint(1, count) : Core::C2DPoint(count, 1));
    const auto pixels = static_cast<uint32_t*>(strip_.GetBits());
    if (!pixels) return;
    const float minimum = config_.GetParamInfo()->GetMin();
    const float range = config_.GetParamInfo()->GetMax() - minimum;
    // The minimum comes first in both directions, for bitmaps begin with the bottom row.
    for (int i = 0; i < count; ++i) {
        const float offset =
            config_.PositionToValue(static_cast<float>(i) / static_cast<float>(count - 1)) - minimum;
        pixels[i] = GetPixelAt(gradient_, range != 0 ? offset / range : offset);
    }
}

void CColorScaleGraphics::Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion*) {
    const Core::C2DPoint size = GetSize();
    if (size.x < 1 || size.y < 1) return;
    const float steps = config_.GetCoarseStepsCount();
    const int wanted = steps == -1 ? (isVertical_ ? size.y : size.x) : Core::TruncateToInt(steps + 0.5);
    const int count = std::min(wanted, MaxColorPositions);
    if (count > 1) UpdateStrip(count);
    surface.StretchBitmap(strip_, {{}, strip_.GetSize()}, {{}, size});
}

} // namespace Korvo::DataModel::GUIWidgets
