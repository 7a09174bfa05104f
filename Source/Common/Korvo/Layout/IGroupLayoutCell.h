// A cell that holds others. New ones go where its insertion cursor stands, which then moves behind them.
// Every setter lays out again if the value is new.
#pragma once

#include "Korvo/Core/Align.h"
#include "Korvo/Layout/ILayoutCell.h"

namespace Korvo::Layout {

class CLayoutOptions;
class ILayoutOptions;

class IGroupLayoutCell : public virtual ILayoutCell {
public:
    // Answers the group's own copy of the options, or null if there was no cell or no place for it; then the
    // cell stays the caller's. An owned cell is deleted with the group.
    virtual ILayoutOptions* AddCell(ILayoutCell* cell, const CLayoutOptions& options, bool owned) = 0;
    // Deletes the cell only if the group owns it. The cursor goes to the end.
    virtual void RemoveCell(ILayoutCell* cell, bool deleteCell) = 0;
    virtual void MoveCursorAfter(ILayoutCell* cell) = 0; // null: before the first
    virtual ILayoutCell* GetCurrentCell() const = 0;     // the one before the cursor, or null

    // Whether the group is as wide or high as its content; else its fixed size counts.
    virtual void SetFitWidth(bool fit) = 0;
    virtual void SetFitHeight(bool fit) = 0;
    virtual void SetFixedSize(const Core::C2DPoint& size) = 0;

    // Where the content lies as a whole when the group is larger or smaller.
    virtual void SetInternalAlign(Core::Align::EHAlign horizontal, Core::Align::EVAlign vertical) = 0;
    virtual void SetInternalHAlign(Core::Align::EHAlign align) = 0;
    virtual Core::Align::EHAlign GetInternalHAlign() const = 0;
    virtual void SetInternalVAlign(Core::Align::EVAlign align) = 0;
    virtual Core::Align::EVAlign GetInternalVAlign() const = 0;

    // Room kept free at the left and right, and at the top and bottom.
    virtual void SetHMargin(int margin) = 0;
    virtual int GetHMargin() const = 0;
    virtual void SetVMargin(int margin) = 0;
    virtual int GetVMargin() const = 0;
};

} // namespace Korvo::Layout
