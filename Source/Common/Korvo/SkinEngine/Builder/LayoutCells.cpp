#include "Korvo/SkinEngine/Builder/LayoutCells.h"

#include "Korvo/GUI/CLightWidgetLayoutCell.h"
#include "Korvo/GUI/CWidgetLayoutCell.h"
#include "Korvo/Layout/CTableLayoutCell.h"
#include "Korvo/SkinEngine/Builder/ElementProperties.h"
#include "Korvo/SkinEngine/Reader/TextHelpers.h"

#include <algorithm>

namespace Korvo::SkinEngine {

using namespace Core::Align;
using namespace Layout;
using IAttributes = SSkinElement::IAttributes;

namespace {

EHAlign ReadHAlign(const IAttributes& attributes, const char* name) {
    if (AttributeEquals(attributes, name, "left")) return HAlignLeft;
    return AttributeEquals(attributes, name, "right") ? HAlignRight : HAlignCenter;
}
EVAlign ReadVAlign(const IAttributes& attributes, const char* name) {
    if (AttributeEquals(attributes, name, "top")) return VAlignTop;
    return AttributeEquals(attributes, name, "bottom") ? VAlignBottom : VAlignCenter;
}

void SetFlex(ILayoutOptions& options, float flex) { options.SetFlex(std::max(0.0f, flex)); } // NaN is 0

// A setter for what skins may write.
template <class TOwner>
auto SetPixels(void (TOwner::*set)(int)) {
    return [set](TOwner& owner, float value) {
        constexpr float Most = CLayoutCell::MaxLength;
        (owner.*set)(Core::TruncateToInt(std::clamp(value, -Most, Most)));
    };
}

bool ReadAlignmentAndSize(CSkinUIElementsHandler& handler, const IAttributes& attributes,
                          ILayoutOptions& options) {
    options.SetHAlign(ReadHAlign(attributes, "h_align"));
    options.SetVAlign(ReadVAlign(attributes, "v_align"));
    if (attributes.GetValue("h_position")) options.SetHPosition(ReadPixels(attributes, "h_position", 0));
    if (attributes.GetValue("v_position")) options.SetVPosition(ReadPixels(attributes, "v_position", 0));
    options.SetRelativeWidth(ReadRelativeSize(attributes, "width"));
    options.SetRelativeHeight(ReadRelativeSize(attributes, "height"));
    SetFlex(options, ParseFloatOr(attributes.GetValue("flex"), 0));

    static const TProperty<ILayoutOptions> properties[] = {
        {{"h_align", "H Align", EParamType::Integer, 0, 2, "left;center;right"},
         &ILayoutOptions::GetHAlign,
         SetWhole(&ILayoutOptions::SetHAlign)},
        {{"v_align", "V Align", EParamType::Integer, 0, 2, "top;center;bottom"},
         &ILayoutOptions::GetVAlign,
         SetWhole(&ILayoutOptions::SetVAlign)},
        {{"flex", "Flex", EParamType::Float, 0, 100, "%.0f"}, &ILayoutOptions::GetFlex, &SetFlex},
    };
    return PublishProperties(handler, attributes, "", properties, options);
}

struct SGroupAttributes {
    explicit SGroupAttributes(const IAttributes& attributes)
        : hMargin(ReadPixels(attributes, "h_margin", ReadPixels(attributes, "margin", 0))),
          vMargin(ReadPixels(attributes, "v_margin", ReadPixels(attributes, "margin", 0))),
          spacing(ReadPixels(attributes, "spacing", 0)),
          type(static_cast<ELayoutType>(ReadLayoutType(attributes))) {}
    int hMargin, vMargin, spacing;
    ELayoutType type;
};

template <class TCell>
bool AddWidgetCell(CSkinUIElementsHandler& handler, const IAttributes& attributes,
                   std::unique_ptr<TCell> owned, const SWidgetSize& size) {
    TCell& cell = *owned;
    cell.SetFitWidth(size.fitWidth);
    cell.SetFitHeight(size.fitHeight);
    if (size.isFixed && !(size.fitWidth && size.fitHeight)) cell.SetFixedSize(size.size);
    bool result = ReadLayout(handler, attributes, cell);
    result &= AddLayoutCell(handler, attributes, std::move(owned));
    static const TProperty<TCell> properties[] = {
        {{"visible", nullptr, EParamType::Boolean, 0, 1, "Hide;Show"},
         &TCell::IsWidgetShown,
         &TCell::SetWidgetShown},
    };
    return result && PublishProperties(handler, attributes, "", properties, cell);
}

} // namespace

float ReadRelativeSize(const IAttributes& attributes, const char* name) {
    const char* text = attributes.GetValue(name);
    double percent = 0;
    if (!text || !*text || text[std::strlen(text) - 1] != '%' || !ParseDoublePrefix(text, percent)) return -1;
    constexpr double Most = 10000;
    return static_cast<float>(std::min(percent, Most) * 0.01);
}

int ReadPixels(const IAttributes& attributes, const char* name, int defaultValue) {
    return std::clamp(GetIntAttribute(attributes, name, defaultValue), -CLayoutCell::MaxLength,
                      CLayoutCell::MaxLength);
}

SWidgetSize ReadWidgetSize(const IAttributes& attributes) {
    const int width = ReadPixels(attributes, "width", -1), height = ReadPixels(attributes, "height", -1);
    return {{std::max(width, 0), std::max(height, 0)}, width == -1, height == -1};
}

int ReadLayoutType(const IAttributes& attributes) {
    if (AttributeEquals(attributes, "layout_type", "row")) return LayoutRow;
    return AttributeEquals(attributes, "layout_type", "layer_stack") ? LayoutStack : LayoutColumn;
}

bool AddLayoutCell(CSkinUIElementsHandler& handler, const IAttributes& attributes,
                   std::unique_ptr<IGroupLayoutCell> cell, const CLayoutOptions& usual) {
    IGroupLayoutCell& added = *cell;
    IGroupLayoutCell* container = handler.GetState().cell;
    // What lies where the skin or the item began outlives that place, or the other way round.
    const bool isRoot = !container || handler.IsInRootCell();
    ILayoutOptions* options = container ? container->AddCell(&added, usual, !isRoot) : nullptr;
    // A table takes nothing outside its rows.
    if (container && !options)
        handler.Log(1, handler.GetParser().GetCurrentElementName() +
                           std::string(": stands in a TABLE, but in no TABLE_ROW of it."));
    if (isRoot || !options)
        handler.GetSkinUI().AdoptRootCell(std::move(cell));
    else
        cell.release();
    handler.EnterCell(added);
    return !options || ReadAlignmentAndSize(handler, attributes, *options);
}

bool ReadMargins(CSkinUIElementsHandler& handler, const IAttributes& attributes, IGroupLayoutCell& cell) {
    cell.SetInternalAlign(ReadHAlign(attributes, "internal_h_align"),
                          ReadVAlign(attributes, "internal_v_align"));
    cell.SetDisplay(!AttributeEquals(attributes, "display", "false"));

    using TCell = IGroupLayoutCell;
    static const TProperty<TCell> properties[] = {
        {{"h_margin", "H Margin", EParamType::Integer, -100, 100, "%.0f", SPropertyInfo::WithBoth},
         &TCell::GetHMargin,
         SetPixels(&TCell::SetHMargin)},
        {{"v_margin", "V Margin", EParamType::Integer, -100, 100, "%.0f", SPropertyInfo::WithBoth},
         &TCell::GetVMargin,
         SetPixels(&TCell::SetVMargin)},
        {{"internal_h_align", "Internal H-Align", EParamType::Integer, 0, 2, "left;center;right"},
         &TCell::GetInternalHAlign,
         SetWhole(&TCell::SetInternalHAlign)},
        {{"internal_v_align", "Internal V-Align", EParamType::Integer, 0, 2, "top;center;bottom"},
         &TCell::GetInternalVAlign,
         SetWhole(&TCell::SetInternalVAlign)},
        {{"display", "Display", EParamType::Boolean, 0, 1, "false;true"},
         &TCell::GetDisplay,
         &TCell::SetDisplay},
    };
    return PublishProperties(handler, attributes, "", properties, cell);
}

bool ReadLayout(CSkinUIElementsHandler& handler, const IAttributes& attributes, CGroupLayoutCell& cell) {
    using TCell = CGroupLayoutCell;
    static const TProperty<TCell> properties[] = {
        {{"layout_type", "Layout", EParamType::Integer, 0, 2, "horizontal;vertical;stack"},
         &TCell::GetLayoutType,
         SetWhole(&TCell::SetLayoutType)},
        {{"spacing", "Spacing", EParamType::Integer, -100, 100, "%.0f", SPropertyInfo::WithBoth},
         &TCell::GetSpacing,
         SetPixels(&TCell::SetSpacing)},
    };
    return ReadMargins(handler, attributes, cell) &&
           PublishProperties(handler, attributes, "", properties, cell);
}

bool CreateWidgetLayoutCell(CSkinUIElementsHandler& handler, const IAttributes& attributes,
                            GUI::IWidget& widget, const SWidgetSize& size) {
    const SGroupAttributes group(attributes);
    auto cell = std::make_unique<GUI::CWidgetLayoutCell>(widget, group.hMargin, group.vMargin, group.spacing,
                                                         group.type);
    cell->SetLightContainer(handler.GetState().lightContainer);
    return AddWidgetCell(handler, attributes, std::move(cell), size);
}

bool CreateLightWidgetLayoutCell(CSkinUIElementsHandler& handler, const IAttributes& attributes,
                                 GUI::ILightWidget& widget, const SWidgetSize& size) {
    const SGroupAttributes group(attributes);
    return AddWidgetCell(handler, attributes,
                         std::make_unique<GUI::CLightWidgetLayoutCell>(widget, group.hMargin, group.vMargin,
                                                                       group.spacing, group.type),
                         size);
}

} // namespace Korvo::SkinEngine
