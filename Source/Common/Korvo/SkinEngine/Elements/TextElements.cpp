// Texts of the skin and of its model.
#include "Korvo/DataModel/GUIWidgets/StringWidgets.h"
#include "Korvo/GUI/LightWidgets/CTextLightWidget.h"
#include "Korvo/SkinEngine/Builder/TextAttributes.h"
#include "Korvo/SkinEngine/Elements/EditBoxes.h"
#include "Korvo/SkinEngine/Elements/ElementFamilies.h"

namespace Korvo::SkinEngine {

using namespace DataModel::GUIWidgets;
using IAttributes = SSkinElement::IAttributes;

namespace {

bool OnText(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    // One element serves two kinds of text. With a string_id it shows a string of the model and
    // value is ignored; without one it shows the fixed text in value.
    if (attributes.GetValue("string_id")) {
        auto viewer = std::make_unique<CGUIStringViewer>(handler.GetModel().GetNotFoundString());
        handler.ConnectConstString(viewer->GetStringViewer(), attributes);
        // Bound before the move empties the pointer; the widget itself stays in place, so the
        // drawer can be passed along with it.
        Graphics::CTextDrawer& text = viewer->GetGraphics();
        return AddTextWidget(handler, attributes, std::move(viewer), text, false);
    }
    auto widget = std::make_unique<GUI::LightWidgets::CTextLightWidget>();
    widget->GetText().SetValue(attributes.GetValue("value"));
    Graphics::CTextDrawer& text = widget->GetGraphics();
    return AddTextWidget(handler, attributes, std::move(widget), text, false);
}

// An editable string of the model. Unlike OnText it has no fixed text to fall back on: without a
// connection it keeps the placeholder string.
bool OnTextField(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    auto field = std::make_unique<CGUIStringEditableViewer>(handler.GetModel().GetNotFoundString());
    handler.ConnectString(field->GetStringControl(), attributes);
    // The string control is registered as a capture source before the field is moved away, since
    // it can be reached only through the field here.
    handler.GetSkinUI().AddCaptureSource(field->GetStringControl());
    Graphics::CTextDrawer& text = field->GetGraphics();
    return AddTextWidget(handler, attributes, std::move(field), text, true);
}

// The same connection and capture steps as for a text field, but the widget is a system edit box
// and so is finished by AddEditBox instead of AddTextWidget.
bool OnTextEditBox(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    auto box = std::make_unique<CGUISysStringEditBox>(handler.GetModel().GetNotFoundString());
    handler.ConnectString(box->GetStringControl(), attributes);
    handler.GetSkinUI().AddCaptureSource(box->GetStringControl());
    return AddEditBox(handler, attributes, std::move(box));
}

} // namespace

TSkinElements GetTextElements() {
    return {
        {"TEXT", &OnText, "string_id"},
        {"TEXT_FIELD", &OnTextField, "string_id"},
        {"TEXT_EDIT_BOX", &OnTextEditBox, "string_id"},
    };
}

} // namespace Korvo::SkinEngine
