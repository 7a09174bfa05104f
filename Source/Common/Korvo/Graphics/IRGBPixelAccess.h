// Single pixels of a bitmap. Points must lie inside it, and the bitmap must outlive the accessor.
#pragma once

#include "Korvo/Core/C2DPoint.h"
#include "Korvo/Graphics/CColor.h"

namespace Korvo::Graphics {

class IRGBPixelAccess {
public:
    virtual CColor GetPixel(const Core::C2DPoint& point) const = 0;
    virtual void SetPixel(const Core::C2DPoint& point, const CColor& color) = 0;
    virtual ~IRGBPixelAccess() = default;
};

} // namespace Korvo::Graphics
