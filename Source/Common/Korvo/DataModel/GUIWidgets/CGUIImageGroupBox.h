// A framed background for other widgets, which become its children. Itself it lets the mouse through.
#pragma once

#include "Korvo/DataModel/GUIWidgets/CImageGroupBoxGraphics.h"
#include "Korvo/GUI/LightWidgets/CLightWidget.h"

namespace Korvo::DataModel::GUIWidgets {

class CGUIImageGroupBox : public GUI::CLightWidget {
public:
    CGUIImageGroupBox() { SetMouseSensitive(false); }

    CImageGroupBoxGraphics& GetGraphics() override { return graphics_; }

private:
    CImageGroupBoxGraphics graphics_;
    CGraphicsConnection connection_{*this};
};

} // namespace Korvo::DataModel::GUIWidgets
