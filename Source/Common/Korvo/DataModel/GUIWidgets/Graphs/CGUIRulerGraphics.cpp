#include "Korvo/DataModel/GUIWidgets/Graphs/CGUIRulerGraphics.h"

#include "Korvo/Core/TruncateToInt.h"
#include "Korvo/Graphics/IDrawSurface.h"

#include <algorithm>
#include <cmath>

namespace Korvo::DataModel::GUIWidgets {

using Core::C2DPoint;

CGUIRulerGraphics::CGUIRulerGraphics(Controls::IParamViewerConfig& config) : config_(config) {
    drawer_.SetTransparentBackground(true);
}

void CGUIRulerGraphics::SetTextColor(const Graphics::CColor& color) {
    if (color == drawer_.GetTextColor()) return;
    drawer_.SetTextColor(color);
    Invalidate();
}

void CGUIRulerGraphics::SetFont(const Graphics::IFont& font) {
    drawer_.SetFont(font);
    Invalidate();
}

void CGUIRulerGraphics::UpdateLabelSize() {
    drawer_.UpdateSize();
    if (const int height = drawer_.GetSize().y) SetSize({GetSize().x, height});
}

void CGUIRulerGraphics::Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion*) {
    const float steps = config_.GetCoarseStepsCount();
    constexpr double MaxLabels = 1000; // nobody can read more of them, but drawing them takes its time
    // The width, whatever the orientation: rulers without steps look the same in both.
    const double count = std::min<double>(steps == -1 ? GetSize().x : steps, MaxLabels);
    const double origin = config_.GetDefaultPosition(false);
    constexpr double MaxOrigin = 1e6; // zoomed further, positions are no longer exact
    if (!(count > 1) || !(std::fabs(origin) < MaxOrigin)) return;

    surface.SetTransparentTextBackground(true);
    label_.GetInfo().CopyFrom(*config_.GetParamInfo());
    // From half a step before the axis to half a step behind it.
    const double step = 1 / (count - 1);
    const double first = std::ceil(-origin / step - 0.5), last = std::floor((1 - origin) / step + 0.5);
    for (double index = first; index <= last; ++index)
        DrawLabel(surface, origin + index * step);
}

void CGUIRulerGraphics::DrawLabel(Graphics::IDrawSurface& surface, double position) {
    label_.SetValue(config_.PositionToValue(static_cast<float>(position)));
    const C2DPoint size = GetSize(), labelSize = drawer_.GetSize();
    const bool isVertical = orientation_ != Horizontal;
    const double length = (isVertical ? size.y : size.x) - 2.0 * margin_ - 1;
    const double tick = std::trunc(position * length + 0.5);
    double pixel = isVertical ? size.y - tick - margin_ : tick + margin_;
    if (areLabelsCentred_) pixel -= (isVertical ? labelSize.y : labelSize.x) / 2;
    const int place = Core::TruncateToInt(std::clamp(pixel, -1e6, 1e6));
    C2DPoint corner = isVertical ? C2DPoint(size.x - labelSize.x - 1, place) : C2DPoint(place, 0);
    surface.OffsetOrigin(corner);
    drawer_.Draw(surface, nullptr);
    corner.Negate();
    surface.OffsetOrigin(corner);
}

} // namespace Korvo::DataModel::GUIWidgets
