// Large skins, many loads, and files that nobody should open.
#include "tests/SkinEngine/Elements/SkinFixture.h"

#include <ctime>

namespace {

class SkinLoadTest : public SkinTest {
protected:
    // Runs anew before each test, as the test library makes a fresh fixture each time; the skins
    // below name this strip.
    SkinLoadTest() { WriteStrip("knob.png", {20, 20}, 3); }

    // Rows of knobs, each with a parameter and a text.
    static std::string MakeSkin(int widgets) {
        std::string content;
        for (int i = 0; i < widgets / 2; ++i) {
            const std::string id = std::to_string(i);
            // Starts a new row at every twentieth group and closes the one before, except at the
            // first. MakeSkin(100) makes 50 groups, so rows begin at 0, 20 and 40, and the last is
            // closed after the loop.
            if (i % 20 == 0) content += i ? "</ROW><ROW>" : "<ROW>";
            content += "<PARAM id='p" + id + "' max='1'/><IMAGE_PARAM_KNOB id='k" + id + "' param_id='p" +
                       id + "' image='knob.png'/><PARAM_TEXT param_id='p" + id + "' width='30'/>";
        }
        return content + "</ROW>";
    }
    // Seconds to load and destroy a skin of that size. The text is made before the clock starts,
    // so only the engine's work counts.
    double Measure(int widgets) {
        const std::string content = MakeSkin(widgets);
        const std::clock_t start = std::clock(); // other processes don't count
        Load(content);
        window.Destroy();
        return static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC;
    }
};

} // namespace

TEST_F(SkinLoadTest, TakesTimeInProportionToTheSkin) {
    // The result is dropped: this round takes the costs that come only once, which would otherwise
    // make the small skin look slow.
    Measure(100);
    const double small = Measure(500), large = Measure(4000);
    RecordProperty("small_ms", static_cast<int>(small * 1000));
    RecordProperty("large_ms", static_cast<int>(large * 1000));
    // The large skin has 4000 / 500 = 8 times the widgets, and 3 is room for noise. Quadratic time
    // would give a factor of 64, well above the 24 allowed.
    EXPECT_LT(large, 8 * 3 * small);
}

// The host would stand still for half a minute.
TEST_F(SkinLoadTest, RefusesMoreWidgetsThanAnybodySees) {
    // One repetition, a collection with two widgets in each item (6000 * 2 = 12000), and a far
    // smaller number of 3D views, which have to be refused much earlier.
    for (const char* content :
         {"<REPEAT count='100000'><TEXT value='a'/></REPEAT>",
          "<STRING id='s'/><COLLECTION id='c' count='6000'><TEXT_EDIT_BOX string_id='s'/>"
          "<TEXT_EDIT_BOX string_id='s'/></COLLECTION>",
          "<COLLECTION id='c' count='100'><VIEW_3D/></COLLECTION>"}) {
        EXPECT_FALSE(TryLoad(content)) << content;
        EXPECT_NE(GetMessages().find("too many"), std::string::npos) << GetMessages();
    }
    Load("<COLLECTION id='c' count='7'><VIEW_3D/></COLLECTION>"); // one for each band
}

// Small files can take long to read, or much memory, and a skin can name them again and again.
TEST_F(SkinLoadTest, ReadsNoFileThousandsOfTimes) {
    // 14 + 40 bytes of headers, 256 * 4 of palette and 2 of pixel data make 1080.
    std::string picture(1080, '\0'); // 8000 x 8000 pixels in 256 colours, all black
    const auto write = [&picture](std::size_t place, const std::string& bytes) {
        picture.replace(place, bytes.size(), bytes);
    };
    write(0, "BM");
    // The pixel data start at 0x436 = 1078, right behind the palette.
    write(10, "\x36\x04");
    write(14, "\x28");
    write(18, "\x40\x1F");
    write(22, "\x40\x1F");
    // The length is given because the text has zeros in it, at which a plain literal would end.
    write(26, std::string("\1\0\x08\0\1", 5)); // packed
    // With the zero before it this is the mark for the end of a packed bitmap, so no pixel is ever
    // stored.
    write(1079, "\1");
    folder.Write("black.bmp", picture);
    // Each copy spells the path differently, but all lead to one file. Unpacked one by one at four
    // bytes a pixel, forty of them would take about 10 GB.
    Load("<REPEAT count='40'><IMAGE image='x$index$/../black.bmp' width='9' height='9'/></REPEAT>");
    EXPECT_EQ(GetMessages(), "");

    const std::string font = "/usr/share/fonts/truetype/liberation/LiberationSans-Regular.ttf";
    std::filesystem::create_symlink(font, folder.root / "font.ttf");
    EXPECT_FALSE(TryLoad("<REPEAT count='2000'><LOAD_FONT file='font.ttf'/></REPEAT>"));
    EXPECT_NE(GetMessages().find("too many files"), std::string::npos) << GetMessages();
}

TEST_F(SkinLoadTest, LeavesNothingBehind) {
    Name("a.count");
    const std::string content =
        "<ROW><COLLECTION id='a' count='2'><IMAGE_PARAM_KNOB param_id='p' image='knob.png'/></COLLECTION>"
        "<PARAM id='p' max='9' persistent='true'/><PARAM_TEXT_EDIT_BOX param_id='p'/><TEXT value='t'/>"
        "<IMAGE image='knob.png' system_widget='true'/></ROW>";
    int handles = 0;
    for (int i = 0; i < 100; ++i) {
        Load(content, i % 2 ? "light_mode='false'" : "");
        // One item more than the skin asks for, so that something made after loading has to go as
        // well.
        Set("a.count", 3);
        window.Destroy();
        Settle();
        // Counted only after eleven rounds, when what is made once and kept is there. The 89
        // rounds that follow may not add a single handle.
        if (i == 10) handles = Desktop::CountHandles();
    }
    EXPECT_EQ(Desktop::CountHandles(), handles);
}
