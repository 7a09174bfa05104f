// Draws lines and points pixel by pixel, smooth ones between pixels too. Surfaces make one for each call.
//
// TPixels writes the pixels: Write(x, y) makes one solid, Blend(x, y, weight) blends the colour in by 0 to
// 255. It is only asked for pixels inside the clip, whatever the coordinates, infinite ones and NaN included.
#pragma once

#include "Korvo/Core/C2DRectangle.h"
#include "Korvo/Graphics/Surfaces/LineClipping.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <utility>

namespace Korvo::Graphics {

template <class TPixels>
class TRasteriser {
public:
    // Coordinates are relative to the origin; the clip and the pixels are not.
    TRasteriser(const TPixels& pixels, const Core::C2DPoint& origin, const Core::C2DRectangle& clip)
        : pixels_(pixels),
          origin_(origin),
          isEmpty_(clip.IsEmpty()),
          bounds_{clip.x, clip.y, clip.x + clip.width - 1, clip.y + clip.height - 1} {}

    void DrawPoint(const Core::C2DPoint& point) const {
        const long long x = GetDevice(point.x, origin_.x), y = GetDevice(point.y, origin_.y);
        if (IsInside(x, y)) pixels_.Write(static_cast<int>(x), static_cast<int>(y));
    }

    // Both ends are drawn.
    void DrawLine(const Core::C2DPoint& from, const Core::C2DPoint& to) const {
        TLine<long long> line = {GetDevice(from.x, origin_.x), GetDevice(from.y, origin_.y),
                                 GetDevice(to.x, origin_.x), GetDevice(to.y, origin_.y)};
        const TClipBounds<long long> bounds = {bounds_.left, bounds_.top, bounds_.right, bounds_.bottom};
        if (isEmpty_ || !ClipLine(line, bounds)) return;
        const int width = static_cast<int>(std::abs(line.x2 - line.x1));
        const int height = static_cast<int>(std::abs(line.y2 - line.y1));
        const bool isSteep = width < height;
        if (isSteep ? line.y1 > line.y2 : line.x1 > line.x2) {
            std::swap(line.x1, line.x2);
            std::swap(line.y1, line.y2);
        }
        int x = static_cast<int>(line.x1), y = static_cast<int>(line.y1);
        const int length = isSteep ? height : width, rise = isSteep ? width : height;
        const int step = (isSteep ? line.x2 < line.x1 : line.y2 < line.y1) ? -1 : 1;
        int error = length / 2;
        for (int i = 0; i <= length; ++i) {
            pixels_.Write(x, y);
            ++(isSteep ? y : x);
            error -= rise;
            if (error < 0) {
                error += length;
                (isSteep ? x : y) += step;
            }
        }
    }

    // Spread over four pixels: each takes what is the share of the one opposite to it, so that a point on
    // whole coordinates shows one pixel further right and below. The outermost pixels of the clip are never
    // touched, and pixels with a weight of 0 are blended too.
    void DrawPoint(const Core::C2DFloatPoint& point) const {
        if (IsNaN(point)) return;
        const float x = GetDevice(point.x, origin_.x), y = GetDevice(point.y, origin_.y);
        const int left = static_cast<int>(std::floor(x)), top = static_cast<int>(std::floor(y));
        const float right = x - static_cast<float>(left), below = y - static_cast<float>(top);
        const auto blend = [this](int column, int row, float weight) {
            if (column > bounds_.left && column < bounds_.right && row > bounds_.top &&
                row < bounds_.bottom) {
                pixels_.Blend(column, row, static_cast<int>(weight));
            }
        };
        blend(left, top, 255 * below * right);
        blend(left + 1, top, 255 * (1 - right) * below);
        blend(left, top + 1, 255 * (1 - below) * right);
        blend(left + 1, top + 1, 255 * (1 - below) * (1 - right));
    }

    void DrawLine(const Core::C2DFloatPoint& from, const Core::C2DFloatPoint& to) const {
        DrawLine(from, to, {EEnd::Partly, EEnd::Partly, EEnd::Partly});
    }

    // Joins each point to the next.
    void DrawPolyline(const Core::C2DPoint* points, int count) const {
        for (int i = 1; i < count; ++i)
            DrawLine(points[i - 1], points[i]);
    }

    // A smooth line covers the pixels at its ends in part. Where it goes on, the next one covers them: two
    // parts blended over each other would be paler than the line.
    void DrawPolyline(const Core::C2DFloatPoint* points, int count) const {
        for (int i = 1; i < count; ++i) {
            const bool goesOn = i + 1 < count && GoesOn(points[i - 1], points[i], points[i + 1]);
            DrawLine(points[i - 1], points[i],
                     {i > 1 ? EEnd::Fully : EEnd::Partly, goesOn ? EEnd::Not : EEnd::Partly, EEnd::Fully});
        }
    }

    template <class TPoint>
    void DrawPoints(const TPoint* points, int count) const {
        for (int i = 0; i < count; ++i)
            DrawPoint(points[i]);
    }

private:
    // Along the longer side of the line, and across it.
    struct SPlace {
        float along, across;
    };
    // How a smooth line covers the pixel at its start, at its end, and where the clip cuts it off.
    enum class EEnd { Partly, Fully, Not };
    struct SEnds {
        EEnd start, end, cut;
    };

