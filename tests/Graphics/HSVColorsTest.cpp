/*
 * Converts colours to hue, saturation and value and back, then checks gradients that blend in
 * those terms. Hue runs from 0 up to 6 with red at 0, green at 2 and blue at 4, saturation goes up
 * to 1, and value stays on the scale of the colour bytes.
 */
#include "GraphicsTesting.h"

#include "Korvo/Graphics/CColorGradient.h"

using namespace Korvo::Graphics;

TEST(HSVColors, ColoursComeBackFromTheirHue) {
    const struct {
        CColor color;
        float hue, saturation, value;
    } cases[] = {
        {{0, 0, 0}, 0, 0, 0},
        {{255, 255, 255}, 0, 0, 255},
        {{90, 90, 90}, 0, 0, 90},
        {{255, 0, 0}, 0, 1, 255},
        {{200, 200, 0}, 1, 1, 200},
        {{0, 255, 0}, 2, 1, 255},
        {{0, 255, 255}, 3, 1, 255},
        {{0, 0, 255}, 4, 1, 255},
        {{255, 0, 255}, 5, 1, 255},
        {{255, 0, 128}, 5.498f, 1, 255},
        {{200, 100, 100}, 0, 0.5f, 200},
    };
    for (const auto& [color, hue, saturation, value] : cases) {
        const CHSVColor hsv = ColorToHSV(color);
        // For {255, 0, 128} the hue is 6 - 128 / 255, about 5.498, hence the tolerance.
        EXPECT_NEAR(hsv.hue, hue, 1e-3);
        EXPECT_EQ(hsv.saturation, saturation);
        EXPECT_EQ(hsv.value, value);
        const CColor back = HSVToColor(hsv);
        EXPECT_NEAR(back.red, color.red, 1);
        EXPECT_NEAR(back.green, color.green, 1);
        EXPECT_NEAR(back.blue, color.blue, 1);
    }
}

TEST(HSVColors, GradientsBlendThroughTheWheel) {
    CColorGradient gradient;
    EXPECT_EQ(gradient.GetColorBytesAt(0.5f), CColor(127, 127, 127));
    gradient.SetLowColor({255, 255, 255});
    gradient.SetHighColor({255, 0, 0});
    // White has hue 0 and saturation 0, so halfway to red the saturation is 0.5 and green and blue
    // become 127.
    EXPECT_EQ(gradient.GetColorBytesAt(0.5f), CColor(255, 127, 127));
    gradient.SetLowColor({0, 0, 255});
    // Blue has hue 4 and red 0; the middle is 2, which is green. At 0.25 the hue is 3, cyan.
    EXPECT_EQ(gradient.GetColorBytesAt(0.5f), CColor(0, 255, 0)) << "never the short way";
    EXPECT_EQ(gradient.GetColorAt(0.25f).green, 1);
    EXPECT_EQ(gradient.GetColorAt(0.25f).blue, 1);

    // Scales ask beyond their ends; the colours don't wrap around.
    CColorGradient greys;
    EXPECT_EQ(greys.GetColorBytesAt(1.5f), CColor(255, 255, 255));
    EXPECT_EQ(greys.GetColorBytesAt(-3), CColor());
}
