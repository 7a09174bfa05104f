/*
 * Ties a child cell to its group and answers what the group asks during a layout. GetContentSize
 * comes first, while the room isn't known yet, so a relative side counts as 0. Once there is a
 * room, ApplyRelativeSize gives such sides their share. GetAlignedPosition reads the size that the
 * child has by then, so it has to come after both.
 */
#include "Korvo/Layout/CLayoutEntry.h"

#include "Korvo/Core/TruncateToInt.h"

#include <algorithm>
#include <iterator>

namespace Korvo::Layout {

CLayoutEntry::CLayoutEntry(ILayoutCell& cell, const CLayoutOptions& childOptions, bool owned,
                           IGroupLayoutCell& group, const Core::INotify& optionsChanged)
    : options(childOptions), cell_(&cell, owned) {
    // Registered on the entry's own copy: later changes to the caller's `childOptions` don't reach
    // the group.
    options.GetChangedEvents().AddListener(optionsChanged);
    cell.SetParent(&group);
}

// Runs before `cell_` is destroyed, so an owned cell no longer points to the group when it is
// deleted.
CLayoutEntry::~CLayoutEntry() { GetCell().SetParent(nullptr); }

Core::C2DPoint CLayoutEntry::GetContentSize(bool measure) const {
    if (!measure) return GetCell().GetSize();
    GetCell().Measure();
    Core::C2DPoint size = GetCell().GetSize();
    // It takes whatever room there will be.
    if (options.GetRelativeWidth() >= 0) size.x = 0;
    if (options.GetRelativeHeight() >= 0) size.y = 0;
    return size;
}

bool CLayoutEntry::ApplyRelativeSize(const Core::C2DPoint& room) {
    const float width = options.GetRelativeWidth();
    const float height = options.GetRelativeHeight();
    if (width < 0 && height < 0) return false;
    Core::C2DPoint size = GetCell().GetSize();
    if (width >= 0) size.x = Core::TruncateToInt(static_cast<float>(room.x) * width);
    if (height >= 0) size.y = Core::TruncateToInt(static_cast<float>(room.y) * height);
    if (size != GetCell().GetSize()) GetCell().SetSize(size);
    return true;
}

std::optional<int> CLayoutEntry::GetFixedPosition(Axis axis) const {
    const bool isHorizontal = axis == &Core::C2DPoint::x;
    if (!(isHorizontal ? options.IsHPositionSet() : options.IsVPositionSet())) return std::nullopt;
    return isHorizontal ? options.GetHPosition() : options.GetVPosition();
}

// With start 10, room 100, margin 5 and a child of 30, left gives 15, centre 45 and right 75; the
// margin doesn't move a centred child. Vertical alignments go through the same cases as numbers,
// so this relies on both enums counting alike.
int CLayoutEntry::GetAlignedPosition(Axis axis, int start, int room, int margin) const {
    const int size = GetCell().GetSize().*axis;
    switch (axis == &Core::C2DPoint::x ? int(options.GetHAlign()) : int(options.GetVAlign())) {
    case Core::Align::HAlignLeft:
        return start + margin;
    case Core::Align::HAlignCenter:
        return start + (room - size) / 2;
    case Core::Align::HAlignRight:
        return start + room - margin - size;
    default:
        return 0;
    }
}

CLayoutEntries::iterator FindEntry(CLayoutEntries& entries, const ILayoutCell* cell) {
    return std::find_if(entries.begin(), entries.end(),
                        [cell](const CLayoutEntry& entry) { return &entry.GetCell() == cell; });
}

ILayoutCell* GetCellBefore(const CLayoutEntries& entries, CLayoutEntries::const_iterator place) {
    return place == entries.begin() ? nullptr : &std::prev(place)->GetCell();
}

} // namespace Korvo::Layout
