// Colours as hue, saturation and value, in which colour scales blend: what lies between two colours stays
// saturated that way. Any thread may call these.
#pragma once

#include "Korvo/Graphics/CColor.h"

namespace Korvo::Graphics {

struct CHSVColor {
    float hue = 0;        // 0 red, 1 yellow, 2 green, 3 cyan, 4 blue, 5 magenta, and on to below 6
    float saturation = 0; // 0 to 1
    float value = 0;      // 0 to 255
};

struct CRGBFloats {
    float red = 0;
    float green = 0;
    float blue = 0;
};

CHSVColor ColorToHSV(const CColor& color);

// In the scale of the value. Nothing changes for hues that are out of range.
void HSVToRGB(const CHSVColor& hsv, CRGBFloats& rgb);

// Without fractions. A grey for hues that are out of range.
CColor HSVToColor(const CHSVColor& hsv);

} // namespace Korvo::Graphics
