/*
 * Publishes a plug-in's parameters, outputs and MIDI settings as objects of a skin model and
 * checks which objects appear, how they are described and how changes pass in both directions. The
 * fixture joins a test plug-in to an empty model whose timers move only when a test advances them,
 * so it is certain when a change arrives. Four counters listen for changes, undo steps, and MIDI
 * input and output, and the tests read them as one string of digits.
 */
#include "Korvo/Audio/Plugin/ExposePlugin.h"
#include "Korvo/Containers/CNamedAttributes.h"
#include "Korvo/CoreUtilities/CMemMessageLog.h"
#include "Korvo/SkinEngine/Model/CSkinModel.h"
#include "Korvo/SkinEngine/Model/ModelLookups.h"
#include "tests/Audio/Plugin/TestPlugin.h"
#include "tests/Support/ManualThreadInvoker.h"
#include "tests/Support/ManualTimerProvider.h"

#include <gtest/gtest.h>

#include <set>

namespace Korvo::Audio::Plugin {
namespace {

using namespace SkinEngine;

class PublicationTest : public testing::Test {
protected:
    struct Counter : Core::INotify {
        void Notify() const override { ++count; }
        mutable int count = 0;
    };

    // The ids have to be in the exposure before the objects are made, as it decides which ones are
    // created.
    void Publish(std::initializer_list<const char*> ids) {
        for (const char* id : ids)
            model.GetExposure()->Add(id);
        ExposePluginObjects(plugin.core.GetConnections(), model, model.GetExposure(),
                            {&changes, &undoSteps, &midiInput, &midiOutput});
    }
    // A set, so the order in which the objects were made doesn't matter.
    std::set<std::string> GetIds() {
        std::set<std::string> ids;
        ForEachObject(model.GetObjects(), [&](const char* id, Runtime::IDynamicObject&) { ids.insert(id); });
        return ids;
    }
    // Gives the four counts in the order changes, undo steps, MIDI input, MIDI output, and sets
    // them back to zero. "1100" means one change and one undo step since the last call.
    std::string CountChanges() {
        std::string text;
        for (const Counter* counter : {&changes, &undoSteps, &midiInput, &midiOutput})
            text += std::to_string(std::exchange(counter->count, 0));
        return text;
    }
    // Throws with the id when the object is missing, so the test fails there instead of following
    // a null pointer.
    DataModel::Objects::ICaptureParam& FindParam(const char* id) {
        auto* param = FindParamById(id, model.GetObjects());
        if (!param) throw std::runtime_error(id);
        return *param;
    }

