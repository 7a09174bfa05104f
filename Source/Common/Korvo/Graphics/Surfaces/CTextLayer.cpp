/*
 * Draws text into two scratch bitmaps and merges the result into the 32-bit target. Begin has to
 * come first: it sets part_, top_ and stride_, which the later steps use, and fills colors_ with
 * the target's own pixels. The callback then draws once on each bitmap, and Compose writes back
 * the pixels that the first run touched.
 */
#include "Korvo/Graphics/Surfaces/CTextLayer.h"

#include "Korvo/Graphics/IDrawSurface.h"
#include "Korvo/Graphics/Surfaces/CSimple2DRegion.h"
#include "Korvo/Graphics/Surfaces/DIBIterators.h"

#include <algorithm>

using Korvo::Core::C2DPoint;
using Korvo::Core::C2DRectangle;

namespace Korvo::Graphics {

void CTextLayer::Draw(const C2DRectangle& area, const std::function<void(HDC)>& draw) {
    if (!Begin(area)) return;
    const std::unique_ptr<IDrawSurface> colors = colors_.CreateDrawSurface(&surface_);
    const std::unique_ptr<IDrawSurface> coverage = coverage_.CreateDrawSurface(&surface_);
    if (!colors || !coverage) return;

    const HDC dc = surface_.GetDC();
    // Only the colours need the clip. What it keeps out stays opaque there, and Compose skips such
    // pixels whatever their coverage is.
    CopyClip(colors->GetDC());
    Prepare(colors->GetDC());
    SetTextColor(colors->GetDC(), GetTextColor(dc));
    SetBkColor(colors->GetDC(), GetBkColor(dc));
    draw(colors->GetDC());

    // An opaque background is white here too, which makes it cover everything.
    Prepare(coverage->GetDC());
    SetTextColor(coverage->GetDC(), RGB(255, 255, 255));
    draw(coverage->GetDC());
    Compose();
}

bool CTextLayer::Begin(const C2DRectangle& area) {
    part_ = C2DRectangle::Intersect(area, surface_.GetClipRect());
    const C2DPoint origin = surface_.GetOrigin();
    // From the surface's coordinates to the target's pixels, so that the next step can cut the
    // part to the bitmap.
    part_.x += origin.x;
    part_.y += origin.y;
    const C2DPoint targetSize = target_.GetSize();
    part_ = C2DRectangle::Intersect(part_, {{}, targetSize});
    colors_.Resize(part_.GetSize());
    coverage_.Resize(part_.GetSize());
    uint32_t* color = static_cast<uint32_t*>(colors_.GetBits());
    if (!color) return false;
    stride_ = targetSize.x;
    // The bottom row comes first in memory: in a target 100 rows high, a part at y = 10 starts in
    // row 89.
    top_ = static_cast<uint32_t*>(target_.GetBits()) +
           static_cast<ptrdiff_t>(targetSize.y - 1 - part_.y) * stride_ + part_.x;

    // What the text is drawn on; whatever isn't opaque afterwards was touched.
    for (int row = part_.height - 1; row >= 0; --row) {
        // Rows run from the bottom up, the order in which `color` goes through its own bitmap.
        const uint32_t* pixels = GetTargetRow(row);
        color = std::transform(pixels, pixels + part_.width, color,
                               [](uint32_t pixel) { return pixel | 0xFF000000; });
    }
    return true;
}

void CTextLayer::CopyClip(HDC layer) const {
    CSimple2DRegion clip((C2DRectangle()));
    // 1 means that a clip region is set. Otherwise the layer, which is no larger than the visible
    // part, needs none.
    if (GetClipRgn(surface_.GetDC(), clip.GetHandle()) != 1) return;
    clip.Offset({-part_.x, -part_.y});
    SelectClipRgn(layer, clip.GetHandle());
}

void CTextLayer::Prepare(HDC layer) const {
    const HDC dc = surface_.GetDC();
    const C2DPoint origin = surface_.GetOrigin();
    // Lets `draw` use the surface's coordinates: with an origin of 10 and a part at 30, x = 25
    // lands on column 5 of the layer.
    OffsetViewportOrgEx(layer, origin.x - part_.x, origin.y - part_.y, nullptr);
    SelectObject(layer, GetCurrentObject(dc, OBJ_FONT));
    SetBkMode(layer, GetBkMode(dc));
}

void CTextLayer::Compose() const {
    const uint32_t* color = static_cast<const uint32_t*>(colors_.GetBits());
    // Rows of 24 bits are padded, so coverage moves on by stride while `color` simply runs on.
    const size_t coverageStride = CDIB24BGRIterator::GetStride(static_cast<size_t>(part_.width));
    const uint8_t* coverage = static_cast<const uint8_t*>(coverage_.GetBits());
    for (int row = part_.height - 1; row >= 0; --row) {
        uint32_t* pixels = GetTargetRow(row);
        for (int i = 0; i < part_.width; ++i, ++color) {
            // The alpha is still the 255 that Begin put there, so no text touched this pixel.
            if (*color >= 0xFF000000) continue;
            const uint32_t covered = CDIB24BGRIterator::Read(coverage + 3 * i).GetGrey();
            // The target still has its old alpha, since only the copy was drawn on. Coverage fills
            // what was left open: 128 below and 128 covered give (128 * 255 + 128 * 127) / 255 =
            // 191.
            const uint32_t below = pixels[i] >> 24;
            // Premultiplied colours never exceed their alpha.
            const uint32_t alpha = std::max({(below * 255 + covered * (255 - below)) / 255,
                                             *color >> 16 & 255, *color >> 8 & 255, *color & 255});
            pixels[i] = alpha << 24 | (*color & 0xFFFFFF);
        }
        coverage += coverageStride;
    }
}

} // namespace Korvo::Graphics
