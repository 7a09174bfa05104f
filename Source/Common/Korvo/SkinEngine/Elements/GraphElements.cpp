// Graphs of curves, and colours for values.
#include "Korvo/DataModel/GUIWidgets/Graphs/CGUICurveViewer.h"
#include "Korvo/DataModel/GUIWidgets/Graphs/ColorWidgets.h"
#include "Korvo/DataModel/GUIWidgets/Graphs/CXYCurvesViewer.h"
#include "Korvo/SkinEngine/Builder/ElementProperties.h"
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

// Shared by both curve elements, whose graphics have no common type here. The line takes the
// present text colour unless "color" is given, and is anti-aliased unless the skin says "false".
template <class TGraphics>
void ReadLine(CSkinUIElementsHandler& handler, const IAttributes& attributes, TGraphics& graphics) {
    graphics.SetColor(ReadColor(attributes, "color", handler.GetState().textColor));
    graphics.SetPenStyle(ReadPenStyle(attributes, "pen_style"));
    graphics.SetAntiAlias(!AttributeEquals(attributes, "anti_alias", "false"));
}

bool OnCurveGraph(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    // The viewer needs a curve from the start, so it begins with the model's placeholder, and
    // ConnectCurve then looks for the real one by the attributes.
    auto graph = std::make_unique<CGUICurveViewer>(*handler.GetModel().GetNotFoundCurve());
    handler.ConnectCurve(graph->GetViewer(), attributes);
    bool result = ReadOrientation(handler, attributes, graph->GetViewer());
    CCurveGraphics& graphics = graph->GetGraphics();
    ReadLine(handler, attributes, graphics);
    // A missing or unknown style gives a curve; only "bargraph" gives bars.
    graphics.SetGraphStyle(AttributeEquals(attributes, "graph_style", "bargraph")
                               ? CCurveGraphics::StyleBars
                               : CCurveGraphics::StyleCurve);
    graphics.SetSampleRate(ParseFloatOr(attributes.GetValue("sample_rate"), 1));
    const SWidgetSize size = ReadWidgetSize(attributes);
    graphics.SetSize(size.size);

    // Anti-aliasing has a setter, so it can still change after the attribute has set its first
    // value. The table is static because it refers to members, not to this graph.
    static const TProperty<CCurveGraphics> properties[] = {
        {{"anti_alias", nullptr, EParamType::Boolean, 0, 1, "Off;On"},
         &CCurveGraphics::IsAntiAlias,
         &CCurveGraphics::SetAntiAlias},
    };
    // The operator &= doesn't short-circuit, so the properties below are published even if this
    // fails. Both calls use a reference into the graph, and must come before the graph is moved
    // away.
    result &= PublishExtraPixels(handler, attributes, graphics);
    result &= PublishProperties(handler, attributes, "", properties, graphics);
    // The call stands left of && so that the widget is handed over even when an earlier step has
    // failed. The other way round, a false result would skip it.
    return ReadWidgetOptions(handler, attributes, std::move(graph), size, false) && result;
}

bool OnXYCurvesGraph(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    auto& placeholder = *handler.GetModel().GetNotFoundCurve();
    // Both axes start with the same placeholder and are connected separately. The prefixes "x_"
    // and "y_" lead to "x_curve_id" and "y_curve_id", the attributes named in the table at the
    // end.
    auto graph = std::make_unique<CXYCurvesViewer>(placeholder, placeholder);
    handler.ConnectCurve(graph->GetXViewer(), attributes, "x_");
    handler.ConnectCurve(graph->GetYViewer(), attributes, "y_");
    bool result = ReadOrientation(handler, attributes, graph->GetXViewer(), "x_curve.");
    result &= ReadOrientation(handler, attributes, graph->GetYViewer(), "y_curve.");
    using TGraphics = CXYCurvesGraphics;
    TGraphics& graphics = graph->GetGraphics();
    ReadLine(handler, attributes, graphics);
    // The default is the opposite of CURVE_GRAPH: dots, unless the skin asks for "curve".
    graphics.SetGraphStyle(AttributeEquals(attributes, "graph_style", "curve") ? TGraphics::StyleCurve
                                                                               : TGraphics::StyleDots);
    // 1024 positions is only the starting value, as "positions_count" is also published below with
    // a setter.
    graphics.SetPositionsCount(GetIntAttribute(attributes, "positions_count", 1024));
    const SWidgetSize size = ReadWidgetSize(attributes);
    graphics.SetSize(size.size);

    // Style and count are whole numbers as parameters, so their setters are wrapped in SetWhole,
    // while the boolean's setter goes in as it is. The texts "Dots;Curve" belong to the range from
    // 0 to 1 and must stay in the order of the style's values.
    static const TProperty<TGraphics> properties[] = {
        {{"anti_alias", nullptr, EParamType::Boolean, 0, 1, "Off;On"},
         &TGraphics::IsAntiAlias,
         &TGraphics::SetAntiAlias},
        {{"graph_style", nullptr, EParamType::Integer, 0, 1, "Dots;Curve"},
         &TGraphics::GetGraphStyle,
         SetWhole(&TGraphics::SetGraphStyle)},
        {{"positions_count", nullptr, EParamType::Integer, 0, MaxCount},
         &TGraphics::GetPositionsCount,
         SetWhole(&TGraphics::SetPositionsCount)},
    };
    result &= PublishExtraPixels(handler, attributes, graphics);
    result &= PublishProperties(handler, attributes, "", properties, graphics);
    return ReadWidgetOptions(handler, attributes, std::move(graph), size, false) && result;
}

