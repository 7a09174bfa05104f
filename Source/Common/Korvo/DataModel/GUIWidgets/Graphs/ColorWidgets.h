// Colours for values: a legend, and a map of a surface.
#pragma once

#include "Korvo/DataModel/Controls/CSurfaceViewer.h"
#include "Korvo/DataModel/GUIWidgets/Graphs/CColorScaleGraphics.h"
#include "Korvo/DataModel/GUIWidgets/Graphs/CGUISurfaceColorMapDrawer.h"
#include "Korvo/DataModel/GUIWidgets/Graphs/TViewerWidget.h"

namespace Korvo::DataModel::GUIWidgets {

using CGUIColorScaleViewer = TViewerWidget<Controls::CParamViewerConfig, CColorScaleGraphics>;
using CGUISurfaceColorMap = TViewerWidget<Controls::CSurfaceViewer, CGUISurfaceColorMapDrawer>;

} // namespace Korvo::DataModel::GUIWidgets
