// A child in its group: the cell and the group's copy of its options. The cell has the group as its parent
// for as long as the entry lives.
#pragma once

#include "Korvo/Core/TOwnership.h"
#include "Korvo/Layout/CLayoutOptions.h"
#include "Korvo/Layout/IGroupLayoutCell.h"

#include <list>
#include <optional>

namespace Korvo::Layout {

// &C2DPoint::x or &C2DPoint::y: what is true of rows holds for columns with the axes exchanged.
using Axis = int Core::C2DPoint::*;

class CLayoutEntry {
public:
    // `optionsChanged` hears of every change of the options.
    CLayoutEntry(ILayoutCell& cell, const CLayoutOptions& childOptions, bool owned, IGroupLayoutCell& group,
                 const Core::INotify& optionsChanged);
    ~CLayoutEntry(); // deletes an owned cell
    CLayoutEntry(const CLayoutEntry&) = delete;
    CLayoutEntry& operator=(const CLayoutEntry&) = delete;

    ILayoutCell& GetCell() const { return *cell_.Get(); }
    void Disown() { cell_.Reset(cell_.Get(), false); }
    bool IsShown() const { return GetCell().GetDisplay(); }

    // What the child adds to the size of its group's content.
    Core::C2DPoint GetContentSize(bool measure) const;
    // Gives the child its parts of the room around it. True if it has any: while measuring it counted for
    // nothing.
    bool ApplyRelativeSize(const Core::C2DPoint& room);

    std::optional<int> GetFixedPosition(Axis axis) const;
    // Where the child's alignment puts it between `start` and `start + room`, which include a margin.
    int GetAlignedPosition(Axis axis, int start, int room, int margin) const;

    CLayoutOptions options;

private:
    Core::TOwnership<ILayoutCell> cell_;
};

// Entries stay where they are: callers hold on to the options.
using CLayoutEntries = std::list<CLayoutEntry>;

CLayoutEntries::iterator FindEntry(CLayoutEntries& entries, const ILayoutCell* cell);
// The cell before a place in the list, or null.
ILayoutCell* GetCellBefore(const CLayoutEntries& entries, CLayoutEntries::const_iterator place);

} // namespace Korvo::Layout
