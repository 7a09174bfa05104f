// A whole skin by somebody else, with the usual elements, in the editors of the real plug-ins. Its
// identifiers are the mono one's: the others have them too, for other controls.
#include "host/CEditorWindow.h"
#include "tests/host/TestPlugIns.h"

#include <nativefile.h>
#include <png.h>

#include <gtest/gtest.h>

namespace {

// Opens the plug-ins' editors with skins from files and fails for each message box that appears.
// One skin is put together here from a fixture and drawn pictures, in colours that can be found
// again in a picture of the window: counting the knobs tells how many strips the skin shows for a
// control's value. The other skins are the installed examples, which just have to open without a
// message.
constexpr uint32_t Dark = 0xFF30343C, Knob = 0xFFE0A040;

// The frames lie below each other; each is filled a little further than the one before, from the left.
void WriteStrip(const std::filesystem::path& file, int width, int height, int frames, uint32_t colour) {
    png_image image = {};
    image.version = PNG_IMAGE_VERSION;
    image.width = width;
    image.height = height;
    // In this format the bytes lie as blue, green, red, alpha, which is how a little-endian
    // machine stores 0xAARRGGBB.
    image.format = PNG_FORMAT_BGRA;
    std::vector<uint32_t> pixels;
    const int frameHeight = height / frames;
    for (int y = 0; y < height; ++y) {
        // A knob's strip has 61 frames of 2684 / 61 = 44 rows. Frame 0 would get 44 * 1 / 61 = 0
        // columns, so the minimum of 1 keeps its colour visible for CountKnobs; frame 30 gets 22
        // and the last one all 44.
        const int filled = std::max(1, width * (1 + y / frameHeight) / frames);
        for (int x = 0; x < width; ++x)
            pixels.push_back(x < filled ? colour : Dark);
    }
    png_image_write_to_file(&image, file.c_str(), 0, pixels.data(), 0, nullptr);
}

// Puts the pictures into img beside skin.xml and returns the skin's path in Windows form, as the
// state needs it. copy_file throws if skin.xml is already there, so this can run once for each
// test home.
std::string WriteSkin() {
    const std::filesystem::path folder = GetTestHome() / "example";
    std::filesystem::create_directories(folder / "img");
    // Each height is a multiple of its number of frames, or the frames wouldn't divide evenly.
    const struct {
        const char* name;
        int width, height, frames;
        uint32_t colour;
    } pictures[] = {
        {"power", 40, 40, 2, 0xFF50C070}, {"bands", 20, 20, 1, 0xFF6080C0},
        {"menu", 20, 20, 1, 0xFFA0A0A0},  {"knob", 44, 2684, 61, Knob},
        {"meter", 8, 44, 1, Dark},        {"meter_selected", 8, 44, 1, 0xFF50C070},
        {"byp", 20, 32, 2, 0xFFC0C040},   {"mute", 20, 32, 2, 0xFFC04040},
        {"track", 8, 60, 1, Dark},        {"track_selected", 8, 60, 1, 0xFF6080C0},
        {"thumb", 24, 12, 1, 0xFFC9D0DA}, {"reset", 40, 14, 1, 0xFFA0A0A0},
        {"panel", 8, 8, 1, 0xFF262A33},
    };
    for (const auto& picture : pictures)
        WriteStrip(folder / "img" / (std::string(picture.name) + ".png"), picture.width, picture.height,
                   picture.frames, picture.colour);
    std::filesystem::copy_file(TEST_FIXTURES "/seven-strips.xml", folder / "skin.xml");
    return NativeFile::GetWindowsPath((folder / "skin.xml").string());
}

// By their left edges, half-way down the strips.
int CountKnobs(const Picture& picture) {
    constexpr int row = 295;
    // Alpha is set before comparing, so only the colour counts, whatever the window's picture
    // holds there.
    const auto isKnob = [&](int x) { return (picture.pixels[row * picture.width + x] | 0xFF000000) == Knob; };
    int count = 0;
    for (int x = 1; x < picture.width; ++x)
        count += isKnob(x) && !isKnob(x - 1);
    return count;
}

} // namespace

TEST(SkinExampleTest, OpensWithoutAMessageInAllProductsAndFollowsItsControl) {
    const std::string skin = WriteSkin();
    // The order is that of TestPlugIns, as both are read with the same index.
    const struct {
        const char* control; // the one that the skin takes for the number of bands
        struct {
            const char* text;
            int strips;
        } values[2];
    } cases[] = {
        {"Bands", {{"4", 4}, {"7", 7}}},
        {"M/S", {{"Off", 0}, {"On", 1}}},
        {"Bands", {{"4", 4}, {"7", 7}}},
    };
    for (int i = 0; i < 3; ++i) {
        SCOPED_TRACE(TestPlugIns[i].name);
        const CHostLibrary library(TestPlugIns[i].path);
        CHostInstance instance(library);
        // The skin is set before the editor exists, so the editor opens with it at once.
        instance.LoadState("<Preset><GUI><useDefault>0</useDefault><skinFile>" + skin +
                           "</skinFile></GUI></Preset>");
        // Throws away older records, so that those taken below come from opening this editor.
        Desktop::TakeDialogRecords();
        CEditorWindow editor(instance);
        for (const Desktop::DialogRecord& box : Desktop::TakeDialogRecords())
            ADD_FAILURE() << box.text;
        for (const auto& value : cases[i].values) {
            // The editor is already open here, so the strips have to change while it is shown. The
            // wait gives it time to draw them.
            EXPECT_TRUE(instance.MoveControlToText(instance.FindControl(cases[i].control), value.text));
            editor.Wait(200);
            const Picture picture = Desktop::GetClientPicture(editor.GetHandle());
            EXPECT_EQ(picture.width, 660);
            EXPECT_EQ(picture.height, 399);
            EXPECT_EQ(CountKnobs(picture), value.strips);
            // With this variable set, the pictures are also kept for somebody to look at, named by
            // plug-in and number of strips.
            if (const char* folder = std::getenv("TESSEL_PICTURES"))
                editor.WritePicture(std::string(folder) + "/example-" + TestPlugIns[i].name + "-" +
                                    std::to_string(value.strips) + ".png");
        }
    }
}

// The skins of the book about making skins, as they are installed.
class BookExamplesTest : public testing::TestWithParam<TestPlugIn> {};

TEST_P(BookExamplesTest, OpenWithoutAMessage) {
    const CHostLibrary library(GetParam().path);
    CHostInstance instance(library);
    const std::filesystem::path file = GetParam().path;
    // The data lie beside the plug-in, in a folder with its file name without the extension,
    // followed by " data".
    const std::filesystem::path data = file.parent_path() / (file.stem().string() + " data");
    int count = 0;
    for (const auto& example : std::filesystem::directory_iterator(data / "Skins/Examples")) {
        if (example.path().extension() != ".xml") continue;
        SCOPED_TRACE(example.path().filename());
        instance.LoadState("<Preset><GUI><useDefault>0</useDefault><skinFile>" +
                           NativeFile::GetWindowsPath(example.path().string()) +
                           "</skinFile></GUI></Preset>");
        Desktop::TakeDialogRecords();
        CEditorWindow editor(instance);
        for (const Desktop::DialogRecord& box : Desktop::TakeDialogRecords())
            ADD_FAILURE() << box.text;
        ++count;
    }
    // Without this, a folder with no skins in it would pass.
    EXPECT_GT(count, 0);
}

INSTANTIATE_TEST_SUITE_P(Products, BookExamplesTest, testing::ValuesIn(TestPlugIns),
                         [](const auto& info) { return std::string(info.param.name); });
