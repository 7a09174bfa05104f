// The cell of a light widget.
#pragma once

#include "Korvo/GUI/CBaseWidgetLayoutCell.h"
#include "Korvo/GUI/ILightWidget.h"

namespace Korvo::GUI {

class CLightWidgetLayoutCell : public CBaseWidgetLayoutCell {
public:
    CLightWidgetLayoutCell(ILightWidget& widget, int hMargin, int vMargin, int spacing,
                           Layout::ELayoutType type)
        : CBaseWidgetLayoutCell(widget, hMargin, vMargin, spacing, type) {}
};

} // namespace Korvo::GUI
