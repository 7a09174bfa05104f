// The grid of two parameters, and that of a curve, whose axes it shares.
#pragma once

#include "Korvo/DataModel/Controls/CCurveViewer.h"
#include "Korvo/DataModel/GUIWidgets/Graphs/CGridGraphics.h"
#include "Korvo/DataModel/GUIWidgets/Graphs/TViewerWidget.h"

namespace Korvo::DataModel::GUIWidgets {

class CGUIGrid : public GUI::CLightWidget {
public:
    CGUIGrid(const Objects::IConstParamInfo& x, const Objects::IConstParamInfo& y) : x_(x), y_(y) {
        SetMouseSensitive(false);
    }

    Controls::CParamViewerConfig& GetXConfig() { return x_; }
    Controls::CParamViewerConfig& GetYConfig() { return y_; }
    CGridGraphics& GetGraphics() override { return graphics_; }

private:
    Controls::CParamViewerConfig x_, y_;
    CGridGraphics graphics_{x_, y_};
    CGraphicsConnection connection_{*this};
};

using CGUICurveGridViewer = TViewerWidget<Controls::CCurveViewer, CGridGraphics>;

} // namespace Korvo::DataModel::GUIWidgets
