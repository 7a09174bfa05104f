// The host program: what it plays and writes, and what it says when that can't be.
#include "host/Play.h"
#include "host/CActions.h"
#include "host/CHostLibrary.h"
#include "host/CSignalPath.h"
#include "host/States.h"
#include "tests/host/TestPlugIns.h"

#include <gtest/gtest.h>
#include <nativefile.h>
#include <png.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <csignal>
#include <cstring>
#include <fstream>
#include <sstream>

namespace {

std::string RunHost(std::vector<std::string> words) {
    std::vector<const char*> pointers;
    for (const std::string& word : words)
        pointers.push_back(word.c_str());
    std::ostringstream out;
    Play(SPlayOptions::Parse(static_cast<int>(pointers.size()), pointers.data()), out);
    return out.str();
}

std::string GetPath(const char* name) { return (GetTestHome() / name).string(); }

std::vector<float> ReadSound(const std::string& path) {
    CSoundReader reader(path);
    std::vector<float> samples(200'000);
    samples.resize(reader.Read(samples.data(), static_cast<int>(samples.size()) / reader.GetChannels()) *
                   reader.GetChannels());
    return samples;
}

// Width and height.
std::string ReadPictureSize(const std::string& path) {
    png_image image = {};
    image.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_file(&image, path.c_str())) return image.message;
    const std::string size = std::to_string(image.width) + " " + std::to_string(image.height);
    png_image_free(&image);
    return size;
}

double GetPower(const std::vector<float>& samples, std::size_t from, std::size_t to) {
    double power = 0;
    for (std::size_t i = from; i < to; ++i)
        power += samples[i] * samples[i];
    return power / (to - from);
}

TEST(PlayTest, ListsTheControls) {
    const std::string list = RunHost({PLUGIN_mono});
    EXPECT_EQ(std::count(list.begin(), list.end(), '\n'), 3 + 76);
    EXPECT_NE(list.find("\n2\tBands\t7\t4\n"), std::string::npos) << list;
    const std::string set = RunHost(
        {"--list", "--set", "Bands=6", "--set", "Freq 1-2=22 kHz", "--set", "11=48 dB/oct", PLUGIN_stereo});
    EXPECT_NE(set.find("\n2\tBands\t7\t6\n"), std::string::npos) << set;
    EXPECT_NE(set.find("\n10\tFreq 1-2\t-1\t22000\n"), std::string::npos) << set;
    EXPECT_NE(set.find("\n11\tSlope 1-2\t16\t48 dB/oct\n"), std::string::npos) << set;
}

TEST(PlayTest, MixesAFileWithAutomationAndKeepsTheState) {
    const std::string source = GetPath("in.wav"), mixed = GetPath("out.wav"), state = GetPath("state.xml");
    {
        CSoundWriter writer(source, 48000, 2);
        std::vector<float> sound(2 * 48000);
        for (std::size_t i = 0; i < sound.size(); ++i)
            sound[i] = i % 2 ? 0 : 0.5f * static_cast<float>(std::sin(i / 2 * 0.0275)); // 210 Hz on the left
        writer.Write(sound.data(), 48000);
        writer.Finish();
    }
    RunHost({"--input", source, "--output", mixed, "--tail", "0.5", "--save", state, "--block", "100", "--at",
             "0.5", "--set", "B2 Mute=On", PLUGIN_stereo});
    const std::vector<float> result = ReadSound(mixed);
    ASSERT_EQ(result.size(), 2 * 72000u);
    // The tone lies in the second band.
    EXPECT_NEAR(GetPower(result, 2 * 12000, 2 * 23990) * 2, 0.125, 0.002);
    EXPECT_LT(GetPower(result, 2 * 36000, 2 * 47000), 0.001);
    EXPECT_EQ(GetPower(result, 2 * 71000, 2 * 72000), 0);

    const std::string list = RunHost({"--list", "--load", state, PLUGIN_stereo});
    EXPECT_NE(list.find("\tB2 Mute\t2\tOn\n"), std::string::npos) << list;

    // The meters are as the sound has left them.
    const std::string meters = RunHost({"--list", "--input", source, PLUGIN_stereo});
    EXPECT_NE(meters.find("\tOUT:Peak(L)\t-1\t-6.0\n"), std::string::npos) << meters;

    // What is set from the start is in force with the first sample.
    RunHost({"--input", source, "--output", mixed, "--set", "Bypass=On", PLUGIN_stereo});
    EXPECT_EQ(ReadSound(mixed), ReadSound(source));
}

// A mono mixer takes each channel of a stereo sound in an instance of its own, and has one editor for them.
TEST(PlayTest, OneEditorMixesAllChannels) {
    const std::string source = GetPath("noise.wav"), mixed = GetPath("mixed.wav"), state = GetPath("m.xml");
    {
        CSoundWriter writer(source, 44100, 2);
        std::vector<float> sound(2 * 44100);
        for (std::size_t i = 0; i < sound.size(); ++i)
            sound[i] = static_cast<float>(i * 7919 % 1000) / 1000 - 0.5f;
        writer.Write(sound.data(), 44100);
        writer.Finish();
    }
    const auto getPowers = [&mixed] {
        std::array<double, 2> powers{};
        const std::vector<float> result = ReadSound(mixed);
        for (std::size_t i = result.size() / 2; i < result.size(); ++i)
            powers[i % 2] += result[i] * result[i];
        return powers;
    };
    // "M" of all four bands.
    const std::vector<std::string> hand = {"--at",    "0.1",     "--click", "41,346",  "--click",
                                           "167,346", "--click", "293,346", "--click", "419,346"};
    std::vector<std::string> words = {"--input", source, "--output", mixed, "--save", state, PLUGIN_mono};
    words.insert(words.begin(), hand.begin(), hand.end());
    RunHost(words);
    EXPECT_EQ(getPowers(), (std::array<double, 2>{0, 0}));
    // The same hand on what was saved lets both be heard again.
    words.insert(words.begin(), {"--load", state});
    RunHost(words);
    EXPECT_GT(getPowers()[0], 100);
    EXPECT_GT(getPowers()[1], 100);
}

TEST(PlayTest, TheHandStartsWithWhatWasSet) {
    const std::string list =
        RunHost({"--list", "--set", "B1 Gain=-12", "--drag", "66,404,66,400", PLUGIN_mono});
    const char Start[] = "\tB1 Gain\t-1\t";
    const double gain = std::atof(list.c_str() + list.find(Start) + std::strlen(Start));
    EXPECT_GT(gain, -12) << "dragged up a little";
    EXPECT_LT(gain, -8);
}

// Yesterday's command, typed again: only what comes at a time of the sound still happens.
TEST(PlayTest, AMixThatGoesOnKeepsItsControls) {
    const char* words[] = {"--set", "B1 Gain=-4", "--at", "1", "--set", "B2 Gain=-5", PLUGIN_mono};
    const SPlayOptions options = SPlayOptions::Parse(7, words);
    const CHostLibrary library(PLUGIN_mono);
    const CSignalPath path(library, nullptr, options);
    const CHostInstance& mix = *path.GetInstances()[0];
    CActions actions(options, path, nullptr, nullptr);
    EXPECT_TRUE(actions.SkipFirstSettings());
    EXPECT_FALSE(actions.SkipFirstSettings());
    actions.DoUntil(path.GetTime(1));
    EXPECT_EQ(mix.GetControlText(mix.FindControl("B1 Gain")), "+0.0");
    EXPECT_EQ(mix.GetControlText(mix.FindControl("B2 Gain")), "-5.0");
}

// With no display: a person's hand, and what they see.
TEST(PlayTest, ShowsTheEditor) {
    const std::string picture = GetPath("editor.png");
    RunHost({"--tail", "0.1", "--click", "5,5", "--drag", "5,5,9,2", "--at", "0.05", "--key", "Escape",
             "--picture", picture, PLUGIN_mono});
    std::ifstream file(picture, std::ios::binary);
    std::string start(8, '\0');
    file.read(start.data(), 8);
    EXPECT_EQ(start, "\x89PNG\r\n\x1A\n");
    // What the editor's message boxes say is printed.
    const std::string state = GetPath("wrong.state");
    std::ofstream(state)
        << "<Preset><GUI><useDefault>0</useDefault><skinFile>gone.xml</skinFile></GUI></Preset>";
    const std::string messages =
        RunHost({"--load", state, "--tail", "0.1", "--picture", picture, PLUGIN_mono});
    EXPECT_NE(messages.find("gone.xml: file does not exist"), std::string::npos) << messages;
    EXPECT_THROW(RunHost({"--drag", "1,2", PLUGIN_mono}), CHostFailure);
    EXPECT_THROW(RunHost({"--key", "Hyper", PLUGIN_mono}), CHostFailure);
}

TEST(PlayTest, ShowsASkinWithTheMixAsItIs) {
    const std::string skin = GetPath("small.xml"), state = GetPath("mine.xml"),
                      dressed = GetPath("dressed.xml"), picture = GetPath("small.png");
    std::ofstream(skin) << "<SKIN width='70' height='30'/>";
    RunHost({"--set", "B1 Gain=-7", "--save", state, PLUGIN_mono});
    RunHost({"--load", state, "--skin", skin, "--picture", picture, "--save", dressed, PLUGIN_mono});
    EXPECT_EQ(ReadPictureSize(picture), "70 30");
    EXPECT_NE(ReadState(dressed).find("small.xml</skinFile>"), std::string::npos);
    const std::string before = ReadState(state), after = ReadState(dressed);
    EXPECT_EQ(after.substr(0, after.find("<GUI>")), before.substr(0, before.find("<GUI>")));

    // A picture of another skin is no answer.
    std::ofstream(skin) << "<SKIN width='70' height='30'><ROW></SKIN>";
    EXPECT_THROW(RunHost({"--skin", skin, "--picture", picture, PLUGIN_mono}), CHostFailure);
}

TEST(PlayTest, KeepsWhatIsBeingTypedWhenTheEditorCloses) {
    const std::string skin = GetPath("field.xml"), state = GetPath("typed.state");
    std::ofstream(skin) << "<SKIN width='99' height='30'><ROW><PARAM_TEXT_EDIT_BOX param_id='dsp.input7' "
                           "width='99' height='30'/></ROW></SKIN>";
    std::ofstream(state) << "<Preset><GUI><useDefault>0</useDefault><skinFile>"
                         << NativeFile::GetWindowsPath(skin) << "</skinFile></GUI></Preset>";
    RunHost({"--load", state, "--tail", "0.1", "--click", "3,9", "--key", "1", "--save", state, PLUGIN_mono});
    const std::string list = RunHost({"--list", "--load", state, PLUGIN_mono});
    EXPECT_NE(list.find("\tFreq 1-2\t-1\t180\n"), std::string::npos) << list;
}

// It is refreshed faster than it can be painted.
TEST(PlayTest, MixesToTheEndAndUsesTheEditorWithASlowSkin) {
    const std::string skin = GetPath("slow.xml"), state = GetPath("slow.state"), mixed = GetPath("slow.wav");
    std::ofstream(skin)
        << "<SKIN width='300' height='230' refresh_time_ms='20'><FORMULA_CURVE id='c' "
           "formula='x' x_max='1' y_max='1'/><SURFACE_FROM_CURVE_OVER_TIME id='s' "
           "curve_id='c' refresh_time_ms='20'/><COLUMN><VIEW_3D width='300' height='200'>"
           "<COLOR_SURFACE_3D surface_id='s' x_positions_count='300' y_positions_count='300'/>"
           "</VIEW_3D><PARAM_TEXT_CONTROL param_id='dsp.input5' width='300' height='30'/>"
           "</COLUMN></SKIN>";
    std::ofstream(state) << "<Preset><GUI><useDefault>0</useDefault><skinFile>"
                         << NativeFile::GetWindowsPath(skin) << "</skinFile></GUI></Preset>";
    RunHost({"--load", state, "--tail", "1", "--set", "B1 Gain=-12", "--at", "0.5", "--drag",
             "150,215,150,205", "--output", mixed, "--save", state, PLUGIN_mono});
    EXPECT_EQ(ReadSound(mixed).size(), 44100u);
    const std::string list = RunHost({"--list", "--load", state, PLUGIN_mono});
    EXPECT_NE(list.find("\tB1 Gain\t-1\t+8.0\n"), std::string::npos) << list;
}

TEST(PlayTest, WritesThroughLinks) {
    const std::filesystem::path link = GetPath("link.wav"), target = GetPath("linked.wav");
    std::ofstream(target) << "old";
    std::filesystem::create_symlink(target, link);
    RunHost({"--tail", "0.1", "--output", link, PLUGIN_mono});
    EXPECT_TRUE(std::filesystem::is_symlink(link));
    EXPECT_EQ(ReadSound(target).size(), 4410u);
}

// An hour of stereo at 192 kHz has more bytes than a WAV can count.
TEST(PlayTest, OnlySoundsTooLongForAWavBecomeSomethingElse) {
    constexpr int Rate = 192000;
    const std::filesystem::path path = GetPath("long/hour.wav");
    std::filesystem::create_directory(path.parent_path());
    for (const bool isWhole : {true, false}) {
        CSoundWriter writer(path, Rate, 2, 3600LL * Rate);
        writer.Write(std::vector<float>(8, 0.5f).data(), 4);
        // Nobody waits for the rest: a hole in a file takes no room.
        for (const auto& file : std::filesystem::directory_iterator(path.parent_path()))
            if (isWhole) std::filesystem::resize_file(file, 3600LL * Rate * 2 * sizeof(float));
        writer.Finish();
        std::string start(4, ' ');
        std::ifstream(path).read(start.data(), 4);
        EXPECT_EQ(start, isWhole ? "RF64" : "RIFF");
        EXPECT_EQ(ReadSound(path), std::vector<float>(8, 0.5f));
        std::filesystem::remove(path);
    }
}

// As others end, so that a shell's loop over an album ends, too. A terminal that is closed says so twice.
TEST(PlayTest, EndsByTheSignalAndTidiesUp) {
    const std::string folder = GetPath("signals");
    for (const int signal : {SIGINT, SIGHUP}) {
        std::filesystem::create_directory(folder);
        const std::string output = folder + "/out.wav";
        const pid_t program = fork();
        if (program == 0) {
            execl(PROGRAM, PROGRAM, "--tail", "86400", "--output", output.c_str(), PLUGIN_mono, nullptr);
            _exit(1);
        }
        while (std::filesystem::is_empty(folder) && waitpid(program, nullptr, WNOHANG) == 0)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        kill(program, signal);
        if (signal == SIGHUP) kill(program, signal);
        int status = 0;
        ASSERT_EQ(waitpid(program, &status, 0), program);
        EXPECT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == signal) << status;
        EXPECT_TRUE(std::filesystem::is_empty(folder));
        std::filesystem::remove_all(folder);
    }
}

