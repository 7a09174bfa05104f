#include "tests/Audio/Plugin/TestPlugin.h"
#include "tests/Support/CommaLocale.h"

#include <gtest/gtest.h>

#include <random>

namespace Korvo::Audio::Plugin {
namespace {

std::string SomeOwnSettings() {
    return "<Preset><version>2</version><progName>Loud &amp; clear</progName><bypass>1</bypass>"
           "<inputParams><paramCount>3</paramCount><param0>1.25</param0><param1>2</param1><param2>1</param2>"
           "</inputParams>"
           "<MIDIInputDefault>0</MIDIInputDefault><MIDIInputSettings><settingCount>4</settingCount>"
           "<setting1><channel>5</channel><version>1</version><number>7</number><enabled>1</enabled>"
           "<curve>Square Root</curve><min>-12.5</min><max>3</max></setting1></MIDIInputSettings>"
           "<AutomationOutputDefault>0</AutomationOutputDefault><AutomationOutputSettings>"
           "<setting1><version>1</version><enabled>1</enabled></setting1></AutomationOutputSettings></"
           "Preset>";
}

TEST(PluginStateTest, SavedStatesComeBackWhateverTheLocale) {
    TestLibrary library;
    TestInstance plugin(library), other(library);
    ASSERT_TRUE(plugin.Load(SomeOwnSettings()));
    EXPECT_EQ(plugin.core.GetProgramName(), "Loud & clear");
    EXPECT_EQ(plugin.inputs.GetAt(0)->GetValue(), 1);
    EXPECT_EQ(plugin.inputs.GetAt(1)->GetValue(), 1.25f);
    const IMIDICCSetting& setting = *plugin.core.GetMIDIController().GetMIDIInputCCSettings().GetAt(1);
    EXPECT_EQ(setting.GetChannel(), 5);
    EXPECT_EQ(setting.GetCurve(), DataModel::Objects::ValueCurveSquareRoot);
    EXPECT_EQ(setting.GetMin(), -12.5f);

    const std::string saved = plugin.Save();
    EXPECT_NE(saved.find("<param0>1.25</param0>"), std::string::npos) << saved;
    const CommaLocale locale;
    ASSERT_TRUE(other.Load(saved));
    EXPECT_EQ(other.Save(), saved);
}

TEST(PluginStateTest, WhatIsMissingTakesItsDefault) {
    TestLibrary library;
    TestInstance fresh(library);
    EXPECT_EQ(fresh.core.GetProgramName(), "User");
    fresh.core.SetProgramName("Default");
    const std::string defaults = fresh.Save();
    const char* states[] = {
        "<Preset/>",
        "<Preset><inputParams><param0>3</param0></inputParams></Preset>", // no list without a count
        "<Preset><inputParams><paramCount>x</paramCount><param0>loud</param0><param1>nan</param1></"
        "inputParams>"
        "</Preset>",
        // The first version knew nothing of automation.
        "<Preset><version>1</version><AutomationOutputDefault>0</AutomationOutputDefault></Preset>",
    };
    for (const char* state : states) {
        TestInstance plugin(library);
        ASSERT_TRUE(plugin.Load(SomeOwnSettings()));
        ASSERT_TRUE(plugin.Load(state));
        EXPECT_EQ(plugin.Save(), defaults) << state;
        // The preset's own settings have given way to the user's.
        const CMIDIController& midi = plugin.core.GetMIDIController();
        EXPECT_FALSE(midi.GetMIDIInputCCSettings().GetAt(1)->IsEnabled()) << state;
        EXPECT_FALSE(midi.GetAutomationOutputSettings().GetAt(1)->IsEnabled()) << state;
    }
}

TEST(PluginStateTest, DamagedStatesLeaveSaneValues) {
    TestLibrary library;
    TestInstance plugin(library);
    plugin.Load(SomeOwnSettings());
    const std::string whole = plugin.Save();
    std::mt19937 random(1);
    int loaded = 0;
    for (int round = 0; round < 3000; ++round) {
        std::string damaged = whole;
        for (int count = 1 + static_cast<int>(random() % 4); count > 0; --count) {
            const std::size_t place = random() % damaged.size();
            if (random() % 2)
                damaged[place] = static_cast<char>(random());
            else
                damaged.erase(place, random() % 20);
        }
        loaded += plugin.Load(damaged);
        for (int i = 0; i < plugin.inputs.GetCount(); ++i) {
            const float value = plugin.inputs.GetAt(i)->GetValue();
            const CParamInfo& info = plugin.inputs.GetVector()[i].GetInfo();
            ASSERT_TRUE(value >= info.GetMin() && value <= info.GetMax()) << damaged;
        }
        ASSERT_NE(plugin.Save(), "") << damaged;
    }
    EXPECT_GT(loaded, 100);
}

} // namespace
} // namespace Korvo::Audio::Plugin
