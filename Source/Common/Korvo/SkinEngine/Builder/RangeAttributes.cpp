#include "Korvo/SkinEngine/Builder/RangeAttributes.h"

#include "Korvo/DataModel/Controls/CParamControl.h"
#include "Korvo/DataModel/Controls/ICurveViewer.h"
#include "Korvo/DataModel/Controls/ISurfaceViewer.h"
#include "Korvo/SkinEngine/Builder/ElementProperties.h"
#include "Korvo/SkinEngine/Reader/TextHelpers.h"
#include "Korvo/SkinEngine/ValueKeywords.h"

namespace Korvo::SkinEngine {

using namespace DataModel::Controls;
using IAttributes = SSkinElement::IAttributes;

bool ReadValueRange(CSkinUIElementsHandler& handler, const IAttributes& attributes,
                    IParamViewerConfig& config, const std::string& prefix) {
    const auto get = [&](const char* name) { return attributes.GetValue((prefix + name).c_str()); };
    const auto equals = [&](const char* name, const char* text) {
        return AttributeEquals(attributes, (prefix + name).c_str(), text);
    };
    const int positions = GetIntAttribute(attributes, (prefix + "positions_count").c_str(), -1);
    if (positions != -1) config.SetStepsCount(positions);
    const char* curve = get("response_curve");
    config.SetResponseCurve(ParseValueCurve(curve ? curve : ""));
    bool result = handler.GetModelFactory().PublishReverseParam(attributes, config, prefix.c_str());
    config.SetZoom(ParseFloatOr(get("zoom"), 1));
    config.SetOffset(ParseFloatOr(get("offset"), 0));
    config.SetZoomPositions(!equals("zoom_positions", "false"));
    config.SetLogarithmic(equals("scale", "log"));

    using TConfig = IParamViewerConfig;
    static const TProperty<TConfig> properties[] = {
        {{"positions_count", nullptr, EParamType::Integer, 0, MaxCount},
         &TConfig::GetStepsCount,
         SetWhole(&TConfig::SetStepsCount)},
        {{"zoom", nullptr, EParamType::Float, 1, 10, nullptr, SPropertyInfo::WithMax},
         &TConfig::GetZoom,
         &TConfig::SetZoom,
         &TConfig::GetZoomChangedEventProvider},
        {{"offset", nullptr, EParamType::Float, 0, 1},
         &TConfig::GetOffset,
         &TConfig::SetOffset,
         &TConfig::GetOffsetChangedEventProvider},
    };
    return PublishProperties(handler, attributes, prefix, properties, config) && result;
}

bool ReadXYZValueRanges(CSkinUIElementsHandler& handler, const IAttributes& attributes,
                        ISurfaceViewer& viewer) {
    bool result = ReadValueRange(handler, attributes, viewer.GetXConfig(), "x_");
    result &= ReadValueRange(handler, attributes, viewer.GetYConfig(), "y_");
    return ReadValueRange(handler, attributes, viewer.GetZConfig(), "z_") && result;
}

bool ReadOrientation(CSkinUIElementsHandler& handler, const IAttributes& attributes, ICurveViewer& viewer,
                     const std::string& prefix) {
    bool result = ReadValueRange(handler, attributes, viewer.GetXConfig(), prefix + "x_");
    result &= ReadValueRange(handler, attributes, viewer.GetYConfig(), prefix + "y_");
    viewer.SetDisplayFlag(AttributeEquals(attributes, "orientation", "vertical"));
    static const TProperty<ICurveViewer> properties[] = {
        {{"orientation", nullptr, EParamType::Boolean, 0, 1, "horizontal;vertical"},
         &ICurveViewer::GetDisplayFlag,
         &ICurveViewer::SetDisplayFlag},
    };
    return PublishProperties(handler, attributes, prefix, properties, viewer) && result;
}

bool ReadMeterRange(CSkinUIElementsHandler& handler, const IAttributes& attributes, IParamViewer& viewer) {
    static const TProperty<IParamViewer> properties[] = {
        {{"value", nullptr, EParamType::Float, 0, 1},
         &IParamViewer::GetValue,
         nullptr,
         &IParamViewer::GetPositionChangedEventProvider,
         &IParamViewer::GetCapture},
    };
    const bool result = ReadValueRange(handler, attributes, viewer);
    return PublishProperties(handler, attributes, "", properties, viewer) && result;
}

bool ReadFineRatio(CSkinUIElementsHandler& handler, const IAttributes& attributes, CParamControl& control,
                   const std::string& prefix) {
    static const TProperty<CParamControl> properties[] = {
        {{"value", nullptr, EParamType::Float, 0, 1},
         &CParamControl::GetValue,
         &CParamControl::SetPosition,
         &CParamControl::GetPositionChangedEventProvider,
         &CParamControl::GetCapture,
         &CParamControl::BeginCapture,
         &CParamControl::EndCapture},
    };
    const int positions = control.GetStepsCount();
    bool result = ReadValueRange(handler, attributes, control, prefix);
    // Without any position, the first drag would throw the value to its lowest.
    if (GetIntAttribute(attributes, (prefix + "positions_count").c_str(), -1) == 0)
        control.SetStepsCount(positions);
    control.SetFineRatio(GetIntAttribute(attributes, (prefix + "fine_ratio").c_str(), 10));
    result &= PublishProperties(handler, attributes, prefix, properties, control);
    handler.GetSkinUI().AddCaptureSource(control); // the gesture made here, not that of the parameter
    return result;
}

} // namespace Korvo::SkinEngine
