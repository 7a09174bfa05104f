// The colours between two others, from black to white at first. The hue moves as a plain number, never the
// shorter way around the wheel.
#pragma once

#include "Korvo/Graphics/HSVColors.h"

namespace Korvo::Graphics {

class CColorGradient {
public:
    void SetLowColor(const CColor& color) { low_ = ColorToHSV(color); }
    void SetHighColor(const CColor& color) { high_ = ColorToHSV(color); }

    // 0 is the low colour, 1 the high one.
    CRGBFloats GetColorAt(float position) const; // channels from 0 to 1
    CColor GetColorBytesAt(float position) const { return HSVToColor(GetHSVAt(position)); }

private:
    CHSVColor GetHSVAt(float position) const;

    CHSVColor low_;
    CHSVColor high_{0, 0, 255};
};

} // namespace Korvo::Graphics
