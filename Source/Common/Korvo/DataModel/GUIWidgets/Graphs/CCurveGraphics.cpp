#include "Korvo/DataModel/GUIWidgets/Graphs/CCurveGraphics.h"

#include "Korvo/Core/TruncateToInt.h"
#include "Korvo/Graphics/IDrawSurface.h"

#include <algorithm>
#include <cmath>
#include <type_traits>
#include <vector>

namespace Korvo::DataModel::GUIWidgets {

using Core::C2DFloatPoint;
using Core::C2DPoint;

namespace {

constexpr float MaxSamples = 1 << 16; // skins may ask for any number

// Far outside is as good as further outside.
int Round(float pixel) { return Core::TruncateToInt(std::clamp(pixel, -1e6f, 1e6f) + 0.5f); }

} // namespace

// What a curve gave where a graph has asked it. Skins lay graphs of one curve over each other, for a thick
// line or for one above its bars: the next one finds the same places here.
class CCurveGraphics::CCurvePoints {
public:
    // Those that the last graph has taken, if they are of this curve and it hasn't changed since.
    static std::shared_ptr<CCurvePoints> Get(const Objects::IConstCaptureCurve& curve, std::size_t count) {
        static std::weak_ptr<CCurvePoints> last; // of the user-interface thread, as all graphs are
        std::shared_ptr<CCurvePoints> points = last.lock();
        if (!points || &points->curve_ != &curve) last = points = std::make_shared<CCurvePoints>(curve);
        if (points->points_.size() < count) points->points_.resize(count, {std::nanf(""), 0});
        return points;
    }
    explicit CCurvePoints(const Objects::IConstCaptureCurve& curve) : curve_(curve) {}

