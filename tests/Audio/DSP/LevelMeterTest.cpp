/*
 * Compares level meters that run side by side in lanes with a plain meter that takes one sample at
 * a time. MakePlain copies the coefficients from the real meter, so the comparison is about the
 * processing and not about how times become coefficients. The states must be equal after the whole
 * sound, whatever the block length and however many meters share the lanes. Further tests compare
 * two sets of kernels directly and check the times of attack, hold and release against values
 * worked out by hand.
 */
#include "Korvo/Audio/DSP/Algorithm/CLevelLanes.h"
#include "PlainMeter.h"
#include "TestFilters.h"

#include <gtest/gtest.h>

#include <limits>

namespace Korvo::Audio::DSP::Algorithm {

// A const at namespace scope is local to its file by default, so the extern is needed to reach the
// kernels defined elsewhere.
extern const CLevelKernels LevelKernelsSSE2;

} // namespace Korvo::Audio::DSP::Algorithm

using namespace Korvo::Audio::DSP;
using namespace Korvo::Audio::DSP::Algorithm;

namespace {

// Noise that swells and fades, so that meters rise, hold and fall, with some samples that are no numbers.
std::vector<Samples> MakeSwells(int channels, int count) {
    auto sound = MakeNoise(channels, count);
    for (std::size_t channel = 0; channel < sound.size(); ++channel)
        for (std::size_t i = 0; i < sound[channel].size(); ++i)
            sound[channel][i] *=
                1.2f * std::pow(std::sin(static_cast<float>(i + 37 * channel) * 0.004f), 4.0f);
    sound[0][100] = std::nanf("");
    sound[0][200] = -std::numeric_limits<float>::infinity();
    return sound;
}

struct Setting {
    float peakRelease;
    int hold;
    float holdRelease;
};
// In samples. The second meter does not hold at all, and the third holds for long and then has a
// release of 0.
const Setting settings[] = {{300, 50, 500}, {1000, 0, 100}, {0, 700, 0}};

CLevelMeter MakeMeter(int channels, const Setting& setting) {
    CLevelMeter meter(channels);
    meter.peak.SetTimes(0, 0, setting.peakRelease);
    meter.hold.SetTimes(0, setting.hold, setting.holdRelease);
    return meter;
}

Plain::Meter MakePlain(const CLevelMeter& meter) {
    Plain::Meter plain;
    plain.peak.release = meter.peak.releaseCoefficient;
    plain.hold.release = meter.hold.releaseCoefficient;
    plain.hold.holdLength = meter.hold.holdLength;
    return plain;
}

TEST(LevelMeter, ReadsTheBitsOfThePlainCodeInAnyCompany) {
    for (int channels : {1, 2, 3})
        for (int metersCount : {1, 3, 7, 9})
            for (int blockLength : {1, 7, 64, 1000}) {
                const auto sound = MakeSwells(channels * metersCount, 3000);
                std::vector<CLevelMeter> meters;
                std::vector<Plain::Meter> plain;
                for (int i = 0; i < metersCount; ++i) {
                    meters.push_back(MakeMeter(channels, settings[i % 3]));
                    // A plain meter follows one channel, so each real one gets as many of them as
                    // it has channels.
                    plain.insert(plain.end(), static_cast<std::size_t>(channels), MakePlain(meters.back()));
                }
                for (int first = 0; first < 3000; first += blockLength) {
                    // The last block takes what is left: with 64 it starts at 2944 and has 56
                    // samples.
                    const int count = std::min(blockLength, 3000 - first);
                    // The lanes collect the meters of one block and then run them together. The
                    // vector of meters is full by now, so its elements no longer move.
                    CLevelLanes lanes(count);
                    std::vector<const float*> arrays;
                    for (const Samples& channel : sound)
                        arrays.push_back(channel.data() + first);
                    for (int i = 0; i < metersCount; ++i)
                        lanes.Add(meters[static_cast<std::size_t>(i)], arrays.data() + i * channels);
                    lanes.Run();
                }
                for (std::size_t i = 0; i < plain.size(); ++i) {
                    for (float sample : sound[i])
                        plain[i].Process(sample);
                    // Plain meters lie channel by channel: with 3 channels, number 7 belongs to
                    // channel 1 of meter 2.
                    const CLevelMeter& meter = meters[i / static_cast<std::size_t>(channels)];
                    const std::size_t channel = i % static_cast<std::size_t>(channels);
                    // No number equals a NaN, so these checks also fail if the NaN in the first
                    // channel stays in a state.
                    ASSERT_EQ(plain[i].peak.level, meter.peak.peaks[channel]);
                    ASSERT_EQ(plain[i].hold.level, meter.hold.peaks[channel]);
                    ASSERT_EQ(plain[i].hold.held, meter.hold.holdCounters[channel]);
                    ASSERT_EQ(plain[i].largest, meter.peak.maxima[channel]);
                    ASSERT_EQ(plain[i].clipped, meter.peak.clips[channel] != 0);
                }
            }
}

TEST(LevelMeter, ReadsTheSameOnEveryProcessor) {
    // 3001 samples are one more than a multiple of eight, so a loop over groups of two, four or
    // eight has a rest to deal with.
    const auto sound = MakeSwells(LevelLanesCount, 3001);
    const float* arrays[LevelLanesCount];
    CLevelStates states = {};
    for (int i = 0; i < LevelLanesCount; ++i) {
        arrays[i] = sound[static_cast<std::size_t>(i)].data();
        states.peakReleases[i] = 0.99f;
        states.heldReleases[i] = 0.995f;
        states.holdLengths[i] = 100 * i;
    }
    // Each entry of follow starts again from the same states.
    for (int size = 0; size < 3; ++size) {
        CLevelStates old = states, recent = states;
        LevelKernelsSSE2.follow[size](old, arrays, 3001);
        GetLevelKernels().follow[size](recent, arrays, 3001);
        // Compares bytes, so even zeros of different signs count as a difference.
        EXPECT_EQ(0, std::memcmp(&old, &recent, sizeof old));
    }
}

// An attack or a hold of the peak itself, which no strip has.
TEST(LevelMeter, RisesAndFallsInItsTimes) {
    CLevelMeter meter(1);
    // An attack of 100, a hold of 20 and a release of 200 samples. Each of the two slopes leaves a
    // tenth of the distance after its time: 1 - 0.1 = 0.9 on the way up, 0.9 * 0.1 = 0.09 on the
    // way down.
    meter.peak.SetTimes(100, 20, 200);
    const Samples tone(100, 1.0f), silence(220);
    const float* sound = tone.data();
    meter.Process(&sound, 100);
    EXPECT_NEAR(0.9, meter.peak.peaks[0], 1e-4); // a tenth of the way is left
    sound = silence.data();
    meter.Process(&sound, 20);
    EXPECT_NEAR(0.9, meter.peak.peaks[0], 1e-4);
    meter.Process(&sound, 200);
    EXPECT_NEAR(0.09, meter.peak.peaks[0], 1e-4);
}

} // namespace
