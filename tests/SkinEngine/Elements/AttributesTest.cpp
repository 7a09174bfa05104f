// What the attributes of the elements change: none that a skin's author writes may be passed over.
#include "SkinFixture.h"

namespace {

// Each check builds a skin around a single element, so a difference between two pictures can come
// from nothing but the attributes put into that element. The images written in the constructor
// stay the same for all loads of a test.
class AttributesTest : public SkinTest {
protected:
    // Every image has a colour of its own, so swapping one for another shows in the pixels:
    // image_selected='red.png', for instance, can be told from the grey track. The 5 given to the
    // strip matches the images_count='5' that the cases use.
    AttributesTest() {
        WriteStrip("strip.png", {20, 20}, 5);
        WriteImage("red.png", {20, 20}, 0xFF0000);
        WriteImage("track.png", {10, 60}, 0x404040);
        WriteImage("track_selected.png", {10, 60}, 0x00FF00);
        WriteImage("flat.png", {60, 10}, 0x404040);
        WriteImage("thumb.png", {6, 6}, 0x0000FF);
    }
    // The attributes take the place of "@".
    void LoadElement(std::string element, const std::string& attributes) {
        // The element must contain an "@": without one, find gives npos and replace throws
        // std::out_of_range. Just the first "@" is replaced, and empty attributes simply remove
        // it. The element comes by value, so the text in the table of cases stays as it was.
        element.replace(element.find('@'), 1, attributes);
        // The skin declares a parameter, a string, a curve and a surface, so that whatever element
        // is tested finds the p, s, c or f it refers to. The value 30 lies away from both ends and
        // from the middle of 1 to 100: at (30 - 1) / (100 - 1) = 0.29 on a linear scale, but at
        // log 30 / log 100 = 0.74 on a logarithmic one. Reversing or rescaling therefore has
        // something to move.
        Load("<PARAM id='p' min='1' max='100' default='30' name='Level' unit='dB'/>"
             "<STRING id='s' default='Text'/><FORMULA_CURVE id='c' formula='x*x' x_max='1' y_max='1'/>"
             "<FORMULA_SURFACE id='f' formula='x*y' x_max='1' y_max='1' z_max='1'/><COLUMN width='150'>" +
                 element + "</COLUMN>",
             "width='150' height='100' text_color='#FFFFFF'");
    }
    // Only the pixels are returned, not the width and height. Comparing them makes sense because
    // LoadElement gives every skin the same fixed size of 150 by 100, whatever the attributes do
    // to the element inside it.
    std::vector<uint32_t> Draw(const std::string& element, const std::string& attributes) {
        LoadElement(element, attributes);
        return Desktop::GetClientPicture(frame).pixels;
    }
};

} // namespace

