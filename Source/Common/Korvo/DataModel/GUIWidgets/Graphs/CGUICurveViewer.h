// A graph of a curve, only to be looked at.
#pragma once

#include "Korvo/DataModel/Controls/CCurveViewer.h"
#include "Korvo/DataModel/GUIWidgets/Graphs/CCurveGraphics.h"
#include "Korvo/DataModel/GUIWidgets/Graphs/TViewerWidget.h"

namespace Korvo::DataModel::GUIWidgets {

using CGUICurveViewer = TViewerWidget<Controls::CCurveViewer, CCurveGraphics>;

} // namespace Korvo::DataModel::GUIWidgets
