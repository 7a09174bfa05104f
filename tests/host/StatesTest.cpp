// Files with somebody's mix, and files that only look like one.
#include "host/States.h"
#include "tests/host/TestPlugIns.h"

#include <gtest/gtest.h>

#include <fstream>

namespace {

// Checks how a mix is read from and written to files. Reading has to refuse cut or foreign text
// and return a whole state unchanged. Writing has to keep the mix in another file when the wanted
// one has no room or has changed since the session began, and to report this with an exception.
// The mixes come from a real plug-in or are short texts made here.
std::string Write(const char* name, const std::string& text) {
    const std::filesystem::path path = GetTestHome() / name;
    std::ofstream(path, std::ios::binary) << text;
    return path;
}

std::string GetMix() {
    const CHostLibrary library(PLUGIN_mono);
    CHostInstance instance(library);
    instance.MoveControlToText(instance.FindControl("B1 Gain"), "-7");
    return instance.SaveState();
}

} // namespace

TEST(StatesTest, OnlyWholeOnesAreRead) {
    const std::string mix = GetMix();
    // Cuts the text after each '>' but the last, where elements end and a cut is hardest to
    // notice. This counts on '>' being the state's last character.
    for (std::size_t end = mix.find('>'); end + 1 < mix.size(); end = mix.find('>', end + 1)) {
        const std::string path = Write("cut.xml", mix.substr(0, end + 1));
        EXPECT_THROW(ReadState(path), CHostFailure) << mix.substr(0, end + 1);
    }
    for (const char* other :
         {"", "no state", "<SKIN width='9' height='9'><ROW/></SKIN>", "<Preset><a></b></Preset>",
          "<GlobalSettings><version>3</version></GlobalSettings>",
          "<Presets><Preset><version>2</version></Preset></Presets>"})
        EXPECT_THROW(ReadState(Write("other.xml", other)), CHostFailure) << other;

    // Drops whatever precedes the root element, so that a byte order mark, declaration and comment
    // can take its place.
    const std::string body = mix.substr(mix.find("<Preset"));
    for (const std::string& whole :
         {mix, "\xEF\xBB\xBF<?xml version=\"1.0\"?>\r\n<!-- <mine> -->\r\n" + body + "\r\n",
          mix + std::string(1, '\0')})
        EXPECT_EQ(ReadState(Write("whole.xml", whole)), whole);
}

// The disk fills up while somebody mixes.
TEST(StatesTest, AMixThatFindsNoRoomIsSavedElsewhere) {
    const std::string mix = GetMix();
    const std::filesystem::path home = GetTestHome() / "home";
    std::filesystem::create_directory(home);
    // Copied, because setenv may make the pointer from getenv invalid.
    const std::string before = getenv("HOME") ? getenv("HOME") : "";
    setenv("HOME", home.c_str(), 1);
    std::string message;
    try {
        // On Linux, each write to this device fails as on a full disk.
        WriteState("/dev/full", mix);
    } catch (const CHostFailure& failure) {
        message = failure.what();
    }
    setenv("HOME", before.c_str(), 1);
    const std::size_t place = message.find(home);
    ASSERT_NE(place, std::string::npos) << message;
    // Everything from the folder's name to the end of the message is taken as the path, so the
    // message has to end with it.
    EXPECT_EQ(ReadState(message.substr(place)), mix);
}

// Two windows were opened by the same command.
TEST(StatesTest, TheLaterOfTwoSessionsLeavesTheOthersMix) {
    const std::filesystem::path folder = GetTestHome() / "evening";
    std::filesystem::create_directory(folder);
    const std::string path = folder / "mine.xml", start = "<Preset>yesterday</Preset>";
    std::ofstream(path) << start;
    // The file still holds what this session started from, so it is replaced. The next call has
    // the same start but finds "first" there and has to throw.
    WriteState(path, "<Preset>first</Preset>", &start);
    EXPECT_THROW(WriteState(path, "<Preset>second</Preset>", &start), CHostFailure);
    WriteState(path, start, &start); // the one that nobody has touched
    EXPECT_EQ(ReadState(path), "<Preset>first</Preset>");
    std::string other;
    for (const auto& file : std::filesystem::directory_iterator(folder))
        if (file.path() != path) other += ReadState(file.path());
    // All other files are joined, so a second copy or a stray text would show here as well.
    EXPECT_EQ(other, "<Preset>second</Preset>");
}
