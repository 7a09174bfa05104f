// Widgets of one parameter, under the mouse.
#include "SkinFixture.h"

namespace {

class ParamElementsTest : public SkinTest {
protected:
    ParamElementsTest() {
        // A strip goes from 0 to 255 in equal steps, rounded down: three frames give 0x00, 0x7F
        // and 0xFF, and the second of five is 0x3F. ShowTheParameter expects just these greys.
        WriteStrip("knob.png", {20, 20}, 3); // black, grey, white
        WriteStrip("wide.png", {20, 20}, 5);
        WriteImage("track.png", {10, 60}, 0x200000);
        // No attribute names this picture, nor the pushed and hover ones below. The widgets find
        // them by the name of their main picture, so the endings matter.
        WriteImage("track_selected.png", {10, 60}, 0x00FF00);
        WriteImage("thumb.png", {10, 4}, 0x0000FF);
        WriteImage("switch.png", {20, 20}, 0x111111);
        WriteImage("switch_pushed.png", {20, 20}, 0x222222);
        WriteImage("switch_hover.png", {20, 20}, 0x333333);
    }
    // A parameter "p" from 0 to 1 with that widget on it.
    void LoadWidget(const std::string& element, const std::string& param = "") {
        // Every call opens a new skin, so p starts from its default again and no case depends on
        // the one before.
        Load("<PARAM id='p' max='1' " + param + "/><" + element + " param_id='p'/>");
    }
};

} // namespace

TEST_F(ParamElementsTest, TurnTheParameter) {
    // Without a pixel_range, 60 pixels cover the whole range: 30 pixels give 0.5, and 6 give 0.1.
    // With pixel_range='20', 2 pixels are enough for 0.1. The slider is dragged past its upper end
    // and stops at 1. A button goes one position further with each click, to 0.5 with three
    // positions and to 1 with two. The toggle switch is back at 0 after the release, and the meter
    // ignores the mouse.
    const struct {
        const char* element;
        POINT from, to;
        float value; // after a drag
    } cases[] = {
        {"IMAGE_PARAM_KNOB image='knob.png' images_count='3'", {10, 10}, {10, -20}, 0.5f},
        {"IMAGE_PARAM_KNOB image='knob.png' images_count='3' positions_count='61'", {10, 10}, {10, 4}, 0.1f},
        {"IMAGE_PARAM_KNOB image='knob.png' images_count='3' positions_count='0'", {10, 10}, {10, -20}, 0.5f},
        {"IMAGE_PARAM_KNOB image='knob.png' images_count='3' positions_count='61' pixel_range='20'",
         {10, 10},
         {10, 8},
         0.1f},
        {"IMAGE_PARAM_KNOB image='knob.png' images_count='3' orientation='horizontal'",
         {10, 10},
         {40, 10},
         0.5f},
        {"IMAGE_PARAM_KNOB image='knob.png' images_count='3' reverse='true'", {10, 10}, {10, 40}, 0.5f},
        {"IMAGE_PARAM_KNOB image='knob.png' enabled='false'", {10, 10}, {10, -20}, 0},
        {"IMAGE_PARAM_KNOB image='knob.png' mouse_sensitive='false'", {10, 10}, {10, -20}, 0},
        {"IMAGE_PARAM_SLIDER image='track.png' thumb_image='thumb.png'", {5, 58}, {5, -20}, 1},
        {"IMAGE_PARAM_BUTTON image='knob.png' images_count='3'", {10, 10}, {10, 11}, 0.5f},
        {"IMAGE_PARAM_TOGGLE_SWITCH image='switch.png'", {10, 10}, {10, 11}, 0},
        {"INVISIBLE_PARAM_BUTTON width='20' height='20' positions_count='2'", {10, 10}, {10, 11}, 1},
        {"PARAM_TEXT_CONTROL width='40' height='20' positions_count='61'", {10, 10}, {10, -20}, 0.5f},
        {"IMAGE_PARAM_METER image='knob.png'", {10, 10}, {10, -20}, 0},
    };
    for (const auto& c : cases) {
        LoadWidget(c.element);
        Drag(c.from, c.to);
        EXPECT_NEAR(Get("p"), c.value, 0.01f) << c.element;
        // The place in the array names the picture, which works only because c is a reference into
        // cases and not a copy.
        SavePicture(std::to_string(&c - cases));
    }
}

