// Parameters as texts: to be read, to be dragged like a knob, and to be typed.
#include "Korvo/DataModel/GUIWidgets/CGUIParamTextControl.h"
#include "Korvo/DataModel/GUIWidgets/Native/TextEditBoxes.h"
#include "Korvo/SkinEngine/Builder/RangeAttributes.h"
#include "Korvo/SkinEngine/Builder/TextAttributes.h"
#include "Korvo/SkinEngine/Elements/EditBoxes.h"
#include "Korvo/SkinEngine/Elements/ElementFamilies.h"
#include "Korvo/SkinEngine/Reader/TextHelpers.h"

namespace Korvo::SkinEngine {

using namespace DataModel::GUIWidgets;
using IAttributes = SSkinElement::IAttributes;

namespace {

bool OnParamText(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    auto widget = std::make_unique<CGUIParamTextWidget>(handler.GetModel().GetNotFoundParam());
    handler.ConnectConstParam(widget->GetTextViewer(), attributes);
    ReadParamFormat(handler, attributes, widget->GetTextViewer());
    // The reference is taken before the move, as the pointer is empty afterwards. Moving the
    // pointer leaves the widget where it is in memory, so the reference stays good for the call.
    Graphics::CTextDrawer& text = widget->GetGraphics();
    return AddTextWidget(handler, attributes, std::move(widget), text, false);
}

// Each state without a colour of its own takes that of the one before it.
void ReadStateColors(const IAttributes& attributes, const Graphics::CColor& normal,
                     CTextControlGraphics& text) {
    using namespace PushableWidget;
    // Hover falls back to normal, focus to hover and pushed to focus. If a skin gives only
    // text_color_hover as red, then hover, focus and pushed are all red, while normal and disabled
    // keep the normal colour.
    const Graphics::CColor hover = ReadColor(attributes, "text_color_hover", normal);
    const Graphics::CColor focus = ReadColor(attributes, "text_color_focus", hover);
    text.SetStateTextColor(Normal, normal);
    // Disabled stands outside that chain and falls back to normal, so a hover colour does not show
    // on a disabled control.
    text.SetStateTextColor(Disabled, ReadColor(attributes, "text_color_disabled", normal));
    text.SetStateTextColor(MouseOver, hover);
    text.SetStateTextColor(Focused, focus);
    text.SetStateTextColor(Pushed, ReadColor(attributes, "text_color_pushed", focus));
}

bool OnParamTextControl(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    auto widget = std::make_unique<CGUIParamTextControl>(handler.GetModel().GetNotFoundParam(), true);
    // The same param_id is connected twice: to the control, which changes the parameter, and to
    // the viewer, which shows it as text.
    handler.ConnectParam(widget->GetControl(), attributes);
    handler.ConnectConstParam(widget->GetTextViewer(), attributes);
    ReadParamFormat(handler, attributes, widget->GetTextViewer());
    // -1 means that the attribute is missing, and the widget then keeps its own pixel range.
    const int range = GetIntAttribute(attributes, "pixel_range", -1);
    if (range != -1) widget->SetPixelRange(range);
    widget->SetHorizontal(AttributeEquals(attributes, "orientation", "horizontal"));
    bool result = ReadFineRatio(handler, attributes, widget->GetControl());
    // Copied by value before the widget is added, so the state colours below start from the text
    // colour as it stands here.
    const Graphics::CColor color = handler.GetState().textColor;
    CTextControlGraphics& text = widget->GetGraphics();
    result &= AddTextWidget(handler, attributes, std::move(widget), text, true);
    // The state colours are written after AddTextWidget, through the reference taken before the
    // move.
    ReadStateColors(attributes, color, text);
    return result;
}

bool OnParamTextEditBox(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    auto box = std::make_unique<CGUISysParamTextEditBox>(handler.GetModel().GetNotFoundParam());
    handler.ConnectParam(box->GetTextControl(), attributes);
    ReadParamFormat(handler, attributes, box->GetTextControl());
    // The box's own capture is registered with the skin UI while the box is still held here,
    // because the next statement gives the box away.
    handler.GetSkinUI().AddCaptureSource(box->GetTextControl().GetOwnCapture());
    return AddEditBox(handler, attributes, std::move(box));
}

} // namespace

TSkinElements GetParamTextElements() {
    return {
        {"PARAM_TEXT", &OnParamText, "param_id"},
        {"PARAM_TEXT_CONTROL", &OnParamTextControl, "param_id"},
        {"PARAM_TEXT_EDIT_BOX", &OnParamTextEditBox, "param_id"},
    };
}

} // namespace Korvo::SkinEngine
