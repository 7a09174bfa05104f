// What stands behind and beside graphs: grids and rulers, of a curve's axes or of parameters' ranges.
#include "Korvo/DataModel/GUIWidgets/Graphs/Grids.h"
#include "Korvo/DataModel/GUIWidgets/Graphs/Rulers.h"
#include "Korvo/Graphics/CSharedFont.h"
#include "Korvo/SkinEngine/Builder/RangeAttributes.h"
#include "Korvo/SkinEngine/Builder/TextAttributes.h"
#include "Korvo/SkinEngine/Builder/WidgetAttributes.h"
#include "Korvo/SkinEngine/Elements/ElementFamilies.h"
#include "Korvo/SkinEngine/Elements/ExtraPixels.h"
#include "Korvo/SkinEngine/Reader/TextHelpers.h"

namespace Korvo::SkinEngine {

using namespace DataModel::GUIWidgets;
using IAttributes = SSkinElement::IAttributes;

namespace {

// Grids.

template <class TWidget>
bool AddGrid(CSkinUIElementsHandler& handler, const IAttributes& attributes, std::unique_ptr<TWidget> grid) {
    // The graphics belong to the grid, so all of them are set and published before the grid is
    // moved away at the end.
    CGridGraphics& graphics = grid->GetGraphics();
    const Graphics::CColor textColor = handler.GetState().textColor;
    // Lines and origin both fall back to the text colour, but subdivisions fall back to the line
    // colour. With only color given as red, lines and subdivisions are red and the origin keeps
    // the text colour.
    const Graphics::CColor color = ReadColor(attributes, "color", textColor);
    graphics.SetOriginColor(ReadColor(attributes, "origin_color", textColor));
    graphics.SetOriginPenStyle(ReadPenStyle(attributes, "origin_pen_style"));
    graphics.SetColor(color);
    graphics.SetPenStyle(ReadPenStyle(attributes, "pen_style"));
    graphics.SetSubdivisionColor(ReadColor(attributes, "subdiv_color", color));
    graphics.SetSubdivisionPenStyle(ReadPenStyle(attributes, "subdiv_pen_style"));
    graphics.SetXSubdivisionsCount(GetIntAttribute(attributes, "x_subdiv_count", 0));
    graphics.SetYSubdivisionsCount(GetIntAttribute(attributes, "y_subdiv_count", 0));
    const SWidgetSize size = ReadWidgetSize(attributes);
    graphics.SetSize(size.size);
    // Done before the grid is handed over, and kept in a variable so that the grid is added even
    // if publishing fails.
    const bool result = PublishExtraPixels(handler, attributes, graphics);
    return ReadWidgetOptions(handler, attributes, std::move(grid), size, false) && result;
}

bool OnGrid(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    const DataModel::Objects::IConstParamInfo& placeholder = handler.GetModel().GetNotFoundParam()->GetInfo();
    auto grid = std::make_unique<CGUIGrid>(placeholder, placeholder);
    bool result = true;
    // Returns whether the skin names a parameter information for this axis. Failures in reading
    // the range go into result instead, so a connected axis with a bad range still counts as
    // connected and keeps its lines.
    const auto readAxis = [&](DataModel::Controls::CParamViewerConfig& axis, const char* prefix) {
        if (!attributes.GetValue((std::string(prefix) + "param_info_id").c_str())) return false;
        handler.ConnectParamInfo(axis, attributes, prefix);
        result &= ReadValueRange(handler, attributes, axis, prefix);
        return true;
    };
    // Both axes are read before either is judged. A grid with only x_param_info_id draws its x
    // lines and hides the y lines; one with neither hides both and is logged, but is still added.
    const bool hasX = readAxis(grid->GetXConfig(), "x_"), hasY = readAxis(grid->GetYConfig(), "y_");
    if (!hasX) grid->GetGraphics().HideXLines();
    if (!hasY) grid->GetGraphics().HideYLines();
    if (!hasX && !hasY) handler.Log(1, "GRID, not connected to any parameter information (x or y)");
    return AddGrid(handler, attributes, std::move(grid)) && result;
}

// Common start of curve grids and curve rulers. It overwrites result instead of combining with it,
// so it has to be called before anything else is gathered there.
template <class TWidget>
std::unique_ptr<TWidget> MakeCurveWidget(CSkinUIElementsHandler& handler, const IAttributes& attributes,
                                         bool& result) {
    auto widget = std::make_unique<TWidget>(*handler.GetModel().GetNotFoundCurve());
    handler.ConnectCurve(widget->GetViewer(), attributes);
    result = ReadOrientation(handler, attributes, widget->GetViewer());
    return widget;
}

bool OnCurveGrid(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    bool result = true;
    auto grid = MakeCurveWidget<CGUICurveGridViewer>(handler, attributes, result);
    return AddGrid(handler, attributes, std::move(grid)) && result;
}

// Rulers.

void ReadLabels(CSkinUIElementsHandler& handler, const IAttributes& attributes, CGUIRulerGraphics& ruler,
                const DataModel::Controls::IParamViewerConfig& axis, bool isVertical, int margin) {
    // The lambda fetches the parameter information through axis when it is called, not now. It
    // holds a reference, so axis has to outlive its use; the callers pass one that belongs to the
    // same widget as the ruler.
    ReadParamFormat(
        handler, attributes,
        ruler.GetTextViewer().GetFormatter(), [&axis]() -> const auto& { return *axis.GetParamInfo(); });
    ruler.SetOrientation(isVertical ? CGUIRulerGraphics::Vertical : CGUIRulerGraphics::Horizontal);
    // The margin of the ruler's own direction wins over the one passed in. A vertical RULER with
    // margin 4 and v_margin 6 gets 6, and with margin 4 alone it gets 4; curve scales pass 0.
    ruler.SetMargin(ReadPixels(attributes, isVertical ? "v_margin" : "h_margin", margin));
    ruler.SetCentreLabels(
        AttributeEquals(attributes, isVertical ? "text_v_align" : "text_h_align", "center"));
    ruler.SetTextColor(ReadColor(attributes, "color", handler.GetState().textColor));
    ruler.SetFont(Graphics::CSharedFont(handler.GetState().font, Graphics::CFontManager::GetInstance()));
}

template <class TWidget>
bool OnCurveScale(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    bool result = true;
    auto scale = MakeCurveWidget<TWidget>(handler, attributes, result);
    // The direction follows from the widget type and not from an attribute: only the y ruler is
    // vertical. It also picks which axis of the curve the labels describe.
    constexpr bool IsVertical = std::is_same_v<TWidget, CGUIYCurveRuler>;
    const DataModel::Controls::CCurveViewer& curve = scale->GetViewer();
    ReadLabels(handler, attributes, scale->GetGraphics(),
               IsVertical ? curve.GetYConfig() : curve.GetXConfig(), IsVertical, 0);
    const SWidgetSize size = ReadWidgetSize(attributes);
    scale->SetSize(size.size);
    return ReadWidgetOptions(handler, attributes, std::move(scale), size, false) && result;
}

bool OnRuler(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    auto ruler = std::make_unique<CGUIRuler>(handler.GetModel().GetNotFoundParam()->GetInfo());
    handler.ConnectParamInfo(ruler->GetViewer(), attributes);
    // The range is read after the parameter information is connected and before the labels, which
    // take their format from the same viewer.
    const bool result = ReadValueRange(handler, attributes, ruler->GetViewer());
    ReadLabels(handler, attributes, ruler->GetGraphics(), ruler->GetViewer(),
               AttributeEquals(attributes, "orientation", "vertical"), ReadPixels(attributes, "margin", 0));
    // As high as a label, unless the skin wants it otherwise.
    ruler->GetGraphics().UpdateLabelSize();
    SWidgetSize size = ReadWidgetSize(attributes);
    // The ruler's height is usable here only because ReadLabels has set the font and
    // UpdateLabelSize has run since. If labels make the ruler 14 pixels high and the skin leaves
    // the height open, y becomes 14.
    if (size.fitHeight) size.size.y = ruler->GetSize().y;
    // The height is settled by now, so the size passed on no longer asks for fitting.
    size.fitHeight = false;
    ruler->SetSize(size.size);
    return ReadWidgetOptions(handler, attributes, std::move(ruler), size, false) && result;
}

} // namespace

// Both curve scales come from one template, and the ruler type given here is what makes one
// horizontal and the other vertical.
TSkinElements GetScaleElements() {
    return {
        {"GRID", &OnGrid, "x_param_info_id;y_param_info_id"},
        {"CURVE_GRID", &OnCurveGrid, "curve_id"},
        {"RULER", &OnRuler, "param_info_id"},
        {"CURVE_XSCALE", &OnCurveScale<CGUIXCurveRuler>, "curve_id"},
        {"CURVE_YSCALE", &OnCurveScale<CGUIYCurveRuler>, "curve_id"},
    };
}

} // namespace Korvo::SkinEngine