// Colours.

template <class TGraphics>
void ReadGradient(const IAttributes& attributes, TGraphics& graphics) {
    // Without attributes the gradient runs from black to white. Each end has its own default, so
    // giving only "high_color" keeps black at the low end.
    graphics.SetLowColor(ReadColor(attributes, "low_color", {0, 0, 0}));
    graphics.SetHighColor(ReadColor(attributes, "high_color", {255, 255, 255}));
}

bool OnColorScale(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    // A scale needs only the description of a parameter, not its value, so the placeholder is the
    // info of the model's not-found parameter.
    auto scale = std::make_unique<CGUIColorScaleViewer>(handler.GetModel().GetNotFoundParam()->GetInfo());
    handler.ConnectParamInfo(scale->GetViewer(), attributes);
    const bool result = ReadValueRange(handler, attributes, scale->GetViewer());
    ReadGradient(attributes, scale->GetGraphics());
    // Only "vertical" changes anything; with other values the drawer keeps the direction it was
    // made with.
    if (AttributeEquals(attributes, "orientation", "vertical")) scale->GetGraphics().SetVertical();
    const SWidgetSize size = ReadWidgetSize(attributes);
    scale->SetSize(size.size);
    return ReadWidgetOptions(handler, attributes, std::move(scale), size, false) && result;
}

bool OnSurfaceColormap2DPlot(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    auto map = std::make_unique<CGUISurfaceColorMap>(*handler.GetModel().GetNotFoundSurface());
    handler.ConnectSurface(map->GetViewer(), attributes);
    // The result starts with the ranges of all three axes and is joined below by that of the extra
    // pixels. Unlike the curve graphs, this plot publishes no "anti_alias", so the attribute
    // settles it when the skin is built.
    bool result = ReadXYZValueRanges(handler, attributes, map->GetViewer());
    CGUISurfaceColorMapDrawer& graphics = map->GetGraphics();
    ReadGradient(attributes, graphics);
    graphics.SetAntiAlias(!AttributeEquals(attributes, "anti_alias", "false"));
    graphics.SetSampleRate(ParseFloatOr(attributes.GetValue("sample_rate"), 1));
    const SWidgetSize size = ReadWidgetSize(attributes);
    graphics.SetSize(size.size);
    result &= PublishExtraPixels(handler, attributes, graphics);
    return ReadWidgetOptions(handler, attributes, std::move(map), size, false) && result;
}

} // namespace

TSkinElements GetGraphElements() {
    // The third text names the attributes that tie an element to the model, with ';' between
    // several. They have to agree with what the builder connects, prefixes included.
    return {
        {"CURVE_GRAPH", &OnCurveGraph, "curve_id"},
        {"XY_CURVES_GRAPH", &OnXYCurvesGraph, "x_curve_id;y_curve_id"},
        {"COLOR_SCALE", &OnColorScale, "param_info_id"},
        {"SURFACE_COLORMAP_2DPLOT", &OnSurfaceColormap2DPlot, "surface_id"},
    };
}

} // namespace Korvo::SkinEngine
