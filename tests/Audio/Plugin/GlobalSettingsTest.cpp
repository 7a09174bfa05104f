#include "Korvo/Audio/Plugin/CAudioPluginDllFilePaths.h"
#include "tests/Audio/Plugin/TestPlugin.h"

#include <gtest/gtest.h>

#include <random>

namespace Korvo::Audio::Plugin {
namespace {

CMIDICCSettings GetInput(const IAudioPluginDefaultSettings& settings, int count) {
    CMIDICCSettings list(count);
    settings.GetInputCCSettings(list);
    return list;
}

TEST(GlobalSettingsTest, FirstStart) {
    TestLibrary library;
    const TestInstance plugin(library);
    const CAudioPluginDefaultSettings& settings = library.GetDefaultSettings();
    EXPECT_STREQ(settings.GetSkinFile(), library.GetFiles().GetFactorySkinFile());
    EXPECT_EQ(settings.GetRefreshRate(), 50);
    const CMIDICCSettings input = GetInput(settings, 4);
    EXPECT_EQ(input.GetAt(3)->GetChannel(), 0);
    EXPECT_EQ(input.GetAt(3)->GetCCNumber(), 3);
    EXPECT_EQ(input.GetAt(1)->GetMin(), -60);
    EXPECT_FALSE(input.GetAt(1)->IsEnabled());
    CAutomationSettings automation(2);
    settings.GetAutomationSettings(automation);
    EXPECT_FALSE(automation.GetAt(0)->IsEnabled());
}

// More parameters than one channel has controllers.
TEST(GlobalSettingsTest, ManyParametersSpreadOverTheChannels) {
    TestLibrary library;
    const DSP::CParamsInfos infos(2200);
    library.InitDefaults(infos, infos);
    CMIDICCSettings input(2200), output(2200);
    library.GetDefaultSettings().GetInputCCSettings(input);
    library.GetDefaultSettings().GetOutputCCSettings(output);
    const struct {
        const CMIDICCSettings& list;
        int index, channel, controller;
    } cases[] = {{input, 0, 1, 0},       {input, 127, 1, 127}, {input, 128, 2, 0},
                 {input, 2047, 16, 127}, {input, 2048, 1, 0},  {output, 0, 1, 1},
                 {output, 126, 1, 127},  {output, 127, 2, 0},  {output, 2047, 1, 0}};
    for (const auto& expected : cases) {
        EXPECT_EQ(expected.list.GetAt(expected.index)->GetChannel(), expected.channel) << expected.index;
        EXPECT_EQ(expected.list.GetAt(expected.index)->GetCCNumber(), expected.controller) << expected.index;
    }
}

TEST(GlobalSettingsTest, TheFileKeepsThemForTheNextStart) {
    const std::string someSkin = "Z:\\elsewhere\\skin.xml";
    for (const bool isInside : {true, false}) {
        TestLibrary library, next;
        const TestInstance plugin(library);
        CAudioPluginDefaultSettings& settings = library.GetDefaultSettings();
        CMIDICCSettings input = GetInput(settings, 4);
        input.GetAt(2)->Enable(true);
        input.GetAt(2)->SetCCNumber(99);
        settings.SetInputCCSettings(input);
        CAutomationSettings automation(2);
        automation.GetAt(1)->Enable(true);
        settings.SetAutomationSettings(automation);
        settings.SetRefreshRate(12.5);
        const std::string folder = library.GetFiles().GetDataFolder();
        settings.SetSkinFile(isInside ? (folder + "\\Skins\\own.xml").c_str() : someSkin.c_str());
        settings.Save();

        const std::string file = library.Read("global.pref");
        EXPECT_NE(file.find(isInside ? ">Skins\\own.xml<" : ">Z:\\elsewhere\\skin.xml<"), std::string::npos)
            << file;
        next.Write("global.pref", file);
        const TestInstance nextPlugin(next);
        const std::string nextFolder = next.GetFiles().GetDataFolder();
        EXPECT_STREQ(next.GetDefaultSettings().GetSkinFile(),
                     isInside ? (nextFolder + "\\Skins\\own.xml").c_str() : someSkin.c_str());
        EXPECT_EQ(next.GetDefaultSettings().GetRefreshRate(), 12.5);
        CAutomationSettings nextAutomation(2);
        next.GetDefaultSettings().GetAutomationSettings(nextAutomation);
        EXPECT_TRUE(nextAutomation.GetAt(1)->IsEnabled());
        // A new instance follows them.
        EXPECT_EQ(nextPlugin.core.GetConnections()
                      .GetMIDIController()
                      ->GetMIDIInputCCSettings()
                      .GetAt(2)
                      ->GetCCNumber(),
                  99);
        next.GetDefaultSettings().Save();
        EXPECT_EQ(next.Read("global.pref"), file);
    }
}

TEST(GlobalSettingsTest, ProgramsWriteOnlyWhatWasChangedInThem) {
    TestLibrary library;
    const TestInstance plugin(library);
    OtherProgram first(library, plugin), second(library, plugin);
    first.Map(1, 98);
    first.Map(2, 99);
    EXPECT_TRUE(first.Save());
    second.Map(2, 77);
    second.SetRefreshRate(25);
    EXPECT_TRUE(second.Save());
    EXPECT_EQ(second.GetController(1), 98);

    // What can't be written comes with the next change, and still leaves alone what others do meanwhile.
    const std::filesystem::path file = library.GetFiles().root / "global.pref", aside = file.string() + "2";
    std::filesystem::rename(file, aside);
    std::filesystem::create_directory(file);
    first.Map(0, 11);
    EXPECT_FALSE(first.Save());
    std::filesystem::remove(file);
    std::filesystem::rename(aside, file);
    second.Map(1, 55);
    EXPECT_TRUE(second.Save());
    EXPECT_TRUE(first.Save());

    const OtherProgram next(library, plugin);
    EXPECT_EQ(next.GetController(0), 11);
    EXPECT_EQ(next.GetController(1), 55);
    EXPECT_EQ(next.GetController(2), 77);
    EXPECT_EQ(next.GetRefreshRate(), 25);
}

TEST(GlobalSettingsTest, TheFileMayChangeBeforeItIsWritten) {
    const struct {
        const char* file; // null when it is deleted
        int controller;
        const char* kept;
    } cases[] = {{nullptr, 99, ""},
                 {"<GlobalSettings><version>3</ver", 99, ""},
                 {"<GlobalSettings><version>4</version><added>7</added><inputCCSettings><item2><number>55"
                  "</number></item2></inputCCSettings></GlobalSettings>",
                  55, "<added>7</added>"}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.file ? c.file : "deleted");
        TestLibrary library;
        const TestInstance plugin(library);
        OtherProgram program(library, plugin);
        program.Map(2, 99);
        EXPECT_TRUE(program.Save());
        std::filesystem::remove(library.GetFiles().root / "global.pref");
        if (c.file) library.Write("global.pref", c.file);
        program.SetRefreshRate(25);
        EXPECT_TRUE(program.Save());
        const OtherProgram next(library, plugin);
        EXPECT_EQ(next.GetController(2), c.controller);
        EXPECT_EQ(next.GetRefreshRate(), 25);
        EXPECT_NE(library.Read("global.pref").find(c.kept), std::string::npos);
    }
}

TEST(GlobalSettingsTest, OlderAndDamagedFiles) {
    const std::string automation = "<outputAutomationSettings><item0><version>1</version><enabled>1</enabled>"
                                   "</item0></outputAutomationSettings>";
    const struct {
        std::string file;
        bool isAutomationOn;
        double rate;
    } cases[] = {
        {"<G><version>1</version>" + automation + "<outputRefreshRate>9</outputRefreshRate></G>", false, 50},
        {"<G><version>2</version>" + automation + "<outputRefreshRate>9</outputRefreshRate></G>", true, 50},
        {"<G><version>3</version>" + automation + "<outputRefreshRate>9</outputRefreshRate></G>", true, 9},
        {"<G><version>3</version><outputRefreshRate>-9</outputRefreshRate><skinFile></skinFile></G>", false,
         50},
        {"<G><version>3</version><outputRefreshRate>inf</outputRefreshRate></G>", false, 50},
        {"nothing of the kind", false, 50},
    };
    for (const auto& expected : cases) {
        TestLibrary library;
        library.Write("global.pref", expected.file);
        const TestInstance plugin(library);
        const CAudioPluginDefaultSettings& settings = library.GetDefaultSettings();
        CAutomationSettings list(2);
        settings.GetAutomationSettings(list);
        EXPECT_EQ(list.GetAt(0)->IsEnabled(), expected.isAutomationOn) << expected.file;
        EXPECT_EQ(settings.GetRefreshRate(), expected.rate) << expected.file;
        EXPECT_STREQ(settings.GetSkinFile(), library.GetFiles().GetFactorySkinFile()) << expected.file;
    }
}

TEST(GlobalSettingsTest, PresetsFollowThemUnlessTheyHaveTheirOwn) {
    TestLibrary library;
    TestInstance follower(library), loner(library);
    loner.Load("<Preset><version>2</version><MIDIInputDefault>0</MIDIInputDefault>"
               "<MIDIOutputDefault>0</MIDIOutputDefault>"
               "<AutomationOutputDefault>0</AutomationOutputDefault></Preset>");
    CMIDICCSettings input = GetInput(library.GetDefaultSettings(), 4), output(2);
    CAutomationSettings automation(2);
    input.GetAt(0)->SetCCNumber(77);
    output.GetAt(0)->SetCCNumber(78);
    automation.GetAt(0)->Enable(true);
    library.GetDefaultSettings().SetInputCCSettings(input);
    library.GetDefaultSettings().SetOutputCCSettings(output);
    library.GetDefaultSettings().SetAutomationSettings(automation);
    for (TestInstance* plugin : {&follower, &loner}) {
        const CMIDIController& midi = plugin->core.GetMIDIController();
        const bool follows = plugin == &follower;
        EXPECT_EQ(midi.GetMIDIInputCCSettings().GetAt(0)->GetCCNumber() == 77, follows);
        EXPECT_EQ(midi.GetMIDIOutputCCSettings().GetAt(0)->GetCCNumber() == 78, follows);
        EXPECT_EQ(midi.GetAutomationOutputSettings().GetAt(0)->IsEnabled(), follows);
    }

    bool applyDefaults = false;
    follower.core.SetSampleRate(48000, applyDefaults);
    follower.core.GetOutputDataSync().ResetCounter();
    library.GetDefaultSettings().SetRefreshRate(100);
    follower.core.AdvanceOutputDataClock(479);
    EXPECT_FALSE(follower.core.GetOutputDataSync().IsRefreshDue());
    follower.core.AdvanceOutputDataClock(1);
    EXPECT_TRUE(follower.core.GetOutputDataSync().IsRefreshDue());
}

TEST(DataPathsTest, FoldersAreNamedAfterTheLibrary) {
    EXPECT_STREQ(GetPluginDataFolder("C:\\Plug-Ins\\tessel_mono.dpm"), "C:\\Plug-Ins\\tessel_mono data");
    EXPECT_STREQ(GetPluginDataFolder("C:\\My Plug.v2.dpm"), "C:\\My Plug.v2 data");
    EXPECT_STREQ(GetPluginDataFolder("plug.so"), "plug data");

    const TestFiles files;
    setenv("XDG_CONFIG_HOME", (files.root / "config").c_str(), 1);
    const CAudioPluginDllFilePaths paths;
    unsetenv("XDG_CONFIG_HOME");
    const std::string base = files.GetDataFolder();
    EXPECT_STREQ(paths.GetGlobalSettingsFile(),
                 (base + "\\config\\Wendrel Audio\\test_Audio_Plugin\\global.pref").c_str());
    EXPECT_TRUE(std::filesystem::is_directory(files.root / "config/Wendrel Audio/test_Audio_Plugin"));
    const std::string model = paths.GetModelFile();
    EXPECT_EQ(model.substr(model.rfind("\\tests\\")), "\\tests\\test_Audio_Plugin data\\Model\\model.model");
}

} // namespace
} // namespace Korvo::Audio::Plugin