// The disk stalls while a mix is being saved, and the person loses patience.
TEST(PlayTest, GoesOnSavingWhenItIsInterruptedAgain) {
    const std::string disk = GetPath("disk"), told = GetPath("told.txt"), output = GetPath("played.wav");
    ASSERT_EQ(mkfifo(disk.c_str(), 0600), 0);
    const pid_t program = fork();
    if (program == 0) {
        if (!std::freopen(told.c_str(), "w", stderr)) _exit(1);
        execl(PROGRAM, PROGRAM, "--tail", "0.1", "--output", output.c_str(), "--save", disk.c_str(),
              PLUGIN_mono, nullptr);
        _exit(1);
    }
    // Once all has been played, it waits for the disk.
    const auto getPlayed = [&output] {
        std::ifstream file(output + ".unfinished0", std::ios::ate);
        return static_cast<long>(file.tellg());
    };
    int status = 0;
    while (getPlayed() < 4410 * 4 && waitpid(program, &status, WNOHANG) == 0)
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    for (const int milliseconds : {200, 2000}) {
        std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds));
        kill(program, SIGINT);
    }
    ASSERT_EQ(waitpid(program, &status, WNOHANG), 0);
    EXPECT_NO_THROW(ReadState(disk));
    ASSERT_EQ(waitpid(program, &status, 0), program);
    EXPECT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGINT) << status;
    EXPECT_GT(std::filesystem::file_size(told), 0);
}

