/*
 * Loads skins whose collections repeat a piece of content, changes the counts while the skin is
 * open and checks what then stands in the window. Most checks go through Describe, which turns the
 * window into a short text of colour letters, so that order, gaps and leftovers can be read off.
 * The 3D test compares whole pictures instead. Objects that a test reads or sets are named before
 * the skin is loaded. The tests also cover items that vanish through their own change and mistakes
 * that show only when a collection grows.
 */
#include "SkinFixture.h"

namespace {

class CollectionElementsTest : public SkinTest {
protected:
    CollectionElementsTest() {
        WriteImage("red.png", {10, 10}, 0xFF0000);
        WriteImage("green.png", {10, 10}, 0x00FF00);
        WriteImage("blue.png", {10, 10}, 0x0000FF);
    }
    // The colours in the middle of each square of 10 pixels, in rows: "rgb r..".
    std::string Describe() {
        // The samples are taken in the middle of the squares, so they don't depend on what happens
        // at the edges. The loops stop at the size of the picture, which makes the text tell the
        // size as well: 20 by 30 pixels give three groups of two letters.
        const Picture picture = Desktop::GetWindowPicture(window.GetHandle());
        std::string text;
        for (int y = 5; y < picture.height; y += 10) {
            if (y > 5) text += " ";
            for (int x = 5; x < picture.width; x += 10) {
                // The top byte is masked off because only the colour counts. Anything but the
                // three pure colours becomes a dot, so blended or shifted images fail too.
                const uint32_t colour = picture.pixels[y * picture.width + x] & 0xFFFFFF;
                text += colour == 0xFF0000 ? 'r' : colour == 0x00FF00 ? 'g' : colour == 0x0000FF ? 'b' : '.';
            }
        }
        return text;
    }
};

const std::string Red = "<IMAGE image='red.png'/>", Green = "<IMAGE image='green.png'/>",
                  Blue = "<IMAGE image='blue.png'/>";

} // namespace

TEST_F(CollectionElementsTest, TakeTheirPlaceAndFollowTheirCounts) {
    Name("a.count");
    Name("b.count");
    const std::string a = "<COLLECTION id='a' count='1'>", b = "<COLLECTION id='b' count='2'>",
                      end = "</COLLECTION>";
    // Collection a begins with one item and b with two; "more" is the picture with a at 3, "less"
    // with a at 0. In the second case each red brings its own two greens, so "brgg" grows to
    // "brggrggrgg" and shrinks to "b". In the tables with spacing an emptied collection must leave
    // no gap behind: "g . g . b".
    const struct {
        std::string content;
        const char *start, *more, *less;
    } cases[] = {
        // Neighbours keep their order, whichever grows.
        {"<ROW>" + a + Red + end + b + Green + end + Blue + "</ROW>", "rggb", "rrrggb", "ggb"},
        {"<ROW>" + Blue + a + Red + "<FOREACH collection_id='b'>" + Green + "</FOREACH>" + end + b + end +
             "</ROW>",
         "brgg", "brggrggrgg", "b"},
        {"<TABLE><TABLE_ROW>" + Blue + "</TABLE_ROW>" + a + "<TABLE_ROW>" + Red + Green + "</TABLE_ROW>" +
             end + "<TABLE_ROW>" + Blue + "</TABLE_ROW></TABLE>" + b + end,
         "b. rg b.", "b. rg rg rg b.", "b b"},
        {"<TABLE v_spacing='10'>" + a + "<TABLE_ROW>" + Red + "</TABLE_ROW>" + end + b + "<TABLE_ROW>" +
             Green + "</TABLE_ROW>" + end + "<TABLE_ROW>" + Blue + "</TABLE_ROW></TABLE>",
         "r . g . g . b", "r . r . r . g . g . b", "g . g . b"},
        {"<TABLE h_spacing='10'><TABLE_ROW>" + a + Red + end + b + Green + end + Blue +
             "</TABLE_ROW></TABLE>",
         "r.g.g.b", "r.r.r.g.g.b", "g.g.b"},
        {"<TABLE>" + b + "<TABLE_ROW><FOREACH collection_id='a'>" + Red +
             "</FOREACH><FOREACH collection_id='a'>" + Green + "</FOREACH>" + Blue + "</TABLE_ROW>" + end +
             "</TABLE>" + a + end,
         "rgb rgb", "rrrgggb rrrgggb", "b b"},
        // What follows in the file lies above the items.
        {"<LAYER_STACK>" + a + Red + end + b + Green + end + "</LAYER_STACK>", "g", "g", "g"},
        {"<LAYER_STACK>" + b + end + a + Red + end + Blue + "</LAYER_STACK>", "b", "b", "b"},
    };
    // Every case runs again with light_mode off and must give the same pictures.
    for (const char* attributes : {"", "light_mode='false'"})
        for (const auto& c : cases) {
            SCOPED_TRACE(attributes + c.content);
            Load(c.content, attributes);
            EXPECT_EQ(Describe(), c.start);
            Set("a.count", 3);
            EXPECT_EQ(Describe(), c.more);
            Set("a.count", 0);
            EXPECT_EQ(Describe(), c.less);
            // Coming back to one item must give the first picture again, so neither growing nor
            // shrinking may leave anything behind.
            Set("a.count", 1);
            EXPECT_EQ(Describe(), c.start);
        }
}