// Two promises are tested for each element: the attributes in "changing" must alter the picture,
// those in "ignored" must leave it exactly as it is without them. The second list mixes misspelt
// values, such as 'Right' for 'right', with valid ones that have nothing to show here. To cover a
// new attribute, add it to the list of its element.
TEST_F(AttributesTest, ChangeThePicture) {
    // Each entry is compared with the picture without attributes, not with its neighbours:
    // zoom='2' offset='1' has to differ from the plain meter, but need not differ from zoom='2'
    // alone.
    const std::vector<const char*> range = {"reverse='true'",      "response_curve='square'",
                                            "scale='log'",         "zoom='2'",
                                            "zoom='2' offset='1'", "positions_count='2'"};
    const struct {
        const char* element;
        // The empty default lets a case leave out the second list when it has no ignored
        // attributes to name.
        std::vector<const char*> changing, ignored = {};
    } cases[] = {
        {"<TEXT value='Some long text' width='60' height='60' @/>",
         {"font_size='20'", "font_size='+4'", "font_height='20'", "font_width='12'", "font_weight='bold'",
          "font_style='italic'", "text_decoration='underline'", "font_escapement='90'",
          "text_color='#00FF00'", "text_h_align='left'", "text_h_align='right'", "text_v_align='top'",
          "text_v_align='bottom'", "multiline='true' word_break='true'"},
         {"text_color='00FF00'", "text_h_align='Right'", "font_weight='heavy'", "font_size='big'"}},
        {"<IMAGE image='strip.png' width='50' height='99' @/>",
         {"repeat='true'", "stretch='true'", "h_align='left'", "h_align='right'", "display='false'",
          "visible='false'", "opacity='50%'", "opacity='0.5'"},
         {"repeat='yes'", "h_align='Left'", "display='no'", "visible='False'", "opacity='150'",
          "buffered='true'", "system_widget='true'"}},
        {"<IMAGE_PARAM_METER param_id='p' image='strip.png' images_count='5' @/>", range},
        {"<IMAGE_PARAM_METER param_id='p' image='strip.png' @/>",
         {"images_count='5'", "image_orientation='horizontal'"},
         {"images_count='2'", "image_orientation='Horizontal'"}},
        {"<IMAGE_PARAM_KNOB param_id='p' image='strip.png' images_count='5' image_disabled='red.png' @/>",
         {"reverse='true'", "enabled='false'"},
         {"enabled='no'", "fine_ratio='3'"}},
        {"<IMAGE_PARAM_SLIDER param_id='p' image='track.png' thumb_image='thumb.png' @/>",
         {"margin_before='20'", "margin_after='20'", "h_center='2'", "thumb_h_center='0'", "reverse='true'",
          "height='90'", "image_selected='red.png'"}},
        {"<IMAGE_PARAM_SLIDER param_id='p' image='flat.png' thumb_image='thumb.png' orientation='horizontal' "
         "@/>",
         {"v_center='2'", "thumb_v_center='0'", "margin_before='20'", "width='90'"}},
        {"<IMAGE_PARAM_LINEAR_METER param_id='p' image='track.png' @/>",
         {"orientation='horizontal'", "margin_before='20'", "thumb_image='thumb.png'", "scale='log'"}},
        {"<PARAM_TEXT param_id='p' width='90' @/>",
         {"content='{name}'", "content='{value}' value_format='.3'", "text_h_align='left'"}},
        {"<PARAM_TEXT_CONTROL param_id='p' width='90' @/>",
         {"text_color_disabled='#FF0000' enabled='false'", "content='{name}'"},
         {"text_color_hover='#FF0000'"}},
        {"<TEXT_EDIT_BOX string_id='s' @/>",
         {"background_color='#FF0000'", "background_edit_color='#FF0000'", "show_edges='false'",
          "text_color='#FF0000'", "width='50'", "height='40'"}},
        {"<CURVE_GRAPH curve_id='c' width='90' height='90' @/>",
         {"color='#FF0000'", "text_color='#FF0000'", "graph_style='bargraph'", "anti_alias='false'",
          "sample_rate='0.05'", "orientation='vertical'", "x_reverse='true'", "y_zoom='2'"},
         {"graph_style='Bargraph'", "anti_alias='FALSE'", "pen_style='none'"}},
        {"<XY_CURVES_GRAPH x_curve_id='c' y_curve_id='c' width='90' height='90' positions_count='9' @/>",
         {"graph_style='curve'", "color='#FF0000'", "x_curve.y_reverse='true'", "y_curve.y_zoom='2'"}},
        {"<GRID x_param_info_id='p.info' y_param_info_id='p.info' x_positions_count='4' "
         "y_positions_count='4' "
         "width='90' height='90' @/>",
         {"color='#FF0000'", "x_subdiv_count='3'", "y_subdiv_count='3'", "y_zoom='2'"}},
        {"<CURVE_GRID curve_id='c' x_positions_count='4' y_positions_count='4' width='90' height='90' @/>",
         {"color='#FF0000'", "x_subdiv_count='3' subdiv_color='#FF0000'",
          "y_subdiv_count='3' subdiv_pen_style='dash'", "origin_color='#FF0000'"}},
        {"<RULER param_info_id='p.info' positions_count='3' width='90' height='90' @/>",
         {"color='#FF0000'", "orientation='vertical'", "margin='9'", "h_margin='9'", "text_h_align='center'",
          "content='{name}'", "font_size='20'"},
         {"v_margin='9'", "text_v_align='center'"}},
        {"<CURVE_XSCALE curve_id='c' x_positions_count='3' width='90' height='90' @/>",
         {"color='#FF0000'", "h_margin='9'", "text_h_align='center'", "content='{value}' value_format='.3'"}},
        {"<CURVE_YSCALE curve_id='c' y_positions_count='3' width='90' height='90' @/>",
         {"color='#FF0000'", "v_margin='9'", "text_v_align='center'", "content='{value}' value_format='.3'"}},
        {"<COLOR_SCALE param_info_id='p.info' width='90' height='90' @/>",
         {"low_color='#FF0000'", "high_color='#FF0000'", "orientation='vertical'", "reverse='true'"},
         {"orientation='Vertical'", "low_color='FF0000'"}},
        {"<SURFACE_COLORMAP_2DPLOT surface_id='f' width='90' height='90' @/>",
         {"low_color='#FF0000'", "high_color='#FF0000'", "sample_rate='0.05'", "x_reverse='true'",
          "z_reverse='true'"}},
        {"<XYZ_IMAGE_PARAM_JOYSTICK x_param_id='p' y_param_id='p' thumb_image='thumb.png' width='90' "
         "height='90' @/>",
         {"h_margin='30'", "v_margin='30'", "x_reverse='true'", "y_scale='log'"}},
        {"<VIEW_3D width='90' height='90' transform.rx='-60' @><COLOR_SURFACE_3D surface_id='f' "
         "x_positions_count='9' y_positions_count='9'/></VIEW_3D>",
         {"x_ratio='0.5'", "y_ratio='0.5'", "z_ratio='0.5'", "transform.tx='0.3'", "transform.ty='0.3'",
          "transform.tz='-4'", "transform.ry='30'", "transform.rz='30'"}},
        {"<VIEW_3D width='90' height='90' transform.rx='-60'><COLOR_SURFACE_3D surface_id='f' "
         "x_positions_count='9' y_positions_count='9' @/></VIEW_3D>",
         {"low_color='#FF0000'", "high_color='#FF0000'", "draw_style='points'", "draw_style='wireframe'",
          "visible='false'", "opacity='0.5'", "x_position='0.3'", "y_position='0.3'", "z_position='0.3'"}},
    };
    for (const auto& c : cases) {
        // The reference is drawn anew for each element, since the pictures of different elements
        // have nothing in common.
        const std::vector<uint32_t> usual = Draw(c.element, "");
        // Comparing inside EXPECT_TRUE keeps a failure readable: EXPECT_NE would print values from
        // the two long pixel vectors, whereas here the message names the element and the
        // attribute.
        for (const char* attributes : c.changing)
            EXPECT_TRUE(Draw(c.element, attributes) != usual) << c.element << " " << attributes;
        // The comparison is exact, so one differing pixel is enough to fail. A misspelt value must
        // act as if it were absent, not fall back to something else.
        for (const char* attributes : c.ignored)
            EXPECT_TRUE(Draw(c.element, attributes) == usual) << c.element << " " << attributes;
    }
}

