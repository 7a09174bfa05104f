// What appears when the mouse rests on the widget that the element stands in.
#include "Korvo/DataModel/GUIWidgets/Native/Tooltips.h"
#include "Korvo/Graphics/CSharedFont.h"
#include "Korvo/GUI/Widgets/CTooltip.h"
#include "Korvo/SkinEngine/Builder/TextAttributes.h"
#include "Korvo/SkinEngine/Elements/ElementFamilies.h"
#include "Korvo/SkinEngine/Reader/TextHelpers.h"

namespace Korvo::SkinEngine {

using namespace DataModel::GUIWidgets;
using GUI::Widgets::CTooltip;
using GUI::Widgets::CTooltipBase;
using IAttributes = SSkinElement::IAttributes;

namespace {

// Only tip_style "balloon" gives a balloon; a missing attribute or another style gives the plain
// form.
bool IsBalloon(const IAttributes& attributes) { return AttributeEquals(attributes, "tip_style", "balloon"); }

// It lies in no layout, and has the system's font and colours instead of those around it.
void AddTooltip(CSkinUIElementsHandler& handler, const IAttributes& attributes,
                std::unique_ptr<CTooltipBase> tooltip) {
    // The fallback is a colour of the Windows theme, looked up when the tooltip is built.
    // GetSysColor returns a COLORREF, hence the conversion.
    const auto readColor = [&](const char* name, int systemColor) {
        return ReadColor(attributes, name, Graphics::CColor::FromColorRef(GetSysColor(systemColor)));
    };
    tooltip->SetBackgroundColor(readColor("background_color", COLOR_INFOBK));
    tooltip->SetTextColor(readColor("text_color", COLOR_INFOTEXT));
    // -1 is passed on when the skin gives no delay, and likewise for the show time below.
    tooltip->SetDelay(GetIntAttribute(attributes, "delay_ms", -1));
    tooltip->SetShowTime(GetIntAttribute(attributes, "show_time_ms", -1));
    tooltip->SetShowOnClick(AttributeEquals(attributes, "show_on_click", "true"));
    // Starts from the font that the tooltip already has and lets ReadFont change it, so an
    // attribute the skin leaves out does not bring in the font of the surrounding elements.
    Graphics::CFontDescription font(tooltip->GetFont());
    ReadFont(font, attributes);
    tooltip->SetFont(Graphics::CSharedFont(font, Graphics::CFontManager::GetInstance()));
    // Has to come before the adoption: the move empties the pointer, and dereferencing it
    // afterwards would be undefined.
    handler.QueueOpenWindow(*tooltip);
    handler.GetSkinUI().AdoptSystemWidget(std::move(tooltip));
}

bool OnTooltip(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    // A string_id ties the tooltip to a string of the model. Otherwise the text attribute is shown
    // as it stands, and tip_style is taken into account.
    if (attributes.GetValue("string_id")) {
        auto tooltip = std::make_unique<CGUISysStringTooltip>(handler.GetModel().GetNotFoundString());
        handler.ConnectConstString(tooltip->GetStringViewer(), attributes);
        AddTooltip(handler, attributes, std::move(tooltip));
    } else {
        auto tooltip = std::make_unique<CTooltip>(IsBalloon(attributes));
        tooltip->GetText().SetValue(attributes.GetValue("text"));
        AddTooltip(handler, attributes, std::move(tooltip));
    }
    // Neither branch has a step whose result is gathered, so the element always reports success.
    return true;
}

bool OnParamTooltip(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    auto tooltip =
        std::make_unique<CGUISysParamTooltip>(handler.GetModel().GetNotFoundParam(), IsBalloon(attributes));
    // The same viewer is connected and then given its format, both before AddTooltip takes the
    // tooltip.
    handler.ConnectConstParam(tooltip->GetTextViewer(), attributes);
    ReadParamFormat(handler, attributes, tooltip->GetTextViewer());
    AddTooltip(handler, attributes, std::move(tooltip));
    return true;
}

} // namespace

TSkinElements GetTooltipElements() {
    return {
        {"TOOLTIP", &OnTooltip, "string_id", nullptr, false},
        {"PARAM_TOOLTIP", &OnParamTooltip, "param_id", nullptr, false},
    };
}

} // namespace Korvo::SkinEngine
