// How widgets show values: scale, zoom, positions, direction. What can change at run time is published:
// "graph.x_zoom". The prefix stands before the names of the attributes and in those of the parameters. False
// from any of them means that a published name was taken.
#pragma once

#include "Korvo/SkinEngine/Builder/CSkinUIElementsHandler.h"

namespace Korvo::DataModel::Controls {
class CParamControl;
class ICurveViewer;
class IParamViewer;
class IParamViewerConfig;
class ISurfaceViewer;
} // namespace Korvo::DataModel::Controls

namespace Korvo::SkinEngine {

// One axis.
bool ReadValueRange(CSkinUIElementsHandler& handler, const SSkinElement::IAttributes& attributes,
                    DataModel::Controls::IParamViewerConfig& config, const std::string& prefix = "");
// The axes of a surface: "x_", "y_" and "z_".
bool ReadXYZValueRanges(CSkinUIElementsHandler& handler, const SSkinElement::IAttributes& attributes,
                        DataModel::Controls::ISurfaceViewer& viewer);
// Those of a curve, behind the prefix, and whether it stands upright.
bool ReadOrientation(CSkinUIElementsHandler& handler, const SSkinElement::IAttributes& attributes,
                     DataModel::Controls::ICurveViewer& viewer, const std::string& prefix = "");
// For what shows a parameter, and for what changes one.
bool ReadMeterRange(CSkinUIElementsHandler& handler, const SSkinElement::IAttributes& attributes,
                    DataModel::Controls::IParamViewer& viewer);
bool ReadFineRatio(CSkinUIElementsHandler& handler, const SSkinElement::IAttributes& attributes,
                   DataModel::Controls::CParamControl& control, const std::string& prefix = "");

} // namespace Korvo::SkinEngine
