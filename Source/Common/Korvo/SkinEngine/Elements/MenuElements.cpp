// Buttons that open a menu of a parameter's values.
#include "Korvo/DataModel/GUIWidgets/ParamMenuButtons.h"
#include "Korvo/SkinEngine/Builder/RangeAttributes.h"
#include "Korvo/SkinEngine/Builder/TextAttributes.h"
#include "Korvo/SkinEngine/Builder/WidgetAttributes.h"
#include "Korvo/SkinEngine/Elements/ElementFamilies.h"
#include "Korvo/SkinEngine/Elements/PushedParam.h"

namespace Korvo::SkinEngine {

using namespace DataModel::GUIWidgets;
using IAttributes = SSkinElement::IAttributes;

namespace {

// Such a button meets its parameter twice: the control changes the value, and the text viewer
// turns values into texts. Both start with the not-found parameter and are connected by the same
// attributes, so they end up with the same one.
template <class TWidget>
std::unique_ptr<TWidget> MakeButton(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    auto button = std::make_unique<TWidget>(handler.GetModel().GetNotFoundParam());
    handler.ConnectParam(button->GetControl(), attributes);
    handler.ConnectConstParam(button->GetTextViewer(), attributes);
    // The format goes to the text viewer only; the control doesn't need it.
    ReadParamFormat(handler, attributes, button->GetTextViewer());
    return button;
}

bool OnImageParamMenuButton(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    auto button = MakeButton<CGUIImageParamDropDownList>(handler, attributes);
    // Read before the button is moved, and joined to the result afterwards so that a failure
    // doesn't keep the button from being added.
    const bool result = ReadFineRatio(handler, attributes, button->GetControl());
    return AddImageButton(handler, attributes, std::move(button)) && result;
}

bool OnInvisibleParamMenuButton(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    auto button = MakeButton<CGUIInvisibleParamDropDownList>(handler, attributes);
    const bool result = ReadFineRatio(handler, attributes, button->GetControl());
    // Without pictures the size can only come from the attributes.
    return ReadWidgetOptions(handler, attributes, std::move(button), ReadWidgetSize(attributes), true) &&
           result;
}

} // namespace

TSkinElements GetMenuElements() {
    // Both need "param_id", which MakeButton uses for its two connections.
    return {
        {"IMAGE_PARAM_MENU_BUTTON", &OnImageParamMenuButton, "param_id"},
        {"INVISIBLE_PARAM_MENU_BUTTON", &OnInvisibleParamMenuButton, "param_id"},
    };
}

} // namespace Korvo::SkinEngine
