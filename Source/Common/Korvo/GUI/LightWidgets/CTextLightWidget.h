// Shows a text of its own, in the system's colours unless told otherwise:
//
//     CTextLightWidget label;
//     label.GetText().SetValue("Hz");
#pragma once

#include "Korvo/DataModel/CCaptureText.h"
#include "Korvo/Graphics/Drawers/CTextDrawer.h"
#include "Korvo/GUI/LightWidgets/CLightWidget.h"

namespace Korvo::GUI::LightWidgets {

class CTextLightWidget : public CLightWidget {
public:
    explicit CTextLightWidget(bool transparent = true);

    DataModel::CCaptureText& GetText() { return text_; }
    Graphics::CTextDrawer& GetGraphics() override { return drawer_; }

private:
    DataModel::CCaptureText text_{""};
    Graphics::CTextDrawer drawer_{text_};
    CGraphicsConnection connection_{*this};
};

} // namespace Korvo::GUI::LightWidgets