    TestLibrary library;
    TestInstance plugin{library};
    ManualTimerProvider timers;
    ManualThreadInvoker invoker;
    Counter changes, undoSteps, midiInput, midiOutput;
    // Declared last and so destroyed first, while the timers, the invoker and the plug-in it was
    // given still exist.
    CSkinModel model{&timers, &invoker, nullptr};
};

TEST_F(PublicationTest, OnlyWhatTheFileRefersToIsMade) {
    // The last two ids match nothing the plug-in has, and must be passed over without an object.
    Publish({"dsp.input1", "dsp.input2.max", "dsp.output_curve0.x_info", "dsp.output_string1",
             "dsp.output_surface0", "dsp.output1.paused", "midi.input3.cc", "midi.last_message.cc",
             "dsp.input99", "gain"});
    // Two objects come along unasked: the y_info that belongs to the x_info, and the message that
    // last_message.cc is part of.
    EXPECT_EQ(GetIds(), (std::set<std::string>{"dsp.input1", "dsp.input2.max", "dsp.output_curve0.x_info",
                                               "dsp.output_curve0.y_info", "dsp.output_string1",
                                               "dsp.output_surface0", "dsp.output1.paused", "midi.input3.cc",
                                               "midi.last_message", "midi.last_message.cc"}));
    EXPECT_EQ(timers.GetCount(), 8);
    // Deleting the objects has to release their timers too, or these would go on calling objects
    // that no longer exist.
    model.DeleteAll();
    EXPECT_EQ(timers.GetCount(), 0);
}

TEST_F(PublicationTest, ChangesArriveOnTheTickAndWritesReachTheHost) {
    Publish({"dsp.input1", "dsp.input3", "midi.input1.channel", "midi.output0.enabled"});
    // A change on the plug-in's side isn't reported at once: the counters stay at zero until the
    // timers have moved on by 50.
    plugin.inputs.GetAt(1)->SetValue(5);
    EXPECT_EQ(CountChanges(), "0000");
    timers.Advance(50);
    EXPECT_EQ(CountChanges(), "1100");
    // A trigger counts as a change but makes no undo step, so the second digit stays 0.
    plugin.inputs.GetAt(3)->SetValue(1); // a trigger
    timers.Advance(50);
    EXPECT_EQ(CountChanges(), "1000");
    plugin.core.GetMIDIController().GetMIDIInputCCSettings().GetAt(1)->SetChannel(9);
    timers.Advance(50);
    EXPECT_EQ(CountChanges(), "1110");
    EXPECT_EQ(FindParam("midi.input1.channel").GetValue(), 9);
    // The opposite direction: writing to the model's object changes the plug-in's MIDI setting,
    // and the tick then reports it as MIDI output.
    FindParam("midi.output0.enabled").SetValue(1);
    timers.Advance(50);
    EXPECT_EQ(CountChanges(), "1101");
    EXPECT_TRUE(plugin.core.GetMIDIController().GetMIDIOutputCCSettings().GetAt(0)->IsEnabled());
    // Writes from the model reach the plug-in's parameter directly, without waiting for a tick.
    FindParam("dsp.input1").SetValue(-3);
    EXPECT_EQ(plugin.inputs.GetAt(1)->GetValue(), -3);
}

// An output without an object of its own, and one with.
TEST_F(PublicationTest, PauseSwitchesStopDisplays) {
    Publish({"dsp.output_curve1", "dsp.output_curve1.paused", "dsp.output0.paused"});
    auto& curve = *FindConstCurveById("dsp.output_curve1", model.GetObjects());
    auto& pause = FindParam("dsp.output_curve1.paused");
    EXPECT_STREQ(pause.GetInfo().GetName(), "dsp.output_curve1.paused");
    // Sends one value all the way from the filter to the display: it sets the curve, marks it
    // dirty, has the core pass it on, lets the timers tick and returns what the model's curve then
    // shows.
    const auto update = [&](float value) {
        plugin.filter->curves[1].SetValue(value);
        plugin.filter->dirtyCurves.GetVector()[1].SetDirty();
        plugin.core.UpdateOutputData();
        timers.Advance(50);
        return curve.GetValue().Evaluate(0);
    };
    EXPECT_EQ(update(1), 1);
    pause.SetValue(1);
    EXPECT_EQ(pause.GetValue(), 1);
    // While paused, the curve keeps the 1 it showed before. The 2 isn't shown.
    EXPECT_EQ(update(2), 1);
    pause.SetValue(0);
    EXPECT_EQ(update(3), 3);
    // Output 0 was published only through its switch, which must hold its value even with no
    // display to stop.
    FindParam("dsp.output0.paused").SetValue(1);
    EXPECT_EQ(FindParam("dsp.output0.paused").GetValue(), 1);
}

TEST_F(PublicationTest, DescriptionsOfMIDIObjects) {
    // Without an exposure to choose from, objects are made although no id was named, so the cases
    // below can look up what they like.
    ExposePluginObjects(plugin.core.GetConnections(), model, nullptr, {});
    // The range objects take their limits and default from the parameter itself, such as -60, 12
    // and -6 for the gain. A mapping's channel may be 0, whereas a received message's starts at 1.
    const struct {
        const char *id, *name;
        float min, max, defaultValue, value;
        const char* text;
    } cases[] = {
        {"midi.input1.channel", "Gain Channel", 0, 16, 0, 3, "3"},
        {"midi.input1.cc", "Gain CC", 0, 127, 65, 3, "3"},
        {"midi.input1.min", "Gain min", -60, 12, -6, 3, "3.00"},
        {"midi.output1.max", "Peak max", 0, 1, 0, 1, "1.00"},
        {"midi.input0.enabled", "Bypass Enabled", 0, 1, 0, 1, "On"},
        {"midi.last_message.channel", "Channel", 1, 16, 1, 1, "1.00"},
        {"dsp.output_string0.paused", "dsp.output_string0.paused", 0, 1, 0, 1, "1.00"},
    };
    for (const auto& expected : cases) {
        auto* param = FindConstParamById(expected.id, model.GetObjects());
        ASSERT_TRUE(param) << expected.id;
        const DataModel::Objects::IConstParamInfo& info = param->GetInfo();
        EXPECT_STREQ(info.GetName(), expected.name);
        EXPECT_EQ(info.GetMin(), expected.min) << expected.id;
        EXPECT_EQ(info.GetMax(), expected.max) << expected.id;
        EXPECT_EQ(info.GetDefault(), expected.defaultValue) << expected.id;
        // ToText allocates the array it stores here, and the unique_ptr below frees it after the
        // comparison.
        char* text = nullptr;
        info.GetValueToText()->ToText(expected.value, text);
        EXPECT_STREQ(std::unique_ptr<char[]>(text).get(), expected.text) << expected.id;
    }
}

TEST_F(PublicationTest, Constants) {
    Containers::CNamedAttributes variables;
    ExposePluginConstants(variables, plugin.core.GetConnections());
    EXPECT_STREQ(variables.GetValue("PLUGIN_NAME"), "Test Filter");
    EXPECT_STREQ(variables.GetValue("PLUGIN_AUDIO_INPUTS_COUNT"), "1");
    EXPECT_STREQ(variables.GetValue("PLUGIN_AUDIO_OUTPUTS_COUNT"), "2");
    // Bypass is counted: the inputs have the indices 0 to 3.
    EXPECT_STREQ(variables.GetValue("PLUGIN_INPUT_PARAMS_COUNT"), "4");
    EXPECT_STREQ(variables.GetValue("PLUGIN_OUTPUT_PARAMS_COUNT"), "2");
    // Connections without a plug-in define no name, and GetValue answers null for it rather than
    // an empty text.
    Containers::CNamedAttributes none;
    ExposePluginConstants(none, CGUIConnections());
    EXPECT_EQ(none.GetValue("PLUGIN_NAME"), nullptr);
    // Null again stands for no selection, so the empty result comes from the connections and not
    // from a list of ids that matched nothing.
    ExposePluginObjects(CGUIConnections(), model, nullptr, {});
    EXPECT_TRUE(GetIds().empty());
}

} // namespace
} // namespace Korvo::Audio::Plugin
