#include "Korvo/Graphics/CColorGradient.h"

namespace Korvo::Graphics {

CRGBFloats CColorGradient::GetColorAt(float position) const {
    CHSVColor hsv = GetHSVAt(position);
    hsv.value /= 255;
    CRGBFloats rgb = {hsv.value, hsv.value, hsv.value};
    if (hsv.saturation != 0) HSVToRGB(hsv, rgb);
    return rgb;
}

CHSVColor CColorGradient::GetHSVAt(float position) const {
    const auto interpolate = [position](float low, float high) { return low + (high - low) * position; };
    return {interpolate(low_.hue, high_.hue), interpolate(low_.saturation, high_.saturation),
            interpolate(low_.value, high_.value)};
}

} // namespace Korvo::Graphics
