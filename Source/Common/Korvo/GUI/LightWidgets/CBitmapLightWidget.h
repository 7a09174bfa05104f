// Shows an image: as it is, repeated or stretched.
#pragma once

#include "Korvo/Graphics/Drawers/CImageGraphics.h"
#include "Korvo/GUI/LightWidgets/CLightWidget.h"

namespace Korvo::GUI::LightWidgets {

class CBitmapLightWidget : public CLightWidget {
public:
    Graphics::CImageGraphics& GetGraphics() override { return graphics_; } // takes the image

private:
    Graphics::CImageGraphics graphics_;
    CGraphicsConnection connection_{*this};
};

} // namespace Korvo::GUI::LightWidgets
