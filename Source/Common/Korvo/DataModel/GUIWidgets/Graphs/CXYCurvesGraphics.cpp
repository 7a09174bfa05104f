#include "Korvo/DataModel/GUIWidgets/Graphs/CXYCurvesGraphics.h"

#include "Korvo/Core/TruncateToInt.h"
#include "Korvo/Graphics/IDrawSurface.h"

#include <algorithm>
#include <type_traits>
#include <vector>

namespace Korvo::DataModel::GUIWidgets {

using Core::C2DFloatPoint;
using Core::C2DPoint;

CXYCurvesGraphics::CXYCurvesGraphics(Controls::ICurveViewer& x, Controls::ICurveViewer& y)
    : CPlotGraphics(x.GetYConfig(), y.GetYConfig()), x_(x), y_(y) {
    RepaintOn(x_.GetChangedEventProvider());
    RepaintOn(y_.GetChangedEventProvider());
}

template <class TPoint>
TPoint CXYCurvesGraphics::ToPoint(float x, float y) const {
    const float right = static_cast<float>(GetSize().x - 1), bottom = static_cast<float>(GetSize().y - 1);
    if constexpr (std::is_same_v<TPoint, C2DFloatPoint>) {
        return {x * right, bottom - y * bottom};
    } else {
        // Far outside is as good as further outside.
        const auto round = [](float pixel) {
            return Core::TruncateToInt(std::clamp(pixel, -1e6f, 1e6f) + 0.5f);
        };
        return {round(x * right), GetSize().y - 1 - round(y * bottom)};
    }
}

template <class TPoint>
void CXYCurvesGraphics::DrawPoints(Graphics::IDrawSurface& surface) const {
    constexpr int MaxPositions = 1 << 16; // skins may ask for any number
    const int count = std::min(positionsCount_, MaxPositions);
    std::vector<TPoint> points;
    points.reserve(static_cast<size_t>(count));
    for (int i = 0; i < count; ++i) {
        const float place = static_cast<float>(i) / static_cast<float>(count - 1);
        points.push_back(ToPoint<TPoint>(x_.GetPosition(place, false), y_.GetPosition(place, false)));
    }
    if (graphStyle_ == StyleCurve)
        surface.DrawPolyline(points.data(), count);
    else
        surface.DrawPoints(points.data(), count);
}

void CXYCurvesGraphics::DrawGraph(Graphics::IDrawSurface& surface) const {
    surface.SaveState();
    surface.SetTransparentTextBackground(true);
    surface.SetColor(color_);
    surface.SetLineStyle(penStyle_);
    isAntiAliased_ ? DrawPoints<C2DFloatPoint>(surface) : DrawPoints<C2DPoint>(surface);
    surface.RestoreState();
}

void CXYCurvesGraphics::Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion* region) {
    if (GetSize().x < 1 || GetSize().y < 1 || positionsCount_ <= 1) return;
    const Graphics::IBitmap* target = surface.GetBitmap();
    if (target && target->GetBits()) return DrawGraph(surface);

    // Without the bits at hand the system would be asked for each pixel of a smooth line. The buffer begins
    // with what is there already.
    offscreen_.Resize(GetSize());
    const std::unique_ptr<Graphics::IDrawSurface> buffer = offscreen_.CreateDrawSurface(&surface);
    if (!buffer) return;
    const Core::C2DRectangle area = GetArea(region);
    buffer->IntersectClipRect(area);
    buffer->CopyFromSurface(surface, area.GetCorner(), area.GetCorner(), area.GetSize());
    DrawGraph(*buffer);
    surface.DrawBitmap(offscreen_, area.GetCorner(), area.GetCorner(), area.GetSize());
}

} // namespace Korvo::DataModel::GUIWidgets
