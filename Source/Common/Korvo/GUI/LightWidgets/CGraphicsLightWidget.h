// Shows any graphics, which it owns.
#pragma once

#include "Korvo/GUI/LightWidgets/CLightWidget.h"

namespace Korvo::GUI::LightWidgets {

class CGraphicsLightWidget : public CLightWidget {
public:
    explicit CGraphicsLightWidget(std::unique_ptr<Graphics::I2DGraphics> graphics)
        : graphics_(std::move(graphics)) {
        ConnectGraphics();
    }
    ~CGraphicsLightWidget() override { DisconnectGraphics(); }

    Graphics::I2DGraphics& GetGraphics() override { return *graphics_; }

private:
    std::unique_ptr<Graphics::I2DGraphics> graphics_;
};

} // namespace Korvo::GUI::LightWidgets