// What an attribute sets must also be readable from outside, as the object "e." plus the name of
// the property. Both the value and the upper end of its range are checked, which covers attributes
// that set the limit, such as max_zoom='4' or max_v_margin='9'.
TEST_F(AttributesTest, ArePublished) {
    const char *const knob = "<IMAGE_PARAM_KNOB id='e' param_id='p' image='strip.png' @/>",
                      *const graph = "<CURVE_GRAPH id='e' curve_id='c' width='50' height='40' @/>",
                      *const view = "<VIEW_3D id='e' width='50' height='50' @/>";
    // Some expected values are worked out. Eleven positions at zoom 2 have (11 - 1) * 2 + 1 = 21
    // steps to stand on. A graph 40 pixels high at y_zoom 3 reaches 40 * (3 - 1) = 80 pixels
    // beyond itself. The parameter at 30 reads (30 - 1) / (100 - 1) = 29/99, which is one of the
    // places that positions_count='100' allows. Values out of range are clamped: zoom 0.5 becomes
    // 1 and opacity -1 becomes 0. Choices are published as numbers, so h_align 'right' reads 2.
    const struct {
        const char *element, *attributes, *property;
        float value, max;
    } cases[] = {
        {knob, "", "positions_count", 2, 2147483648.0f},
        {knob, "positions_count='11' zoom='2' zoom_positions='false'", "positions_count", 21, 2147483648.0f},
        {knob, "zoom='2' max_zoom='4'", "zoom", 2, 4},
        {knob, "zoom='0.5'", "zoom", 1, 10},
        {knob, "offset='0.25'", "offset", 0.25f, 1},
        {knob, "reverse='true'", "reverse", 1, 1},
        {knob, "positions_count='100'", "value", 29 / 99.0f, 1},
        {knob, "enabled='false'", "enabled", 0, 1},
        {knob, "opacity='-1'", "opacity", 0, 1},
        {knob, "visible='false'", "visible", 0, 1},
        {knob, "margin='3' v_margin='7' max_v_margin='9'", "v_margin", 7, 9},
        {knob, "", "mouse_over", 0, 1},
        {knob, "", "focus", 0, 1},
        {knob, "h_align='right'", "h_align", 2, 2},
        {knob, "flex='2'", "flex", 2, 100},
        {"<IMAGE_PARAM_METER id='e' param_id='p' image='strip.png' @/>", "positions_count='100'", "value",
         29 / 99.0f, 1},
        {graph, "anti_alias='false'", "anti_alias", 0, 1},
        {graph, "orientation='vertical'", "orientation", 1, 1},
        {graph, "y_zoom='3'", "y_extra_pixels", 80, 2147483648.0f},
        {graph, "x_offset='0.5' x_zoom='2'", "x_offset", 0.5f, 1},
        {"<XY_CURVES_GRAPH id='e' x_curve_id='c' y_curve_id='c' @/>", "graph_style='curve'", "graph_style", 1,
         1},
        {"<XY_CURVES_GRAPH id='e' x_curve_id='c' y_curve_id='c' @/>", "orientation='vertical'",
         "y_curve.orientation", 1, 1},
        {view, "x_ratio='0.5'", "x_ratio", 0.5f, 1},
        {view, "transform.rz='30'", "transform.rz", 30, 180},
        {view, "", "transform.tz", -2, 0},
        {"<VIEW_3D><XY_CURVES_3D id='e' x_curve_id='c' y_curve_id='c' @/></VIEW_3D>", "positions_count='7'",
         "positions_count", 7, 2147483648.0f},
        {"<VIEW_3D><COLOR_SURFACE_3D id='e' surface_id='f' @/></VIEW_3D>", "draw_style='points'",
         "draw_style", 0, 2},
    };
    for (const auto& c : cases) {
        const std::string id = std::string("e.") + c.property;
        // This must come before loading, because a property that nobody names isn't published.
        // Assigning the whole list also drops the name of the previous case, whose element may
        // have had no such property.
        names = {id};
        LoadElement(c.element, c.attributes);
        // The tolerance absorbs the rounding of fractions such as 29/99, yet is far smaller than
        // the distance between neighbouring positions in the table.
        EXPECT_NEAR(Get(id), c.value, 1e-3f) << c.element << " " << c.attributes << " " << id;
        // The limits can be compared exactly: they are whole numbers that a float holds without
        // loss, 2147483648 included, as it is a power of two.
        EXPECT_EQ(Param(id).GetInfo().GetMax(), c.max) << c.element << " " << id;
    }
}
