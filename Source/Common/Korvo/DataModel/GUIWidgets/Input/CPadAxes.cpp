/*
 * Opens the field to type z into, at a point of the screen, unless typing z is turned off.
 */
#include "Korvo/DataModel/GUIWidgets/Input/CPadAxes.h"

namespace Korvo::DataModel::GUIWidgets {

bool CPadAxes::TypeZ(const GUI::ILightWidget& widget, const Core::C2DPoint& position) {
    if (!isZTyped) return true;
    const Core::CLifeMark::CWatch watch(life_);
    dialog_ = std::make_unique<CGUISysParamFineEditDialog>(z.control);
    dialog_->OpenOver(widget, position);
    return watch.IsAlive();
}

} // namespace Korvo::DataModel::GUIWidgets
