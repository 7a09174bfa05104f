/*
 * Lays out rows of cells whose columns share their widths. CalculateContentSize fills the column
 * widths and row heights, and Place relies on them: it hands out relative sizes, calculates again
 * if there were any, and then puts down the rows from top to bottom. Two levels of cursors say
 * where new things go: `rowCursor_` for rows, and one in each row for its cells. They are list
 * iterators, so code that takes out a row or cell must also move the cursor that may stand on it.
 */
#include "Korvo/Layout/CTableLayoutCell.h"

#include "Korvo/Core/TruncateToInt.h"
#include "Korvo/Layout/CLayoutEntry.h"

#include <algorithm>
#include <iterator>
#include <numeric>

namespace Korvo::Layout {

class CTableLayoutCell::CRow : public ITableLayoutRow {
public:
    CRow(CTableLayoutCell& rowTable, float relativeRowHeight, int fixedRowHeight)
        : relativeHeight(relativeRowHeight), fixedHeight(fixedRowHeight), table(rowTable) {}
    // Destroys this very row, so nothing may touch it after the call.
    void Remove() override { table.RemoveRow(this); }
    // A fixed height wins over a relative one if both are given.
    bool IsRelative() const { return fixedHeight < 0 && relativeHeight >= 0; }

    CLayoutEntries cells;
    // Has to be declared after `cells`, which its initial value needs.
    CLayoutEntries::iterator cursor = cells.end(); // new cells go before it
    const float relativeHeight;
    const int fixedHeight;
    int height = 0;
    bool isMark = false;

private:
    CTableLayoutCell& table;
};

CTableLayoutCell::CTableLayoutCell(int hMargin, int vMargin, int hSpacing, int vSpacing)
    : CBaseGroupLayoutCell(hMargin, vMargin), hSpacing_(hSpacing), vSpacing_(vSpacing) {}

CTableLayoutCell::~CTableLayoutCell() {
    // Layout goes off first, so that the update at the end of Clear doesn't lay out a table that
    // is going away. The class name is spelled out because overrides of derived classes no longer
    // apply in a destructor.
    CTableLayoutCell::EnableLayout(false);
    CTableLayoutCell::Clear();
}

void CTableLayoutCell::AddRow(float relativeHeight, int fixedHeight) {
    // The cursor stays behind the new row, which makes it the current one and keeps rows in the
    // order in which they are added.
    rows_.insert(rowCursor_, std::make_unique<CRow>(*this, relativeHeight, fixedHeight));
    UpdateLayout();
}

void CTableLayoutCell::AddRowMark() {
    (*rows_.insert(rowCursor_, std::make_unique<CRow>(*this, -1.0f, 0)))->isMark = true;
}

void CTableLayoutCell::RemoveRow(ITableLayoutRow* row) {
    const auto found = FindRow(row);
    std::unique_ptr<CRow> removed;
    if (found != rows_.end()) {
        // The row leaves the list but lives on until the cursor has moved, so the table is in
        // order again when the row's cells are destroyed. The cursor may have stood on this row,
        // and erasing makes such an iterator invalid.
        removed = std::move(*found);
        rows_.erase(found);
    }
    // Happens for an unknown row too, but then nothing is laid out.
    MoveRowCursor(rows_.end());
    if (!removed) return;
    removed.reset();
    UpdateLayout();
}

void CTableLayoutCell::SetCurrentRow(ITableLayoutRow* row) {
    // Naming the current row again keeps its cell cursor, which MoveRowCursor would send to the
    // end.
    if (row == GetCurrentRow()) return;
    const auto found = FindRow(row);
    // Null or an unknown row puts the cursor before the first row. There is then no row for cells,
    // and AddCell answers null until one is added or chosen.
    MoveRowCursor(found == rows_.end() ? rows_.begin() : std::next(found));
}

ITableLayoutRow* CTableLayoutCell::GetCurrentRow() const {
    return rowCursor_ == rows_.begin() ? nullptr : std::prev(rowCursor_)->get();
}

void CTableLayoutCell::Clear() {
    CRows rows;
    // The table is already empty while its rows are being deleted. A swap takes iterators along
    // with their elements, so the cursor has to be set anew.
    rows.swap(rows_);
    rowCursor_ = rows_.end();
    columnWidths_.clear();
    rows.clear();
    UpdateLayout();
}

void CTableLayoutCell::EnableLayout(bool enable) {
    for (const auto& row : rows_)
        for (const CLayoutEntry& entry : row->cells)
            entry.GetCell().EnableLayout(enable);
    CBaseGroupLayoutCell::EnableLayout(enable); // lays out once, when no cell will ask for it any more
}

ILayoutOptions* CTableLayoutCell::AddCell(ILayoutCell* cell, const CLayoutOptions& options, bool owned) {
    CRow* row = FindCurrentRow();
    if (!cell || !row) return nullptr;
    CLayoutEntry& entry = *row->cells.emplace(row->cursor, *cell, options, owned, *this, updateCommand_);
    UpdateLayout();
    return &entry.options;
}

void CTableLayoutCell::RemoveCell(ILayoutCell* cell, bool deleteCell) {
    for (const auto& row : rows_) {
        const auto entry = FindEntry(row->cells, cell);
        if (entry == row->cells.end()) continue;
        // Moved before the erase, because the cursor may stand on this very entry.
        row->cursor = row->cells.end();
        // Must come before the erase: the entry's destructor deletes a cell that it still owns.
        if (!deleteCell) entry->Disown();
        row->cells.erase(entry);
        return UpdateLayout();
    }
}

void CTableLayoutCell::MoveCursorAfter(ILayoutCell* cell) {
    if (!cell) {
        // Only the cell cursor moves; the current row stays the same.
        if (CRow* row = FindCurrentRow()) row->cursor = row->cells.begin();
        return;
    }
    for (auto row = rows_.begin(); row != rows_.end(); ++row) {
        const auto entry = FindEntry((*row)->cells, cell);
        if (entry == (*row)->cells.end()) continue;
        // The row that holds the cell becomes the current one, so both new cells and new rows
        // follow from here.
        rowCursor_ = std::next(row);
        (*row)->cursor = std::next(entry);
        return;
    }
    MoveRowCursor(rows_.end());
}

ILayoutCell* CTableLayoutCell::GetCurrentCell() const {
    const CRow* row = FindCurrentRow();
    return row ? GetCellBefore(row->cells, row->cursor) : nullptr;
}

// Skips marks, unlike GetCurrentRow. With a row, a mark and then the cursor, GetCurrentRow answers
// the mark, while new cells go into the row before it.
CTableLayoutCell::CRow* CTableLayoutCell::FindCurrentRow() const {
    for (CRows::const_iterator row = rowCursor_; row != rows_.begin();)
        if (!(*--row)->isMark) return row->get();
    return nullptr;
}

CTableLayoutCell::CRows::iterator CTableLayoutCell::FindRow(const ITableLayoutRow* row) {
    return std::find_if(rows_.begin(), rows_.end(), [row](const auto& held) { return held.get() == row; });
}

void CTableLayoutCell::MoveRowCursor(CRows::iterator place) {
    rowCursor_ = place;
    if (CRow* row = FindCurrentRow()) row->cursor = row->cells.end();
}

// Hidden cells count too: columns that nobody fills are 0 wide, but keep their spacing.
std::size_t CTableLayoutCell::GetColumnCount() const {
    std::size_t count = 0;
    for (const auto& row : rows_)
        count = std::max<std::size_t>(
            count, std::count_if(row->cells.begin(), row->cells.end(),
                                 [](const CLayoutEntry& entry) { return !entry.options.IsMark(); }));
    return count;
}

int CTableLayoutCell::GetRowCount() const {
    return static_cast<int>(
        std::count_if(rows_.begin(), rows_.end(), [](const auto& row) { return !row->isMark; }));
}

void CTableLayoutCell::CalculateContentSize(bool measureChildren) {
    const std::size_t columnCount = GetColumnCount();
    if (columnCount == 0) return;
    columnWidths_.assign(columnCount, 0);
    int rowHeights = 0;
    for (const auto& row : rows_) {
        // While measuring, a relative row counts as 0 high. In the second pass it keeps the height
        // that ApplyRelativeSizes has just given it.
        if (!row->IsRelative() || measureChildren) row->height = 0;
        std::size_t column = 0;
        for (const CLayoutEntry& entry : row->cells) {
            // A hidden cell uses up no column: if the second of three cells is hidden, the third
            // moves into the second column. PlaceRow counts in the same way, and the two have to
            // agree.
            if (!entry.IsShown()) continue;
            const Core::C2DPoint size = entry.GetContentSize(measureChildren);
            columnWidths_[column] = std::max(columnWidths_[column], size.x);
            if (!row->IsRelative()) row->height = std::max(row->height, size.y);
            ++column;
        }
        if (row->fixedHeight >= 0) row->height = row->fixedHeight;
        rowHeights += row->height;
    }
    // Columns of 40 and 60 with a margin of 5 and a spacing of 8 make 10 + 100 + 8 = 118. Marks
    // are 0 high and missing from GetRowCount, so they add no spacing either.
    contentSize_ = {std::accumulate(columnWidths_.begin(), columnWidths_.end(), 2 * margins_.x) +
                        (static_cast<int>(columnCount) - 1) * hSpacing_,
                    rowHeights + 2 * margins_.y + (GetRowCount() - 1) * vSpacing_};
}

void CTableLayoutCell::Place(const Core::C2DPoint& position) {
    SetPosition(position);
    if (columnWidths_.size() != GetColumnCount()) return; // not measured since it changed
    ApplyRelativeSizes();
    Core::C2DPoint corner = GetContentCorner({position, GetSize()});
    for (const auto& row : rows_) {
        // Going on here would add a spacing for a row that nobody sees.
        if (row->isMark) continue;
        PlaceRow(*row, corner);
        corner.y += row->height + vSpacing_;
    }
}

void CTableLayoutCell::ApplyRelativeSizes() {
    const Core::C2DPoint room = GetInnerRoom(GetSize());
    bool isAnyRelative = false;
    for (const auto& row : rows_) {
        if (row->IsRelative()) {
            // Has to be known before the row's cells are sized, as their relative heights are
            // parts of it: in a room 300 high, a row of 0.5 gets 150, and a cell of 0.5 in it 75.
            // Relative widths are parts of the whole table's room, not of a column.
            row->height = Core::TruncateToInt(static_cast<float>(room.y) * row->relativeHeight);
            isAnyRelative = true;
        }
        for (CLayoutEntry& entry : row->cells)
            if (entry.IsShown() && entry.ApplyRelativeSize({room.x, row->height})) isAnyRelative = true;
    }
    // Relative cells counted for nothing in the widths so far. Children aren't measured again, so
    // that they keep the sizes just given to them.
    if (isAnyRelative) CalculateContentSize(false);
}

void CTableLayoutCell::PlaceRow(const CRow& row, const Core::C2DPoint& corner) const {
    int left = corner.x;
    std::size_t column = 0;
    for (const CLayoutEntry& entry : row.cells) {
        if (!entry.IsShown()) {
            entry.GetCell().Place({});
            continue;
        }
        const int width = columnWidths_[column++];
        entry.GetCell().Place({entry.GetAlignedPosition(&Core::C2DPoint::x, left, width, 0),
                               entry.GetAlignedPosition(&Core::C2DPoint::y, corner.y, row.height, 0)});
        left += width + hSpacing_;
    }
}

} // namespace Korvo::Layout
