// The elements of the SKIN section, by family. Each family has a file of its own with its table and its
// builders; a new element touches that one only, a new family this header and ElementFamilies.cpp too.
#pragma once

#include "Korvo/SkinEngine/Builder/SkinElement.h"

#include <vector>

namespace Korvo::SkinEngine {

using TSkinElements = std::vector<SSkinElement>;

TSkinElements GetLayoutElements();     // ROW, COLUMN, CELL, LAYER_STACK, TABLE, IMAGE_GROUP_BOX, LOAD_FONT
TSkinElements GetCollectionElements(); // COLLECTION, FOREACH
TSkinElements GetImageElements();      // IMAGE and the widgets of one parameter
TSkinElements GetParamTextElements();  // parameters as texts
TSkinElements GetTextElements();       // texts of the skin and its model
TSkinElements GetActionElements();     // buttons for actions
TSkinElements GetMenuElements();       // lists of a parameter's values
TSkinElements GetTooltipElements();    // tooltips
TSkinElements GetGraphElements();      // graphs of curves
TSkinElements GetPadElements();        // pads and joysticks
TSkinElements GetScaleElements();      // grids and rulers
TSkinElements GetView3DElements();     // 3-D views and what stands in them

const TSkinElements& GetAllElements();

} // namespace Korvo::SkinEngine
