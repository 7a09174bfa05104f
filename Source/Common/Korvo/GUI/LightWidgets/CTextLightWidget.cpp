#include "Korvo/GUI/LightWidgets/CTextLightWidget.h"

namespace Korvo::GUI::LightWidgets {

using Graphics::CColor;

CTextLightWidget::CTextLightWidget(bool transparent) {
    drawer_.SetTransparentBackground(transparent);
    drawer_.SetBackgroundColor(CColor::FromColorRef(GetSysColor(COLOR_WINDOW)));
    drawer_.SetTextColor(CColor::FromColorRef(GetSysColor(COLOR_WINDOWTEXT)));
}

} // namespace Korvo::GUI::LightWidgets
