// Arranges its children in rows whose cells share the widths of their columns. Cells go into the current row.
// Fixed positions and flex have no meaning here.
//
//     CTableLayoutCell table(0, 0, 8, 4);
//     table.AddRow();
//     table.AddCell(&name, CLayoutOptions(), false);
//     table.AddCell(&value, CLayoutOptions(), false);
#pragma once

#include "Korvo/Layout/CBaseGroupLayoutCell.h"
#include "Korvo/Layout/ITableLayoutRow.h"

#include <list>
#include <memory>
#include <vector>

namespace Korvo::Layout {

class CTableLayoutCell : public CBaseGroupLayoutCell {
public:
    CTableLayoutCell(int hMargin, int vMargin, int hSpacing, int vSpacing);
    ~CTableLayoutCell() override;

    // A row after the current one, which becomes the current row. It is as high as its highest cell, unless
    // it is given a height in pixels or else a part of the table's room; negative for none.
    void AddRow(float relativeHeight = -1, int fixedHeight = -1);
    // The same without room or cells: rows that are added before it later, and behind it, keep their order.
    void AddRowMark();
    virtual void RemoveRow(ITableLayoutRow* row);     // the last row becomes the current one
    virtual void SetCurrentRow(ITableLayoutRow* row); // null: new rows go before the first
    virtual ITableLayoutRow* GetCurrentRow() const;   // or null

    void Clear() override; // deletes the rows
    void Place(const Core::C2DPoint& position) override;
    void EnableLayout(bool enable) override;

    ILayoutOptions* AddCell(ILayoutCell* cell, const CLayoutOptions& options, bool owned) override;
    void RemoveCell(ILayoutCell* cell, bool deleteCell) override;
    void MoveCursorAfter(ILayoutCell* cell) override;
    ILayoutCell* GetCurrentCell() const override;

protected:
    void CalculateContentSize(bool measureChildren) override;

private:
    class CRow;
    using CRows = std::list<std::unique_ptr<CRow>>;
    CRow* FindCurrentRow() const; // for cells
    CRows::iterator FindRow(const ITableLayoutRow* row);
    void MoveRowCursor(CRows::iterator place);
    std::size_t GetColumnCount() const;
    int GetRowCount() const;
    void ApplyRelativeSizes();
    void PlaceRow(const CRow& row, const Core::C2DPoint& corner) const;

    CRows rows_;
    CRows::iterator rowCursor_ = rows_.end(); // new rows go before it
    int hSpacing_;
    int vSpacing_;
    std::vector<int> columnWidths_;
};

} // namespace Korvo::Layout
