#include "Korvo/GUI/CBaseWidgetLayoutCell.h"

namespace Korvo::GUI {

CBaseWidgetLayoutCell::CBaseWidgetLayoutCell(IWidgetBase& widget, int hMargin, int vMargin, int spacing,
                                             Layout::ELayoutType type)
    : CGroupLayoutCell(widget.GetSize().x, widget.GetSize().y, hMargin, vMargin, spacing, type),
      widget_(widget),
      shown_(widget.IsShown()) {
    fitWidth_ = fitHeight_ = false;
}

void CBaseWidgetLayoutCell::SetFixedSize(const Core::C2DPoint& size) {
    isSizeGiven_ = true;
    CGroupLayoutCell::SetFixedSize(size);
}

void CBaseWidgetLayoutCell::Measure() {
    if (!isSizeGiven_) fixedSize_ = widget_.GetSize();
    isSizeGiven_ = true;
    CGroupLayoutCell::Measure();
}

void CBaseWidgetLayoutCell::Place(const Core::C2DPoint& position) {
    SetPosition(position);
    widget_.Show(IsWidgetToBeShown());
    widget_.SetPosition(GetWidgetPosition());
    widget_.SetSize(GetSize());
    PlaceContent({{}, GetRoomInWidget()});
}

void CBaseWidgetLayoutCell::SetWidgetShown(bool shown) {
    shown_ = shown;
    widget_.Show(IsWidgetToBeShown());
    // Native widgets in light ones don't go with them by themselves.
    if (IsLayoutEnabled()) PlaceContent({{}, GetRoomInWidget()});
}

} // namespace Korvo::GUI
