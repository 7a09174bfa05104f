// Buttons that run the actions of the model.
#include "Korvo/DataModel/GUIWidgets/ActionButtons.h"
#include "Korvo/SkinEngine/Builder/WidgetAttributes.h"
#include "Korvo/SkinEngine/Elements/ElementFamilies.h"
#include "Korvo/SkinEngine/Elements/PushedParam.h"

namespace Korvo::SkinEngine {

using namespace DataModel::GUIWidgets;
using IAttributes = SSkinElement::IAttributes;

namespace {

// The button is built on the model's not-found action, so it has an action to refer to before
// ConnectAction gets to work with the element's attributes. It is returned whatever that yields.
template <class TWidget>
std::unique_ptr<TWidget> MakeButton(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    auto button = std::make_unique<TWidget>(*handler.GetModel().GetNotFoundAction());
    handler.ConnectAction(button->GetAction(), attributes);
    return button;
}

bool OnImageActionButton(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    return AddImageButton(handler, attributes, MakeButton<CGUIImageActionButton>(handler, attributes));
}

// Goes straight to ReadWidgetOptions with a size read from the attributes, while the image button
// leaves its widget to AddImageButton.
bool OnInvisibleActionButton(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    auto button = MakeButton<CGUIInvisibleActionButton>(handler, attributes);
    return ReadWidgetOptions(handler, attributes, std::move(button), ReadWidgetSize(attributes), true);
}

} // namespace

// Ties each element name to the function that builds its button; another kind of action button
// needs an entry here as well.
TSkinElements GetActionElements() {
    return {
        {"IMAGE_ACTION_BUTTON", &OnImageActionButton, "action_id;action"},
        {"INVISIBLE_ACTION_BUTTON", &OnInvisibleActionButton, "action_id;action"},
    };
}

} // namespace Korvo::SkinEngine
