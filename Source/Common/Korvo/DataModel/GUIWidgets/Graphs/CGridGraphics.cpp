#include "Korvo/DataModel/GUIWidgets/Graphs/CGridGraphics.h"

#include "Korvo/Core/TruncateToInt.h"
#include "Korvo/Graphics/IDrawSurface.h"

#include <algorithm>
#include <cmath>

namespace Korvo::DataModel::GUIWidgets {

using Core::C2DPoint;
using Core::C2DRectangle;

CGridGraphics::CGridGraphics(Controls::IParamViewerConfig& x, Controls::IParamViewerConfig& y)
    : CPlotGraphics(x, y), x_{x, true}, y_{y, false} {
    RepaintOn(x.GetChangedEventProvider());
    RepaintOn(y.GetChangedEventProvider());
}

// A continuous axis has one for each pixel. More than that can't be seen, but would take for ever.
double CGridGraphics::GetStepsCount(const CAxis& axis) const {
    const float count = axis.config.GetCoarseStepsCount();
    const int length = GetLength(axis);
    return count == -1 ? length : std::min<double>(count, length);
}

double CGridGraphics::GetPixel(const CAxis& axis, double position) const {
    const int length = GetLength(axis);
    const double pixel = std::trunc(position * (length - 1) + 0.5);
    return axis.isX ? pixel : length - pixel - 1;
}

void CGridGraphics::SelectPen(Graphics::IDrawSurface& surface, const CPen& pen) {
    surface.SetColor(pen.color);
    surface.SetLineStyle(pen.style);
}

void CGridGraphics::DrawLineAt(Graphics::IDrawSurface& surface, const CAxis& axis, double pixel) const {
    if (!(pixel >= 0 && pixel < GetLength(axis))) return;
    const C2DPoint size = GetSize();
    const int place = static_cast<int>(pixel);
    if (axis.isX)
        surface.DrawLine(C2DPoint(place, 0), C2DPoint(place, size.y));
    else
        surface.DrawLine(C2DPoint(0, place), C2DPoint(size.x, place));
}

void CGridGraphics::DrawOrigin(Graphics::IDrawSurface& surface, const CAxis& axis) const {
    SelectPen(surface, originPen_);
    DrawLineAt(surface, axis, GetPixel(axis, axis.config.GetDefaultPosition(false)));
}

void CGridGraphics::DrawSteps(Graphics::IDrawSurface& surface, const CAxis& axis) const {
    const int last = GetLength(axis) - 1;
    const double count = GetStepsCount(axis), origin = axis.config.GetDefaultPosition(false);
    constexpr double MaxOrigin = 1e6; // zoomed further, positions are no longer exact
    if (last < 1 || !(count > 1) || !(std::fabs(origin) < MaxOrigin)) return;
    const double step = 1 / (count - 1);

    // Only the steps around what is painted, counted from the origin.
    const C2DRectangle area = C2DRectangle::Intersect(surface.GetClipRect(), {{}, GetSize()});
    if (area.IsEmpty()) return;
    const int start = axis.isX ? area.x : last + 1 - area.y - area.height;
    const int length = axis.isX ? area.width : area.height;
    const double first = std::floor((static_cast<double>(start) / last - origin) / step) - 1;
    const int steps = Core::TruncateToInt(static_cast<double>(length) / last / step) + 4;

    const double spacing = step * last;
    constexpr int MaxSubdivisions = 1 << 16;
    const int subdivisions =
        std::min({axis.subdivisions, MaxSubdivisions, Core::TruncateToInt(std::ceil(spacing))});
    SelectPen(surface, subdivisionPen_);
    for (int i = 0; i < steps; ++i) {
        const double index = first + i;
        if (index == 0) continue;
        // They fill the space between a main line and its neighbour toward the origin.
        const double direction = (index > 0) == axis.isX ? -1 : 1;
        const double pixel = GetPixel(axis, origin + index * step);
        for (int k = 1; k <= subdivisions; ++k)
            DrawLineAt(surface, axis, pixel + direction * std::trunc(k * spacing / (subdivisions + 1) + 0.5));
    }
    SelectPen(surface, mainPen_);
    for (int i = 0; i < steps; ++i)
        if (first + i != 0) DrawLineAt(surface, axis, GetPixel(axis, origin + (first + i) * step));
}

void CGridGraphics::Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion*) {
    if (GetSize().x < 1 || GetSize().y < 1) return;
    const Graphics::CSavedDrawState saved(surface);
    surface.SetTransparentTextBackground(true);
    if (x_.isShown) DrawSteps(surface, x_);
    if (y_.isShown && GetStepsCount(y_) > 1) {
        DrawOrigin(surface, y_);
        DrawSteps(surface, y_);
    }
    if (x_.isShown && GetStepsCount(x_) > 0) DrawOrigin(surface, x_);
}

} // namespace Korvo::DataModel::GUIWidgets
