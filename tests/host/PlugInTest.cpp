// What hosts and their validators do to a plug-in, done to all three.
#include "tests/host/TestPlugIns.h"
#include "tests/Support/AllocationCounter.h"
#include "tests/Support/CommaLocale.h"

#include <desktop.h>
#include <dlfcn.h>
#include <windows.h>

#include <gtest/gtest.h>

#include <algorithm>
#include <climits>
#include <cstdio>
#include <cstring>
#include <set>

namespace {

class PlugInTest : public testing::TestWithParam<TestPlugIn> {
protected:
    CHostLibrary library_{GetParam().path};
};
INSTANTIATE_TEST_SUITE_P(All, PlugInTest, testing::ValuesIn(TestPlugIns),
                         [](const auto& info) { return info.param.name; });

void MoveAllAtRandom(CHostInstance& instance, std::mt19937& random) {
    for (int i = 1; i <= instance.GetControlCount(); ++i)
        instance.MoveControl(i, GetRandomControlValue(random));
}

std::vector<std::string> GetControlTexts(const CHostInstance& instance) {
    std::vector<std::string> texts;
    for (int i = 1; i <= instance.GetControlCount(); ++i)
        texts.push_back(instance.GetControlName(i) + ": " + instance.GetControlText(i));
    return texts;
}

// Null when it isn't loaded.
std::unique_ptr<void, int (*)(void*)> FindLoaded(const TestPlugIn& plugIn) {
    return {dlopen(plugIn.path, RTLD_LAZY | RTLD_NOLOAD), dlclose};
}

// Stored states name classes that the library registers while it loads: 75 of them as themselves and as the
// interface they are used through, two as themselves. A flag is false when its key was taken. Anything else
// that the library shows, others may bind to, and then it can't be unloaded.
TEST_P(PlugInTest, ShowsItsRegisteredClassesAndItsEntryPoints) {
    const std::string command = "nm -D -P --defined-only '" + std::string(GetParam().path) + "'";
    const std::unique_ptr<FILE, int (*)(FILE*)> symbols(popen(command.c_str(), "r"), pclose);
    ASSERT_TRUE(symbols);
    int registeredCount = 0;
    std::set<std::string> others;
    char name[4096];
    while (std::fscanf(symbols.get(), "%4095s %*[^\n]", name) == 1) {
        if (!std::strstr(name, "TStaticFactory")) {
            others.insert(name);
            continue;
        }
        ++registeredCount;
        const void* address = dlsym(FindLoaded(GetParam()).get(), name);
        ASSERT_TRUE(address) << name;
        EXPECT_TRUE(*static_cast<const bool*>(address)) << name;
    }
    EXPECT_EQ(registeredCount, 152);
    EXPECT_EQ(others,
              (std::set<std::string>{"DllUnregisterServer", "NewPlugIn", "_PI_GetRoutineDescriptor"}));
}

TEST_P(PlugInTest, TellsWhatItIs) {
    const SPlugInType type = library_.GetPlugIn().GetType(0);
    EXPECT_EQ(library_.GetPlugIn().GetTypeCount(), 1);
    EXPECT_EQ(type.inputs, GetParam().channels);
    EXPECT_EQ(type.outputs, GetParam().channels);

    CHostInstance instance(library_);
    ASSERT_EQ(instance.GetControlCount(), GetParam().controls);
    EXPECT_EQ(instance.GetControlName(instance.GetEffect().GetMasterBypass()), "Bypass");
    std::set<std::string> names;
    for (int i = 1; i <= instance.GetControlCount(); ++i) {
        EXPECT_TRUE(names.insert(instance.GetControlName(i)).second) << instance.GetControlName(i);
        EXPECT_NE(instance.GetControlText(i), "") << instance.GetControlName(i);
        // What a control shows can be typed again, whatever it stands at.
        for (const int32_t value : {HOST_CONTROL_MIN, -1'000'000'000, 0, 1'234'567'890, HOST_CONTROL_MAX}) {
            instance.MoveControl(i, value);
            const std::string text = instance.GetControlText(i);
            ASSERT_TRUE(instance.MoveControlToText(i, text)) << instance.GetControlName(i) << " " << text;
            EXPECT_EQ(instance.GetControlText(i), text) << instance.GetControlName(i);
        }
    }
}

TEST_P(PlugInTest, MetersShowNothingBeforeTheFirstSound) {
    const CHostInstance instance(library_);
    int meters = 0;
    for (int i = 1; i <= instance.GetControlCount(); ++i) {
        if (instance.GetControlName(i).rfind("OUT:", 0) != 0) continue;
        EXPECT_EQ(instance.GetControlText(i), "-60.0") << instance.GetControlName(i);
        ++meters;
    }
    EXPECT_EQ(meters, 24 * GetParam().channels);
}

// The same sound, however the host cuts it into blocks.
TEST_P(PlugInTest, PlaysAtEveryRateInBlocksOfEveryLength) {
    constexpr int Length = 16384;
    for (const double rate : {22050., 44100., 48000., 88200., 96000., 192000.}) {
        SHostSettings settings;
        settings.rate = rate;
        std::vector<std::vector<float>> expected;
        for (const int block : {Length, 1, 7, 64, 512, 1000, 8192}) {
            CHostInstance instance(library_, settings);
            TestSound sound(instance, Length);
            const TestSound unplayed(instance, Length);
            for (int done = 0; done < Length; done += block) {
                float *in[2], *out[2];
                for (int channel = 0; channel < GetParam().channels; ++channel) {
                    in[channel] = sound.inputs[channel] + done;
                    out[channel] = sound.outputs[channel] + done;
                }
                instance.Render(in, out, std::min(block, Length - done));
            }
            for (int channel = 0; channel < GetParam().channels; ++channel) {
                if (block == Length) {
                    expected.push_back(sound.GetOutput(channel));
                    double power = 0, inputPower = 0;
                    for (int i = 0; i < Length; ++i) {
                        power += std::pow(sound.outputs[channel][i], 2);
                        inputPower += std::pow(unplayed.inputs[channel][i], 2);
                    }
                    EXPECT_NEAR(power / inputPower, 1, 0.02) << rate;
                }
                EXPECT_EQ(sound.GetOutput(channel), expected[channel]) << rate << " in blocks of " << block;
            }
        }
    }
}

// A tone on a crossover reaches the band below it with half its level.
TEST_P(PlugInTest, CrossoversKeepTheirFrequencyAtEveryRate) {
    for (const int rate : {44100, 96000, 192000}) {
        SHostSettings settings;
        settings.rate = rate;
        CHostInstance instance(library_, settings);
        instance.MoveControlToText(instance.FindControl("B2 Solo"), "On"); // up to 400 Hz
        TestSound sound(instance, rate);
        for (int i = 0; i < rate; ++i)
            sound.inputs[0][i] = static_cast<float>(std::sin(2 * M_PI * 400 * i / rate));
        instance.Render(sound.inputs, sound.outputs, 64);
        instance.Render(sound.inputs, sound.outputs, rate);
        const std::vector<float>& result = sound.GetOutput(0);
        EXPECT_NEAR(*std::max_element(result.begin() + rate / 2, result.end()), 0.5, 0.01) << rate;
    }
}

// After any automation the plug-in sounds as one that was never touched.
TEST_P(PlugInTest, FindsBackFromRandomAutomation) {
    constexpr int Block = 64;
    CHostInstance instance(library_), untouched(library_);
    TestSound sound(instance, Block), reference(untouched, Block);
    std::mt19937 random(7);
    for (int block = 0; block < 3000; ++block) {
        if (block < 500) MoveAllAtRandom(instance, random);
        if (block == 500)
            for (int i = 1; i <= instance.GetControlCount(); ++i)
                instance.MoveControl(i, instance.GetControlDefault(i));
        sound.Fill();
        reference.Fill();
        instance.Render(sound.inputs, sound.outputs, Block);
        untouched.Render(reference.inputs, reference.outputs, Block);
        ASSERT_TRUE(std::isfinite(sound.GetPeak())) << block;
    }
    for (int channel = 0; channel < GetParam().channels; ++channel)
        for (int i = 0; i < Block; ++i)
            EXPECT_NEAR(sound.outputs[channel][i], reference.outputs[channel][i], 1e-5);
}

// A project opens elsewhere, where numbers are written with a comma, and saves as the same text.
TEST_P(PlugInTest, StatesTravel) {
    std::mt19937 random(3);
    for (int round = 0; round < 20; ++round) {
        CHostInstance instance(library_);
        if (round > 0) MoveAllAtRandom(instance, random);
        const std::string state = instance.SaveState();
        ASSERT_NE(state, "");
        EXPECT_TRUE(instance.IsStateEqual(state));

        const CommaLocale locale;
        CHostInstance other(library_);
        ASSERT_TRUE(other.LoadState(state));
        EXPECT_EQ(other.SaveState(), state);
        EXPECT_TRUE(other.IsStateEqual(state));
        for (int i = 1; i <= instance.GetControlCount(); ++i) {
            if (instance.GetControlName(i).compare(0, 4, "OUT:") == 0) continue;
            EXPECT_EQ(other.GetControlText(i), instance.GetControlText(i)) << instance.GetControlName(i);
        }
        const int bands = other.FindControl("Bands");
        other.MoveControlToText(bands, other.GetControlText(bands) == "3" ? "5" : "3");
        EXPECT_FALSE(other.IsStateEqual(state));
    }
}

// Nothing that a damaged project holds gets further than into the ranges of the controls.
TEST_P(PlugInTest, DamagedStatesLeaveSaneValues) {
    CHostInstance instance(library_);
    std::mt19937 random(11);
    MoveAllAtRandom(instance, random);
    const std::string good = instance.SaveState();
    TestSound sound(instance, 64);

    std::vector<std::string> states = {"",
                                       "<",
                                       std::string(100'000, '<'),
                                       std::string("\0\0", 2),
                                       "<Preset><version>9</version></Preset>",
                                       "<Preset><inputParams/></Preset>"};
    for (const char* value : {"1e30", "-1e30", "nan", "inf", "-7", "x", ""}) {
        std::string text = "<Preset><version>2</version><inputParams><paramCount>2000000000</paramCount>";
        for (int i = 0; i < instance.GetControlCount(); ++i)
            text += "<param" + std::to_string(i) + ">" + value + "</param" + std::to_string(i) + ">";
        states.push_back(text + "</inputParams></Preset>");
    }
    for (int i = 0; i < 300; ++i) {
        std::string text = good;
        for (int damage = random() % 8; damage >= 0 && !text.empty(); --damage) {
            const std::size_t at = random() % text.size();
            switch (random() % 4) {
            case 0:
                text[at] = static_cast<char>(random());
                break;
            case 1:
                text.erase(at, random() % 50);
                break;
            case 2:
                text.insert(at, text.substr(random() % text.size(), random() % 50));
                break;
            case 3:
                text.resize(at + 1);
                break;
            }
        }
        states.push_back(text);
    }
    for (const std::string& state : states) {
        instance.LoadState(state);
        for (int i = 0; i < 3; ++i)
            instance.Render(sound.inputs, sound.outputs, 64);
        ASSERT_TRUE(std::isfinite(sound.GetPeak())) << state;
    }
    // Each control still shows something that it can also be set to.
    CHostInstance fresh(library_);
    const std::vector<std::string> texts = GetControlTexts(instance);
    for (int i = 1; i <= instance.GetControlCount(); ++i) {
        if (instance.GetControlName(i).compare(0, 4, "OUT:") == 0) continue;
        ASSERT_TRUE(fresh.MoveControlToText(i, instance.GetControlText(i)));
        EXPECT_EQ(fresh.GetControlText(i), instance.GetControlText(i)) << texts[i - 1];
    }
}

TEST_P(PlugInTest, SteadyBlocksAllocateNothing) {
    CHostInstance instance(library_);
    TestSound sound(instance, 64);
    instance.Render(sound.inputs, sound.outputs, 64);
    instance.Render(sound.inputs, sound.outputs, 64);
    // The output data is due every 20 ms, in 13 or 14 blocks. Crossovers and gains that move change the
    // curves.
    const int frequency = instance.FindControl("Freq 1-2"), gain = instance.FindControl("B2 Gain");
    for (int block = 0; block < 1000; ++block) {
        if (frequency) instance.MoveControl(frequency, block * 1'000'000);
        if (gain) instance.MoveControl(gain, block * 1'000'000);
        const AllocationCounter counter;
        instance.Render(sound.inputs, sound.outputs, 64);
        ASSERT_EQ(counter.GetCount(), 0) << block;
    }

    TestSound longer(instance, 5000);
    const AllocationCounter longerCounter;
    instance.Render(longer.inputs, longer.outputs, 5000);
    EXPECT_EQ(longerCounter.GetCount(), 0);

    // The bypass is used while an instance hasn't heard anything yet.
    CHostInstance silent(library_);
    for (int channel = 0; channel < silent.GetInputs(); ++channel)
        std::fill_n(sound.inputs[channel], 64, 0.0f);
    silent.Render(sound.inputs, sound.outputs, 64);
    silent.MoveControl(silent.GetEffect().GetMasterBypass(), INT_MAX);
    const AllocationCounter counter;
    silent.Render(sound.inputs, sound.outputs, 64);
    EXPECT_EQ(counter.GetCount(), 0);
}

// The editor's place: opened for its size and then to be seen, again and again.
TEST_P(PlugInTest, EditorOpensAndCloses) {
    CHostInstance instance(library_);
    const HWND window = CreateWindowExA(0, "STATIC", "Host", WS_OVERLAPPED | WS_VISIBLE, 0, 0, 800, 600,
                                        nullptr, nullptr, nullptr, nullptr);
    ASSERT_TRUE(window);
    std::size_t handles = 0;
    for (int i = 0; i < 20; ++i) {
        SHostRect rect = {};
        ASSERT_EQ(instance.GetEffect().GetViewRect(rect), HOST_OK);
        EXPECT_GT(rect.right, rect.left);
        EXPECT_GT(rect.bottom, rect.top);
        instance.ShowEditor(window, {10, 20});
        const HWND editor = GetWindow(window, GW_CHILD);
        ASSERT_TRUE(editor);
        Desktop::ProcessMessages();
        EXPECT_TRUE(IsWindowVisible(editor));
        instance.ShowEditor(nullptr);
        EXPECT_FALSE(GetWindow(window, GW_CHILD));
        if (i == 1) handles = Desktop::CountHandles();
    }
    EXPECT_EQ(Desktop::CountHandles(), handles);
    DestroyWindow(window);
}

// Hosts that are missing something, or have too much of it.
TEST_P(PlugInTest, AwkwardHosts) {
    struct {
        const char* name;
        SHostSettings settings;
    } cases[] = {{"no MIDI service", {}},      {"no MIDI input", {}}, {"no MIDI output", {}},
                 {"the echo comes later", {}}, {"no inputs", {}},     {"one output", {}},
                 {"more channels", {}},        {"no outputs", {}}};
    cases[0].settings.midi = HOST_FAILED;
    cases[1].settings.acceptsMidiInput = false;
    cases[2].settings.acceptsMidiOutput = false;
    cases[3].settings.echoesAtOnce = false;
    cases[4].settings.inputs = 0;
    cases[5].settings.outputs = 1;
    cases[6].settings.inputs = cases[6].settings.outputs = 5;
    cases[7].settings.outputs = 0;
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        CHostInstance instance(library_, c.settings);
        EXPECT_EQ(instance.GetControlCount(), GetParam().controls);
        std::vector<std::vector<float>> in(5, std::vector<float>(64, 0.5f)), out(5, std::vector<float>(64));
        float* inputs[] = {in[0].data(), in[1].data(), in[2].data(), in[3].data(), in[4].data()};
        float* outputs[] = {out[0].data(), out[1].data(), out[2].data(), out[3].data(), out[4].data()};
        const unsigned char message[] = {0xB0, 7, 64};
        for (const int samples : {64, 0, 1, 63, 64}) {
            instance.QueueMidi(message);
            instance.Render(inputs, outputs, samples);
        }
        const std::string state = instance.SaveState();
        ASSERT_TRUE(instance.LoadState(state));
        instance.Echo();
        EXPECT_EQ(instance.SaveState(), state);
        const bool isHeard = instance.GetInputs() > 0 && instance.GetOutputs() > 0;
        EXPECT_EQ(std::abs(out[0][63]) > 0.01f, isHeard);
        EXPECT_EQ(out[4][63], 0);
    }
}

// A controller moves a parameter, and the host records it as automation.
TEST_P(PlugInTest, MidiControlsParameters) {
    SHostSettings settings;
    settings.logsControls = true;
    CHostInstance instance(library_, settings);
    const int one = instance.FindControl("B1 Gain");
    const int gain = one ? one : instance.FindControl("B1 Gain Ch1");
    const std::string setting = std::to_string(gain - 1);
    ASSERT_TRUE(instance.LoadState("<Preset><version>2</version><MIDIInputDefault>0</MIDIInputDefault>"
                                   "<MIDIInputSettings><setting" +
                                   setting +
                                   "><version>1</version><channel>1</channel><number>7</number>"
                                   "<enabled>1</enabled><curve>Linear</curve><min>-10</min><max>10</max>"
                                   "</setting" +
                                   setting + "></MIDIInputSettings></Preset>"));
    instance.TakeControlEvents();
    TestSound sound(instance, 64);
    const unsigned char otherChannel[] = {0xB1, 7, 0}, note[] = {0x90, 7, 0}, up[] = {0xB0, 7, 127};
    instance.QueueMidi(otherChannel);
    instance.QueueMidi(note);
    instance.Render(sound.inputs, sound.outputs, 64);
    EXPECT_EQ(instance.GetControlText(gain), "+0.0");
    instance.QueueMidi(up);
    instance.Render(sound.inputs, sound.outputs, 64);
    EXPECT_EQ(instance.GetControlText(gain), "+10.0");
    std::vector<CHostInstance::SControlEvent> events = instance.TakeControlEvents();
    events.erase(std::remove_if(events.begin(), events.end(), [&](const auto& e) { return e.index != gain; }),
                 events.end());
    ASSERT_EQ(events.size(), 1u);
    EXPECT_EQ(events[0].kind, CHostInstance::SControlEvent::Write);
}

// Hosts ask for controls that they have seen in another version of the plug-in.
TEST_P(PlugInTest, ControlsThatDontExistAreErrors) {
    CHostInstance instance(library_);
    const IPlugInEffect& effect = instance.GetEffect();
    for (const int index : {INT_MIN, -1, 0, instance.GetControlCount() + 1, INT_MAX}) {
        char text[8];
        int32_t value = 5;
        for (const HostError error :
             {effect.GetControlSteps(index, value), effect.GetControlValue(index, value),
              effect.GetControlDefault(index, value), effect.GetControlName(index, text, sizeof text),
              effect.GetControlText(index, 0, text, sizeof text),
              effect.GetControlValueFromText(index, "1", value),
              instance.GetEffect().ControlValueChanged(index, 0)})
            EXPECT_EQ(error, HOST_BAD_ARGUMENT) << index;
        EXPECT_EQ(value, 5);
    }
}

// As many bands are in use as the control shows, wherever automation and stored states put it.
TEST_P(PlugInTest, BandsAreWholeNumbers) {
    CHostInstance instance(library_);
    const int bands = instance.FindControl("Bands");
    std::mt19937 random(9);
    for (int i = 0; i < 20; ++i) {
        constexpr int32_t BetweenTwoAndThree = HOST_CONTROL_MIN / 2;
        instance.MoveControl(bands, i == 0 ? BetweenTwoAndThree : GetRandomControlValue(random));
        const std::string text = instance.GetControlText(bands), state = instance.SaveState();
        instance.MoveControlToText(bands, text);
        EXPECT_TRUE(instance.IsStateEqual(state)) << text;
    }
    const std::string param = "param" + std::to_string(bands - 2);
    ASSERT_TRUE(instance.LoadState("<Preset><inputParams><paramCount>1</paramCount><" + param + ">3.7</" +
                                   param + "></inputParams></Preset>"));
    const std::string state = instance.SaveState();
    EXPECT_EQ(instance.GetControlText(bands), "4");
    instance.MoveControlToText(bands, "4");
    EXPECT_TRUE(instance.IsStateEqual(state));
}

// A switch that automation leaves in between is what it says.
TEST_P(PlugInTest, SwitchesAreOnOrOff) {
    CHostInstance instance(library_);
    const int mute = instance.FindControl("B1 Mute");
    for (const int32_t value : {HOST_CONTROL_MIN / 2, 0, HOST_CONTROL_MAX / 2}) {
        instance.MoveControl(mute, value);
        const std::string text = instance.GetControlText(mute), state = instance.SaveState();
        instance.MoveControlToText(mute, text);
        EXPECT_TRUE(instance.IsStateEqual(state)) << text;
    }
}

// The same with a MIDI controller, wherever it stands.
TEST_P(PlugInTest, MidiSetsWholeNumbersOfBands) {
    CHostInstance instance(library_);
    const int bands = instance.FindControl("Bands");
    const std::string setting = "setting" + std::to_string(bands - 1);
    ASSERT_TRUE(instance.LoadState("<Preset><MIDIInputDefault>0</MIDIInputDefault><MIDIInputSettings><" +
                                   setting +
                                   "><number>7</number><enabled>1</enabled><min>1</min><max>7</max></" +
                                   setting + "></MIDIInputSettings></Preset>"));
    TestSound sound(instance, 64);
    std::set<std::string> texts;
    for (unsigned char value = 0; value < 128; value += 5) {
        const unsigned char message[] = {0xB0, 7, value};
        instance.QueueMidi(message);
        instance.Render(sound.inputs, sound.outputs, 64);
        const std::string text = instance.GetControlText(bands), state = instance.SaveState();
        texts.insert(text);
        instance.MoveControlToText(bands, text);
        EXPECT_TRUE(instance.IsStateEqual(state)) << int(value) << " shows " << text;
    }
    EXPECT_EQ(texts.size(), 7u);
}

// A tap is over before the next block.
TEST_P(PlugInTest, TheShortestClickResetsAPeak) {
    CHostInstance instance(library_);
    TestSound sound(instance, 512);
    const auto play = [&] {
        for (int i = 0; i < 20; ++i)
            instance.Render(sound.inputs, sound.outputs, 512);
    };
    int peak = 1;
    while (instance.GetControlName(peak).rfind("OUT:B1 Max Peak", 0) != 0)
        ++peak;
    const int reset = instance.FindControl("B1 Reset Max");
    play();
    for (int channel = 0; channel < GetParam().channels; ++channel)
        std::fill_n(sound.inputs[channel], 512, 0.0f);
    play();
    const std::string loud = instance.GetControlText(peak);
    for (const int32_t value : {INT32_MAX, INT32_MIN})
        instance.MoveControl(reset, value);
    play();
    EXPECT_NE(instance.GetControlText(peak), loud);
    EXPECT_EQ(instance.GetControlText(reset), "0");
}

// What was set before is no change: a bounce right after loading is the same as a later one.
TEST_P(PlugInTest, MixesTheFirstSoundLikeAnyOther) {
    TestSound silence(CHostInstance(library_), 512);
    for (int channel = 0; channel < GetParam().channels; ++channel)
        std::fill_n(silence.inputs[channel], 512, 0.0f);
    const auto play = [&](CHostInstance& played) {
        TestSound sound(played, 512);
        played.Render(sound.inputs, sound.outputs, 512);
        return sound.GetOutput(0);
    };
    const auto rest = [&](CHostInstance& resting) {
        for (int i = 0; i < 400; ++i)
            resting.Render(silence.inputs, silence.outputs, 512);
    };
    for (const char* bypass : {"Off", "On"}) {
        CHostInstance fresh(library_), rested(library_);
        for (CHostInstance* set : {&fresh, &rested}) {
            EXPECT_TRUE(set->MoveControlToText(set->FindControl("Freq 1-2"), "200"));
            EXPECT_TRUE(set->MoveControlToText(set->FindControl("B2 Mute"), "On"));
            EXPECT_TRUE(set->MoveControlToText(1, bypass));
        }
        rest(rested);
        const std::vector<float> first = play(fresh);
        EXPECT_EQ(first, play(rested)) << bypass;
        rest(fresh);
        EXPECT_EQ(first, play(fresh)) << bypass;
    }
}

// The bypass takes 10 ms, and turns round from wherever it has got to.
TEST_P(PlugInTest, BypassFades) {
    constexpr int Block = 220; // half of the fade
    CHostInstance instance(library_);
    TestSound sound(instance, Block);
    for (int channel = 0; channel < GetParam().channels; ++channel)
        std::fill_n(sound.inputs[channel], Block, 0.5f);
    // Nothing of a constant comes through the other bands.
    instance.MoveControlToText(instance.FindControl("B1 Mute"), "On");
    for (int i = 0; i < 1000; ++i)
        instance.Render(sound.inputs, sound.outputs, Block);
    const struct {
        const char* bypass;
        float end; // of the block
    } blocks[] = {{"On", 0.25f}, {"Off", 0},     {"On", 0.25f}, {"On", 0.5f},
                  {"On", 0.5f},  {"Off", 0.25f}, {"Off", 0},    {"Off", 0}};
    float last = 0;
    for (const auto& block : blocks) {
        instance.MoveControlToText(1, block.bypass);
        instance.Render(sound.inputs, sound.outputs, Block);
        for (int i = 0; i < Block; ++i) {
            ASSERT_NEAR(sound.outputs[0][i], last, 0.0012) << i;
            last = sound.outputs[0][i];
        }
        EXPECT_NEAR(last, block.end, 0.003);
    }
}

// Also for hosts that render whole songs in few blocks.
TEST_P(PlugInTest, LongBlocksFollowAsSoonAsShortOnes) {
    constexpr int Block = 8192, Late = 1100; // 25 ms
    CHostInstance instance(library_);
    TestSound sound(instance, Block);
    const auto play = [&] {
        for (int channel = 0; channel < GetParam().channels; ++channel)
            std::fill_n(sound.inputs[channel], Block, 0.5f);
        instance.Render(sound.inputs, sound.outputs, Block);
        return sound.outputs[0][Late];
    };
    for (int i = 0; i < 6; ++i) // until the constant has gone through the crossovers
        play();
    for (const char* control : {"B1 Gain", "B1 Gain Ch1"})
        if (const int index = instance.FindControl(control)) instance.MoveControlToText(index, "-6.02");
    EXPECT_NEAR(play(), 0.25f, 0.005);
    instance.MoveControlToText(instance.FindControl("B1 Mute"), "On");
    EXPECT_NEAR(play(), 0, 0.005);
}

// Presets bring both: nobody hears the loud band with which the bypass comes and goes.
TEST_P(PlugInTest, WhatChangesWithTheBypassStaysUnheard) {
    constexpr int Block = 512;
    CHostInstance instance(library_);
    TestSound sound(instance, Block);
    const auto set = [&](const char* bypass, const char* gain) {
        instance.MoveControlToText(1, bypass);
        for (const char* control : {"B1 Gain", "B1 Gain Ch1", "B1 Gain Ch2"})
            if (const int index = instance.FindControl(control)) instance.MoveControlToText(index, gain);
        for (int i = 0; i < 20; ++i) {
            for (int channel = 0; channel < GetParam().channels; ++channel)
                std::fill_n(sound.inputs[channel], Block, 0.5f);
            instance.Render(sound.inputs, sound.outputs, Block);
            EXPECT_NEAR(sound.outputs[0][0], 0.5f, 0.02) << bypass;
            EXPECT_LT(sound.GetPeak(), 0.52f) << bypass;
        }
    };
    for (int i = 0; i < 100; ++i) { // until the constant has gone through the crossovers
        for (int channel = 0; channel < GetParam().channels; ++channel)
            std::fill_n(sound.inputs[channel], Block, 0.5f);
        instance.Render(sound.inputs, sound.outputs, Block);
    }
    set("On", "12");
    set("Off", "0");
    set("On", "0");
    set("On", "12");
    set("Off", "0");
}

// Meters may leave as controllers and as automation, each where it was asked for.
TEST_P(PlugInTest, OutputsBecomeMidiAndAutomation) {
    SHostSettings settings;
    settings.logsControls = true;
    CHostInstance instance(library_, settings);
    int first = 1;
    while (instance.GetControlName(first).compare(0, 4, "OUT:") != 0)
        ++first;
    const std::string rest = "<enabled>1</enabled><curve>Linear</curve><min>-60</min><max>10</max>";
    ASSERT_TRUE(instance.LoadState(
        "<Preset><version>2</version><MIDIOutputDefault>0</MIDIOutputDefault><MIDIOutputSettings>"
        "<setting0><version>1</version><channel>2</channel><number>7</number>" +
        rest + "</setting0><setting1><version>1</version><channel>0</channel><number>8</number>" + rest +
        "</setting1><setting2><version>1</version><channel>1</channel><number>200</number>" + rest +
        "</setting2></MIDIOutputSettings><AutomationOutputDefault>0</AutomationOutputDefault>"
        "<AutomationOutputSettings><setting1><version>1</version><enabled>1</enabled></setting1>"
        "</AutomationOutputSettings></Preset>"));
    instance.TakeControlEvents();
    TestSound sound(instance, 512);
    for (int i = 0; i < 50; ++i)
        instance.Render(sound.inputs, sound.outputs, 512);

    const auto messages = instance.TakeMidiOutput();
    ASSERT_FALSE(messages.empty());
    for (const auto& message : messages) {
        EXPECT_EQ(message[0], 0xB1);
        EXPECT_EQ(message[1], 7);
    }
    const double level = std::stod(instance.GetControlText(first));
    EXPECT_NE(level, 0);
    EXPECT_NEAR(messages.back()[2], (level + 60) / 70 * 127, 1);

    const auto events = instance.TakeControlEvents();
    EXPECT_FALSE(events.empty());
    for (const auto& event : events)
        EXPECT_EQ(event.index, first + 1);

    for (int channel = 0; channel < GetParam().channels; ++channel)
        std::fill_n(sound.inputs[channel], 512, 0.0f);
    for (int i = 0; i < 200; ++i)
        instance.Render(sound.inputs, sound.outputs, 512);
    EXPECT_LT(std::stod(instance.GetControlText(first)), level - 20) << "the meter has fallen";
}

// A fault of a plug-in's own would show up in the others: they share the process.
TEST(PlugInsTest, LiveSideBySide) {
    std::vector<std::unique_ptr<CHostLibrary>> libraries;
    std::vector<std::unique_ptr<CHostInstance>> instances;
    for (const TestPlugIn& plugIn : TestPlugIns) {
        libraries.push_back(std::make_unique<CHostLibrary>(plugIn.path));
        instances.push_back(std::make_unique<CHostInstance>(*libraries.back()));
        instances.back()->MoveControlToText(instances.back()->FindControl("Bands"),
                                            std::to_string(1 + libraries.size()));
    }
    for (std::size_t i = 0; i < instances.size(); ++i) {
        TestSound sound(*instances[i], 512);
        instances[i]->Render(sound.inputs, sound.outputs, 512);
        EXPECT_GT(sound.GetPeak(), 0.1f);
        EXPECT_EQ(instances[i]->GetControlText(instances[i]->FindControl("Bands")), std::to_string(2 + i));
        EXPECT_EQ(instances[i]->GetControlCount(), TestPlugIns[i].controls);
    }
    // They go in another order than they came.
    instances.erase(instances.begin());
    libraries.erase(libraries.begin());
    EXPECT_FALSE(FindLoaded(TestPlugIns[0]));
    EXPECT_TRUE(FindLoaded(TestPlugIns[1]));
    TestSound sound(*instances[1], 512);
    instances[1]->Render(sound.inputs, sound.outputs, 512);
    EXPECT_GT(sound.GetPeak(), 0.1f);
}

} // namespace
