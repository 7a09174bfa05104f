#include "Korvo/CoreUtilities/CCallbackHelper.h"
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

// The audio thread can tell, also when a listener loads another one in the middle.
TEST(PluginStateTest, IsWholeBeforeAndAfterwards) {
    TestLibrary library;
    TestInstance plugin(library);
    struct Interrupter : Core::INotify {
        explicit Interrupter(TestInstance& instance) : plugin(instance) {}
        void Notify() const override {
            plugin.Load("<Preset/>");
            seesWhole = plugin.core.GetStateGate().Read([] {});
        }
        TestInstance& plugin;
        mutable bool seesWhole = true;
    } interrupter(plugin);
    const CoreUtilities::CCallbackHelper registration(plugin.inputs.GetAt(1)->GetValueChangedEventProvider(),
                                                      interrupter);
    EXPECT_FALSE(plugin.core.GetStateGate().Read([&] { plugin.Load(SomeOwnSettings()); }));
    EXPECT_FALSE(interrupter.seesWhole);
    EXPECT_TRUE(plugin.core.GetStateGate().Read([] {}));
}

// Changes, or loses, a few bytes at random places.
std::string Damage(std::string text, std::mt19937& random) {
    for (int count = 1 + static_cast<int>(random() % 4); count > 0; --count) {
        const std::size_t place = random() % text.size();
        if (random() % 2)
            text[place] = static_cast<char>(random());
        else
            text.erase(place, random() % 20);
    }
    return text;
}

void ExpectSaneValues(const TestInstance& plugin, const std::string& cause) {
    for (const TestControl& control : plugin.inputs.GetVector()) {
        const CParamInfo& info = control.GetInfo();
        ASSERT_TRUE(control.GetValue() >= info.GetMin() && control.GetValue() <= info.GetMax()) << cause;
    }
    ASSERT_NE(plugin.Save(), "") << cause;
}

TEST(PluginStateTest, DamagedStatesLeaveSaneValues) {
    TestLibrary library;
    TestInstance plugin(library);
    plugin.Load(SomeOwnSettings());
    const std::string whole = plugin.Save();
    std::mt19937 random(1);
    int loaded = 0;
    for (int round = 0; round < 3000; ++round) {
        const std::string damaged = Damage(whole, random);
        loaded += plugin.Load(damaged);
        ExpectSaneValues(plugin, damaged);
    }
    EXPECT_GT(loaded, 100);
}

TEST(PluginStateTest, DamagedFilesDontKeepThePluginFromStarting) {
    std::string settings;
    {
        TestLibrary library;
        const TestInstance plugin(library);
        library.GetDefaultSettings().Save();
        settings = library.Read("global.pref");
    }
    const std::string presets =
        "<Presets><PresetCount>2</PresetCount><Preset0>" + SomeOwnSettings() + "</Preset0></Presets>";
    std::mt19937 random(2);
    for (int round = 0; round < 400; ++round) {
        TestLibrary library;
        const std::string damagedSettings = Damage(settings, random),
                          damagedPresets = Damage(presets, random);
        library.Write("global.pref", damagedSettings);
        library.Write("factory.presets", damagedPresets);
        TestInstance plugin(library);
        Containers::IVector<IPreset>& list = *plugin.core.GetConnections().GetPresets();
        for (int i = 0; i < std::min(list.GetCount(), 3); ++i)
            list.GetAt(i)->Apply();
        ExpectSaneValues(plugin, damagedSettings + damagedPresets);
        const double rate = library.GetDefaultSettings().GetRefreshRate();
        ASSERT_TRUE(std::isfinite(rate) && rate >= 0) << damagedSettings;
    }
}

} // namespace
} // namespace Korvo::Audio::Plugin
