// Graphs of curves.
#include "Korvo/DataModel/GUIWidgets/CGUICurveViewer.h"
#include "Korvo/SkinEngine/Builder/ElementProperties.h"
#include "Korvo/SkinEngine/Builder/RangeAttributes.h"
#include "Korvo/SkinEngine/Builder/TextAttributes.h"
#include "Korvo/SkinEngine/Builder/WidgetAttributes.h"
#include "Korvo/SkinEngine/Elements/ElementFamilies.h"
#include "Korvo/SkinEngine/TextHelpers.h"

namespace Korvo::SkinEngine {

using namespace DataModel::GUIWidgets;
using IAttributes = SSkinElement::IAttributes;

namespace {

bool OnCurveGraph(CSkinUIElementsHandler& handler, const IAttributes& attributes) {
    auto graph = std::make_unique<CGUICurveViewer>(*handler.GetModel().GetNotFoundCurve());
    handler.ConnectCurve(graph->GetViewer(), attributes);
    bool result = ReadOrientation(handler, attributes, graph->GetViewer());
    CCurveGraphics& graphics = graph->GetGraphics();
    graphics.SetColor(ReadColor(attributes, "color", handler.GetState().textColor));
    graphics.SetPenStyle(ReadPenStyle(attributes, "pen_style"));
    graphics.SetGraphStyle(AttributeEquals(attributes, "graph_style", "bargraph")
                               ? CCurveGraphics::StyleBars
                               : CCurveGraphics::StyleCurve);
    graphics.SetAntiAlias(!AttributeEquals(attributes, "anti_alias", "false"));
    graphics.SetSampleRate(ParseFloatOr(attributes.GetValue("sample_rate"), 1));
    const SWidgetSize size = ReadWidgetSize(attributes);
    graphics.SetSize(size.size);

    using TGraphics = CCurveGraphics;
    static const TProperty<TGraphics> properties[] = {
        {{"x_extra_pixels", nullptr, EParamType::Integer, 0, MaxCount},
         &TGraphics::GetXExtraPixels,
         nullptr,
         &TGraphics::GetExtraPixelsEvents},
        {{"y_extra_pixels", nullptr, EParamType::Integer, 0, MaxCount},
         &TGraphics::GetYExtraPixels,
         nullptr,
         &TGraphics::GetExtraPixelsEvents},
        {{"anti_alias", nullptr, EParamType::Boolean, 0, 1, "Off;On"},
         &TGraphics::IsAntiAlias,
         &TGraphics::SetAntiAlias},
    };
    result &= PublishProperties(handler, attributes, "", properties, graphics);
    return ReadWidgetOptions(handler, attributes, std::move(graph), size, false) && result;
}

} // namespace

TSkinElements GetGraphElements() {
    return {
        {"CURVE_GRAPH", &OnCurveGraph, "curve_id"},
    };
}

} // namespace Korvo::SkinEngine