TEST_F(ParamElementsTest, ShowTheParameter) {
    // A linear meter at 0.5 covers the lower 30 of its 60 rows with track_selected.png, so row 50
    // is green and row 10 still shows the track. Reversed, it fills from the top, and 0.25 reaches
    // only 15 rows down. The slider's thumb, 4 pixels high, lies in the topmost rows at 1.
    const struct {
        const char* element;
        float value;
        POINT point;
        uint32_t colour;
    } cases[] = {
        {"IMAGE_PARAM_KNOB image='knob.png' images_count='3'", 0, {5, 5}, 0x000000},
        {"IMAGE_PARAM_KNOB image='knob.png' images_count='3'", 0.5f, {5, 5}, 0x7F7F7F},
        {"IMAGE_PARAM_KNOB image='knob.png' images_count='3'", 1, {5, 5}, 0xFFFFFF},
        {"IMAGE_PARAM_METER image='wide.png' images_count='5'", 0.25f, {5, 5}, 0x3F3F3F},
        {"IMAGE_PARAM_LINEAR_METER image='track.png'", 0.5f, {5, 50}, 0x00FF00},
        {"IMAGE_PARAM_LINEAR_METER image='track.png'", 0.5f, {5, 10}, 0x200000},
        {"IMAGE_PARAM_LINEAR_METER image='track.png' reverse='true'", 0.25f, {5, 50}, 0x200000},
        {"IMAGE_PARAM_SLIDER image='track.png' thumb_image='thumb.png'", 1, {5, 2}, 0x0000FF},
        {"IMAGE_PARAM_TOGGLE_SWITCH image='switch.png'", 0, {5, 5}, 0x111111},
    };
    for (const auto& c : cases) {
        LoadWidget(c.element);
        Set("p", c.value);
        EXPECT_EQ(GetColour(c.point), c.colour) << c.element << " " << c.value;
    }
    LoadWidget("IMAGE_PARAM_TOGGLE_SWITCH image='switch.png' id='s'");
    MoveTo({10, 10});
    EXPECT_EQ(GetColour({5, 5}), 0x333333u) << "a file beside the named one";
    // The mouse is still over the switch here, so the pushed picture has to win over the hover
    // one.
    Press({10, 10});
    EXPECT_EQ(GetColour({5, 5}), 0x222222u);
    EXPECT_EQ(Get("p"), 1) << "as long as it is held";
    Release();
    EXPECT_EQ(Get("p"), 0);
}

TEST_F(ParamElementsTest, CanBeSeenAndTouchedWhereTheirMasksAreWhite) {
    // Two frames of 20 by 10, black above white, make one mask of the size of the pictures.
    WriteStrip("mask.png", {20, 10}, 2); // its lower half
    WriteImage("face.png", {20, 20}, 0x112233);
    // This mask and plain_mouse_mask.png are in no attribute; they apply because their names begin
    // like those of the pictures.
    WriteStrip("face_mask.png", {20, 10}, 2);
    WriteImage("plain.png", {20, 20}, 0x112233);
    WriteStrip("plain_mouse_mask.png", {20, 10}, 2);
    const struct {
        const char* images;
        uint32_t top; // what can be seen there; the lower half always shows the picture
        // The value of p while the upper half is pressed: 1 where the switch takes the mouse, 0
        // where a mask keeps it off.
        float touched;
    } cases[] = {
        {"image='switch.png'", 0x333333, 1},
        {"image='switch.png' image_mask='mask.png'", 0x445566, 0},
        {"image='switch.png' image_mouse_mask='mask.png'", 0x333333, 0},
        {"image='face.png'", 0x445566, 0},
        {"image='plain.png'", 0x112233, 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.images);
        Load("<PARAM id='p' max='1'/><IMAGE_PARAM_TOGGLE_SWITCH param_id='p' " + std::string(c.images) + "/>",
             "background_color='#445566'");
        // Hovering over the lower half, which takes the mouse in every case, brings up the hover
        // picture. That is why the upper half of switch.png is expected in 0x333333, even where it
        // can't be touched itself.
        MoveTo({10, 15});
        EXPECT_EQ(GetColour({10, 5}), c.top);
        // The picture here differs from case to case, so it is enough that the background doesn't
        // show through.
        EXPECT_NE(GetColour({10, 15}), 0x445566u);
        for (const auto& [y, value] : {std::pair(5, c.touched), std::pair(15, 1.0f)}) {
            Press({10, y});
            EXPECT_EQ(Get("p"), value) << y;
            Release();
        }
    }
}

