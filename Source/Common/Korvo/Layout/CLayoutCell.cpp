#include "Korvo/Layout/CLayoutCell.h"

#include "Korvo/Layout/IGroupLayoutCell.h"

#include <algorithm>

namespace Korvo::Layout {

CLayoutCell::~CLayoutCell() { CLayoutCell::RemoveFromParent(); }

void CLayoutCell::SetSize(const Core::C2DPoint& wanted) {
    // Skins may ask for anything; sums of many sizes still have to fit.
    const Core::C2DPoint size(std::clamp(wanted.x, -MaxLength, MaxLength),
                              std::clamp(wanted.y, -MaxLength, MaxLength));
    if (size == size_) return;
    size_ = size;
    dirty_.SetDirty();
    sizeChanged_.Notify();
}

void CLayoutCell::Layout(const Core::C2DPoint& position) {
    Measure();
    Place(position);
}

void CLayoutCell::RemoveFromParent() {
    if (!parent_) return;
    IGroupLayoutCell* parent = parent_;
    parent->RemoveCell(this, false);
    parent_ = nullptr;
}

void CLayoutCell::SetDisplay(bool display) {
    if (display == display_) return;
    display_ = display;
    hasDisplayChanged_ = true;
    UpdateLayout();
}

bool CLayoutCell::IsDisplayed() const { return display_ && (!parent_ || parent_->IsDisplayed()); }

void CLayoutCell::EnableLayout(bool enable) {
    isLayoutEnabled_ = enable;
    if (enable && dirty_.IsDirty()) UpdateLayout();
}

void CLayoutCell::UpdateLayout() {
    dirty_.SetDirty();
    if (!isLayoutEnabled_) return;
    const Core::C2DPoint previousSize = size_;
    Measure();
    if (parent_ && (hasDisplayChanged_ || size_ != previousSize))
        parent_->UpdateLayout();
    else
        Place(position_);
    hasDisplayChanged_ = false;
}

} // namespace Korvo::Layout
