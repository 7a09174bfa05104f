// A parameter as text, only to be read; the mouse reaches what lies beneath.
#pragma once

#include "Korvo/DataModel/Controls/CParamTextViewer.h"
#include "Korvo/Graphics/Drawers/CTextDrawer.h"
#include "Korvo/GUI/LightWidgets/CLightWidget.h"

namespace Korvo::DataModel::GUIWidgets {

class CGUIParamTextWidget : public GUI::CLightWidget {
public:
    explicit CGUIParamTextWidget(Objects::IConstCaptureParam* param) : viewer_(param) {
        SetSystemTextColors(drawer_);
        SetMouseSensitive(false);
    }

    Controls::CParamTextViewer& GetTextViewer() { return viewer_; }
    Graphics::CTextDrawer& GetGraphics() override { return drawer_; }

    // What texts look like before anybody chose their colours.
    static void SetSystemTextColors(Graphics::CTextDrawer& drawer) {
        drawer.SetBackgroundColor(Graphics::CColor::FromColorRef(GetSysColor(COLOR_WINDOW)));
        drawer.SetTextColor(Graphics::CColor::FromColorRef(GetSysColor(COLOR_WINDOWTEXT)));
    }

private:
    Controls::CParamTextViewer viewer_;
    Graphics::CTextDrawer drawer_{viewer_};
    CGraphicsConnection connection_{*this};
};

} // namespace Korvo::DataModel::GUIWidgets
