/*
 * Grids, rulers, colour scales and plots are checked by the pixels they leave in the window. A
 * test loads a skin on a black background, then either lets FindLines list the places along a row
 * or column that aren't black, or asks for the colour of single points. The expected places follow
 * from the size of the element, its range and its count of positions, so a change to a layout
 * moves the numbers below it. The last test expects no picture, only that each skin opens.
 */
#include "SkinFixture.h"

namespace {

class ScaleElementsTest : public SkinTest {
protected:
    // The places on a line of the window where there is something else than black.
    std::string FindLines(POINT from, POINT step, int count) {
        const Picture picture = Desktop::GetClientPicture(frame);
        std::string places;
        for (int i = 0; i < count; ++i) {
            const int x = from.x + i * step.x, y = from.y + i * step.y;
            // Pixels lie row by row, and the mask drops the top byte, which is no colour. The
            // index i is noted, not the coordinate, so places count from the starting point; at()
            // throws when the line leaves the picture.
            if (picture.pixels.at(y * picture.width + x) & 0xFFFFFF) places += std::to_string(i) + " ";
        }
        return places;
    }
};

// FindLines takes whatever isn't black for a line, so it needs this background.
constexpr char black[] = "background_color='#000000' text_color='#FFFFFF'";

} // namespace

TEST_F(ScaleElementsTest, DrawGridsOverRanges) {
    Load("<PARAM id='x' type='integer' max='4'/><PARAM id='y' min='-1' max='1'/>"
         "<GRID id='g' x_param_info_id='x.info' width='101' height='101' x_subdiv_count='1' "
         "subdiv_color='#0000FF' y_param_info_id='y.info' y_positions_count='3'/>",
         black);
    // The integers 0 to 4 lie 25 pixels apart, and one subdivision halves each gap: 12.5 is drawn
    // at 12. Row 30 keeps clear of the horizontal lines at 0, 50 and 100, as column 5 below does
    // of the vertical ones.
    EXPECT_EQ(FindLines({0, 30}, {1, 0}, 101), "0 12 25 37 50 62 75 87 100 ");
    EXPECT_EQ(FindLines({5, 0}, {0, 1}, 101), "0 50 100 ");
    EXPECT_EQ(GetColour({62, 30}), 0x0000FFu);
    SavePicture("grid");
}

TEST_F(ScaleElementsTest, WriteTheValuesBesideThem) {
    Load(
        "<PARAM id='f' min='20' max='20000' unit='Hz' default='20'/>"
        "<COLUMN><GRID x_param_info_id='f.info' width='300' height='50' x_scale='log' x_positions_count='4'/>"
        "<RULER param_info_id='f.info' width='300' margin='20' text_h_align='center' scale='log' "
        "positions_count='4' content='{value}' value_format='.0'/>"
        "<RULER param_info_id='f.info' width='80' height='150' orientation='vertical' positions_count='3'/>"
        "</COLUMN>",
        black);
    SavePicture("rulers");
    // Row 58 runs through the ruler, which follows the grid of 50 rows. Its first two values stand
    // near pixels 20 and 107, so there is writing before 60 and none from 60 to 89.
    EXPECT_NE(FindLines({0, 58}, {1, 0}, 60), "");
    EXPECT_EQ(FindLines({60, 58}, {1, 0}, 30), "");
    EXPECT_NE(FindLines({0, 58}, {1, 0}, 300), "");
}

