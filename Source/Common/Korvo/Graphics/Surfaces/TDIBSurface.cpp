/*
 * Draws lines and points straight into the bits of a bitmap. The methods hand a lambda to
 * Rasterise, which reads the current clip and calls it with a rasteriser whose pixels are written
 * by CPixels. color_ and isSolid_ are copies of what the context's pen has, so whatever changes
 * the pen must update them too. Lines in whole numbers go to the base class while the pen isn't
 * solid.
 */
#include "Korvo/Graphics/Surfaces/TDIBSurface.h"

#include "Korvo/Graphics/Surfaces/CSimple2DRegion.h"
#include "Korvo/Graphics/Surfaces/TRasteriser.h"

#include <algorithm>
#include <vector>

using Korvo::Core::C2DFloatPoint;
using Korvo::Core::C2DPoint;
using Korvo::Core::C2DRectangle;

namespace Korvo::Graphics {

// Writes single pixels for the rasteriser. It refers to the clip's parts without owning them, so
// it must not outlive the call of Rasterise that made it.
template <class TIterator>
class TDIBSurface<TIterator>::CPixels {
public:
    // With a clip of several rectangles, whose box the rasteriser has, the pixels between them stay as they
    // are.
    CPixels(const TDIBSurface& surface, const std::vector<C2DRectangle>& clip)
        : clip_(clip),
          color_(surface.color_),
          stride_(TIterator::GetStride(static_cast<size_t>(surface.size_.x))) {
        // The top row is the last in memory, so GetAddress counts backwards from here.
        top_ = surface.bits_ + static_cast<size_t>(surface.size_.y - 1) * stride_;
    }
    void Write(int x, int y) const {
        if (IsInside(x, y)) TIterator::Write(GetAddress(x, y), color_);
    }
    void Blend(int x, int y, int weight) const {
        if (IsInside(x, y)) TIterator::Blend(GetAddress(x, y), color_, weight);
    }

private:
    // An empty list means that the box alone describes the clip, which spares the search for each
    // pixel.
    bool IsInside(int x, int y) const { return clip_.empty() || IsInPart(x, y); }
    bool IsInPart(int x, int y) const {
        return std::any_of(clip_.begin(), clip_.end(), [=](const C2DRectangle& part) {
            // Right and bottom edges are outside: a part at x = 10 with a width of 5 holds columns
            // 10 to 14.
            return x >= part.x && y >= part.y && x < part.x + part.width && y < part.y + part.height;
        });
    }
    // The bottom row comes first.
    uint8_t* GetAddress(int x, int y) const {
        return top_ - static_cast<size_t>(y) * stride_ + static_cast<size_t>(x) * TIterator::PixelBytes;
    }

