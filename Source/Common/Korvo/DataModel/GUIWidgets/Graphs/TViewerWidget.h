// A widget that shows what a viewer of the model follows, only to be looked at: the mouse reaches what lies
// beneath. It is made over the object that the viewer is made over.
#pragma once

#include "Korvo/GUI/LightWidgets/CLightWidget.h"

namespace Korvo::DataModel::GUIWidgets {

template <class TViewer, class TGraphics>
class TViewerWidget : public GUI::CLightWidget {
public:
    template <class TObject>
    explicit TViewerWidget(TObject& object) : viewer_(object), graphics_(viewer_) {
        SetMouseSensitive(false);
    }

    TViewer& GetViewer() { return viewer_; }
    TGraphics& GetGraphics() override { return graphics_; }

private:
    TViewer viewer_;
    TGraphics graphics_;
    CGraphicsConnection connection_{*this};
};

} // namespace Korvo::DataModel::GUIWidgets
