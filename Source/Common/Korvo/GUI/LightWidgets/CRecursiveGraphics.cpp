/*
 * Draws a widget and its subtree by recursion: Draw goes either straight to the surface or through
 * a bitmap, DrawTree paints the widget's own graphics and then calls Draw on each child that is
 * touched. Regions and points are in the widget's own coordinates, and are shifted at each step
 * down. A buffered widget reuses its bitmap until SetOutdated or a new size calls for another
 * drawing; a partly opaque one that isn't buffered fills it each time.
 */
#include "Korvo/GUI/LightWidgets/CRecursiveGraphics.h"

#include "Korvo/Core/TruncateToInt.h"
#include "Korvo/Graphics/IDrawSurface.h"
#include "Korvo/Graphics/Surfaces/CDIBBitmap.h"
#include "Korvo/Graphics/Surfaces/CSimple2DRegion.h"

#include <algorithm>

namespace Korvo::GUI {

using Core::C2DPoint;
using Core::C2DRectangle;
using Graphics::IDrawSurface;
using Graphics::ISimple2DRegion;

namespace {

constexpr int Opaque = 255;

// Rounds to the nearest step: 0.5 gives 127.5 + 0.5 = 128. Values outside 0 to 1 are clamped, so
// the result always fits a byte.
int GetAlpha(float opacity) { return Core::TruncateToInt(std::clamp(opacity, 0.0f, 1.0f) * Opaque + 0.5); }

} // namespace

void CLightWidget::CRecursiveGraphics::SetBuffered(bool buffered) {
    if (buffered == isBuffered_) return;
    isBuffered_ = buffered;
    // A bitmap left from drawing with partial opacity may hold only a part of the widget, so it
    // can't be taken for a complete one.
    isOutdated_ = true;
    if (!buffered) bitmap_ = nullptr;
}

void CLightWidget::CRecursiveGraphics::Draw(IDrawSurface& surface, const ISimple2DRegion* region) {
    const C2DRectangle area({}, GetSize());
    // A null region stands for the whole widget.
    const C2DRectangle visible = region ? C2DRectangle::Intersect(region->GetBoundingBox(), area) : area;
    if (!widget_.IsShown() || visible.IsEmpty()) return;

    // What is kept is drawn whole: another part of it may be needed next time.
    std::unique_ptr<ISimple2DRegion> whole;
    if (isBuffered_ || !region) whole = std::make_unique<Graphics::CSimple2DRegion>(area);
    const ISimple2DRegion& needed = whole ? *whole : *region;

    const Graphics::CSavedDrawState saved(surface);
    surface.IntersectClipRect(visible);
    const int alpha = GetAlpha(widget_.GetOpacity());
    if (!isBuffered_ && alpha == Opaque) {
        DrawTree(surface, needed);
    } else {
        UpdateBitmap(surface, needed);
        const C2DPoint corner = visible.GetCorner();
        if (widget_.IsTransparent())
            surface.AlphaBlendBitmap(*bitmap_, corner, corner, visible.GetSize(),
                                     static_cast<uint8_t>(alpha));
        else
            surface.DrawBitmap(*bitmap_, corner, corner, visible.GetSize());
    }
}

// A partly opaque widget keeps the bitmap but not what it shows.
void CLightWidget::CRecursiveGraphics::UpdateBitmap(const IDrawSurface& surface,
                                                    const ISimple2DRegion& region) {
    if (!bitmap_ || bitmap_->GetSize() != GetSize()) {
        bitmap_ = std::make_unique<Graphics::CDIBBitmap>(32, GetSize());
        isOutdated_ = true;
    }
    // Without buffering the flag doesn't count, since the last drawing may have covered another
    // region.
    if (isBuffered_ && !isOutdated_) return;
    // The bitmap is reused, and old pixels would show wherever a transparent widget draws nothing.
    if (widget_.IsTransparent()) bitmap_->Clear();
    const std::unique_ptr<IDrawSurface> drawing = bitmap_->CreateDrawSurface(&surface);
    if (!drawing) return;
    // Cleared before DrawTree, so that a SetOutdated during the drawing lasts and causes another
    // one next time. If no surface could be made, the flag stays as it was.
    isOutdated_ = false; // unless drawing changes it
    DrawTree(*drawing, region);
}

void CLightWidget::CRecursiveGraphics::DrawTree(IDrawSurface& surface, const ISimple2DRegion& region) {
    {
        // Whatever clipping or origin the widget's own graphics set is undone before the children
        // are drawn.
        const Graphics::CSavedDrawState saved(surface);
        widget_.GetGraphics().Draw(surface, &region);
    }

    const C2DRectangle box = region.GetBoundingBox();
    for (const CChild& entry : widget_.children_) {
        ILightWidget& child = *entry.widget;
        C2DPoint position = child.GetPosition();
        const C2DPoint size = child.GetSize();
        if (!child.IsShown() || C2DRectangle::Intersect(box, {position, size}).IsEmpty()) continue;

        surface.OffsetOrigin(position);
        position.Negate();
        // Each child gets its own copy, as its siblings need the region unchanged. For a child at
        // (30, 20) of size (50, 50), a region from (0, 0) to (100, 100) becomes (-30, -20) to (70,
        // 80), and is then cut to (0, 0) to (50, 50).
        const std::unique_ptr<ISimple2DRegion> part(region.Clone());
        part->Offset(position);
        part->IntersectRectangle({{}, size});
        if (!part->IsEmpty()) child.GetRecursiveGraphics().Draw(surface, part.get());
        // The position was negated above, so this moves the origin back for the next child.
        surface.OffsetOrigin(position);
    }
}

bool CLightWidget::CRecursiveGraphics::HitTest(const C2DPoint& point) const {
    if (widget_.HitTest(point)) return true;
    return std::any_of(widget_.children_.begin(), widget_.children_.end(), [&point](const CChild& child) {
        const C2DPoint corner = child.widget->GetPosition();
        // Each child is asked in its own coordinates: (35, 28) is (5, 8) for a child at (30, 20).
        return child.widget->GetRecursiveGraphics().HitTest({point.x - corner.x, point.y - corner.y});
    });
}

} // namespace Korvo::GUI
