// Shows any graphics, which it owns.
#pragma once

#include "Korvo/GUI/LightWidgets/CLightWidget.h"

namespace Korvo::GUI::LightWidgets {

class CGraphicsLightWidget : public CLightWidget {
public:
    explicit CGraphicsLightWidget(std::unique_ptr<Graphics::I2DGraphics> graphics)
        : graphics_(std::move(graphics)) {}

    Graphics::I2DGraphics& GetGraphics() override { return *graphics_; }

private:
    std::unique_ptr<Graphics::I2DGraphics> graphics_;
    CGraphicsConnection connection_{*this};
};

} // namespace Korvo::GUI::LightWidgets
