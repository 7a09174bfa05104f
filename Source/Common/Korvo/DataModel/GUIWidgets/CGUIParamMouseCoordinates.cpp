/*
 * Sets both parameters from the place of the mouse within the widget.
 */
#include "Korvo/DataModel/GUIWidgets/CGUIParamMouseCoordinates.h"

#include "Korvo/GUI/IEvent.h"

namespace Korvo::DataModel::GUIWidgets {

bool CMouseCoordinatesMouseControl::Follow(const GUI::IMouseEvent& event) {
    const Core::C2DPoint size = widget_.GetSize(), point = event.GetPosition();
    if (!Core::C2DRectangle({}, size).Contains(point)) return true;
    const Core::CLifeMark::CWatch watch(life_);
    // Dividing by length - 1 lets the last pixel reach 1: of 101 pixels, pixel 100 gives 1.
    const auto getPosition = [](int pixel, int length) {
        return static_cast<float>(pixel) / static_cast<float>(length - 1);
    };
    if (size.x > 1) xControl_.SetPosition(getPosition(point.x, size.x));
    // Setting x may have ended the widget, so that is checked before y, which counts from the
    // bottom.
    if (watch.IsAlive() && size.y > 1) yControl_.SetPosition(getPosition(size.y - 1 - point.y, size.y));
    return watch.IsAlive();
}

} // namespace Korvo::DataModel::GUIWidgets
