/*
 * Draws simple curves and probes single pixels on and off them, then reads how many pixels a
 * zoomed graph extends beyond its own size.
 */
#include "SkinFixture.h"

class GraphElementsTest : public SkinTest {};

// A curve from the lower left to the upper right corner of 101 by 101 pixels.
TEST_F(GraphElementsTest, DrawTheCurve) {
    // With 101 pixels, x = 0.5 falls exactly on pixel 50. At x_zoom 2 that pixel shows x = 0.25,
    // so the curve runs 25 pixels above the bottom, at y = 75. A negative "on" marks a case that
    // must draw nothing there.
    const struct {
        const char* attributes;
        POINT on, off; // the curve
    } cases[] = {
        {"", {50, 50}, {50, 60}},
        {"anti_alias='false'", {80, 20}, {20, 20}},
        {"orientation='vertical'", {20, 20}, {80, 20}},
        {"y_reverse='true'", {20, 20}, {80, 20}},
        {"x_zoom='2'", {50, 75}, {50, 50}},
        {"graph_style='bargraph'", {50, 75}, {50, 25}},
        {"graph_style='bargraph' orientation='vertical' anti_alias='false'", {25, 50}, {75, 50}},
        {"x_positions_count='2' graph_style='curve'", {50, 50}, {50, 60}},
        {"sample_rate='0.1'", {50, 50}, {50, 60}},
        {"sample_rate='1e9'", {50, 50}, {50, 60}},
        {"sample_rate='-1'", {-1, 0}, {50, 50}},
    };
    for (const auto& c : cases) {
        Load(std::string("<FORMULA_CURVE id='c' formula='x' x_max='1' y_max='1'/><CURVE_GRAPH curve_id='c' "
                         "width='101' "
                         "height='101' color='#FFFFFF' ") +
             c.attributes + "/>");
        if (c.on.x >= 0) {
            // Half brightness is enough, because smoothing spreads the line over neighbouring
            // pixels.
            EXPECT_GT(GetColour(c.on) & 0xFF, 0x80u) << c.attributes;
        }
        EXPECT_EQ(GetColour(c.off), 0u) << c.attributes;
    }
}

TEST_F(GraphElementsTest, SayHowFarTheyReachBeyondThemselves) {
    Name("g.x_extra_pixels");
    Name("g.x_zoom");
    Load("<CURVE id='c'/><CURVE_GRAPH id='g' curve_id='c' width='100' height='50'/>");
    EXPECT_EQ(Get("g.x_extra_pixels"), 0);
    Set("g.x_zoom", 3);
    // Three times the width of 100 leaves 100 * (3 - 1) = 200 pixels outside.
    EXPECT_EQ(Get("g.x_extra_pixels"), 200);
}
