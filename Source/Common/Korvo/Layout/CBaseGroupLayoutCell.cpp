#include "Korvo/Layout/CBaseGroupLayoutCell.h"

namespace Korvo::Layout {

namespace {

int GetOffset(int align, int extraRoom) {
    if (align == Core::Align::HAlignCenter) return extraRoom / 2;
    return align == Core::Align::HAlignRight ? extraRoom : 0;
}

} // namespace

void CBaseGroupLayoutCell::SetFit(bool fit) {
    if (fit == fitWidth_ && fit == fitHeight_) return;
    fitWidth_ = fitHeight_ = fit;
    UpdateLayout();
}

void CBaseGroupLayoutCell::SetInternalAlign(Core::Align::EHAlign horizontal, Core::Align::EVAlign vertical) {
    if (horizontal == internalHAlign_ && vertical == internalVAlign_) return;
    internalHAlign_ = horizontal;
    internalVAlign_ = vertical;
    UpdateLayout();
}

void CBaseGroupLayoutCell::Measure() {
    if (!dirty_.IsDirty()) return;
    CalculateContentSize(true);
    const Core::C2DPoint frame = GetFrame();
    SetSize({fitWidth_ ? contentSize_.x + frame.x : fixedSize_.x,
             fitHeight_ ? contentSize_.y + frame.y : fixedSize_.y});
    dirty_.ClearDirty();
}

Core::C2DPoint CBaseGroupLayoutCell::GetInnerRoom(const Core::C2DPoint& size) const {
    return {size.x - 2 * margins_.x, size.y - 2 * margins_.y};
}

Core::C2DPoint CBaseGroupLayoutCell::GetContentCorner(const CArea& area) const {
    return {area.corner.x + margins_.x + GetOffset(internalHAlign_, area.size.x - contentSize_.x),
            area.corner.y + margins_.y + GetOffset(internalVAlign_, area.size.y - contentSize_.y)};
}

} // namespace Korvo::Layout
