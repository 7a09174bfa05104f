#include "Korvo/GUI/CMouseTarget.h"

namespace Korvo::GUI {

void CMouseTarget::OnLeftButtonDown(const IMouseEvent& event) {
    if (next_) next_->OnLeftButtonDown(event);
}

void CMouseTarget::OnLeftButtonUp(const IMouseEvent& event) {
    if (next_) next_->OnLeftButtonUp(event);
}

void CMouseTarget::OnLeftClick(const IMouseEvent& event) {
    if (next_) next_->OnLeftClick(event);
}

void CMouseTarget::OnLeftDoubleClick(const IMouseEvent& event) {
    if (next_) next_->OnLeftDoubleClick(event);
}

void CMouseTarget::OnRightButtonDown(const IMouseEvent& event) {
    if (next_) next_->OnRightButtonDown(event);
}

void CMouseTarget::OnRightButtonUp(const IMouseEvent& event) {
    if (next_) next_->OnRightButtonUp(event);
}

void CMouseTarget::OnRightClick(const IMouseEvent& event) {
    if (next_) next_->OnRightClick(event);
}

void CMouseTarget::OnRightDoubleClick(const IMouseEvent& event) {
    if (next_) next_->OnRightDoubleClick(event);
}

void CMouseTarget::OnMouseEnter(const IMouseEvent& event) {
    if (next_) next_->OnMouseEnter(event);
}

void CMouseTarget::OnMouseMove(const IMouseEvent& event) {
    if (next_) next_->OnMouseMove(event);
}

void CMouseTarget::OnMouseHover(const IMouseEvent& event) {
    if (next_) next_->OnMouseHover(event);
}

void CMouseTarget::OnMouseLeave(const IEvent& event) {
    if (next_) next_->OnMouseLeave(event);
}

void CMouseTarget::OnMouseDrag(const IMouseEvent& event) {
    if (next_) next_->OnMouseDrag(event);
}

void CMouseTarget::OnMouseWheel(const IMouseWheelEvent& event) {
    if (next_) next_->OnMouseWheel(event);
}

} // namespace Korvo::GUI
