// An offscreen in the form of the screen or of another surface. Without a bitmap when its size is 0.
#pragma once

#include "Korvo/Graphics/Surfaces/COffscreen.h"

namespace Korvo::Graphics {

class CDDBOffscreen : public COffscreen {
public:
    explicit CDDBOffscreen(const Core::C2DPoint& size, const IDrawSurface* compatible = nullptr);
};

} // namespace Korvo::Graphics