// Items count from 0, so a[1] is the second one. $item_id$ becomes the name of the item, which
// keeps the link of one item from touching the image of the other.
TEST_F(CollectionElementsTest, GiveTheirItemsObjectsAndPropertiesOfTheirOwn) {
    for (const char* id : {"a.count", "a[1].i.visible", "a[1].gain"})
        Name(id);
    Load(
        "<ROW><COLLECTION id='a' count='2'><PARAM id='$item_id$.gain' max='9' default='1' persistent='true'/>"
        "<IMAGE id='$item_id$.i' image='red.png'/><PARAM_LINK from='$item_id$.gain' "
        "to='$item_id$.i.visible'/>"
        "</COLLECTION></ROW>");
    EXPECT_EQ(Describe(), "rr");
    Set("a[1].gain", 0);
    EXPECT_EQ(Describe(), "r.");
    Set("a.count", 1);
    EXPECT_FALSE(Has("a[1].gain"));
    // The new item starts from the default of 1 and is visible, although the removed one with the
    // same name had been set to 0.
    Set("a.count", 2);
    EXPECT_EQ(Describe(), "rr");
}

TEST_F(CollectionElementsTest, MayLoseTheItemThatLowersTheCount) {
    Name("a.count");
    Name("a[1].i.opacity");
    Load("<ROW><COLLECTION id='a' count='2'><IMAGE id='$item_id$.i' image='red.png'/><PARAM_LINK "
         "from='$item_id$.i.opacity' to='a.count' trigger_condition='modify'/></COLLECTION></ROW>");
    // The link carries 0.5 into the count, where it becomes 0. That removes the very item whose
    // change is still being passed on, so the item must outlast its own notification.
    Set("a[1].i.opacity", 0.5f);
    EXPECT_EQ(Get("a.count"), 0);
    // Gives work put off by the removal time to run before the collection is filled again.
    Wait(100);
    Set("a.count", 2);
    EXPECT_EQ(Describe(), "rr");
}

TEST_F(CollectionElementsTest, TakeTheir3DObjectsOutOfTheView) {
    Name("a.count");
    Name("b.count");
    const std::string surface =
        "<COLOR_SURFACE_3D surface_id='f' x_positions_count='9' y_positions_count='9' ";
    Load("<FORMULA_SURFACE id='f' formula='x*y' x_max='1' y_max='1' z_max='1'/><VIEW_3D width='90' "
         "height='90'>"
         "<COLLECTION id='a' count='0'>" +
         surface + "low_color='#FF0000'><FOREACH collection_id='b'>" + surface +
         "z_position='0.5'/></FOREACH></COLOR_SURFACE_3D></COLLECTION></VIEW_3D><COLLECTION id='b' "
         "count='0'/>");
    // The wait lets the view catch up with the change before its picture is taken.
    const auto draw = [this] {
        Wait(100);
        return Desktop::GetWindowPicture(window.GetHandle()).pixels;
    };
    const auto none = draw();
    Set("a.count", 1);
    const auto one = draw();
    EXPECT_TRUE(one != none);
    Set("b.count", 2);
    EXPECT_TRUE(draw() != one);
    Set("b.count", 0);
    EXPECT_TRUE(draw() == one);
    // An inner surface is left in place on purpose: when a drops to 0, the surfaces nested in its
    // item must leave the view too, though b still has an item.
    Set("b.count", 1);
    Set("a.count", 0);
    EXPECT_TRUE(draw() == none);
    Set("a.count", 2); // and the whole skin goes with them
}

TEST_F(CollectionElementsTest, SayWhatIsWrongWithANewItem) {
    Name("a.count");
    // Only a[0].x exists, so the first item finds its parameter and the skin loads. The second
    // looks for a[1].x, and the mistake appears when the count rises to 2.
    Load("<PARAM id='a[0].x'/><PARAM id='t'/><ROW><COLLECTION id='a' count='1'><IMAGE "
         "image='red.png'/><PARAM_LINK "
         "from='$item_id$.x' to='t'/></COLLECTION></ROW>");
    Set("a.count", 2);
    Wait(50);
    // Position 0 means that the text begins with this heading. The item itself is still added, as
    // the next check shows.
    EXPECT_EQ(GetMessages().find("There were errors while parsing the skin:"), 0u);
    EXPECT_EQ(Describe(), "rr");
    Load("<ROW>" + Red + "</ROW>"); // which has nothing to do with that
}
