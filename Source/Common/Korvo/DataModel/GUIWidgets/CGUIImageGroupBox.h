// A framed background for other widgets, which become its children. Itself it lets the mouse through.
#pragma once

#include "Korvo/DataModel/GUIWidgets/CImageGroupBoxGraphics.h"
#include "Korvo/GUI/LightWidgets/CLightWidget.h"

namespace Korvo::DataModel::GUIWidgets {

class CGUIImageGroupBox : public GUI::CLightWidget {
public:
    CGUIImageGroupBox() {
        ConnectGraphics();
        SetMouseSensitive(false);
    }
    ~CGUIImageGroupBox() override { DisconnectGraphics(); }

    CImageGroupBoxGraphics& GetGraphics() override { return graphics_; }

private:
    CImageGroupBoxGraphics graphics_;
};

} // namespace Korvo::DataModel::GUIWidgets