    const std::vector<C2DRectangle>& clip_;
    CColor color_;
    size_t stride_;
    uint8_t* top_;
};

// Takes any callable, so that all the overloads for points and lines share one setup. The clip is
// read again on each call, since it may have changed in the context.
template <class TIterator>
template <class TDraw>
void TDIBSurface<TIterator>::Rasterise(const TDraw& draw) const {
    // DetachDC clears the bits, after which nothing more is drawn here.
    if (!bits_) return;
    const C2DPoint origin = GetOrigin();
    std::vector<C2DRectangle> parts;
    RECT box = {};
    // Only a clip of several rectangles needs its parts; for a simple one the box is exact. If the
    // call fails, the box stays empty and nothing is drawn.
    if (GetClipBox(GetDC(), &box) == COMPLEXREGION) {
        const CSimple2DRegion region((C2DRectangle()));
        if (GetClipRgn(GetDC(), region.GetHandle()) == 1) parts = region.GetRectangles();
    }
    // The box comes in the context's coordinates; adding the origin gives pixels of the bitmap. A
    // left edge of 5 with an origin of 10 is column 15.
    const C2DRectangle clip(box.left + origin.x, box.top + origin.y, box.right - box.left,
                            box.bottom - box.top);
    // Whatever else may be selected into the context meanwhile, only these bits are written.
    draw(TRasteriser<CPixels>(CPixels(*this, parts), origin, C2DRectangle::Intersect(clip, {{}, size_})));
}

// The base class must be set up first, as the bits and the size come from its bitmap.
template <class TIterator>
TDIBSurface<TIterator>::TDIBSurface(HBITMAP bitmap, HDC dc, HBITMAP previous)
    : CBitmapSurface(bitmap, dc, previous),
      bits_(static_cast<uint8_t*>(GetBitmap()->GetBits())),
      size_(GetBitmap()->GetSize()) {}

template <class TIterator>
void TDIBSurface<TIterator>::SetColor(const CColor& color) {
    color_ = color;
    // The pen needs the colour as well, for the lines that the base class draws.
    CBitmapSurface::SetColor(color);
}

template <class TIterator>
void TDIBSurface<TIterator>::SetLineStyle(int style) {
    CBitmapSurface::SetLineStyle(style);
    // Must follow the call above, as it asks about the new pen.
    isSolid_ = IsPenSolid();
}

// Fractional lines are rasterised here in every line style; only those in whole numbers look at
// isSolid_.
template <class TIterator>
void TDIBSurface<TIterator>::DrawLine(const C2DFloatPoint& from, const C2DFloatPoint& to) {
    Rasterise([&](const auto& rasteriser) { rasteriser.DrawLine(from, to); });
}

// Patterns of dashes are left to the system's pen.
template <class TIterator>
void TDIBSurface<TIterator>::DrawLine(const C2DPoint& from, const C2DPoint& to) {
    if (!isSolid_) return CBitmapSurface::DrawLine(from, to);
    Rasterise([&](const auto& rasteriser) { rasteriser.DrawLine(from, to); });
}

template <class TIterator>
void TDIBSurface<TIterator>::DrawPolyline(const C2DFloatPoint* points, int count) {
    Rasterise([&](const auto& rasteriser) { rasteriser.DrawPolyline(points, count); });
}

template <class TIterator>
void TDIBSurface<TIterator>::DrawPolyline(const C2DPoint* points, int count) {
    if (!isSolid_) return CBitmapSurface::DrawPolyline(points, count);
    Rasterise([&](const auto& rasteriser) { rasteriser.DrawPolyline(points, count); });
}

template <class TIterator>
void TDIBSurface<TIterator>::DrawPoint(const C2DFloatPoint& point) {
    Rasterise([&](const auto& rasteriser) { rasteriser.DrawPoint(point); });
}

// Points don't depend on the line style, so they never go to the base class.
template <class TIterator>
void TDIBSurface<TIterator>::DrawPoint(const C2DPoint& point) {
    Rasterise([&](const auto& rasteriser) { rasteriser.DrawPoint(point); });
}

template <class TIterator>
void TDIBSurface<TIterator>::DrawPoints(const C2DFloatPoint* points, int count) {
    Rasterise([&](const auto& rasteriser) { rasteriser.DrawPoints(points, count); });
}

template <class TIterator>
void TDIBSurface<TIterator>::DrawPoints(const C2DPoint* points, int count) {
    Rasterise([&](const auto& rasteriser) { rasteriser.DrawPoints(points, count); });
}

// The system brings back the earlier pen without going through SetColor or SetLineStyle, so both
// copies are read from it afterwards. Otherwise the next line would have the colour from before
// the restoring.
template <class TIterator>
void TDIBSurface<TIterator>::RestoreState() {
    CBitmapSurface::RestoreState();
    color_ = GetPenColor();
    isSolid_ = IsPenSolid();
}

template <class TIterator>
HDC TDIBSurface<TIterator>::DetachDC() {
    // Without its context the surface has no clip or origin to go by, so Rasterise is switched off
    // first.
    bits_ = nullptr;
    return CBitmapSurface::DetachDC();
}

// The methods are defined in this file only, so each pixel form must be instantiated here to be
// linked elsewhere. These are the four that CreateDIBDrawSurface chooses from.
template class TDIBSurface<CDIB32BGRIterator>;
template class TDIBSurface<CDIB24BGRIterator>;
template class TDIBSurface<CDIB16BGRIterator>;
template class TDIBSurface<CDIB8MonoIterator>;

} // namespace Korvo::Graphics