// A state from the net names a skin that would fill the clipboard, and a file is named so.
TEST(PlayTest, PrintsNoOrdersToTheTerminal) {
    const std::string order = "\x1B]52;c;cm0=\x07", state = GetPath("from the net.xml");
    std::ofstream(state) << "<Preset><GUI><useDefault>0</useDefault><skinFile>Gr\xF6\xDF"
                            "e"
                         << order << "</skinFile></GUI></Preset>";
    const std::string picture = "' --picture '" + GetPath("p.png");
    for (const std::string& options : {"--load '" + state + picture, "--load 'Gr\u00F6\u00DFe" + order}) {
        const std::unique_ptr<std::FILE, int (*)(std::FILE*)> program(
            popen((PROGRAM " " + options + "' " PLUGIN_mono " 2>&1").c_str(), "r"), pclose);
        std::string printed(10'000, ' ');
        printed.resize(std::fread(printed.data(), 1, printed.size(), program.get()));
        EXPECT_NE(printed.find("Gr\u00F6\u00DFe?]52;c;cm0=?"), std::string::npos) << printed;
    }
}

TEST(PlayTest, GoesOnForEver) {
    const std::string source = GetPath("short.wav");
    {
        CSoundWriter writer(source, 44100, 1);
        writer.Write(std::vector<float>(100, 0.5f).data(), 100);
        writer.Finish();
    }
    const char* words[] = {"--block", "64", "--tail", "0.001", PLUGIN_mono};
    const SPlayOptions options = SPlayOptions::Parse(5, words);
    const CHostLibrary library(PLUGIN_mono);
    CSignalPath path(library, std::make_unique<CSoundReader>(source), options);
    const CHostInstance& instance = *path.GetInstances()[0];
    path.GetInstances()[0]->MoveControlToText(instance.FindControl("Bypass"), "On");
    std::string sound; // a letter for each block
    for (int i = 0; i < 7; ++i) {
        const int samples = path.RenderForEver(64);
        sound += samples < 64 ? 'a' : 'A';
        sound += path.GetResult()[0] > 0 ? '1' : '0';
    }
    EXPECT_EQ(sound, "A1a1a0A1a1a0A1") << "the file, the silence after it, and again";

    CSignalPath silence(library, nullptr, options);
    for (int i = 0; i < 3; ++i)
        EXPECT_GT(silence.RenderForEver(64), 0);
}

TEST(PlayTest, FailsInOneClearLineAndLeavesFilesAlone) {
    const std::string output = GetPath("kept.wav"), noise = GetPath("noise.txt");
    std::ofstream(output) << "what stood here before";
    std::ofstream(noise) << "no sound";
    std::ofstream(GetPath("cut.xml")) << "<?xml ?><Preset><version>2</ver";
    const std::string song = GetPath("song.wav"), link = GetPath("same song.wav"), dual = GetPath("dual.xml");
    const std::string fast = GetPath("fast.wav");
    CSoundWriter(song, 44100, 1).Finish();
    CSoundWriter(fast, 2147483647, 1).Finish();
    std::filesystem::create_symlink(song, link);
    RunHost({"--tail", "0.1", "--save", dual, PLUGIN_dual});
    const std::string mono = GetPath("mono.xml");
    RunHost({"--tail", "0.1", "--save", mono, PLUGIN_mono});
    unsetenv("DISPLAY"); // the machine may have one
    const struct {
        std::vector<std::string> words;
        const char* message;
    } cases[] = {
        {{"--set", "No Such=1", "--output", output, PLUGIN_mono}, "No Such"},
        {{"--set", "Slope 1-2=steep", "--output", output, PLUGIN_mono}, "takes 6 dB/oct, 12 dB/oct, 18"},
        {{"--at", "5", "--set", "B1 Gain=loud", "--output", output, PLUGIN_mono},
         "takes -60.0 to +60.0, not \"loud\""},
        {{"--set", "Bands=9", "--output", output, PLUGIN_mono}, "takes 1, 2, 3, 4, 5, 6, 7, not \"9\""},
        {{"--set", "B1 Gain=-61", "--output", output, PLUGIN_mono}, "takes -60.0 to +60.0, not \"-61\""},
        {{"--set", "Freq 1-2=25 kHz", "--output", output, PLUGIN_mono}, "takes 20 to 22000"},
        {{"--at", "5", "--set", "99=1", "--output", output, PLUGIN_mono}, "99"},
        {{"--input", GetPath("missing.wav"), "--output", output, PLUGIN_mono}, "missing.wav"},
        {{"--input", noise, "--output", output, PLUGIN_mono}, "noise.txt"},
        {{"--load", GetPath("missing.xml"), "--output", output, PLUGIN_mono}, "missing.xml"},
        {{"--load", noise, "--output", output, PLUGIN_mono}, "noise.txt"},
        {{"--load", GetPath("cut.xml"), "--output", output, PLUGIN_mono}, "cut.xml"},
        {{"--load", dual, "--output", output, PLUGIN_mono}, "dual.xml"},
        {{"--input", song, "--output", song, PLUGIN_mono}, "song.wav"},
        {{"--input", song, "--output", link, PLUGIN_mono}, "same song.wav"},
        {{"--input", link, "--save", GetPath("./song.wav"), PLUGIN_mono}, "song.wav"},
        {{"--input", fast, "--output", output, PLUGIN_mono}, "fast.wav"},
        {{"--tail", "0.1", "--output", dual, PLUGIN_dual}, "dual.xml"}, // --save was meant
        {{"--save", mono, PLUGIN_mono}, "add --load"},                  // or its mix would be gone
        {{"--load", mono, "--save", output, PLUGIN_mono}, "kept.wav"},
        {{"--save", GetPath("new"), "--picture", GetPath("./new"), PLUGIN_mono}, "file of its own"},
        {{"--tail", "1e3", "--picture", GetPath("no/folder/p.png"), PLUGIN_mono}, "no/folder"},
        {{"--tail", "0.1", "--at", "0.2", "--set", "Bands=2", "--output", output, PLUGIN_mono}, "--tail"},
        {{"--midi", "B4 07 40", PLUGIN_mono}, "--tail"},
        {{"--tail", "86000", "--at", "86001", "--key", "1", PLUGIN_mono}, "--tail"}, // at once
        {{"--editor", "--save", noise, PLUGIN_mono}, "noise.txt"},
        {{"--editor", "--save", dual, PLUGIN_mono}, "another name"}, // it would go on with it
        {{"--editor", "--load", mono, "--save", dual, PLUGIN_mono}, "leave out --load"},
        {{"--block", "1.5", PLUGIN_mono}, "whole"},
        {{"--drag", "1,2,3", PLUGIN_mono}, "10,20,30,40"},
        {{noise}, "noise.txt: file too short"},
        {{GetPath("missing.so")}, "missing.so"},
        {{"--tail", "1", "--output", GetPath("no/folder/out.wav"), PLUGIN_mono}, "no/folder"},
        {{"--editor", PLUGIN_mono}, "display"},
        {{"--editor", "--output", output, PLUGIN_mono}, "--output"},
        {{"--nonsense", PLUGIN_mono}, "--nonsense"},
        {{"--tail"}, "--tail"},
        {{}, "library"},
    };
    for (const auto& c : cases) {
        try {
            RunHost(c.words);
            ADD_FAILURE() << c.message;
        } catch (const CHostFailure& failure) {
            EXPECT_NE(std::string(failure.what()).find(c.message), std::string::npos) << failure.what();
            EXPECT_EQ(std::string(failure.what()).find('\n'), std::string::npos);
        }
    }
    SPlayOptions options;
    options.library = PLUGIN_mono;
    options.output = output;
    options.tail = 1000;
    std::ostringstream list;
    const std::atomic<bool> isInterrupted = true;
    EXPECT_THROW(Play(options, list, &isInterrupted), CHostFailure);

    // Before anything is played, or somebody would mix for nothing.
    options.save = GetPath("no/folder/state.xml");
    try {
        Play(options, list, &isInterrupted);
        ADD_FAILURE();
    } catch (const CHostFailure& failure) {
        EXPECT_NE(std::string(failure.what()).find("no/folder"), std::string::npos) << failure.what();
    }

    std::ostringstream kept;
    kept << std::ifstream(output).rdbuf();
    EXPECT_EQ(kept.str(), "what stood here before");
    for (const auto& file : std::filesystem::directory_iterator(GetTestHome()))
        EXPECT_EQ(file.path().string().find(".part"), std::string::npos) << file.path();
}

} // namespace
