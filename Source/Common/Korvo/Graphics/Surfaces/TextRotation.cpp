#include "Korvo/Graphics/Surfaces/TextRotation.h"

#include "Korvo/Core/TruncateToInt.h"

#include <algorithm>
#include <cmath>

namespace Korvo::Graphics {

Core::C2DPoint GetRotatedExtent(const Core::C2DPoint& extent, float angle) {
    if (angle == 0) return extent;
    const float radians = angle * 0.0055555557f * 3.141592653589793f;
    const float cosine = std::fabs(std::cos(radians)), sine = std::fabs(std::sin(radians));
    const float width = static_cast<float>(extent.x), height = static_cast<float>(extent.y);
    return {Core::TruncateToInt(height * sine + width * cosine + 0.5f),
            Core::TruncateToInt(width * sine + height * cosine + 0.5f)};
}

Core::C2DPoint GetRotatedCorner(const Core::C2DPoint& extent, float angle) {
    const double radians = angle * 0.017453292519943295;
    const double sine = std::sin(radians), cosine = std::cos(radians);
    // The text's width runs along (cosine, -sine), its height along (sine, cosine): whatever of that points
    // to the left or up moves the corner to the right or down.
    const double x = std::max(-extent.x * cosine, 0.0) + std::max(-extent.y * sine, 0.0);
    const double y = std::max(extent.x * sine, 0.0) + std::max(-extent.y * cosine, 0.0);
    return {Core::TruncateToInt(x + 0.5), Core::TruncateToInt(y + 0.5)};
}

} // namespace Korvo::Graphics
