// What colour scales and maps share.
#pragma once

#include "Korvo/Graphics/CColorGradient.h"

#include <algorithm>

namespace Korvo::DataModel::GUIWidgets {

// Along one axis: finer colours can't be told apart, and skins may ask for any number.
constexpr int MaxColorPositions = 2048;

// 0xFFRRGGBB. Beyond the ends of the range the colours stay what they are there; a NaN has the low colour.
inline uint32_t GetPixelAt(const Graphics::CColorGradient& gradient, float position) {
    const Graphics::CColor color = gradient.GetColorBytesAt(std::min(std::max(0.0f, position), 1.0f));
    return 0xFF000000u | uint32_t(color.red) << 16 | uint32_t(color.green) << 8 | color.blue;
}

} // namespace Korvo::DataModel::GUIWidgets
