// A graph of one curve over another, only to be looked at.
#pragma once

#include "Korvo/DataModel/Controls/CCurveViewer.h"
#include "Korvo/DataModel/GUIWidgets/Graphs/CXYCurvesGraphics.h"
#include "Korvo/GUI/LightWidgets/CLightWidget.h"

namespace Korvo::DataModel::GUIWidgets {

class CXYCurvesViewer : public GUI::CLightWidget {
public:
    CXYCurvesViewer(Objects::IConstCaptureCurve& x, Objects::IConstCaptureCurve& y) : x_(x), y_(y) {
        SetMouseSensitive(false);
    }

    Controls::CCurveViewer& GetXViewer() { return x_; }
    Controls::CCurveViewer& GetYViewer() { return y_; }
    CXYCurvesGraphics& GetGraphics() override { return graphics_; }

private:
    Controls::CCurveViewer x_, y_;
    CXYCurvesGraphics graphics_{x_, y_};
    CGraphicsConnection connection_{*this};
};

} // namespace Korvo::DataModel::GUIWidgets
