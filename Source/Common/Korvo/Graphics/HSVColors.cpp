#include "Korvo/Graphics/HSVColors.h"

#include "Korvo/Core/TruncateToInt.h"

#include <algorithm>

namespace Korvo::Graphics {

CHSVColor ColorToHSV(const CColor& color) {
    const int maximum = std::max({color.red, color.green, color.blue});
    const int range = maximum - std::min({color.red, color.green, color.blue});
    if (range == 0) return {0, 0, static_cast<float>(maximum)};
    const auto getPart = [range](int difference) {
        return static_cast<float>(difference) / static_cast<float>(range);
    };
    float hue;
    if (maximum == color.red) {
        hue = getPart(color.green - color.blue);
    } else if (maximum == color.green) {
        hue = getPart(color.blue - color.red) + 2;
    } else {
        hue = getPart(color.red - color.green) + 4;
    }
    return {hue < 0 ? hue + 6 : hue, static_cast<float>(range) / static_cast<float>(maximum),
            static_cast<float>(maximum)};
}

void HSVToRGB(const CHSVColor& hsv, CRGBFloats& rgb) {
    const float high = hsv.value, low = high * (1 - hsv.saturation), range = high - low;
    const float hue = hsv.hue;
    switch (Core::TruncateToInt(hue)) {
    case 0:
        rgb = {high, low + range * hue, low};
        break;
    case 1:
        rgb = {low + range * (2 - hue), high, low};
        break;
    case 2:
        rgb = {low, high, low + range * (hue - 2)};
        break;
    case 3:
        rgb = {low, low + range * (4 - hue), high};
        break;
    case 4:
        rgb = {low + range * (hue - 4), low, high};
        break;
    case 5:
        rgb = {high, low, low + range * (6 - hue)};
        break;
    }
}

CColor HSVToColor(const CHSVColor& hsv) {
    CRGBFloats rgb = {hsv.value, hsv.value, hsv.value};
    if (hsv.saturation != 0) HSVToRGB(hsv, rgb);
    // Colour scales ask beyond their ends, where the colours stay at their limits.
    const auto getByte = [](float channel) {
        return static_cast<uint8_t>(std::clamp(Core::TruncateToInt(channel), 0, 255));
    };
    return {getByte(rgb.red), getByte(rgb.green), getByte(rgb.blue)};
}

} // namespace Korvo::Graphics