    void DrawLine(const Core::C2DFloatPoint& from, const Core::C2DFloatPoint& to, SEnds ends) const {
        if (isEmpty_ || IsNaN(from) || IsNaN(to)) return;
        TLine<float> line = {GetDevice(from.x, origin_.x), GetDevice(from.y, origin_.y),
                             GetDevice(to.x, origin_.x), GetDevice(to.y, origin_.y)};
        const TClipBounds<float> bounds = {static_cast<float>(bounds_.left), static_cast<float>(bounds_.top),
                                           static_cast<float>(bounds_.right),
                                           static_cast<float>(bounds_.bottom)};
        const TLine<float> whole = line;
        if (!ClipLine(line, bounds)) return;
        if (line.x1 != whole.x1 || line.y1 != whole.y1) ends.start = ends.cut;
        if (line.x2 != whole.x2 || line.y2 != whole.y2) ends.end = ends.cut;
        if (IsSteep(line.x2 - line.x1, line.y2 - line.y1)) {
            DrawSmoothLine<true>({line.y1, line.x1}, {line.y2, line.x2}, ends);
        } else {
            DrawSmoothLine<false>({line.x1, line.y1}, {line.x2, line.y2}, ends);
        }
    }

    static bool IsSteep(float width, float height) { return std::fabs(height) > std::fabs(width); }

    // Whether the line from the middle point takes up the pixel where the one to it ends.
    static bool GoesOn(const Core::C2DFloatPoint& from, const Core::C2DFloatPoint& middle,
                       const Core::C2DFloatPoint& to) {
        const float width = middle.x - from.x, height = middle.y - from.y;
        const float nextWidth = to.x - middle.x, nextHeight = to.y - middle.y;
        const bool isSteep = IsSteep(width, height);
        return isSteep == IsSteep(nextWidth, nextHeight) &&
               (isSteep ? height * nextHeight : width * nextWidth) > 0;
    }

    static bool IsNaN(const Core::C2DFloatPoint& point) { return std::isnan(point.x) || std::isnan(point.y); }

    // Limited so far outside of every picture that clipping can't overflow.
    static long long GetDevice(int coordinate, int origin) {
        constexpr long long Limit = 1 << 30;
        return std::clamp(0LL + coordinate + origin, -Limit, Limit);
    }
    static float GetDevice(float coordinate, int origin) {
        return std::clamp(coordinate + static_cast<float>(origin), -1e9f, 1e9f);
    }

    bool IsInside(long long x, long long y) const {
        return x >= bounds_.left && x <= bounds_.right && y >= bounds_.top && y <= bounds_.bottom;
    }

    // Both ends are written.
    template <bool isSteep>
    void WriteRun(int first, int last, int across) const {
        first = std::max(first, isSteep ? bounds_.top : bounds_.left);
        last = std::min(last, isSteep ? bounds_.bottom : bounds_.right);
        if (isSteep ? !IsInside(across, bounds_.top) : !IsInside(bounds_.left, across)) return;
        for (int along = first; along <= last; ++along)
            isSteep ? pixels_.Write(across, along) : pixels_.Write(along, across);
    }

    template <bool isSteep>
    void Blend(int along, int across, int weight) const {
        const int x = isSteep ? across : along, y = isSteep ? along : across;
        if (weight > 0 && IsInside(x, y)) pixels_.Blend(x, y, std::min(weight, 255));
    }

    // Two neighbours across the line share the colour.
    template <bool isSteep>
    void BlendPair(int along, double across) const {
        const int first = static_cast<int>(across);
        const int second = std::max(static_cast<int>(255 * (across - first)), 0);
        Blend<isSteep>(along, first + 1, second);
        Blend<isSteep>(along, first, 255 - second);
    }

    template <bool isSteep>
    void BlendEnd(int along, double across, double coverage, EEnd end) const {
        if (end != EEnd::Partly) coverage = end == EEnd::Fully;
        const int first = static_cast<int>(across);
        const double second = across - first;
        Blend<isSteep>(along, first, static_cast<int>(255 * ((1 - second) * coverage)));
        Blend<isSteep>(along, first + 1, static_cast<int>(255 * (second * coverage)));
    }

    template <bool isSteep>
    void DrawSmoothLine(SPlace start, SPlace end, SEnds ends) const {
        if (start.along > end.along) {
            std::swap(start, end);
            std::swap(ends.start, ends.end);
        }
        const float length = end.along - start.along, rise = end.across - start.across;
        const double gradient = length == 0 ? 0 : rise / length;

        const float startEdge = start.along + 0.5f, endEdge = end.along + 0.5f;
        const int first = static_cast<int>(startEdge), last = static_cast<int>(endEdge);
        const double firstAcross = start.across + gradient * (first - start.along);
        const double lastAcross = end.across + gradient * (last - end.along);
        if (first == last && (ends.start == EEnd::Not || ends.end == EEnd::Not)) return;
        BlendEnd<isSteep>(first, firstAcross, 1 - (startEdge - static_cast<float>(first)), ends.start);
        BlendEnd<isSteep>(last, lastAcross, endEdge - static_cast<float>(last), ends.end);

        constexpr float Level = 1 / 255.0f; // less than this can't be seen
        if (std::fabs(rise) >= Level) {
            double across = firstAcross + gradient;
            for (int along = first + 1; along < last; ++along) {
                BlendPair<isSteep>(along, across);
                across += gradient;
            }
            return;
        }
        const int nearest = static_cast<int>(start.across + 0.5f);
        const bool isOnPixels = std::fabs(start.across - static_cast<float>(nearest)) < Level;
        if (isOnPixels) return WriteRun<isSteep>(first + 1, last - 1, nearest);
        for (int along = first + 1; along < last; ++along)
            BlendPair<isSteep>(along, start.across);
    }

    const TPixels pixels_;
    const Core::C2DPoint origin_;
    const bool isEmpty_;
    const TClipBounds<int> bounds_;
};

} // namespace Korvo::Graphics
