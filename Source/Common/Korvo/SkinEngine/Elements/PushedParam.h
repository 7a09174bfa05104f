// Whether a button or knob is pressed, as a parameter that skins can watch: "button.pushed".
#pragma once

#include "Korvo/DataModel/GUIWidgets/Input/WidgetStates.h"
#include "Korvo/SkinEngine/Builder/CSkinUIElementsHandler.h"

namespace Korvo::SkinEngine {

bool PublishPushedParam(CSkinUIElementsHandler& handler, const SSkinElement::IAttributes& attributes,
                        DataModel::GUIWidgets::CPushableWidgetState& state);

} // namespace Korvo::SkinEngine
