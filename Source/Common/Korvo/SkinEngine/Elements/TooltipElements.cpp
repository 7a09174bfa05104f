// What appears where the mouse rests on the widget that the element stands in.
#include "Korvo/DataModel/GUIWidgets/Tooltips.h"
#include "Korvo/Graphics/CSharedFont.h"
#include "Korvo/SkinEngine/Builder/TextAttributes.h"
#include "Korvo/SkinEngine/Elements/ElementFamilies.h"
#include "Korvo/SkinEngine/TextHelpers.h"

namespace Korvo::SkinEngine {

using namespace DataModel::GUIWidgets;
using GUI::Widgets::CTooltip;
using GUI::Widgets::CTooltipBase;
using IAttributes = SSkinElement::IAttributes;

namespace {

// Its colours and font start with the system's, not with those of the texts around it.
bool AddTooltip(CSkinUIElementsHandler& handler, const IAttributes& attributes,
                std::unique_ptr<CTooltipBase> owned) {
    CTooltipBase& tooltip = *owned;
    handler.GetSkinUI().AdoptSystemWidget(std::move(owned));
    const auto getSystemColor = [](int index) { return Graphics::CColor::FromColorRef(GetSysColor(index)); };
    tooltip.SetBackgroundColor(ReadColor(attributes, "background_color", getSystemColor(COLOR_INFOBK)));
    tooltip.SetTextColor(ReadColor(attributes, "text_color", getSystemColor(COLOR_INFOTEXT)));
    tooltip.SetDelay(GetIntAttribute(attributes, "delay_ms", -1));
    tooltip.SetShowTime(GetIntAttribute(attributes, "show_time_ms", -1));
    tooltip.SetShowOnClick(AttributeEquals(attributes, "show_on_click", "true"));
    Graphics::CSharedFont font(CTooltipBase::GetSystemFont(), Graphics::CFontManager::GetInstance());
    ReadFont(font, attributes);
    tooltip.SetFont(font);
    handler.QueueOpenWindow(tooltip);
    return true;
}

bool IsBalloon(const IAttributes& attributes) { return AttributeEquals(attributes, "tip_style", "balloon"); }

bool OnTooltip(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    if (attributes.GetValue("string_id")) {
        auto tooltip = std::make_unique<CGUISysStringTooltip>(handler.GetModel().GetNotFoundString());
        handler.ConnectConstString(tooltip->GetStringViewer(), attributes);
        return AddTooltip(handler, attributes, std::move(tooltip));
    }
    auto tooltip = std::make_unique<CTooltip>(IsBalloon(attributes));
    tooltip->GetText().SetValue(attributes.GetValue("text"));
    return AddTooltip(handler, attributes, std::move(tooltip));
}

bool OnParamTooltip(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    auto tooltip =
        std::make_unique<CGUISysParamTooltip>(handler.GetModel().GetNotFoundParam(), IsBalloon(attributes));
    handler.ConnectConstParam(tooltip->GetTextViewer(), attributes);
    ReadParamFormat(handler, attributes, tooltip->GetTextViewer());
    return AddTooltip(handler, attributes, std::move(tooltip));
}

} // namespace

TSkinElements GetTooltipElements() {
    return {
        {"TOOLTIP", &OnTooltip, "string_id", nullptr, false},
        {"PARAM_TOOLTIP", &OnParamTooltip, "param_id", nullptr, false},
    };
}

} // namespace Korvo::SkinEngine
