// The files that a plug-in finds when it is loaded, in every state that a disk can leave them in.
#include "tests/host/TestPlugIns.h"

#include <gtest/gtest.h>

#include <fstream>

namespace {

// Another copy of the library, which reads its files anew.
class UserFilesTest : public testing::Test {
protected:
    // Write opens a plain ofstream, which makes no folders and says nothing when it can't open a
    // file. Without these two folders the tests would run with no files at all.
    UserFilesTest() {
        std::filesystem::create_directories(presets_.parent_path());
        std::filesystem::create_directories(settings_.parent_path());
    }
    // Both paths lie in the home folder that outlives each test, so what is left here would be
    // found by the next one. A path that isn't there is no error for remove_all.
    ~UserFilesTest() override {
        for (const std::filesystem::path& path : {folder_, settings_})
            std::filesystem::remove_all(path);
    }

    // Declared before presets_, which is built from it.
    const std::filesystem::path folder_ = GetTestHome() / "copies";
    const std::filesystem::path presets_ = folder_ / "tessel_mono data" / "Presets" / "factory.presets";
    const std::filesystem::path settings_ = GetTestHome() / "Wendrel Audio" / "tessel_mono" / "global.pref";

    // Each call loads the copy again and unloads it at the end, in the order instance, then
    // library. GetPeak sees just the second block, as both calls of Render write to the same
    // buffers.
    void ExpectThatItPlays(const std::string& what) {
        SCOPED_TRACE(what.substr(0, 300));
        const std::filesystem::path copy = folder_ / "tessel_mono.so";
        std::filesystem::copy_file(PLUGIN_mono, copy, std::filesystem::copy_options::skip_existing);
        CHostLibrary library(copy);
        CHostInstance instance(library);
        TestSound sound(instance, 512);
        instance.Render(sound.inputs, sound.outputs, 512);
        instance.Render(sound.inputs, sound.outputs, 512);
        EXPECT_GT(sound.GetPeak(), 0.1f);
        // GetPeak answers infinity for a sample that is no number, so this bound catches those as
        // well.
        EXPECT_LT(sound.GetPeak(), 2);
        EXPECT_EQ(instance.GetControlText(2), "4");
    }
};

// The stream is a temporary: the file is written and closed when the statement ends, before a
// plug-in is loaded. What the file held earlier is gone.
void Write(const std::filesystem::path& path, const std::string& text) {
    std::ofstream(path, std::ios::binary) << text;
}

TEST_F(UserFilesTest, DamagedOnesChangeNothing) {
    const std::string goodSettings =
        "<GlobalSettings><version>3</version><outputRefreshRate>25</outputRefreshRate><inputCCSettings>"
        "<item0><version>1</version><channel>99</channel><number>999</number><enabled>1</enabled>"
        "<curve>Linear</curve><min>0</min><max>1</max></item0></inputCCSettings></GlobalSettings>";
    const std::string goodPresets = "<Presets><PresetCount>2</PresetCount><Preset0><version>2</version>"
                                    "<progName>One</progName></Preset0></Presets>";
    for (const char* rate : {"-1", "nan", "1e-300", "1e300", "", "fast"})
        for (const char* count : {"-1", "2000000000", "1e9", ""}) {
            Write(settings_, "<GlobalSettings><version>3</version><outputRefreshRate>" + std::string(rate) +
                                 "</outputRefreshRate><skinFile></skinFile></GlobalSettings>");
            Write(presets_, "<P><PresetCount>" + std::string(count) + "</PresetCount></P>");
            ExpectThatItPlays(std::string(rate) + " and " + count);
        }
    // The fixed seed brings the same damage in each run, so a failure can be repeated.
    std::mt19937 random(2);
    for (int i = 0; i < 60; ++i) {
        // Fresh copies, so that damage doesn't add up over the rounds. From 1 to 6 bytes of each
        // text are overwritten, as a remainder of 0 still gives one turn; the length stays.
        std::string settings = goodSettings, presets = goodPresets;
        for (std::string* text : {&settings, &presets})
            for (int damage = random() % 6; damage >= 0; --damage)
                (*text)[random() % text->size()] = static_cast<char>(random());
        Write(settings_, settings);
        Write(presets_, presets);
        ExpectThatItPlays(settings + presets);
    }
}

} // namespace