    float GetValue(std::size_t index, float x) {
        C2DFloatPoint& point = points_[index];
        if (point.x != x) point = {x, curve_.GetValue().Evaluate(x)};
        return point.y;
    }
    void Forget() { points_.clear(); }

private:
    const Objects::IConstCaptureCurve& curve_;
    std::vector<C2DFloatPoint> points_;
};

CCurveGraphics::CCurveGraphics(Controls::ICurveViewer& viewer)
    : CPlotGraphics(viewer.GetXConfig(), viewer.GetYConfig()), viewer_(viewer) {
    RepaintOn(viewer_.GetChangedEventProvider());
}

// Samples.

void CCurveGraphics::ForgetValues() {
    values_.clear();
    if (points_) points_->Forget();
    points_ = nullptr;
}

int CCurveGraphics::GetLength() const { return viewer_.GetDisplayFlag() ? GetSize().y : GetSize().x; }

float CCurveGraphics::GetPosition(float pixel) const {
    return pixel / static_cast<float>(std::max(1, GetLength() - 1));
}

float CCurveGraphics::GetValueAt(float pixel) const { return viewer_.GetPosition(GetPosition(pixel), false); }

std::optional<CCurveGraphics::CSamples> CCurveGraphics::GetSamples() const {
    const auto length = static_cast<float>(GetLength());
    const int steps = Core::TruncateToInt(viewer_.GetXConfig().GetCoarseStepsCount());
    if (steps >= 0) { // each of them lies on a pixel of its own, from the first to the last
        if (steps < 2 || length < 2) return std::nullopt;
        const float count = std::min(static_cast<float>(steps), MaxSamples);
        return CSamples{(length - 1) / (count - 1), static_cast<int>(count), false};
    }
    if (!(sampleRate_ > 0)) return std::nullopt;
    const float count = std::min(std::floor(length * sampleRate_ + 0.5f), MaxSamples);
    if (count < 2) return std::nullopt;
    return CSamples{std::max(1 / sampleRate_, length / MaxSamples), static_cast<int>(count), false};
}

// One after the other until the axis ends.
CCurveGraphics::CSamples CCurveGraphics::GetBars(float step) const {
    const int count = static_cast<int>(std::ceil(static_cast<float>(GetLength()) / step));
    return {step, count, !isAntiAliased_};
}

float CCurveGraphics::CSamples::GetPixel(int index) const {
    const float pixel = static_cast<float>(index) * step;
    return areOnPixels ? static_cast<float>(Round(pixel)) : pixel;
}

std::pair<int, int> CCurveGraphics::GetRange(const CSamples& samples, const Core::C2DRectangle& area) const {
    const bool isVertical = viewer_.GetDisplayFlag();
    const auto start = static_cast<float>(isVertical ? area.y : area.x);
    const auto length = static_cast<float>(isVertical ? area.height : area.width);
    // The ends of smooth lines look different: they stay outside.
    const auto getIndex = [&samples](float pixel) {
        return static_cast<int>(std::clamp(pixel / samples.step, 0.0f, static_cast<float>(samples.count)));
    };
    return {getIndex(start - 3), std::min(getIndex(start + length + 3) + 2, samples.count)};
}

const std::vector<float>& CCurveGraphics::GetValues(const CSamples& samples) const {
    if (!values_.empty() && valuesSamples_ == samples && valuesLength_ == GetLength()) return values_;
    valuesSamples_ = samples;
    valuesLength_ = GetLength();
    values_.resize(samples.count);
    points_ = CCurvePoints::Get(viewer_.GetCurve(), values_.size());
    for (int i = 0; i < samples.count; ++i) {
        const float x = viewer_.GetXConfig().PositionToValue(GetPosition(samples.GetPixel(i)));
        values_[i] = viewer_.GetYConfig().ValueToPosition(points_->GetValue(i, x), false);
    }
    return values_;
}

// Drawing.

template <class TPoint>
TPoint CCurveGraphics::ToPoint(float pixel, float value) const {
    const C2DPoint size = GetSize();
    const bool isVertical = viewer_.GetDisplayFlag();
    const float room = static_cast<float>((isVertical ? size.x : size.y) - 1);
    if constexpr (std::is_same_v<TPoint, C2DFloatPoint>)
        return isVertical ? TPoint(value * room, pixel) : TPoint(pixel, room - value * room);
    else
        return isVertical ? TPoint(Round(value * room), Round(pixel))
                          : TPoint(Round(pixel), size.y - Round(value * room) - 1);
}

template <class TPoint>
void CCurveGraphics::DrawCurve(Graphics::IDrawSurface& surface, const CSamples& samples,
                               const Core::C2DRectangle& area) const {
    const std::vector<float>& values = GetValues(samples);
    auto [first, last] = GetRange(samples, area);
    if (penStyle_ != 0) first = 0; // dashes go on along the line
    std::vector<TPoint> points;
    points.reserve(samples.count);
    for (int i = first; i < last; ++i)
        points.push_back(ToPoint<TPoint>(samples.GetPixel(i), values[i]));
    surface.DrawPolyline(points.data(), static_cast<int>(points.size()));
    const auto end = static_cast<float>(GetLength() - 1);
    if (last == samples.count && end > samples.GetPixel(last - 1))
        surface.DrawLine(ToPoint<TPoint>(samples.GetPixel(last - 1), values.back()),
                         ToPoint<TPoint>(end, GetValueAt(end)));
}

template <class TPoint>
void CCurveGraphics::DrawBars(Graphics::IDrawSurface& surface, const CSamples& samples,
                              const Core::C2DRectangle& area) const {
    const float base = viewer_.GetYConfig().GetDefaultPosition(false);
    const std::vector<float>& values = GetValues(samples);
    const auto [first, last] = GetRange(samples, area);
    for (int i = first; i < last; ++i) {
        const float pixel = samples.GetPixel(i);
        const TPoint from = ToPoint<TPoint>(pixel, base), to = ToPoint<TPoint>(pixel, values[i]);
        if (from.x == to.x && from.y == to.y)
            surface.DrawPoint(to);
        else
            surface.DrawLine(from, to);
    }
}

void CCurveGraphics::DrawGraph(Graphics::IDrawSurface& surface, const CSamples& samples,
                               const Core::C2DRectangle& area) const {
    surface.SetTransparentTextBackground(true);
    surface.SetColor(color_);
    surface.SetLineStyle(penStyle_);
    if (graphStyle_ == StyleBars) {
        const CSamples bars = GetBars(samples.step);
        isAntiAliased_ ? DrawBars<C2DFloatPoint>(surface, bars, area)
                       : DrawBars<C2DPoint>(surface, bars, area);
    } else {
        isAntiAliased_ ? DrawCurve<C2DFloatPoint>(surface, samples, area)
                       : DrawCurve<C2DPoint>(surface, samples, area);
    }
}

void CCurveGraphics::Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion* region) {
    const C2DPoint size = GetSize();
    const std::optional<CSamples> samples = GetSamples();
    if (size.x < 1 || size.y < 1 || !samples) return;
    const Core::C2DRectangle area = GetArea(region);
    const Graphics::IBitmap* target = surface.GetBitmap();
    if (target && target->GetBits()) return DrawGraph(surface, *samples, area);

    // Without the bits at hand the system would be asked for each pixel of a smooth line.
    if (!offscreen_ || offscreen_->GetSize() != size)
        offscreen_ = std::make_unique<Graphics::CDIBBitmap>(32, size);
    const std::unique_ptr<Graphics::IDrawSurface> buffer = offscreen_->CreateDrawSurface(&surface);
    if (!buffer) return;
    buffer->IntersectClipRect(area);
    offscreen_->Clear();
    DrawGraph(*buffer, *samples, area);
    surface.AlphaBlendBitmap(*offscreen_, area.GetCorner(), area.GetCorner(), area.GetSize(), 255);
}

bool CCurveGraphics::HitTest(const C2DPoint& point) const {
    const bool isVertical = viewer_.GetDisplayFlag();
    const int along = isVertical ? point.y : point.x, across = isVertical ? point.x : point.y;
    const auto getPixel = [&](float value) {
        const C2DPoint place = ToPoint<C2DPoint>(static_cast<float>(along), value);
        return isVertical ? place.x : place.y;
    };
    const int curve = getPixel(GetValueAt(static_cast<float>(along)));
    if (graphStyle_ != StyleBars) return curve - 2 <= across && across < curve + 2;
    const int base = getPixel(viewer_.GetYConfig().GetDefaultPosition(false));
    return std::min(base, curve) <= across && across <= std::max(base, curve);
}

} // namespace Korvo::DataModel::GUIWidgets
