// Arranges its children in a row, a column or a stack.
//
//     CGroupLayoutCell row({100, 20});
//     row.AddCell(new CWidgetLayoutCell(...), CLayoutOptions(), true);
//     row.EnableLayout(true);
#pragma once

#include "Korvo/Layout/CBaseGroupLayoutCell.h"
#include "Korvo/Layout/CLayoutEntry.h"
#include "Korvo/Layout/ELayoutType.h"

namespace Korvo::Layout {

class CGroupLayoutCell : public CBaseGroupLayoutCell {
public:
    // The fixed size counts once the group doesn't fit its content any more.
    CGroupLayoutCell(int fixedWidth, int fixedHeight, int hMargin, int vMargin, int spacing,
                     ELayoutType type);
    explicit CGroupLayoutCell(const Core::C2DPoint& fixedSize); // a row, 10 pixels between its children

    void Clear() override; // and clears the children
    void Place(const Core::C2DPoint& position) override;
    void EnableLayout(bool enable) override;

    ILayoutOptions* AddCell(ILayoutCell* cell, const CLayoutOptions& options, bool owned) override;
    void RemoveCell(ILayoutCell* cell, bool deleteCell) override;
    void MoveCursorAfter(ILayoutCell* cell) override;
    ILayoutCell* GetCurrentCell() const override { return GetCellBefore(entries_, cursor_); }

    ELayoutType GetLayoutType() const { return type_; }
    void SetLayoutType(ELayoutType type) { Set(type_, type); }
    int GetSpacing() const { return spacing_; }
    void SetSpacing(int spacing) { Set(spacing_, spacing); }

protected:
    void CalculateContentSize(bool measureChildren) override;
    void PlaceContent(const CArea& area);

private:
    void ShareExtraRoom(const CArea& area, Axis along);
    void PlaceLine(const CArea& area, Axis along, Axis across);
    void PlaceStack(const CArea& area);
    int GetPositionInGroup(const CLayoutEntry& entry, Axis axis, const CArea& area) const;

    CLayoutEntries entries_;
    CLayoutEntries::iterator cursor_ = entries_.end(); // new children go before it
    int spacing_;                                      // between neighbours in a row or column
    ELayoutType type_;
};

} // namespace Korvo::Layout