TEST_F(ParamElementsTest, LetShowWhatChangesBesideTheirPictures) {
    WriteStrip("back.png", {20, 20}, 2);
    WriteImage("small.png", {5, 5}, 0xFF0000);
    WriteImage("large.png", {20, 20}, 0x00FF00);
    WriteImage("large_pushed.png", {5, 5}, 0xFF0000);
    // Each of them ends up with a picture of 5 by 5 in a widget of 20 by 20. The switch does so
    // only when pressed, as its own picture fills it and the pushed one is small.
    const char* const elements[] = {
        "IMAGE image='small.png' width='20' height='20'",
        "IMAGE image='small.png' width='20' height='20' buffered='true'",
        "IMAGE_PARAM_METER param_id='q' image='small.png' images_count='1' width='100%' height='100%'",
        "IMAGE_PARAM_LINEAR_METER param_id='q' image='small.png' width='20' height='20'",
        "IMAGE_PARAM_TOGGLE_SWITCH param_id='p' image='large.png'",
    };
    for (const char* element : elements)
        for (const char* attributes : {"", " system_widget='true'"}) {
            SCOPED_TRACE(std::string(element) + attributes);
            Load("<PARAM id='p' max='1'/><PARAM id='q'/><LAYER_STACK><IMAGE_PARAM_METER param_id='p' "
                 "image='back.png'/><" +
                 std::string(element) + attributes + "/></LAYER_STACK>");
            Press({2, 2});
            Set("p", 1);
            // This point is outside the small picture but inside the widget, so the second, white
            // frame of back.png has to show. Black or green would be left over from what was drawn
            // before.
            EXPECT_EQ(GetColour({15, 15}), 0xFFFFFFu);
            Release();
        }
}

TEST_F(ParamElementsTest, TakeOneStepOfUndoForEachGesture) {
    for (const char* id : {"k.value", "k.pushed", "k.zoom"})
        Name(id);
    LoadWidget("IMAGE_PARAM_KNOB id='k' image='knob.png' positions_count='101' max_zoom='4x'");
    // The attribute is written as '4x' and read as the number 4.
    EXPECT_EQ(Param("k.zoom").GetInfo().GetMax(), 4);
    EXPECT_EQ(Get("k.pushed"), 0);
    Press({10, 10});
    EXPECT_EQ(Get("k.pushed"), 1);
    // Capture lasts from the press to the release, even when the mouse doesn't move and the value
    // stays the same.
    EXPECT_TRUE(window.GetSkinUI().IsCaptured());
    Release();
    EXPECT_FALSE(window.GetSkinUI().IsCaptured());
    // The published value is a way to write to the parameter, not only to read it.
    Set("k.value", 0.25f);
    EXPECT_EQ(Get("p"), 0.25f);
}

TEST_F(ParamElementsTest, TakeOnlyTheirOwnGesturesForThoseOfTheUser) {
    for (const char* element :
         {"IMAGE_PARAM_KNOB image='knob.png'", "IMAGE_PARAM_SLIDER image='track.png' thumb_image='thumb.png'",
          "IMAGE_PARAM_BUTTON image='knob.png'", "IMAGE_PARAM_TOGGLE_SWITCH image='switch.png'",
          "IMAGE_PARAM_MENU_BUTTON image='knob.png'", "IMAGE_PARAM_METER image='knob.png'",
          "PARAM_TEXT_CONTROL width='40' height='20'", "PARAM_TEXT width='40' height='20'",
          "PARAM_TEXT_EDIT_BOX"}) {
        LoadWidget(element);
        // Param() gives the const interface, so the parameter is looked up here directly to begin
        // a gesture on it without the widget.
        auto* param = Korvo::SkinEngine::FindParamById("p", window.GetSkinUI().GetModel().GetObjects());
        param->BeginCapture(); // as the host's automation does
        EXPECT_FALSE(window.GetSkinUI().IsCaptured()) << element;
        // Every BeginCapture needs its EndCapture, before the next LoadWidget closes this skin.
        param->EndCapture();
    }
    // The edit box is last in the list above, so its skin is still open; another order there would
    // send this click to another widget.
    Click({10, 10}); // into the edit box
    EXPECT_TRUE(window.GetSkinUI().IsCaptured());
    EXPECT_TRUE(Param("p").IsCaptured());
    // For the edit box the gesture lasts as long as the focus, not until the mouse button is
    // released.
    SetFocus(frame);
    EXPECT_FALSE(window.GetSkinUI().IsCaptured());
    EXPECT_FALSE(Param("p").IsCaptured());
}

