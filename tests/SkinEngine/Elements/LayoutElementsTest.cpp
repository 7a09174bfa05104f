/*
 * Checks where the layout elements put their content, how that changes through the properties they
 * publish, and what is reported when they are misused. Boxes of known size and colour are laid
 * out, and Describe turns the window into text with the corner of each colour and the size of the
 * skin. A further test compares whole pictures, to show that an attribute and the published
 * property of the same name lead to the same result. Properties have to be named before loading,
 * or they don't exist.
 */
#include "SkinFixture.h"

namespace {

class LayoutElementsTest : public SkinTest {
protected:
    // Boxes of 20 by 10 pixels: red, green and blue.
    static std::string Box(const char* colour, const std::string& attributes = "") {
        // The attributes go to the cell and not to the image, and the image fills the cell
        // exactly. When a layout gives the cell more room, the place of the colour therefore shows
        // how the content is aligned in it.
        return "<CELL width='20' height='10' " + attributes + "><IMAGE image='" + colour + ".png'/></CELL>";
    }
    LayoutElementsTest() {
        WriteImage("red.png", {20, 10}, 0xFF0000);
        WriteImage("green.png", {20, 10}, 0x00FF00);
        WriteImage("blue.png", {20, 10}, 0x0000FF);
    }
    // Red that lets half of what lies behind show.
    void WriteGlass(const std::string& name) {
        png_image image = {};
        // libpng refuses the structure unless the version is set; the other fields that aren't
        // filled in must be zero, hence the empty braces above.
        image.version = PNG_IMAGE_VERSION;
        image.width = image.height = 20;
        image.format = PNG_FORMAT_BGRA;
        // There are 20 * 20 = 400 pixels. On a little-endian machine the bytes of 0x80FF0000 lie
        // in memory as blue, green, red, alpha, which is what the BGRA format expects: pure red
        // with an alpha of 128.
        const std::vector<uint32_t> pixels(400, 0x80FF0000);
        png_image_write_to_file(&image, (folder.root / name).c_str(), 0, pixels.data(), 0, nullptr);
    }
    // Where each colour's left upper corner lies, and the size of the skin: "red 0,0 green 20,0 40x10".
    std::string Describe() {
        const Picture picture = Desktop::GetWindowPicture(window.GetHandle());
        std::string text;
        const std::pair<const char*, uint32_t> colours[] = {
            {"red", 0xFF0000}, {"green", 0x00FF00}, {"blue", 0x0000FF}};
        for (const auto& [name, colour] : colours) {
            // The pixels are searched row by row, so the first hit is the left end of the topmost
            // row of that colour. In a picture 100 wide, index 1080 means x = 1080 % 100 = 80 and
            // y = 1080 / 100 = 10. A colour that is nowhere to be seen is left out of the text.
            for (size_t i = 0; i < picture.pixels.size(); ++i) {
                if ((picture.pixels[i] & 0xFFFFFF) != colour) continue;
                text += std::string(name) + " " + std::to_string(i % picture.width) + "," +
                        std::to_string(i / picture.width) + " ";
                break;
            }
        }
        return text + std::to_string(picture.width) + "x" + std::to_string(picture.height);
    }
};

} // namespace

TEST_F(LayoutElementsTest, PlaceWhatStandsInThem) {
    const std::string red = Box("red"), green = Box("green"), blue = Box("blue");
    // The numbers can be followed by hand. In the column with margins, green lies at 1 + 10 + 3 =
    // 14 and the skin is 20 + 2 * 5 = 30 wide. With flex='1' the red cell takes the 80 pixels that
    // green leaves, and its box is centred at (80 - 20) / 2 = 30. In the table the second row
    // starts at 10 + 2 = 12, and blue is centred in its 20 pixels at 12 + 5 = 17. The misspelt
    // 'ROW' falls back to a column.
    const struct {
        std::string content;
        const char* places;
    } cases[] = {
        {"<ROW>" + red + green + "</ROW>", "red 0,0 green 20,0 40x10"},
        {"<COLUMN spacing='3' margin='5' v_margin='1'>" + red + green + "</COLUMN>",
         "red 5,1 green 5,14 30x25"},
        {"<CELL layout_type='row'>" + red + green + "</CELL>", "red 0,0 green 20,0 40x10"},
        {"<CELL layout_type='ROW'>" + red + green + "</CELL>", "red 0,0 green 0,10 20x20"},
        {"<ROW width='100' height='30'>" + red + "</ROW>", "red 40,10 100x30"},
        {"<ROW width='100' internal_h_align='right'>" + red + "</ROW>", "red 80,0 100x10"},
        {"<COLUMN width='100'>" + Box("red", "h_align='left'") + Box("green", "h_align='right'") +
             "</COLUMN>",
         "red 0,0 green 80,10 100x20"},
        {"<ROW width='100'>" + Box("red", "flex='1'") + green + "</ROW>", "red 30,0 green 80,0 100x10"},
        {"<ROW width='80'><COLUMN width='50%'>" + red + "</COLUMN>" + green + "</ROW>",
         "red 20,0 green 50,0 80x10"},
        {"<LAYER_STACK width='60' height='40'>" + Box("red", "h_position='7' v_position='9'") +
             Box("green", "h_align='right' v_align='bottom'") + "</LAYER_STACK>",
         "red 7,9 green 40,30 60x40"},
        {"<ROW>" + red + Box("green", "display='false'") + blue + "</ROW>", "red 0,0 blue 20,0 40x10"},
        {"<TABLE spacing='2' h_spacing='4'><TABLE_ROW>" + red + green +
             "</TABLE_ROW><TABLE_ROW height='20'>" + blue + "</TABLE_ROW></TABLE>",
         "red 0,0 green 24,0 blue 0,17 44x32"},
        {"<TABLE>" + green + "<TABLE_ROW>" + red + "</TABLE_ROW></TABLE>", "red 0,0 20x10"},
    };
    for (const auto& c : cases) {
        Load(c.content);
        EXPECT_EQ(Describe(), c.places) << c.content;
    }
}

