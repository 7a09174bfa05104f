// A graph of a curve, only to be looked at.
#pragma once

#include "Korvo/DataModel/Controls/CCurveViewer.h"
#include "Korvo/DataModel/GUIWidgets/CCurveGraphics.h"
#include "Korvo/GUI/CLightWidget.h"

namespace Korvo::DataModel::GUIWidgets {

class CGUICurveViewer : public GUI::CLightWidget {
public:
    explicit CGUICurveViewer(Objects::IConstCaptureCurve& curve) : viewer_(curve) {
        // Waits for the body, when viewer_ and graphics_ are complete.
        ConnectGraphics();
        SetMouseSensitive(false);
    }
    // The members go before the base class does, so the graphics are disconnected while they still
    // exist.
    ~CGUICurveViewer() override { DisconnectGraphics(); }

    Controls::CCurveViewer& GetViewer() { return viewer_; }
    CCurveGraphics& GetGraphics() override { return graphics_; }

private:
    // Stands first, since graphics_ is built on it.
    Controls::CCurveViewer viewer_;
    CCurveGraphics graphics_{viewer_};
};

} // namespace Korvo::DataModel::GUIWidgets
