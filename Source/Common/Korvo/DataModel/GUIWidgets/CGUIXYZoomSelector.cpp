#include "Korvo/DataModel/GUIWidgets/CGUIXYZoomSelector.h"

#include "Korvo/Graphics/IDrawSurface.h"
#include "Korvo/GUI/IEvent.h"

#include <utility>

namespace Korvo::DataModel::GUIWidgets {

using Core::C2DPoint;
using Core::C2DRectangle;

void CGUIXYZoomSelectorGraphics::SetSelection(const C2DRectangle& selection) {
    const C2DRectangle previous(position_, rectangle_.GetSize());
    if (selection == previous) return;
    position_ = selection.GetCorner();
    rectangle_.SetSize(selection.GetSize());
    InvalidatePart(previous);
    InvalidatePart(selection);
}

void CGUIXYZoomSelectorGraphics::Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion*) {
    const Graphics::CSavedDrawState saved(surface);
    surface.OffsetOrigin(position_);
    rectangle_.Draw(surface, nullptr);
}

C2DRectangle CGUIXYZoomSelectorMouseControl::GetSelection(const C2DPoint& corner) const {
    C2DRectangle selection(anchor_, {corner.x - anchor_.x + 1, corner.y - anchor_.y + 1});
    selection.Normalize();
    return selection;
}

void CGUIXYZoomSelectorMouseControl::OnLeftButtonDown(const GUI::IMouseEvent& event) {
    const bool isReset = event.IsKeyDown(GUI::ModifierAlt);
    if (isReset ? x_.ResetToDefault() && y_.ResetToDefault() : Press(event))
        CMouseCoordinatesMouseControl::OnLeftButtonDown(event);
}

bool CGUIXYZoomSelectorMouseControl::Press(const GUI::IMouseEvent& event) {
    isDragging_ = true;
    anchor_ = event.GetPosition();
    graphics_.SetSelection(GetSelection(anchor_));
    return x_.Begin(CParamGesture::ByPress) && y_.Begin(CParamGesture::ByPress);
}

void CGUIXYZoomSelectorMouseControl::OnMouseDrag(const GUI::IMouseEvent& event) {
    if (isDragging_) graphics_.SetSelection(GetSelection(event.GetPosition()));
    CMouseCoordinatesMouseControl::OnMouseDrag(event);
}

void CGUIXYZoomSelectorMouseControl::OnLeftButtonUp(const GUI::IMouseEvent& event) {
    if (std::exchange(isDragging_, false)) {
        graphics_.SetSelection({event.GetPosition(), {}});
        // Nobody chose anything when the mouse was taken away.
        const bool isChosen = event.GetNativeEvent().GetMessageNumber() == WM_LBUTTONUP;
        if (isChosen && !ZoomTo(event.GetPosition())) return;
        if (!x_.End(CParamGesture::ByPress) || !y_.End(CParamGesture::ByPress)) return;
    }
    CMouseCoordinatesMouseControl::OnLeftButtonUp(event);
}

bool CGUIXYZoomSelectorMouseControl::ZoomTo(const C2DPoint& corner) {
    const C2DPoint size = graphics_.GetSize();
    if (size.x <= 1 || size.y <= 1) return true;
    const C2DRectangle selection =
        GetSelection({x_.ClampToRange(corner.x, size.x), y_.ClampToRange(corner.y, size.y)});
    return x_.ZoomTo(selection.x, selection.width, size.x) &&
           y_.ZoomTo(selection.y, selection.height, size.y);
}

void CGUIXYZoomSelectorMouseControl::OnRightButtonDown(const GUI::IMouseEvent&) {
    if (x_.Begin(CParamGesture::ByRightButton)) y_.Begin(CParamGesture::ByRightButton);
}

void CGUIXYZoomSelectorMouseControl::OnRightButtonUp(const GUI::IMouseEvent& event) {
    const bool isClick = event.GetNativeEvent().GetMessageNumber() == WM_RBUTTONUP;
    if (isClick && !(x_.ResetToDefault() && y_.ResetToDefault())) return;
    if (x_.End(CParamGesture::ByRightButton)) y_.End(CParamGesture::ByRightButton);
}

} // namespace Korvo::DataModel::GUIWidgets
