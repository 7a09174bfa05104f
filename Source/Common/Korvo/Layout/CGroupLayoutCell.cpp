#include "Korvo/Layout/CGroupLayoutCell.h"

#include "Korvo/Core/TruncateToInt.h"

#include <algorithm>
#include <iterator>

namespace Korvo::Layout {

namespace {

constexpr Axis Horizontal = &Core::C2DPoint::x;
constexpr Axis Vertical = &Core::C2DPoint::y;

} // namespace

CGroupLayoutCell::CGroupLayoutCell(int fixedWidth, int fixedHeight, int hMargin, int vMargin, int spacing,
                                   ELayoutType type)
    : CBaseGroupLayoutCell(hMargin, vMargin), spacing_(spacing), type_(type) {
    fixedSize_ = {fixedWidth, fixedHeight};
}

CGroupLayoutCell::CGroupLayoutCell(const Core::C2DPoint& fixedSize)
    : CGroupLayoutCell(fixedSize.x, fixedSize.y, 0, 0, 10, LayoutRow) {}

void CGroupLayoutCell::Clear() {
    // Taken out first: a child that clears itself may well lay out this group.
    CLayoutEntries entries;
    entries.swap(entries_);
    cursor_ = entries_.end();
    while (!entries.empty()) {
        entries.front().GetCell().Clear();
        entries.pop_front();
    }
    UpdateLayout();
}

void CGroupLayoutCell::EnableLayout(bool enable) {
    for (const CLayoutEntry& entry : entries_)
        entry.GetCell().EnableLayout(enable);
    CBaseGroupLayoutCell::EnableLayout(enable);
}

ILayoutOptions* CGroupLayoutCell::AddCell(ILayoutCell* cell, const CLayoutOptions& options, bool owned) {
    if (!cell) return nullptr;
    CLayoutEntry& entry = *entries_.emplace(cursor_, *cell, options, owned, *this, updateCommand_);
    UpdateLayout();
    return &entry.options;
}

void CGroupLayoutCell::RemoveCell(ILayoutCell* cell, bool deleteCell) {
    cursor_ = entries_.end();
    const auto entry = FindEntry(entries_, cell);
    if (entry == entries_.end()) return;
    if (!deleteCell) entry->Disown();
    entries_.erase(entry);
    UpdateLayout();
}

void CGroupLayoutCell::MoveCursorAfter(ILayoutCell* cell) {
    cursor_ = cell ? FindEntry(entries_, cell) : entries_.begin();
    if (cell && cursor_ != entries_.end()) ++cursor_;
}

void CGroupLayoutCell::CalculateContentSize(bool measureChildren) {
    const bool isLine = type_ == LayoutRow || type_ == LayoutColumn;
    if (!isLine && type_ != LayoutStack) {
        contentSize_ = margins_;
        return;
    }
    const Axis along = type_ == LayoutColumn ? Vertical : Horizontal;
    int end = margins_.*along; // of the line so far
    int lastSpacing = 0;
    Core::C2DPoint needed;
    for (const CLayoutEntry& entry : entries_) {
        if (!entry.IsShown()) continue;
        const Core::C2DPoint size = entry.GetContentSize(measureChildren);
        for (const Axis axis : {Horizontal, Vertical}) {
            const int start = entry.GetFixedPosition(axis).value_or(margins_.*axis);
            needed.*axis = std::max(needed.*axis, start + size.*axis + margins_.*axis);
        }
        end = entry.GetFixedPosition(along).value_or(end) + size.*along + spacing_;
        lastSpacing = spacing_;
    }
    if (isLine) needed.*along = end - lastSpacing + margins_.*along;
    contentSize_ = needed;
}

void CGroupLayoutCell::Place(const Core::C2DPoint& position) {
    SetPosition(position);
    PlaceContent({position, GetSize()});
}

void CGroupLayoutCell::PlaceContent(const CArea& area) {
    bool isAnyRelative = false;
    for (CLayoutEntry& entry : entries_)
        if (entry.IsShown() && entry.ApplyRelativeSize(GetInnerRoom(area.size))) isAnyRelative = true;
    if (isAnyRelative) CalculateContentSize(false);

    switch (type_) {
    case LayoutRow:
        ShareExtraRoom(area, Horizontal);
        return PlaceLine(area, Horizontal, Vertical);
    case LayoutColumn:
        ShareExtraRoom(area, Vertical);
        return PlaceLine(area, Vertical, Horizontal);
    case LayoutStack:
        return PlaceStack(area);
    }
}

void CGroupLayoutCell::ShareExtraRoom(const CArea& area, Axis along) {
    float flexSum = 0;
    for (const CLayoutEntry& entry : entries_)
        if (entry.IsShown()) flexSum += entry.options.GetFlex();
    const int extraRoom = area.size.*along - contentSize_.*along;
    if (flexSum == 0 || extraRoom == 0) return;

    // What rounding takes from one child goes to the next, so that the shares add up.
    const float share = static_cast<float>(extraRoom) / flexSum;
    float carry = 0;
    bool isAnyRelative = false;
    for (const CLayoutEntry& entry : entries_) {
        if (!entry.IsShown() || entry.options.GetFlex() == 0) continue;
        const float exact = entry.options.GetFlex() * share + carry;
        const int growth = Core::TruncateToInt(exact >= 0 ? exact + 0.5f : exact - 0.5f);
        carry = exact - static_cast<float>(growth);
        if (growth == 0) continue;
        Core::C2DPoint size = entry.GetCell().GetSize();
        size.*along += growth;
        entry.GetCell().SetSize(size);
        isAnyRelative = true;
    }
    if (isAnyRelative) CalculateContentSize(false);
}

void CGroupLayoutCell::PlaceLine(const CArea& area, Axis along, Axis across) {
    int next = GetContentCorner(area).*along;
    for (const CLayoutEntry& entry : entries_) {
        if (!entry.IsShown()) {
            entry.GetCell().Place({});
            continue;
        }
        if (const std::optional<int> fixed = entry.GetFixedPosition(along))
            next = area.corner.*along + *fixed;
        Core::C2DPoint place;
        place.*along = next;
        place.*across = GetPositionInGroup(entry, across, area);
        next += entry.GetCell().GetSize().*along + spacing_;
        entry.GetCell().Place(place);
    }
}

void CGroupLayoutCell::PlaceStack(const CArea& area) {
    for (const CLayoutEntry& entry : entries_)
        entry.GetCell().Place(
            {GetPositionInGroup(entry, Horizontal, area), GetPositionInGroup(entry, Vertical, area)});
}

int CGroupLayoutCell::GetPositionInGroup(const CLayoutEntry& entry, Axis axis, const CArea& area) const {
    if (const std::optional<int> fixed = entry.GetFixedPosition(axis)) return area.corner.*axis + *fixed;
    return entry.GetAlignedPosition(axis, area.corner.*axis, area.size.*axis, margins_.*axis);
}

} // namespace Korvo::Layout
