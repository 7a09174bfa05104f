// Texts, tooltips, and buttons that run actions.
#include "Korvo/GUI/LightWidgets/CTextLightWidget.h"
#include "Korvo/SkinEngine/Builder/TextAttributes.h"
#include "Korvo/SkinEngine/Elements/ElementFamilies.h"

namespace Korvo::SkinEngine {

using IAttributes = SSkinElement::IAttributes;

namespace {

bool OnText(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    auto widget = std::make_unique<GUI::LightWidgets::CTextLightWidget>();
    Graphics::CTextDrawer& text = widget->GetGraphics();
    widget->GetText().SetValue(attributes.GetValue("value"));
    return AddTextWidget(handler, attributes, std::move(widget), text, false);
}

} // namespace

TSkinElements GetTextElements() {
    return {
        {"TEXT", &OnText, "string_id"},
    };
}

} // namespace Korvo::SkinEngine