TEST_F(ScaleElementsTest, ShowValuesAsColours) {
    Name("g.positions_count");
    // The row puts the widgets side by side, from x = 0, 100, 120 and 220, and centres the low
    // ones in its 100 pixels of height. The points below are chosen by that.
    Load("<PARAM id='p' max='1'/><FORMULA_SURFACE id='f' formula='x*y' x_max='1' y_max='1' "
         "z_max='1'/><FORMULA_CURVE id='c' formula='x' x_max='1' y_max='1'/><ROW>"
         "<COLOR_SCALE param_info_id='p.info' width='100' height='20' low_color='#FF0000' "
         "high_color='#0000FF'/>"
         "<COLOR_SCALE param_info_id='p.info' width='20' height='100' orientation='vertical'/>"
         "<SURFACE_COLORMAP_2DPLOT surface_id='f' width='100' height='100' low_color='#000000'/>"
         "<XY_CURVES_GRAPH id='g' x_curve_id='c' y_curve_id='c' width='50' height='50' "
         "graph_style='curve'/></ROW>",
         black);
    SavePicture("colours");
    EXPECT_EQ(GetColour({2, 50}) & 0xFF0000, 0xFF0000u);
    EXPECT_EQ(GetColour({110, 0}), 0xFFFFFFu);
    // The point is a little above the lower end, so the mask allows each channel up to 15.
    EXPECT_EQ(GetColour({110, 98}) & 0xF0F0F0, 0u);
    EXPECT_EQ(GetColour({122, 97}) & 0xF0F0F0, 0u);
    // Near the upper right corner x*y is about 0.98 * 0.98 = 0.96, almost the brightest.
    EXPECT_GT(GetColour({218, 2}) & 0xFF, 0xE0u);
    EXPECT_EQ(GetColour({245, 49}) & 0x800000, 0x800000u) << "one curve over itself is a diagonal";
    EXPECT_EQ(Get("g.positions_count"), 1024);
}

TEST_F(ScaleElementsTest, NeedNoDefaultOnALogarithmicAxis) {
    Load("<PARAM id='f' min='20' max='20000'/><FORMULA_CURVE id='c' formula='x' x_min='20' x_max='20000' "
         "y_max='20000'/><COLUMN spacing='0'>"
         "<GRID x_param_info_id='f.info' width='301' height='20' x_scale='log' x_positions_count='4'/>"
         "<CURVE_GRID curve_id='c' width='301' height='20' x_scale='log' x_positions_count='4' "
         "y_positions_count='2'/>"
         "<CURVE_XSCALE curve_id='c' width='301' height='20' x_scale='log' x_positions_count='4'/></COLUMN>",
         black);
    // Over 301 pixels the values 20, 200, 2000 and 20000 lie exactly 100 apart, found from the
    // minimum and maximum alone, as f names no default.
    EXPECT_EQ(FindLines({0, 5}, {1, 0}, 301), "0 100 200 300 ");
    // With no spacing the second element begins at row 20. Its two horizontal lines are at its
    // edges, so row 25 meets only vertical ones.
    EXPECT_EQ(FindLines({0, 25}, {1, 0}, 301), "0 100 200 300 ");
    EXPECT_NE(FindLines({0, 46}, {1, 0}, 301), "");
    SavePicture("logarithmic");
}

// However absurd, none of them takes long or fails.
TEST_F(ScaleElementsTest, TakeAnySizeAndCount) {
    for (const char* size : {"0", "1", "2", "300"})
        for (const char* count : {"-1", "0", "1", "2", "2000000000"})
            for (const char* zoom : {"0", "1", "1e9", "nan"}) {
                // The text begins with the quote that closes the identifier before it, so it has
                // to follow an attribute that is still open.
                const std::string range = std::string("' width='") + size + "' height='" + size + "' ";
                // The prefix picks the axis, and the ruler, having just one, takes none. The large
                // max_zoom is there to let a zoom of 1e9 through.
                const auto axis = [&](const std::string& prefix) {
                    return prefix + "positions_count='" + count + "' " + prefix + "zoom='" + zoom + "' " +
                           prefix + "max_zoom='1e9' ";
                };
                Load("<PARAM id='p' max='1' default='0.3'/><CURVE id='c'/><LAYER_STACK><GRID "
                     "x_param_info_id='p.info" +
                         range + axis("x_") + "y_param_info_id='p.info' x_subdiv_count='2000000000'/>" +
                         "<RULER param_info_id='p.info" + range + axis("") + "/><CURVE_GRID curve_id='c" +
                         range + "/><CURVE_XSCALE curve_id='c" + range + axis("x_") +
                         "/><CURVE_YSCALE curve_id='c" + range + axis("y_") + "/></LAYER_STACK>",
                     black);
            }
}
