// How far a zoomed plot reaches beyond its widget, as parameters: "graph.x_extra_pixels".
#pragma once

#include "Korvo/DataModel/GUIWidgets/Graphs/CPlotGraphics.h"
#include "Korvo/SkinEngine/Builder/CSkinUIElementsHandler.h"

namespace Korvo::SkinEngine {

bool PublishExtraPixels(CSkinUIElementsHandler& handler, const SSkinElement::IAttributes& attributes,
                        DataModel::GUIWidgets::CPlotGraphics& graphics);

} // namespace Korvo::SkinEngine
