// Whether a button or knob is pressed, as a parameter that skins can watch: "button.pushed".
#pragma once

#include "Korvo/DataModel/GUIWidgets/Input/WidgetStates.h"
#include "Korvo/SkinEngine/Builder/CSkinUIElementsHandler.h"
#include "Korvo/SkinEngine/Builder/ImageAttributes.h"
#include "Korvo/SkinEngine/Builder/WidgetAttributes.h"

namespace Korvo::SkinEngine {

bool PublishPushedParam(CSkinUIElementsHandler& handler, const SSkinElement::IAttributes& attributes,
                        DataModel::GUIWidgets::CPushableWidgetState& state);

// Builds the rest of a button that has that parameter and the size of its pictures.
template <class TButton>
bool AddImageButton(CSkinUIElementsHandler& handler, const SSkinElement::IAttributes& attributes,
                    std::unique_ptr<TButton> button) {
    ReadStateImages(handler, attributes, button->GetGraphics().GetCatalog());
    button->GetGraphics().FitToImages();
    const bool result = PublishPushedParam(handler, attributes, button->GetState());
    const SWidgetSize size{button->GetSize()};
    return ReadWidgetOptions(handler, attributes, std::move(button), size, true) && result;
}

} // namespace Korvo::SkinEngine
