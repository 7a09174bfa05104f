// Music plays on one thread; on others happens everything that a session brings.
#include "tests/host/TestPlugIns.h"

#include <desktop.h>
#include <dlfcn.h>
#include <windows.h>

#include <gtest/gtest.h>

#include <atomic>
#include <fstream>
#include <functional>
#include <memory>

namespace {

// Runs plug-in instances from several threads at once and checks that they stay usable. The
// largest test plays one instance on an audio thread while others move its controls, load its
// state, queue MIDI, make further instances and open its editor; the audio thread decides when all
// stop. Its length and seed come from a table of sessions. Smaller tests cover first instances
// made together, an instance that goes while linked controls move, and states saved from two
// threads.
struct Session {
    const char* name;
    const char* path;
    double seconds; // of music
    int seed;
    bool changesSettings; // the user's, for which this mono plug-in has a function
};
// The two long ones run side by side.
constexpr Session Sessions[] = {{"Mono", PLUGIN_mono_settings, 300, 1, true},
                                {"MonoAgain", PLUGIN_mono_settings, 300, 3, true},
                                {"Dual", PLUGIN_dual, 20, 1, false},
                                {"Stereo", PLUGIN_stereo, 20, 1, false}};

class SessionThreadsTest : public testing::TestWithParam<Session> {};
INSTANTIATE_TEST_SUITE_P(All, SessionThreadsTest, testing::ValuesIn(Sessions),
                         [](const auto& info) { return info.param.name; });

// The audio thread sets the length: when its music ends, or a peak isn't finite, it sets isOver,
// and the other threads and the editor loop on the main thread leave at their next check. Then
// comes a comparison with the instance that took no part.
TEST_P(SessionThreadsTest, EverythingHappensWhileMusicPlays) {
    constexpr int Block = 512;
    const CHostLibrary library(GetParam().path);
    CHostInstance instance(library), untouched(library);
    const std::string atRest = instance.SaveState();
    void (*changeSettings)(int) = nullptr;
    if (GetParam().changesSettings) {
        // RTLD_NOLOAD finds a library that is already in the process and doesn't load another, so
        // the function acts on the data that the playing instance uses. The dlclose at the end of
        // the block gives back just this reference.
        const std::unique_ptr<void, int (*)(void*)> loaded(dlopen(GetParam().path, RTLD_LAZY | RTLD_NOLOAD),
                                                           dlclose);
        changeSettings = reinterpret_cast<void (*)(int)>(dlsym(loaded.get(), "ChangeUserSettings"));
        // This has to come before the first thread starts. An assertion that returned while a
        // thread is still joinable would end the whole program.
        ASSERT_TRUE(changeSettings);
    }

    std::atomic<bool> isOver{false};
    // Plays whole blocks and stops with false at the first peak that isn't finite. 300 s are 300 *
    // 44100 / 512 = 25839 blocks, 2 s are 172.
    const auto play = [&](CHostInstance& player, TestSound& sound, double seconds) {
        std::mt19937 random(5);
        for (int block = static_cast<int>(seconds * 44100 / Block); block > 0; --block) {
            // A control change on the first MIDI channel, with a random controller and value, both
            // from 0 to 127.
            const unsigned char message[] = {0xB0, static_cast<unsigned char>(random() % 128),
                                             static_cast<unsigned char>(random() % 128)};
            // Once the session is over nothing is queued, so the comparison at the end hears both
            // instances without controllers.
            if (!isOver) player.QueueMidi(message);
            player.Render(sound.inputs, sound.outputs, Block);
            if (!std::isfinite(sound.GetPeak())) return false;
        }
        return true;
    };
    // The action moves into the thread's own closure, as the parameter is gone when repeat
    // returns. What the action itself refers to has to live until the thread is joined.
    const auto repeat = [&](std::function<void(int)> action) {
        return std::thread([&isOver, action = std::move(action)] {
            for (int i = 0; !isOver; ++i) {
                action(i);
                std::this_thread::sleep_for(std::chrono::milliseconds(2));
            }
        });
    };
    const auto automate = [&](int seed) {
        // The generator is made here from the seed and kept in the lambda, so each thread has its
        // own and shares just the instance.
        return [&, random = std::mt19937(seed)](int) mutable {
            // Controls are counted from 1 here: the remainder is 0 to count - 1, so the number is
            // 1 to count.
            instance.MoveControl(1 + random() % instance.GetControlCount(), GetRandomControlValue(random));
        };
    };

    TestSound sound(instance, Block);
    bool isSane = false;
    std::thread audio([&] {
        // Written before isOver and read after the join, so a plain bool will do. isOver is set
        // after a failure too, or the other threads would run on for ever.
        isSane = play(instance, sound, GetParam().seconds);
        isOver = true;
    });
    std::thread others[] = {
        repeat(automate(GetParam().seed)),
        repeat(automate(GetParam().seed + 1)),
        repeat([&](int) { EXPECT_TRUE(instance.LoadState(instance.SaveState())); }),
        repeat([&](int) {
            // Makes, plays and destroys an instance of the same library in each pass, so whatever
            // the instances share is taken and given back while the first one plays.
            CHostInstance another(library);
            TestSound itsSound(another, Block);
            another.Render(itsSound.inputs, itsSound.outputs, Block);
        }),
        repeat([&](int i) {
            const unsigned char message[] = {0xB0, 1, static_cast<unsigned char>(i % 128)};
            instance.QueueMidi(message);
        }),
        repeat([&](int i) {
            // Without the function this thread has nothing to do and just waits for the end.
            if (changeSettings) changeSettings(i);
        }),
    };
    const HWND window = CreateWindowExA(0, "STATIC", "Host", WS_OVERLAPPED | WS_VISIBLE, 0, 0, 800, 600,
                                        nullptr, nullptr, nullptr, nullptr);
    // The editor opens and closes on the main thread, which also made the window. Each pass ends
    // with the editor closed, so the window can be destroyed after the loop.
    while (!isOver) {
        instance.ShowEditor(window);
        Desktop::ProcessMessages();
        instance.ShowEditor(nullptr);
    }
    DestroyWindow(window);
    audio.join();
    for (std::thread& thread : others)
        thread.join();
    EXPECT_TRUE(isSane);
    instance.Render(sound.inputs, sound.outputs, Block); // with the last MIDI messages

    // Back at rest, it sounds as an instance that nobody touched.
    ASSERT_TRUE(instance.LoadState(atRest));
    TestSound reference(untouched, Block);
    ASSERT_TRUE(play(instance, sound, 2));
    ASSERT_TRUE(play(untouched, reference, 2));
    // Compares the last of the 172 blocks, on the first output, so 171 blocks have passed in which
    // the remains of the session can fade.
    for (int i = 0; i < Block; ++i)
        ASSERT_NEAR(sound.outputs[0][i], reference.outputs[0][i], 1e-5) << i;
}

// A project opens with plug-ins of all kinds. Nobody has made yet what their instances share.
TEST(LoadingThreadsTest, FirstInstancesComeTogether) {
    const CHostLibrary libraries[] = {CHostLibrary(PLUGIN_mono), CHostLibrary(PLUGIN_dual),
                                      CHostLibrary(PLUGIN_stereo)};
    std::atomic<bool> isStarted{false};
    std::vector<std::thread> threads;
    for (const CHostLibrary& library : libraries) {
        for (int i = 0; i < 2; ++i) {
            // The reference to the library points into the array, not at the loop variable, so it
            // stays valid after the loop. Three libraries with two threads each make six.
            threads.emplace_back([&] {
                // Threads start one after another; waiting here lets their constructors run at
                // nearly the same time.
                while (!isStarted)
                    std::this_thread::yield();
                // The instance is a temporary, so it is also destroyed on this thread, perhaps
                // while others are still being made.
                EXPECT_GT(CHostInstance(library).GetControlCount(), 0);
            });
        }
    }
    isStarted = true;
    for (std::thread& thread : threads)
        thread.join();
}

// A model file links two controls. Its thread still moves them while the mixer is taken from its track.
TEST(LinkingThreadsTest, AMixerGoesWhileItsControlsMove) {
    const std::filesystem::path folder = GetTestHome() / "linked", model = folder / "tessel_mono data/Model";
    std::filesystem::create_directories(model);
    // The stream is a temporary and closes at the end of this statement, so the model is complete
    // before the library is loaded.
    std::ofstream(model / "model.model") << "<MODEL><PARAM_LINK from='dsp.input5' to='dsp.input12'/></MODEL>";
    std::filesystem::copy_file(PLUGIN_mono, folder / "tessel_mono.so");
    const CHostLibrary library(folder / "tessel_mono.so");
    CHostInstance instance(library);
    instance.MoveControlToText(instance.FindControl("B1 Gain"), "-3");
    const int linked = instance.FindControl("B2 Gain");
    // The linked control follows some time later, so this asks up to 1000 times, 10 ms apart:
    // about 10 s at most. The test ends soon after the value arrives, and the instance goes before
    // its library.
    for (int i = 0; i < 1000 && instance.GetControlText(linked) != "-3.0"; ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    EXPECT_EQ(instance.GetControlText(linked), "-3.0");
}

// A host saves its project while it makes a backup of it.
TEST(SavingThreadsTest, EveryThreadGetsAWholeState) {
    const CHostLibrary library(PLUGIN_stereo);
    CHostInstance instance(library);
    // Runs on two threads with different seeds. Each moves a control before it saves, so a state
    // is written while the other thread changes values; the closing tag shows that the text wasn't
    // cut short.
    const auto save = [&](int seed) {
        std::mt19937 random(seed);
        for (int i = 0; i < 300; ++i) {
            instance.MoveControl(1 + random() % instance.GetControlCount(), GetRandomControlValue(random));
            const std::string state = instance.SaveState();
            ASSERT_NE(state.find("</Preset>"), std::string::npos) << state;
        }
    };
    std::thread other([&] { save(1); });
    save(2);
    other.join();
}

} // namespace
