// What has to be painted again when a part of a native widget changes: the part itself, and whatever shows it
// through.
#include "Korvo/GUI/Native/CWidgetAdapter.h"
#include "Korvo/GUI/Native/WindowFunctions.h"

namespace Korvo::GUI {

using Core::C2DPoint;
using Core::C2DRectangle;

namespace {

C2DPoint GetClientCornerOnScreen(HWND window) {
    POINT corner = {0, 0};
    ClientToScreen(window, &corner);
    return {corner.x, corner.y};
}

C2DRectangle Shift(C2DRectangle rectangle, const C2DPoint& offset) {
    rectangle.x += offset.x;
    rectangle.y += offset.y;
    return rectangle;
}

// Asked for itself: what an ancestor hides has to be right when that is shown again.
bool IsShownItself(HWND window) { return (GetWindowLongA(window, GWL_STYLE) & WS_VISIBLE) != 0; }

void InvalidateOnScreen(IWidget& widget, const C2DRectangle& area, bool withChildren) {
    const HWND window = widget.GetHandle();
    RECT outer = {};
    GetWindowRect(window, &outer);
    const C2DRectangle place(outer.left, outer.top, outer.right - outer.left, outer.bottom - outer.top);
    const C2DRectangle common = C2DRectangle::Intersect(area, place);
    C2DPoint corner = GetClientCornerOnScreen(window);
    corner.Negate();
    if (!common.IsEmpty()) widget.InvalidateRect(Shift(common, corner), withChildren);
}

} // namespace

void CWidgetBase::InvalidateAll() {
    if (window_) Invalidate({C2DPoint(), GetWindowClientSize(window_)});
}

void CWidgetBase::Invalidate(const C2DRectangle& rectangle) {
    if (!window_) return;
    InvalidateRect(rectangle, false);
    const C2DRectangle area = Shift(rectangle, GetClientCornerOnScreen(window_));
    for (HWND window = window_; window && IsChildWindow(window) && FromProperty(window);
         window = GetParent(window)) {
        for (HWND above = GetWindow(window, GW_HWNDPREV); above; above = GetWindow(above, GW_HWNDPREV)) {
            CWidgetBase* const widget = FromProperty(above);
            if (widget && IsShownItself(above) && widget->IsTransparent())
                InvalidateOnScreen(*widget, area, false);
        }
    }
}

void CWidgetBase::InvalidateRect(const C2DRectangle& rectangle, bool withChildren) {
    if (!window_) return;
    const RECT part = {rectangle.x, rectangle.y, rectangle.x + rectangle.width,
                       rectangle.y + rectangle.height};
    ::InvalidateRect(window_, &part, TRUE);
    if (deferredUpdate_ && !updatePending_) updatePending_ = GetThreadInvoker().InvokeAsync(&update_, false);

    const C2DRectangle area = Shift(rectangle, GetClientCornerOnScreen(window_));
    for (HWND window = GetWindow(window_, GW_CHILD); window; window = GetWindow(window, GW_HWNDNEXT)) {
        // Only widgets are transparent, so the others need no adapter for that.
        IWidget* const child = withChildren ? CWidgetAdapter::FromHandle(window) : FromProperty(window);
        if (child && IsShownItself(window) && (withChildren || child->IsTransparent()))
            InvalidateOnScreen(*child, area, withChildren);
    }
}

void CWidgetBase::UpdateNow() {
    updatePending_ = false;
    UpdateWindow(window_);
}

} // namespace Korvo::GUI
