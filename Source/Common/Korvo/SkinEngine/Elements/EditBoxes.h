// Native boxes to type into, for parameters and for texts.
#pragma once

#include "Korvo/GUI/Widgets/CTextEditBoxBase.h"
#include "Korvo/SkinEngine/Builder/CSkinUIElementsHandler.h"

namespace Korvo::SkinEngine {

// Gives a box the present text style and its own colours, and places it.
bool AddEditBox(CSkinUIElementsHandler& handler, const SSkinElement::IAttributes& attributes,
                std::unique_ptr<GUI::Widgets::CTextEditBoxBase> box);

} // namespace Korvo::SkinEngine
