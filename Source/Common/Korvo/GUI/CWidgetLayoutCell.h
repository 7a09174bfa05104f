// The cell of a native widget. Its children lie in the widget's client area, and a widget that fits them has
// its frame around them.
#pragma once

#include "Korvo/GUI/CBaseWidgetLayoutCell.h"
#include "Korvo/GUI/IWidget.h"

namespace Korvo::GUI {

class ILightWidget;

class CWidgetLayoutCell : public CBaseWidgetLayoutCell {
public:
    CWidgetLayoutCell(IWidget& widget, int hMargin, int vMargin, int spacing, Layout::ELayoutType type)
        : CBaseWidgetLayoutCell(widget, hMargin, vMargin, spacing, type), widget_(widget) {}

    // For a native widget that was put into a light one, whose place and visibility it follows. Null: none.
    void SetLightContainer(const ILightWidget* container) { container_ = container; }

protected:
    Core::C2DPoint GetFrame() const override;
    bool IsWidgetToBeShown() const override;
    Core::C2DPoint GetWidgetPosition() const override;
    Core::C2DPoint GetRoomInWidget() const override { return widget_.GetClientSize(); }

private:
    IWidget& widget_;
    const ILightWidget* container_ = nullptr;
};

} // namespace Korvo::GUI
