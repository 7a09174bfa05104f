// Widgets that change several parameters with one mouse.
#include "SkinFixture.h"

namespace {

class PadElementsTest : public SkinTest {
protected:
    PadElementsTest() {
        for (const char* id : {"x", "y", "z"})
            Name(id);
        WriteImage("thumb.png", {20, 20}, 0x00FF00);
        WriteImage("thumb_pushed.png", {20, 20}, 0xFF0000);
    }
    // On the parameters "x", "y" and "z" from 0 to 1, all in the middle.
    void LoadPad(const std::string& element) {
        Load("<PARAM id='x' max='1' default='0.5'/><PARAM id='y' max='1' default='0.5'/>"
             "<PARAM id='z' max='1' default='0.5'/><" +
             element + " width='101' height='101'/>");
    }
};

} // namespace

TEST_F(PadElementsTest, MoveTheirParameters) {
    const std::string joystick = "XYZ_IMAGE_PARAM_JOYSTICK x_param_id='x' y_param_id='y' ";
    // The drag covers 10 pixels each way. The pad, 101 pixels wide, adds 10 / 100 of the range,
    // which x_reverse subtracts. The scratch pad adds 10 / 40, unless x_pixel_range='100' makes it
    // 10 / 100; a y_pixel_range of -1 leaves it at 10 / 40. The joystick divides by its size less
    // the margins, so h_margin='25' gives 101 - 2 * 25 = 51. One notch adds 1 / 40 to z, or 1 / 4
    // with five positions.
    const struct {
        std::string element;
        float x, y, z; // after a drag from the middle by 10 pixels to the right and upwards, and a notch
    } cases[] = {
        {"XY_PARAM_PAD x_param_id='x' y_param_id='y'", 0.6f, 0.6f, 0.5f},
        {"XY_PARAM_PAD y_param_id='y'", 0.5f, 0.6f, 0.5f},
        {"XY_PARAM_PAD x_param_id='x' y_param_id='y' x_reverse='true' mouse_sensitive='true'", 0.4f, 0.6f,
         0.5f},
        {"XY_PARAM_PAD x_param_id='x' y_param_id='y' mouse_sensitive='false'", 0.5f, 0.5f, 0.5f},
        {"XYZ_PARAM_SCRATCH_PAD x_param_id='x' y_param_id='y' z_param_id='z'", 0.75f, 0.75f, 0.525f},
        {"XYZ_PARAM_SCRATCH_PAD x_param_id='x' y_param_id='y' z_param_id='z' x_pixel_range='100' "
         "y_pixel_range='-1' z_positions_count='5'",
         0.6f, 0.75f, 0.75f},
        {joystick + "thumb_image='thumb.png'", 0.5f + 10 / 101.0f, 0.5f + 10 / 101.0f, 0.5f},
        {joystick + "thumb_image='thumb.png' h_margin='25' x_enabled='true' z_param_id='z'",
         0.5f + 10 / 51.0f, 0.5f + 10 / 101.0f, 0.525f},
        {joystick + "thumb_image='thumb.png' x_enabled='false'", 0.5f, 0.5f + 10 / 101.0f, 0.5f},
    };
    for (const auto& c : cases) {
        LoadPad(c.element);
        EXPECT_EQ(GetMessages(), "") << c.element;
        Drag({50, 50}, {60, 40});
        // The wheel turns z alone, so an element without z_param_id has to leave z at 0.5.
        TurnWheel(1);
        EXPECT_NEAR(Get("x"), c.x, 0.001f) << c.element;
        EXPECT_NEAR(Get("y"), c.y, 0.001f) << c.element;
        EXPECT_NEAR(Get("z"), c.z, 0.001f) << c.element;
    }
}

TEST_F(PadElementsTest, PublishWhatTheyAre) {
    for (const char* id :
         {"pad.x_value", "pad.x_pixel_range", "pad.x_enabled", "pad.z_enabled", "pad.pushed"})
        Name(id);
    LoadPad("XYZ_PARAM_SCRATCH_PAD id='pad' x_param_id='x' x_pixel_range='100'");
    EXPECT_EQ(Get("pad.x_pixel_range"), 100);
    // A range set while the skin is open counts for the next drag: 5 / 20 adds 0.25 to the 0.5,
    // where the old range would add only 0.05.
    Set("pad.x_pixel_range", 20);
    Drag({50, 50}, {55, 50});
    EXPECT_EQ(Get("pad.x_value"), 0.75f);

    LoadPad("XYZ_IMAGE_PARAM_JOYSTICK id='pad' x_param_id='x' thumb_image='thumb.png'");
    EXPECT_FALSE(Has("pad.z_enabled"));
    EXPECT_EQ(Get("pad.x_enabled"), 1);
    Press({50, 95}); // y has no parameter, so the thumb lies at the lower end
    EXPECT_EQ(Get("pad.pushed"), 1);
    // With x at 0.5 the thumb, 20 pixels wide, spans about 40 to 60, so this point shows
    // thumb_pushed.png, which no attribute names.
    EXPECT_EQ(GetColour({45, 95}), 0xFF0000u);
    Release();

    LoadPad("XYZ_PARAM_SCRATCH_PAD");
    // The skin opens all the same, as Load expects; the complaint comes only as a message.
    EXPECT_NE(GetMessages().find("XYZ_PARAM_SCRATCH_PAD, not connected to any parameter (x, y or z)"),
              std::string::npos);
}

TEST_F(PadElementsTest, ZoomTheirDisplay) {
    Load("<PARAM id='zoom' min='1' max='10' default='1'/><PARAM id='offset' max='1'/>"
         "<PARAM_LINK from='zoom' to='pad.x_zoom'/><PARAM_LINK from='offset' to='pad.x_offset'/>"
         "<XY_ZOOM_SELECT_PAD id='pad' x_zoom_param_id='zoom' x_offset_param_id='offset' x_max_zoom='10' "
         "color='#FF0000' width='200' height='100'/>");
    EXPECT_EQ(GetMessages(), "");
    Press({50, 50});
    MoveTo({99, 80});
    EXPECT_EQ(GetColour({70, 50}), 0xFF0000u);
    EXPECT_TRUE(window.GetSkinUI().IsCaptured());
    Release();
    // From 50 to 99 are 50 pixels of 200, a quarter, hence a zoom of 4.
    EXPECT_EQ(Get("zoom"), 4);
    // 50 / 149 is 0.336, while 50 / 150 would already miss the tolerance.
    EXPECT_NEAR(Get("offset"), 0.336f, 0.001f);
    // 100 of 200 pixels are half of the quarter in view, so the zoom doubles.
    Drag({50, 50}, {149, 80});
    EXPECT_EQ(Get("zoom"), 8) << "of what it showed";
}