TEST_F(LayoutElementsTest, CanBeChangedThroughWhatTheyPublish) {
    for (const char* id : {"g.spacing", "g.layout_type", "g.h_margin", "g.internal_v_align", "b.display",
                           "b.flex", "b.h_align", "main.spacing", "i.visible"})
        Name(id);
    // The second row is a single pixel, there to make the spacing of the skin itself visible: 30
    // for the column, 8 between and 1 below give a height of 39.
    Load("<COLUMN id='g' min_spacing='-5'>" + Box("red") + Box("green", "id='b'") +
             "<IMAGE id='i' image='blue.png'/></COLUMN><ROW height='1' width='1'/>",
         "id='main' spacing='8'");
    EXPECT_EQ(Describe(), "red 0,0 green 0,10 blue 0,20 20x39");
    EXPECT_EQ(Get("main.spacing"), 8);
    EXPECT_EQ(Param("g.spacing").GetInfo().GetMin(), -5);
    EXPECT_STREQ(Param("g.internal_v_align").GetInfo().GetName(), "Internal V-Align");
    // h_margin of the same element is named and v_margin isn't, so properties are published one by
    // one and not as a group.
    EXPECT_FALSE(Has("g.v_margin")) << "nobody names it";
    // The layout type is a choice held as a number, and 0.9 has to select the row just as 1 would.
    Set("g.layout_type", 0.9f);
    EXPECT_EQ(Describe(), "red 0,0 green 20,0 blue 40,0 60x19");
    Set("g.spacing", 2);
    Set("b.display", 0);
    // A box that isn't displayed takes its gap with it: 20 + 2 + 20 = 42, with one spacing and not
    // two.
    EXPECT_EQ(Describe(), "red 0,0 blue 22,0 42x19");
    Set("i.visible", 0);
    Set("main.spacing", 0);
    // The invisible image still takes up its room, so the width stays at 42, unlike with display.
    // The height is now 10 + 1 = 11.
    EXPECT_EQ(Describe(), "red 0,0 42x11");
}

TEST_F(LayoutElementsTest, LookTheSameWhetherTheSkinOrItsModelSaysSo) {
    // The "@" stands directly behind a quote, which is why the attribute is later passed with a
    // space in front. The elements measure 60 by 60 in a stack of 100 by 100, so that alignment
    // has room to move them.
    const char* const elements[] = {
        "<ROW id='e' width='60' height='60'@><IMAGE image='red.png'/><IMAGE image='green.png'/></ROW>",
        "<TABLE id='e' width='60' height='60'@><TABLE_ROW><IMAGE image='red.png'/></TABLE_ROW></TABLE>",
        "<IMAGE id='e' image='blue.png' width='60' height='60'@><IMAGE image='red.png'/><IMAGE "
        "image='green.png'/></IMAGE>",
        "<IMAGE id='e' image='blue.png' width='60' height='60' system_widget='true'@><IMAGE "
        "image='red.png'/><IMAGE image='green.png'/></IMAGE>",
    };
    // "text" is what a skin would write and "value" the number that stands for it in the property,
    // such as 'bottom' and 2.
    const struct {
        const char *name, *text;
        float value;
    } properties[] = {
        {"h_align", "left", 0},
        {"v_align", "bottom", 2},
        {"flex", "3", 3},
        {"h_margin", "10", 10},
        {"v_margin", "10", 10},
        {"spacing", "9", 9},
        {"internal_h_align", "left", 0},
        {"internal_v_align", "bottom", 2},
        {"display", "false", 0},
        {"visible", "false", 0},
        {"opacity", "0", 0},
    };
    for (const std::string element : elements)
        for (const auto& property : properties) {
            SCOPED_TRACE(element + property.name);
            const std::string id = std::string("e.") + property.name;
            const auto load = [&](const std::string& attribute) {
                std::string content = element;
                content.replace(content.find('@'), 1, attribute);
                Load("<LAYER_STACK width='100' height='100'>" + content + "</LAYER_STACK>");
            };
            const auto draw = [&] { return Desktop::GetWindowPicture(window.GetHandle()).pixels; };
            names = {id};
            load("");
            if (!Has(id)) continue; // tables have no spacing of that name, groups are no widgets
            const auto usual = draw();
            // The value from the plain skin is kept and put back after the change. The picture
            // must then be the first one again, so a change through the property can be undone
            // completely.
            const float value = Get(id);
            Set(id, property.value);
            const auto changed = draw();
            Set(id, value);
            EXPECT_TRUE(draw() == usual);
            // The skin is loaded afresh with the attribute, so nothing remains of the value set
            // before, and must match the picture that the property produced.
            load(std::string(" ") + property.name + "='" + property.text + "'");
            EXPECT_TRUE(draw() == changed);
        }
}

