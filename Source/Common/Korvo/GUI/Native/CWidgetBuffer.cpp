#include "Korvo/GUI/Native/CWidgetBuffer.h"

#include "Korvo/Graphics/Surfaces/CDDBOffscreen.h"
#include "Korvo/Graphics/Surfaces/CDIBBitmap.h"
#include "Korvo/GUI/IWidget.h"

namespace Korvo::GUI {

using Core::C2DPoint;
using Core::C2DRectangle;
using Graphics::CSimple2DRegion;
using Graphics::IDrawSurface;

namespace {

// Only regions of one rectangle are asked: that is quick, and what is wholly out of date is one.
bool IsInside(const C2DRectangle& rectangle, const CSimple2DRegion& region) {
    RECT box;
    if (GetRgnBox(region.GetHandle(), &box) != SIMPLEREGION) return false;
    return rectangle.x >= box.left && rectangle.y >= box.top && rectangle.x + rectangle.width <= box.right &&
           rectangle.y + rectangle.height <= box.bottom;
}

} // namespace

void ClipSurface(IDrawSurface& surface, const CSimple2DRegion& region) {
    const std::unique_ptr<CSimple2DRegion> clip(region.Clone());
    clip->Offset(surface.GetOrigin()); // clips don't move with the origin
    ExtSelectClipRgn(surface.GetDC(), clip->GetHandle(), RGN_AND);
}

bool CWidgetBuffer::IsUsed() const { return type_ != OffscreenNone; }

void CWidgetBuffer::SetType(int type) {
    type_ = type;
    if (IsUsed()) return;
    bitmap_.reset();
    offscreen_.reset();
    ForgetInvalid();
}

void CWidgetBuffer::Invalidate(const C2DRectangle& rectangle) {
    if (!IsUsed() || rectangle.IsEmpty() || (stale_ && IsInside(rectangle, *stale_))) return;
    auto added = std::make_unique<CSimple2DRegion>(rectangle);
    if (stale_) CombineRgn(added->GetHandle(), added->GetHandle(), stale_->GetHandle(), RGN_OR);
    stale_ = std::move(added);
}

void CWidgetBuffer::Show(IDrawSurface& surface, const C2DPoint& size, const CSimple2DRegion& region,
                         const DrawPart& draw) {
    const std::unique_ptr<IDrawSurface> buffer = Prepare(surface, size);
    const std::unique_ptr<CSimple2DRegion> stale = TakeStale(region);
    if (!buffer) return;
    if (stale) {
        const Graphics::CSavedDrawState saved(*buffer);
        ClipSurface(*buffer, *stale);
        draw(*buffer, *stale);
    }
    for (const C2DRectangle& part : region.GetRectangles())
        surface.CopyFromSurface(*buffer, part.GetCorner(), part.GetCorner(), part.GetSize());
}

// A buffer of the right kind and size; a new one shows nothing yet. Null for an empty size.
std::unique_ptr<IDrawSurface> CWidgetBuffer::Prepare(const IDrawSurface& target, const C2DPoint& size) {
    const bool isBitmap = type_ == OffscreenDeviceIndependent;
    isBitmap ? offscreen_.reset() : bitmap_.reset();
    const bool fits =
        isBitmap ? bitmap_ && bitmap_->GetSize() == size : offscreen_ && offscreen_->GetSize() == size;
    if (!fits) {
        bitmap_.reset();
        offscreen_.reset();
        const C2DRectangle whole(C2DPoint(), size);
        if (whole.IsEmpty()) return nullptr;
        if (isBitmap) {
            bitmap_ = std::make_unique<Graphics::CDIBBitmap>(32, size);
        } else {
            offscreen_ = std::make_unique<Graphics::CDDBOffscreen>(size, &target);
        }
        Invalidate(whole);
    }
    return isBitmap ? bitmap_->CreateDrawSurface(&target) : offscreen_->CreateDrawSurface(&target);
}

// Before it is drawn, so that what changes meanwhile is drawn again.
std::unique_ptr<CSimple2DRegion> CWidgetBuffer::TakeStale(const CSimple2DRegion& region) {
    if (!stale_) return nullptr;
    std::unique_ptr<CSimple2DRegion> taken(region.Clone());
    CombineRgn(taken->GetHandle(), taken->GetHandle(), stale_->GetHandle(), RGN_AND);
    CombineRgn(stale_->GetHandle(), stale_->GetHandle(), region.GetHandle(), RGN_DIFF);
    if (stale_->IsEmpty()) stale_.reset();
    return taken->IsEmpty() ? nullptr : std::move(taken);
}

} // namespace Korvo::GUI
