// What is heard, on a sound system that writes it into a file.
#include "host/CSpeaker.h"
#include "tests/host/TestPlugIns.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <fstream>
#include <sstream>

namespace {

// Plays blocks through a speaker while environment variables choose SDL's sound driver, then reads
// the log and the file that took the sound. One test starts with a driver that doesn't exist and
// changes to a working one while the same speaker lives; the other sends the sound through an ALSA
// default device defined in a configuration file. Each speaker is destroyed before its results are
// read.
TEST(SpeakerTest, SaysWhyNothingIsHeardAndTriesAgain) {
    const std::string heard = (GetTestHome() / "heard.raw").string();
    setenv("SDL_DISKAUDIOFILE", heard.c_str(), 1);
    setenv("SDL_AUDIODRIVER", "nonsense", 1);
    std::ostringstream log;
    constexpr int Channels = 10, Block = 4800;
    std::vector<float> sound(Channels * Block);
    // Each channel holds its own constant, 0.1 for the first up to 1.0 for the tenth, so a sample
    // tells which channel it came from.
    for (std::size_t i = 0; i < sound.size(); ++i)
        sound[i] = 0.1f * static_cast<float>(i % Channels + 1);
    {
        CSpeaker speaker(48000, Channels, log);
        for (int i = 0; i < 25; ++i) // 2.5 s
            speaker.Play(sound.data(), Block);
        EXPECT_FALSE(std::ifstream(heard));
        // The speaker isn't made anew, so it has to try again by itself while it plays.
        setenv("SDL_AUDIODRIVER", "disk", 1);
        for (int i = 0; i < 25; ++i)
            speaker.Play(sound.data(), Block);
    }
    unsetenv("SDL_AUDIODRIVER");
    const std::string told = log.str();
    EXPECT_NE(told.find("nonsense"), std::string::npos) << told;
    // 25 blocks found no device, yet the log has a single line.
    EXPECT_EQ(std::count(told.begin(), told.end(), '\n'), 1) << "once";

    // The first two channels of what the device can't take.
    std::ifstream file(heard, std::ios::binary);
    std::vector<float> samples(100'000);
    file.read(reinterpret_cast<char*>(samples.data()), samples.size() * sizeof(float));
    samples.resize(file.gcount() / sizeof(float));
    // The file may begin with silence, so the comparison starts at the first sample that isn't
    // zero.
    const auto start = std::find_if(samples.begin(), samples.end(), [](float sample) { return sample != 0; });
    ASSERT_GT(samples.end() - start, 2 * Block);
    // Two channels alternate in the file, so even samples are the first one's 0.1 and odd ones the
    // second's 0.2.
    for (int i = 0; i < 2 * Block; ++i)
        ASSERT_FLOAT_EQ(start[i], i % 2 ? 0.2f : 0.1f) << i;
}

TEST(SpeakerTest, TakesADefaultDeviceOfTheUsersOwn) {
    const std::string heard = (GetTestHome() / "own.raw").string();
    std::filesystem::create_directory(GetTestHome() / "alsa");
    // Replaces ALSA's default device with one that writes to the file and passes the sound on to a
    // null device, so no sound card is needed.
    std::ofstream(GetTestHome() / "alsa" / "asoundrc")
        << "pcm.!default { type file file \"" << heard << "\" slave.pcm null }\n";
    setenv("SDL_AUDIODRIVER", "alsa", 1);
    std::ostringstream log;
    {
        CSpeaker speaker(48000, 1, log);
        const std::vector<float> sound(4800, 0.5f);
        for (int i = 0; i < 5; ++i)
            speaker.Play(sound.data(), 4800);
    }
    unsetenv("SDL_AUDIODRIVER");
    EXPECT_EQ(log.str(), "");
    EXPECT_TRUE(std::ifstream(heard)) << "nothing was played there";
}

} // namespace
