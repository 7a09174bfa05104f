#include "Korvo/SkinEngine/Builder/TextAttributes.h"

#include "Korvo/DataModel/Controls/CBaseParamTextViewer.h"
#include "Korvo/Graphics/CSharedFont.h"
#include "Korvo/Graphics/Drawers/CTextDrawer.h"
#include "Korvo/GUI/ILightWidget.h"
#include "Korvo/Layout/IGroupLayoutCell.h"
#include "Korvo/SkinEngine/Builder/WidgetAttributes.h"
#include "Korvo/SkinEngine/Reader/TextHelpers.h"

#include <algorithm>

namespace Korvo::SkinEngine {

using namespace Graphics;
using IAttributes = SSkinElement::IAttributes;

namespace {

bool Contains(const char* text, const char* characters) { return std::strpbrk(text, characters); }

bool ReadFontNumber(const char* text, int& value) {
    constexpr int Most = 10000;
    if (!ParseLongPrefix(text, value)) return false;
    value = std::clamp(value, -Most, Most);
    return true;
}

// "font_height" and "font_width".
int ReadFontMeasure(const IAttributes& attributes, const char* name, int inherited) {
    const char* text = attributes.GetValue(name);
    int value = 0;
    if (!ReadFontNumber(text, value)) return inherited;
    if (Contains(text, "%")) value = static_cast<int>(static_cast<long long>(inherited) * value / 100);
    return Contains(text, "+-") ? inherited + value : value;
}

void ReadFontSize(IFontDescription& font, const char* text) {
    int value = 0;
    if (!ReadFontNumber(text, value)) return;
    if (Contains(text, "+-")) {
        font.SetHeight(std::max(font.GetHeight() + value, 0));
        font.SetWidth(0);
    } else if (Contains(text, "%")) {
        font.SetHeight(static_cast<int>(static_cast<long long>(font.GetHeight()) * value / 100));
        font.SetWidth(static_cast<int>(static_cast<long long>(font.GetWidth()) * value / 100));
    } else {
        font.SetHeight(value);
        font.SetWidth(0);
    }
}

// The number that belongs to a keyword, or `usual`.
struct SKeyword {
    const char* text;
    int value;
};
template <std::size_t Count>
int ReadKeyword(const IAttributes& attributes, const char* name, const SKeyword (&keywords)[Count],
                int usual) {
    for (const SKeyword& keyword : keywords)
        if (AttributeEquals(attributes, name, keyword.text)) return keyword.value;
    return usual;
}

CTextFormat ReadTextFormat(const IAttributes& attributes) {
    CTextFormat format;
    if (!AttributeEquals(attributes, "multiline", "true")) format.flags |= CTextFormat::SingleLine;
    if (AttributeEquals(attributes, "word_break", "true")) format.flags |= CTextFormat::WordBreak;
    format.horizontalAlign = static_cast<Core::Align::EHAlign>(
        ReadKeyword(attributes, "text_h_align", {{"left", 0}, {"right", 2}}, 1));
    format.verticalAlign = static_cast<Core::Align::EVAlign>(
        ReadKeyword(attributes, "text_v_align", {{"top", 0}, {"bottom", 2}}, 1));
    return format;
}

} // namespace

void PushTextStyle(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    CSkinUIElementsHandler::CHandlerState& state = handler.GetState();
    ReadFont(state.font, attributes);
    state.textColor = ReadColor(attributes, "text_color", state.textColor);
}

void ReadFont(IFontDescription& font, const IAttributes& attributes) {
    if (const char* name = attributes.GetValue("font_face")) font.SetFaceName(name);
    ReadFontSize(font, attributes.GetValue("font_size"));
    font.SetHeight(ReadFontMeasure(attributes, "font_height", font.GetHeight()));
    font.SetWidth(ReadFontMeasure(attributes, "font_width", font.GetWidth()));
    font.SetWeight(
        ReadKeyword(attributes, "font_weight", {{"bold", 700}, {"normal", 400}}, font.GetWeight()));
    font.SetUnderline(
        ReadKeyword(attributes, "text_decoration", {{"underline", 1}, {"none", 0}}, font.IsUnderline()));
    font.SetItalic(ReadKeyword(attributes, "font_style", {{"italic", 1}, {"normal", 0}}, font.IsItalic()));
    font.SetQuality(ReadKeyword(attributes, "font_quality",
                                {{"cleartype", FontQualityClearType},
                                 {"anti_alias", FontQualityAntiAliased},
                                 {"no_anti_alias", FontQualityNotAntiAliased},
                                 {"default", FontQualityDefault}},
                                font.GetQuality()));
    if (const char* angle = attributes.GetValue("font_escapement")) font.SetAngle(ParseFloatOr(angle, 0));
}

CColor ReadColor(const IAttributes& attributes, const char* name, const CColor& defaultColor) {
    unsigned char rgb[3] = {defaultColor.red, defaultColor.green, defaultColor.blue};
    ParseColor(attributes.GetValue(name), rgb);
    return {rgb[0], rgb[1], rgb[2]};
}

int ReadPenStyle(const IAttributes& attributes, const char* name) {
    return ReadKeyword(attributes, name, {{"dash", 1}, {"dot", 2}, {"dash_dot", 3}, {"dash_dot_dot", 4}}, 0);
}

void ReadParamFormat(CSkinUIElementsHandler& handler, const IAttributes& attributes,
                     DataModel::Controls::CBaseParamTextViewer& viewer) {
    ReadParamFormat(
        handler, attributes,
        viewer.GetFormatter(), [&viewer]() -> const auto& { return viewer.GetParam()->GetInfo(); });
}

void ReadParamFormat(CSkinUIElementsHandler& handler, const IAttributes& attributes,
                     DataModel::Objects::CParamValueToText& formatter,
                     std::function<const DataModel::Objects::IConstParamInfo&()> getInfo) {
    handler.GetModelFactory().ReadValueFormat(formatter, attributes);
    if (attributes.GetValue("value_format")) return;
    handler.RunAfterLinking([&formatter, getInfo] { // only now it is known what is shown
        if (getInfo().GetType() != DataModel::Objects::EParamType::Float) formatter.SetNumberFormat("%.0f");
    });
}

bool AddTextWidget(CSkinUIElementsHandler& handler, const IAttributes& attributes,
                   std::unique_ptr<GUI::ILightWidget> widget, CTextDrawer& text, bool isMouseSensitive) {
    const int width = ReadPixels(attributes, "width", -1), height = ReadPixels(attributes, "height", -1);
    text.SetFont(CSharedFont(handler.GetState().font, CFontManager::GetInstance()));
    text.SetTextColor(handler.GetState().textColor);
    text.SetTransparentBackground(true);
    CTextFormat format = ReadTextFormat(attributes);
    if (width == -1) format.flags &= ~CTextFormat::WordBreak; // there is nothing to break at
    text.SetTextFormat(format);
    text.SetAutoSize(width == -1, height == -1);
    text.UpdateSize();

    const auto measure = [&text, width, height] {
        const Core::C2DPoint size = text.GetTextSize(std::max(width, 0));
        return Core::C2DPoint(width == -1 ? size.x : width, height == -1 ? size.y : height);
    };
    const bool result =
        ReadWidgetOptions(handler, attributes, std::move(widget), {measure()}, isMouseSensitive);
    if (width == -1 || height == -1)
        handler.RunAfterLinkingAndState(
            [measure, &cell = *handler.GetState().cell] { cell.SetFixedSize(measure()); });
    return result;
}

} // namespace Korvo::SkinEngine
