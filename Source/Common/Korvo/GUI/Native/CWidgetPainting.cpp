// How native widgets paint: what shows through a transparent one comes first.
#include "Korvo/GUI/Native/CWidget.h"

#include "Korvo/Graphics/Surfaces/DrawSurfaces.h"
#include "Korvo/GUI/Native/WindowFunctions.h"

#include <utility>

namespace Korvo::GUI {

using Core::C2DPoint;
using Core::C2DRectangle;
using Graphics::CSimple2DRegion;
using Graphics::IDrawSurface;
using Graphics::ISimple2DRegion;

namespace {

using Children = std::unique_ptr<Containers::I2WaysIterator<IWidget>>;

C2DPoint Negated(C2DPoint point) {
    point.Negate();
    return point;
}

std::unique_ptr<ISimple2DRegion> MovedBy(const ISimple2DRegion& region, const C2DPoint& offset) {
    std::unique_ptr<ISimple2DRegion> moved(region.Clone());
    moved->Offset(offset);
    return moved;
}

// The surface and the region are the parent's.
void PaintChild(IWidget& child, IDrawSurface& surface, const ISimple2DRegion& region) {
    if (!child.IsVisible()) return;
    const C2DPoint place = child.GetPosition();
    const std::unique_ptr<ISimple2DRegion> part = MovedBy(region, Negated(place));
    part->IntersectRectangle({C2DPoint(), child.GetSize()});
    if (part->IsEmpty()) return;
    surface.OffsetOrigin(place);
    PaintWidgetTree(child, surface, *part);
    surface.OffsetOrigin(Negated(place));
}

} // namespace

void PaintWidgetTree(IWidget& widget, IDrawSurface& surface, const ISimple2DRegion& region) {
    widget.GetDrawer().Draw(surface, &region);
    const Children children = widget.CreateChildIterator();
    for (children->Last(); !children->IsEnd(); children->Previous())
        PaintChild(children->GetCurrent(), surface, region);
}

void PaintWithBackground(IWidget& widget, IDrawSurface& surface, const ISimple2DRegion& region) {
    if (IWidget* const parent = widget.IsTransparent() ? widget.GetParentWidget() : nullptr) {
        const C2DPoint place = widget.GetPosition();
        const std::unique_ptr<ISimple2DRegion> beneath = MovedBy(region, place);
        const Graphics::CSavedDrawState saved(surface);
        surface.OffsetOrigin(Negated(place));
        PaintWithBackground(*parent, surface, *beneath);
        const Children siblings = parent->CreateChildIterator();
        for (siblings->Last(); !siblings->IsEnd(); siblings->Previous()) {
            if (siblings->GetCurrent().GetHandle() == widget.GetHandle()) break;
            PaintChild(siblings->GetCurrent(), surface, *beneath);
        }
    }
    widget.GetDrawer().Draw(surface, &region);
}

void CWidget::SetOffscreenType(int type) { buffer_.SetType(type); }

void CWidget::InvalidateRect(const C2DRectangle& rectangle, bool withChildren) {
    CWidgetBase::InvalidateRect(rectangle, withChildren);
    if (window_ && buffer_.IsUsed())
        buffer_.Invalidate(C2DRectangle::Intersect(rectangle, {C2DPoint(), GetClientSize()}));
}

void CWidget::Paint(INativeEvent& event) {
    if (!GetBackgroundGraphics() && !IsTransparent()) {
        WindowProc(event);
        return;
    }
    const HWND window = event.GetWindowHandle();
    CSimple2DRegion region((C2DRectangle()));
    GetUpdateRgn(window, region.GetHandle(), FALSE);
    PAINTSTRUCT paint = {};
    const HDC dc = BeginPaint(window, &paint);
    const RECT& part = paint.rcPaint;
    region.IntersectRectangle({part.left, part.top, part.right - part.left, part.bottom - part.top});
    const auto surface = region.IsEmpty() ? nullptr : Graphics::CreateDrawSurface(dc);
    if (surface) {
        if (buffer_.IsUsed()) {
            // The system's controls repaint themselves: a caret, a selection.
            if (isControl_) buffer_.Invalidate(region.GetBoundingBox());
            buffer_.Show(
                *surface, GetClientSize(), region,
                [this](IDrawSurface& target, const CSimple2DRegion& area) { DrawAll(target, area); });
        } else {
            const Graphics::CSavedDrawState saved(*surface);
            ClipSurface(*surface, region);
            DrawAll(*surface, region);
        }
        surface->DetachDC();
    }
    EndPaint(window, &paint);
    event.SetResult(0);
}

// Drawers start at the corner of the frame, the surface and the region at that of the client area.
void CWidget::DrawAll(IDrawSurface& surface, const CSimple2DRegion& region) {
    const C2DPoint corner = GetWindowClientArea(window_).GetCorner();
    surface.OffsetOrigin(Negated(corner));
    PaintWithBackground(*this, surface, *MovedBy(region, corner));
    surface.OffsetOrigin(corner);
}

void CWidget::PrintClient(INativeEvent& event) {
    Graphics::I2DGraphics* const graphics = GetBackgroundGraphics();
    if (!graphics) {
        WindowProc(event);
        return;
    }
    const HDC dc = reinterpret_cast<HDC>(event.GetWParam());
    const auto surface = Graphics::CreateDrawSurface(dc);
    if (!surface) return;
    CSimple2DRegion region(C2DRectangle(C2DPoint(), GetClientSize()));
    CSimple2DRegion clip((C2DRectangle()));
    if (GetClipRgn(dc, clip.GetHandle()) == 1) {
        clip.Offset(Negated(surface->GetOrigin()));
        CombineRgn(region.GetHandle(), region.GetHandle(), clip.GetHandle(), RGN_AND);
    }
    if (!region.IsEmpty()) graphics->Draw(*surface, &region);
    surface->DetachDC();
}

void CWidget::Erase(INativeEvent& event) {
    Graphics::I2DGraphics* const graphics = GetBackgroundGraphics();
    if (!graphics) {
        WindowProc(event);
        return;
    }
    event.SetResult(1);
    if (!eraseBackground_) return;
    const auto surface = Graphics::CreateDrawSurface(reinterpret_cast<HDC>(event.GetWParam()));
    if (!surface) return;
    eraseBackground_ = false; // drawing may ask for another erase
    const CSimple2DRegion region(surface->GetClipRect());
    graphics->Draw(*surface, &region);
    eraseBackground_ = true;
    surface->DetachDC();
}

// Transparent widgets show the old place and the new one through, and the widget itself what is beneath it.
void CWidget::FollowPlace() {
    const C2DRectangle place(GetPositionInParent(), GetSize());
    const C2DRectangle previous = std::exchange(lastPlace_, place);
    if (previous == place || !IsChildWindow(window_) || !IsVisible()) return;
    IWidget* const parent = GetParentWidget();
    if (!parent) return;
    parent->Invalidate(previous);
    parent->Invalidate(place);
}

} // namespace Korvo::GUI