TEST_F(LayoutElementsTest, SayWhatIsWrong) {
    EXPECT_FALSE(TryLoad("<ROW><TABLE_ROW/></ROW>"));
    EXPECT_EQ(GetMessages(),
              "There were errors while parsing the skin:\n- error: Cannot TABLE_ROW element outside a "
              "TABLE element. (skin.xml, line 1)\n- error: Fatal error: skin parsing failed\n");
    EXPECT_FALSE(window.IsCreated());
    // A row placed directly in a table is just a warning and the skin opens, whereas the stray
    // TABLE_ROW above prevents the window from being created.
    EXPECT_TRUE(TryLoad("<TABLE><ROW/></TABLE>"));
    EXPECT_NE(GetMessages().find("warning: ROW: stands in a TABLE, but in no TABLE_ROW of it."),
              std::string::npos);
    Name("a.layout_type");
    Name("a.spacing");
    // Both properties are named, so both would clash between the two rows. Only the first clash
    // may be reported, since the second would say the same about the same identifier.
    EXPECT_FALSE(TryLoad("<ROW id='a'/><ROW id='a'/>"));
    const std::string messages = GetMessages();
    EXPECT_NE(messages.find("'a.layout_type' : this object identifier already exists"), std::string::npos);
    EXPECT_EQ(messages.find("'a.spacing'"), std::string::npos) << "it has been said";
    EXPECT_FALSE(TryLoad("<LOAD_FONT/>"));
    EXPECT_NE(GetMessages().find("Cannot load font. \"file\" attribute missing."), std::string::npos);
    EXPECT_FALSE(TryLoad("<LOAD_FONT file='none.ttf'/>"));
    EXPECT_NE(GetMessages().find("Could not load font "), std::string::npos);
    // After several failed loads, a correct skin must open without any message left over from
    // them, and the identifier a must be free again.
    Load("<ROW id='a'/>");
    EXPECT_EQ(GetMessages(), "");
}

TEST_F(LayoutElementsTest, FrameWhatStandsInThem) {
    const char* parts[] = {"top_left", "top",         "top_right", "left",        "center",
                           "right",    "bottom_left", "bottom",    "bottom_right"};
    uint32_t colour = 0x101010;
    for (const char* part : parts)
        WriteImage(std::string("box_") + part + ".png", {10, 10}, colour += 0x101010);
    // The colour is raised before each part is written, so top_left gets 0x202020, top 0x303030
    // and so on up to 0xA0A0A0 for bottom_right. No two parts look alike, and a swapped part would
    // be noticed.
    WriteImage("in.png", {30, 20}, 0xFF0000);
    Load("<IMAGE_GROUP_BOX image='box.png' margin='10'><IMAGE image='in.png'/></IMAGE_GROUP_BOX>");
    // The content of 30 by 20 plus a margin of 10 on each side gives 50 by 40.
    EXPECT_EQ(window.GetSize(), Korvo::Core::C2DPoint(50, 40));
    SavePicture("group_box");
    EXPECT_EQ(GetColour({5, 5}), 0x202020u);
    EXPECT_EQ(GetColour({25, 5}), 0x303030u);
    EXPECT_EQ(GetColour({45, 35}), 0xA0A0A0u);
    EXPECT_EQ(GetColour({25, 20}), 0xFF0000u);
}

TEST_F(LayoutElementsTest, WhatLiesBehindShowsThroughTranslucentPictures) {
    // The empty suffix makes glass.png for the plain images; the others are the nine parts that
    // the group box looks for.
    for (const char* part : {"", "_top_left", "_top", "_top_right", "_left", "_center", "_right",
                             "_bottom_left", "_bottom", "_bottom_right"})
        WriteGlass("glass" + std::string(part) + ".png");
    for (const char* content : {
             "<IMAGE image='glass.png'/>",
             "<IMAGE image='glass.png' width='60' height='60' stretch='true'/>",
             "<IMAGE image='glass.png' width='60' height='60' repeat='true'/>",
             "<IMAGE_GROUP_BOX image='glass.png' width='60' height='60'/>",
         }) {
        Load(content, "background_color='#0000FF'");
        // An alpha of 128 out of 255 keeps 128 of the red (0x80) and lets 255 - 128 = 127 of the
        // blue behind through (0x7F). Stretching, repeating and framing must mix exactly the same
        // way, without painting anything twice.
        EXPECT_EQ(GetColour({10, 10}), 0x80007Fu) << content;
    }
}