TEST_F(ParamElementsTest, DoNothingWhileTheyAreDisabled) {
    Name("k.enabled");
    LoadWidget("IMAGE_PARAM_KNOB id='k' image='knob.png' positions_count='101'");
    MoveTo({10, 10}); // which gives it the focus
    // Pressing and releasing are separate calls so that the knob can be disabled while the key is
    // down. The gesture begun by the key must not outlive that.
    Desktop::PressKey(VK_UP);
    Settle();
    Set("k.enabled", 0);
    Desktop::ReleaseKey(VK_UP);
    Settle();
    EXPECT_FALSE(window.GetSkinUI().IsCaptured());
    PressKey(VK_UP);
    Type("+");
    TurnWheel(3);
    // With 101 positions one step is 1 / 100: the key pressed before the knob was disabled counts,
    // and the keys and notches after it add nothing.
    EXPECT_NEAR(Get("p"), 0.01f, 1e-4f);

    for (const char* element : {"IMAGE_PARAM_KNOB", "IMAGE_PARAM_BUTTON", "IMAGE_PARAM_TOGGLE_SWITCH"}) {
        LoadWidget(std::string(element) + " id='k' image='knob.png'");
        Clock::Step(1000);
        Press({10, 10});
        // Disabled in the middle of a gesture, the widget has to let go at once: neither the 8
        // pixels of movement nor the release may leave a change in p.
        Set("k.enabled", 0);
        MoveTo({10, 2});
        Release();
        EXPECT_EQ(Get("p"), 0) << element;
        EXPECT_FALSE(window.GetSkinUI().IsCaptured()) << element;
    }
}

TEST_F(ParamElementsTest, WriteWholeNumbersWithoutDecimals) {
    // The window is as wide as its only text, so its width tells how many characters were written
    // without reading them.
    const auto getWidth = [&](const char* attributes) {
        Load(std::string("<PARAM id='n' type='integer' max='9' default='4'/><PARAM_TEXT param_id='n' "
                         "content='{value}' ") +
             attributes + "/>");
        return window.GetSize().x;
    };
    const int whole = getWidth("");
    EXPECT_EQ(whole, getWidth("value_format='.0'"));
    // Proves that a decimal would be noticed: 4.0 is wider than 4.
    EXPECT_LT(whole, getWidth("value_format='.1'"));
}

TEST_F(ParamElementsTest, ShowAndTakeTexts) {
    Load(
        "<PARAM id='gain' min='-24' max='24' default='6' unit='dB' name='Gain'/><COLUMN text_color='#FF0000'>"
        "<PARAM_TEXT param_id='gain' content='{name}: {value} {unit}' value_format='+.1'/>"
        "<PARAM_TEXT_EDIT_BOX param_id='gain' width='80'/><TEXT value='Short'/><STRING id='s' default='A "
        "long text'/>"
        "<TEXT string_id='s'/></COLUMN>",
        "background_color='#FFFFFF' font_size='14'");
    SavePicture("texts");
    const Korvo::Core::C2DPoint size = window.GetSize();
    EXPECT_GT(size.x, 80) << "as wide as the widest text";
    EXPECT_GT(size.y, 60);
    Click({size.x / 2, 25});
    PressKey(VK_END);
    // Backspace deletes to the left, hence the End key first. Digits left over from the old value
    // would join the 12 into another number.
    for (int i = 0; i < 9; ++i)
        PressKey(VK_BACK);
    // The return at the end makes the box hand its text over to the parameter.
    Type("12\r");
    EXPECT_EQ(Get("gain"), 12);
}

TEST_F(ParamElementsTest, NativeOnesFollowTheBoxTheyLieIn) {
    Name("box.visible");
    Load("<COLUMN><ROW height='30'/><IMAGE id='box' image='track.png' width='100' height='60' h_margin='10'>"
         "<PARAM id='p'/><PARAM_TEXT_EDIT_BOX param_id='p' width='50' "
         "background_color='#00FF00'/></IMAGE></COLUMN>",
         "background_color='#123456'");
    // The edit box is a real window, the first child of the first child of the skin's window. Its
    // corner is turned from screen into client coordinates, so the result doesn't depend on where
    // the frame stands. IsWindowVisible is also false when only a parent is hidden.
    const auto findBox = [this] {
        const HWND box = GetWindow(GetWindow(window.GetHandle(), GW_CHILD), GW_CHILD);
        RECT place = {};
        GetWindowRect(box, &place);
        POINT corner = {place.left, place.top};
        ScreenToClient(frame, &corner);
        return std::to_string(corner.x) + "," + std::to_string(corner.y) +
               (IsWindowVisible(box) ? "" : " hidden");
    };
    // 25 is (100 - 50) / 2, across the image. 50 is the row of 30 and another 20, which centres a
    // box 20 high in the image's 60.
    EXPECT_EQ(findBox(), "25,50");
    Set("box.visible", 0);
    EXPECT_EQ(findBox(), "25,50 hidden");
    Set("box.visible", 1);
    EXPECT_EQ(findBox(), "25,50");
}
