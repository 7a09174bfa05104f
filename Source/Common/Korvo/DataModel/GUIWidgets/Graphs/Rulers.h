// The scales beside a graph: of a parameter, and of a curve's axes.
#pragma once

#include "Korvo/DataModel/Controls/CCurveViewer.h"
#include "Korvo/DataModel/GUIWidgets/Graphs/CGUIRulerGraphics.h"
#include "Korvo/DataModel/GUIWidgets/Graphs/TViewerWidget.h"

namespace Korvo::DataModel::GUIWidgets {

// TViewerWidget builds its graphics from its viewer alone, so this constructor is where the axis
// is chosen: the base ruler gets the x config and nothing else of the curve.
class CXCurveRulerGraphics : public CGUIRulerGraphics {
public:
    explicit CXCurveRulerGraphics(Controls::ICurveViewer& viewer) : CGUIRulerGraphics(viewer.GetXConfig()) {}
};

class CYCurveRulerGraphics : public CGUIRulerGraphics {
public:
    explicit CYCurveRulerGraphics(Controls::ICurveViewer& viewer) : CGUIRulerGraphics(viewer.GetYConfig()) {
        // Set in the body, once the base ruler exists on the y config.
        SetOrientation(Vertical);
    }
};

using CGUIRuler = TViewerWidget<Controls::CParamViewerConfig, CGUIRulerGraphics>;
using CGUIXCurveRuler = TViewerWidget<Controls::CCurveViewer, CXCurveRulerGraphics>;
using CGUIYCurveRuler = TViewerWidget<Controls::CCurveViewer, CYCurveRulerGraphics>;

} // namespace Korvo::DataModel::GUIWidgets
