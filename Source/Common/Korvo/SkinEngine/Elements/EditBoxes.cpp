/*
 * Finishes a native edit box that the caller has already made: it takes font and text colour from
 * the handler's present state, reads the rest from the element's attributes and hands the box over
 * as a system widget.
 */
#include "Korvo/SkinEngine/Elements/EditBoxes.h"

#include "Korvo/Graphics/CSharedFont.h"
#include "Korvo/SkinEngine/Builder/TextAttributes.h"
#include "Korvo/SkinEngine/Builder/WidgetAttributes.h"
#include "Korvo/SkinEngine/Reader/TextHelpers.h"

namespace Korvo::SkinEngine {

bool AddEditBox(CSkinUIElementsHandler& handler, const SSkinElement::IAttributes& attributes,
                std::unique_ptr<GUI::Widgets::CTextEditBoxBase> box) {
    const CSkinUIElementsHandler::CHandlerState& state = handler.GetState();
    box->SetTextColor(state.textColor);
    box->SetFont(Graphics::CSharedFont(state.font, Graphics::CFontManager::GetInstance()));
    // Without colours of its own it keeps the system's.
    const auto hasColor = [&](const char* name) {
        return FindCharIndex(attributes.GetValue(name), '#') >= 0;
    };
    const Graphics::CColor background = ReadColor(attributes, "background_color", Graphics::CColor());
    // A colour counts as given when its attribute contains a '#'. With "background_color" alone
    // both backgrounds get it; with "background_edit_color" alone only the edit background is set.
    if (hasColor("background_color")) box->SetBackgroundColor(background);
    if (hasColor("background_color") || hasColor("background_edit_color"))
        box->SetEditBackgroundColor(ReadColor(attributes, "background_edit_color", background));
    // The defaults differ: edges show unless the skin says "false", while change on type needs an
    // explicit "true".
    box->ShowEdges(!AttributeEquals(attributes, "show_edges", "false"));
    box->SetChangeOnType(AttributeEquals(attributes, "change_on_type", "true"));
    const Core::C2DPoint size(ReadPixels(attributes, "width", 100), ReadPixels(attributes, "height", 20));
    return AddSystemWidget(handler, attributes, std::move(box), {size});
}

} // namespace Korvo::SkinEngine
