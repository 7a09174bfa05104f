#include "Korvo/GUI/Native/CWidgetDrawer.h"

#include "Korvo/Graphics/IDrawSurface.h"
#include "Korvo/Graphics/ISimple2DRegion.h"
#include "Korvo/GUI/Native/CWidgetBase.h"

namespace Korvo::GUI {

using Core::C2DPoint;
using Core::C2DRectangle;

CWidgetDrawer::CWidgetDrawer(CWidgetBase& widget)
    : widget_(widget), followOpacity_(widget.GetOpacityEvents(), this, &CWidgetDrawer::FollowOpacity) {}

void CWidgetDrawer::Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion* region) {
    if (!widget_.IsVisible()) return;
    const C2DRectangle whole(C2DPoint(), widget_.GetSize());
    const C2DRectangle part = region ? region->GetBoundingBox() : whole;
    const int alpha = static_cast<int>(widget_.GetOpacity() * 255 + 0.5f);
    const Graphics::CSavedDrawState saved(surface);
    surface.IntersectClipRect(part);
    if (alpha == 255) {
        Print(surface);
    } else {
        DrawBlended(surface, C2DRectangle::Intersect(part, whole), static_cast<uint8_t>(alpha));
    }
}

void CWidgetDrawer::DrawBlended(Graphics::IDrawSurface& surface, const C2DRectangle& part, uint8_t alpha) {
    if (part.IsEmpty()) return;
    // Texts and lines of the system have no alpha, so it is used only where the content needs it.
    const int depth = widget_.IsContentTransparent() ? 32 : 24;
    if (!bitmap_ || bitmap_->GetSize() != widget_.GetSize() || bitmap_->GetBitsPerPixel() != depth) {
        bitmap_ = std::make_unique<Graphics::CDIBBitmap>(depth, widget_.GetSize());
    } else {
        bitmap_->Clear();
    }
    if (const std::unique_ptr<Graphics::IDrawSurface> print = bitmap_->CreateDrawSurface(&surface)) {
        print->IntersectClipRect(part);
        Print(*print);
    }
    surface.AlphaBlendBitmap(*bitmap_, part.GetCorner(), part.GetCorner(), part.GetSize(), alpha);
}

void CWidgetDrawer::Print(Graphics::IDrawSurface& surface) {
    const LPARAM parts = PRF_CHECKVISIBLE | PRF_NONCLIENT | PRF_CLIENT | PRF_ERASEBKGND;
    SendMessageA(widget_.GetHandle(), WM_PRINT, reinterpret_cast<WPARAM>(surface.GetDC()),
                 withChildren_ ? parts | PRF_CHILDREN : parts);
}

bool CWidgetDrawer::HitTest(const C2DPoint& point) const {
    POINT onScreen = {point.x, point.y};
    if (!ClientToScreen(widget_.GetHandle(), &onScreen)) return false;
    const LPARAM place = MAKELPARAM(onScreen.x, onScreen.y);
    const LRESULT hit = SendMessageA(widget_.GetHandle(), WM_NCHITTEST, 0, place);
    return hit != HTERROR && hit != HTTRANSPARENT && hit != HTNOWHERE;
}

void CWidgetDrawer::FollowOpacity() {
    if (widget_.GetOpacity() == 1) bitmap_.reset();
}

} // namespace Korvo::GUI
