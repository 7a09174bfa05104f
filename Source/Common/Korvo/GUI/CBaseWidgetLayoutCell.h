// A widget as a cell. The layout shows or hides the widget, places it and sizes it; the cell's own children
// lie inside the widget and count from its corner. The widget isn't owned and has to outlive the cell.
#pragma once

#include "Korvo/GUI/IWidgetBase.h"
#include "Korvo/Layout/CGroupLayoutCell.h"

namespace Korvo::GUI {

class CBaseWidgetLayoutCell : public Layout::CGroupLayoutCell {
public:
    // Without a fixed size the widget keeps the one that it has when it is first measured.
    void SetFixedSize(const Core::C2DPoint& size) override;
    void Measure() override;
    void Place(const Core::C2DPoint& position) override;

    // A widget that isn't shown keeps its room in the layout; a cell that isn't displayed gives it up.
    virtual void SetWidgetShown(bool shown);
    virtual bool IsWidgetShown() const { return shown_; }

protected:
    CBaseWidgetLayoutCell(IWidgetBase& widget, int hMargin, int vMargin, int spacing,
                          Layout::ELayoutType type);

    virtual bool IsWidgetToBeShown() const { return shown_ && IsDisplayed(); }
    // Where the widget goes in its parent, and the room in it that its children get.
    virtual Core::C2DPoint GetWidgetPosition() const { return GetPosition(); }
    virtual Core::C2DPoint GetRoomInWidget() const { return GetSize(); }

private:
    IWidgetBase& widget_;
    bool shown_;
    bool isSizeGiven_ = false;
};

} // namespace Korvo::GUI
