/*
 * Checks where a plug-in's presets come from and what applying them does. The tests write
 * factory.presets into the library, or give the filter programs and write no file, then open a
 * plug-in and go through the preset list of its connections. Faulty files must give a message or a
 * limited count and leave the state alone.
 */
#include "tests/Audio/Plugin/TestPlugin.h"

#include <gtest/gtest.h>

namespace Korvo::Audio::Plugin {
namespace {

using IPresets = Containers::IVector<IPreset>;

TEST(PresetsTest, FactoryPresetsSetTheWholeState) {
    TestLibrary library;
    // The name of the root doesn't matter. Three presets are counted but Preset1 is left out, and
    // Preset0 has a value for only one of its three parameters.
    library.Write("factory.presets",
                  "<Anything><PresetCount>3</PresetCount>"
                  "<Preset0><progName>Soft</progName><inputParams><paramCount>3</paramCount>"
                  "<param0>-20</param0></inputParams></Preset0>"
                  "<Preset2><bypass>1</bypass></Preset2></Anything>");
    TestInstance plugin(library);
    IPresets& presets = *plugin.core.GetConnections().GetPresets();
    ASSERT_EQ(presets.GetCount(), 3);
    EXPECT_STREQ(presets.GetAt(0)->GetName(), "Soft");
    EXPECT_STREQ(presets.GetAt(1)->GetName(), "");
    presets.GetAt(0)->Apply();
    // param0 is the first parameter after Bypass, which has index 0 in the inputs, so its value
    // arrives at index 1.
    EXPECT_EQ(plugin.inputs.GetAt(1)->GetValue(), -20);
    EXPECT_EQ(plugin.core.GetProgramName(), "Soft");
    const std::string soft = plugin.Save();
    presets.GetAt(1)->Apply(); // the file doesn't hold it
    EXPECT_EQ(plugin.Save(), soft);
    presets.GetAt(2)->Apply();
    // Preset2 holds only the bypass, so the gain falls back to its default of -6 and the name to
    // "Default" instead of keeping what Preset0 set.
    EXPECT_EQ(plugin.inputs.GetAt(0)->GetValue(), 1);
    EXPECT_EQ(plugin.inputs.GetAt(1)->GetValue(), -6);
    EXPECT_EQ(plugin.core.GetProgramName(), "Default");
}

TEST(PresetsTest, AMistakeInTheFileIsTheOnlyEntry) {
    const std::pair<const char*, const char*> files[] = {
        {"<?xml version='1.0'?>\r\n<Presets>\r\n<PresetCount>1</PresetCoun>\r\n</Presets>",
         "factory.presets: line 3: Error reading end tag."},
        {"<Presets><PresetCuont>1</PresetCuont></Presets>", "factory.presets: PresetCount is missing."},
    };
    for (const auto& [file, message] : files) {
        TestLibrary library;
        library.Write("factory.presets", file);
        TestInstance plugin(library);
        IPresets& presets = *plugin.core.GetConnections().GetPresets();
        ASSERT_EQ(presets.GetCount(), 1);
        EXPECT_STREQ(presets.GetAt(0)->GetName(), message);
        const std::string before = plugin.Save();
        // The entry only carries the message, so applying it must not change the state.
        presets.GetAt(0)->Apply();
        EXPECT_EQ(plugin.Save(), before);
    }
}

TEST(PresetsTest, DamagedCountsAreLimited) {
    // Negative counts and words give no presets, and a huge count is cut to 4096.
    const struct {
        const char* count;
        int expected;
    } cases[] = {{"-5", 0}, {"2000000000", 4096}, {"many", 0}};
    for (const auto& damaged : cases) {
        TestLibrary library;
        library.Write("factory.presets",
                      std::string("<P><PresetCount>") + damaged.count + "</PresetCount></P>");
        const TestInstance plugin(library);
        EXPECT_EQ(plugin.core.GetConnections().GetPresets()->GetCount(), damaged.expected) << damaged.count;
    }
}

TEST(PresetsTest, ProgramsOfTheSignalPathServeWithoutTheFile) {
    // Turns a list into parameter values. An initializer_list has no index operator, hence
    // begin()[i].
    const auto values = [](std::initializer_list<float> list) {
        DSP::CParamsValues result(static_cast<int>(list.size()));
        for (int i = 0; i < result.GetCount(); ++i)
            result.SetValue(i, list.begin()[i]);
        return result;
    };
    auto filter = std::make_unique<TestFilter>();
    // These values start after Bypass as well: -30 goes to input 1 and 3 to input 2, while input 3
    // gets none.
    filter->programs.Add(std::make_unique<DSP::CLegacyPreset>(0, "Fixed", "", values({-30, 3})));
    // Here the numbers aren't used as values: the 1 makes input 1 vary with each use, and the 0
    // leaves input 2 as it is.
    filter->programs.Add(std::make_unique<DSP::CLegacyPreset>(1, "Dice", "", values({1, 0, 0})));
    TestLibrary library;
    TestInstance plugin(library, std::move(filter));
    IPresets& presets = *plugin.core.GetConnections().GetPresets();
    ASSERT_EQ(presets.GetCount(), 2);

    // Set away from what the program should leave, so that the reset of the bypass and the
    // untouched input 3 can both be seen.
    plugin.inputs.GetAt(0)->SetValue(1);
    plugin.inputs.GetAt(3)->SetValue(1);
    presets.GetAt(0)->Apply();
    EXPECT_EQ(plugin.inputs.GetAt(0)->GetValue(), 0);
    EXPECT_EQ(plugin.inputs.GetAt(1)->GetValue(), -30);
    EXPECT_EQ(plugin.inputs.GetAt(2)->GetValue(), 3);
    EXPECT_EQ(plugin.inputs.GetAt(3)->GetValue(), 1); // the program has no value for it
    EXPECT_EQ(plugin.core.GetProgramName(), "Fixed");

    // Started at the opposite ends of the range, so that the first value replaces them.
    float lowest = 12, highest = -60;
    for (int i = 0; i < 200; ++i) {
        presets.GetAt(1)->Apply();
        lowest = std::min(lowest, plugin.inputs.GetAt(1)->GetValue());
        highest = std::max(highest, plugin.inputs.GetAt(1)->GetValue());
    }
    EXPECT_LT(lowest, -40);
    EXPECT_GT(highest, -10);
    // Still the 3 that "Fixed" set, after 200 uses of the other program.
    EXPECT_EQ(plugin.inputs.GetAt(2)->GetValue(), 3);
}

} // namespace
} // namespace Korvo::Audio::Plugin
