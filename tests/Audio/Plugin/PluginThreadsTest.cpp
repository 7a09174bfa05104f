/*
 * Puts the plug-in and its settings under load from several threads and checks that they end in a
 * consistent state. The first test runs five loops against one plug-in and its library until a
 * shared flag stops them, then compares the plug-in's controller numbers with the user's settings.
 * The second lets several programs save their own changes to the same settings at once and reads
 * each change back.
 */
#include "tests/Audio/Plugin/TestPlugin.h"

#include <gtest/gtest.h>

#include <atomic>
#include <functional>
#include <thread>
#include <vector>

namespace Korvo::Audio::Plugin {
namespace {

// Everything that users and hosts do to a plug-in while it plays, all at once.
TEST(PluginThreadsTest, SettingsStatesAndInstancesChangeWhileAudioRuns) {
    TestLibrary library;
    library.Write("shared.model", "<MODEL id='all'><PARAM id='zoom' exposed='true'/></MODEL>");
    // These links add traffic of their own: input 1 drives the mirror, the shared zoom drives
    // input 3, and the last message's controller number is passed through "number" to the mapping
    // of input 1.
    library.Write("model.model",
                  "<MODEL refresh_time_ms='10'><PARAM id='mirror' min='-99' persistent='true'/>"
                  "<PARAM_LINK from='dsp.input1' to='mirror'/><PARAM_LINK from='all.zoom' to='dsp.input3'/>"
                  "<PARAM id='number' max='127'/><PARAM_LINK from='midi.last_message.cc' to='number'/>"
                  "<PARAM_CONNECTION id1='midi.input1.cc' id2='number'/></MODEL>");
    TestInstance plugin(library);
    ASSERT_TRUE(plugin.core.GetModel().GetModel());
    bool applyDefaults = false;
    plugin.core.SetSampleRate(48000, applyDefaults);
    std::atomic<bool> isOver{false};
    // Starts a thread that calls the action with a running count until isOver is set. The flag is
    // captured by reference, so it has to outlive the threads, which are joined below.
    const auto repeat = [&](std::function<void(int)> action) {
        return std::thread([&isOver, action = std::move(action)] {
            for (int i = 0; !isOver; ++i)
                action(i);
        });
    };

    std::thread threads[] = {
        repeat([&](int i) { // audio
            const IMIDICCSettings& settings = plugin.core.GetMIDIController().GetMIDIInputCCSettings();
            for (int k = 0; k < settings.GetCount(); ++k)
                if (settings.GetAt(k)->IsEnabled())
                    plugin.inputs.GetAt(k)->SetValue(settings.GetAt(k)->GetMax());
            // The remainder keeps the controller number within MIDI's 0 to 127.
            plugin.core.GetMIDIController().GetLastMessage().Set(CMIDICCMessage(1, i % 128, 0), true);
            plugin.core.AdvanceOutputDataClock(64);
            // This ends only the current round; the loop in repeat calls the action again.
            if (!plugin.core.GetOutputDataSync().IsRefreshDue()) return;
            plugin.core.GetOutputDataSync().ResetCounter();
            plugin.filter->curves[0].SetValue(static_cast<float>(i));
            plugin.filter->dirtyCurves.GetVector()[0].SetDirty();
            // Switches between a text and null, so that readers meet both.
            plugin.filter->strings.texts[0] = i % 2 ? "odd" : nullptr;
            plugin.core.UpdateOutputData();
        }),
        repeat([&](int) { // the editor
            const IPluginGUIConnections& connections = plugin.core.GetConnections();
            // CreateValue hands over a new object that the caller deletes, and for strings an
            // array, hence delete[] on the next line.
            delete connections.GetOutputCurves()->GetAt(0)->CreateValue();
            delete[] connections.GetOutputStrings()->GetAt(0)->CreateValue();
        }),
        repeat([&](int i) { // the settings window
            CMIDICCSettings list(4);
            library.GetDefaultSettings().GetInputCCSettings(list);
            // As 3 and 4 share no factor, 12 rounds enable each of the four entries once and
            // disable it twice.
            list.GetAt(i % 4)->Enable(i % 3 == 0);
            list.GetAt(i % 4)->SetCCNumber(i % 128);
            library.GetDefaultSettings().SetInputCCSettings(list);
            library.GetDefaultSettings().SetOutputCCSettings(list);
            library.GetDefaultSettings().SetRefreshRate(1 + i % 500);
        }),
        repeat([&](int i) { // the host saves and restores
            // Odd rounds load the state just saved, even ones a preset that turns the MIDI default
            // off, so the plug-in keeps switching between the two.
            const std::string state = plugin.Save();
            ASSERT_TRUE(
                plugin.Load(i % 2 ? state : "<Preset><MIDIInputDefault>0</MIDIInputDefault></Preset>"));
        }),
        repeat([&](int) { const TestInstance another(library); }),
    };
    std::this_thread::sleep_for(std::chrono::milliseconds(700));
    isOver = true;
    // Joined before anything is compared, as the loops still change the settings until then. A
    // std::thread destroyed while joinable would also end the program.
    for (std::thread& thread : threads)
        thread.join();

    // Whatever came last, whoever follows the user's settings has them.
    plugin.Load("<Preset/>");
    CMIDICCSettings users(4);
    library.GetDefaultSettings().GetInputCCSettings(users);
    for (const int i : {0, 2, 3}) // the model sets the other one to the last message, perhaps only now
        EXPECT_EQ(plugin.core.GetMIDIController().GetMIDIInputCCSettings().GetAt(i)->GetCCNumber(),
                  users.GetAt(i)->GetCCNumber());
}

// Ok is pressed in all of them at the same moment.
TEST(PluginThreadsTest, ProgramsThatSaveAtOnceLoseNothing) {
    // Each program changes only the mapping of its own index, with the numbers 101 to 110, so a
    // lost change can be traced to one program.
    constexpr int Programs = 4, Changes = 10;
    TestLibrary library;
    const TestInstance plugin(library);
    std::vector<std::thread> threads;
    for (int i = 0; i < Programs; ++i)
        threads.emplace_back([&, i] {
            OtherProgram program(library, plugin);
            for (int change = 1; change <= Changes; ++change) {
                program.Map(i, 100 + change);
                while (!program.Save()) // on a busy disk the others may take too long
                    std::this_thread::yield();
                // A fresh program reads what was stored. If another one had saved an outdated copy
                // of the whole list, this number would be an older one.
                EXPECT_EQ(OtherProgram(library, plugin).GetController(i), 100 + change);
            }
        });
    for (std::thread& thread : threads)
        thread.join();
}

} // namespace
} // namespace Korvo::Audio::Plugin
