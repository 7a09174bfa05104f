/*
 * Runs the same measurements on three mixers: how flat they are, whether curves and meters agree
 * with the sound, and whether changes click, burst or allocate. A test builds a TDriven for a
 * sample rate, writes into its values, hands them over with Apply and sends sound through Process,
 * which replaces the samples in place. Instead of Apply, a block may carry the values as
 * variations, which is how changes during playback are tested. Curves and meters are read after
 * UpdateOutputs. Tests share no filter, so their order doesn't matter; products differ in channels
 * and parameter names, which the fixture's helpers and a few checks of the type level out.
 */
#include "Korvo/Math/FunctionsLibrary.h"
#include "mixer/CDualVarnixMixer.h"
#include "mixer/CStereoVarnixMixer.h"
#include "mixer/CVarnixMixer.h"
#include "tests/Audio/DSP/PlainMeter.h"
#include "tests/Audio/DSP/PlainMultiband.h"
#include "tests/Audio/DSP/TestFilters.h"
#include "tests/Support/AllocationCounter.h"

#include <gtest/gtest.h>

#include <cstring>
#include <limits>
#include <memory>
#include <string>

using namespace PluginsFilters;
using namespace Korvo::Audio::DSP;

namespace {

// The helpers are static and take the filter to work on, as several tests compare two of them.
template <class TMixer>
class Mixers : public testing::Test {
protected:
    using Driven = TDriven<TMixer>;

    static int GetChannels(const Driven& driven) {
        return driven.filter.GetProcessInfo().GetInputsInfos().GetCount();
    }
    // The name must match as a whole. An unknown one fails the test but answers 0, so the test
    // goes on with the first parameter instead of an invalid index.
    static int Find(Driven& driven, const std::string& name) {
        const IParamsInfos& infos = driven.filter.GetInputParamsInfos();
        for (int i = 0; i < infos.GetCount(); ++i)
            if (name == infos.GetAt(i)->GetName()) return i;
        ADD_FAILURE() << name;
        return 0;
    }
    static void Set(Driven& driven, const std::string& name, float value) {
        driven.values.SetValue(Find(driven, name), value);
        driven.Apply();
    }
    // There is one crossover fewer than bands: four bands set the slopes "1-2", "2-3" and "3-4",
    // one band sets none. The slopes are in place before the bands come into use.
    static void SetBands(Driven& driven, int bands, int slope) {
        for (int i = 1; i < bands; ++i)
            Set(driven, "Slope " + std::to_string(i) + "-" + std::to_string(i + 1),
                static_cast<float>(slope));
        Set(driven, "Bands", static_cast<float>(bands));
    }
};

using Products = testing::Types<CVarnixMixer, CDualVarnixMixer, CStereoVarnixMixer>;
TYPED_TEST_SUITE(Mixers, Products);

TYPED_TEST(Mixers, AreFlatAtRest) {
    const int settings[][2] = {{1, 4}, {2, 1}, {3, 5}, {4, 4}, {5, 2}, {6, 16}, {7, 8}, {7, 1}, {7, 16}};
    for (double rate : {44100.0, 48000.0, 96000.0})
        for (const auto& [bands, slope] : settings) {
            TDriven<TypeParam> driven(rate);
            this->SetBands(driven, bands, slope);
            // A single 1 followed by zeros: the output is the impulse response, and its level at a
            // frequency is the mixer's gain there. The crossovers may shift phases, but the bands
            // must add up to 0 dB.
            std::vector<Samples> sound(static_cast<std::size_t>(this->GetChannels(driven)), Samples(32768));
            for (Samples& channel : sound)
                channel[0] = 1;
            driven.Process(sound, 1024);
            for (const Samples& channel : sound)
                for (double frequency = 20; frequency < 20000; frequency *= 2.5)
                    EXPECT_NEAR(0, GetLevel(channel, frequency, rate), 0.01)
                        << bands << " bands, slope " << slope << ", " << frequency << " Hz at " << rate;
        }
}

// Drawn against heard, with crossovers in any order.
TYPED_TEST(Mixers, TheSumCurveSaysWhatSounds) {
    // Crossovers that lie close together or in falling order overlap, so that the sum can't be
    // told from the gains of the bands alone.
    const struct {
        int bands, slope;
        std::vector<float> frequencies;
    } cases[] = {
        {2, 4, {500}},
        {4, 4, {100, 110, 120}},
        {4, 16, {1000, 300, 8000}},
        {5, 3, {100, 110, 120, 130}},
        {7, 1, {80, 400, 2000, 3900, 7800, 16000}},
        {7, 8, {6000, 3000, 1500, 700, 300, 100}},
    };
    const double rate = 48000;
    for (const auto& c : cases) {
        TDriven<TypeParam> driven(rate);
        this->SetBands(driven, c.bands, c.slope);
        for (std::size_t i = 0; i < c.frequencies.size(); ++i)
            this->Set(driven, "Freq " + std::to_string(i + 1) + "-" + std::to_string(i + 2),
                      c.frequencies[i]);
        // Neighbours differ by 12 dB, which makes the places where they meet matter. The dual
        // mixer has a gain for each channel under a name of its own; asking another product for it
        // would make Find fail.
        for (int band = 1; band <= c.bands; ++band) {
            const std::string name = "B" + std::to_string(band) + " Gain";
            const float gain = band % 2 != 0 ? 6.0f : -6.0f;
            for (const char* channel : {" Ch1", " Ch2"})
                if (std::is_same_v<TypeParam, CDualVarnixMixer>) this->Set(driven, name + channel, gain);
            if (!std::is_same_v<TypeParam, CDualVarnixMixer>) this->Set(driven, name, gain);
        }
        // Makes the two channels differ, so that mixed-up sum curves would show.
        if (std::is_same_v<TypeParam, CStereoVarnixMixer>) this->Set(driven, "B1 Pan", 40);
        if (c.bands > 4) this->Set(driven, "B3 Mute", 1);
        if (c.bands > 6) this->Set(driven, "B5 Bypass", 1);
        std::vector<Samples> sound(static_cast<std::size_t>(this->GetChannels(driven)), Samples(65536));
        // This first pass is all zeros. An impulse sent during a fade would measure a mixture of
        // old and new settings.
        driven.Process(sound, 1024); // the mute fades in
        for (Samples& channel : sound) {
            channel.assign(channel.size(), 0.0f);
            channel[0] = 1;
        }
        driven.Process(sound, 1024);
        // The curves are brought up to date here; those of the sums come first, one for each
        // channel.
        driven.filter.UpdateOutputs();
        for (std::size_t channel = 0; channel < sound.size(); ++channel) {
            const auto& sum = driven.filter.GetOutputCurves().GetValue(static_cast<int>(channel));
            for (float frequency = 20; frequency < 20000; frequency *= 1.1f)
                EXPECT_NEAR(GetLevel(sound[channel], frequency, rate), sum.Evaluate(frequency), 0.05)
                    << c.bands << " bands, slope " << c.slope << ", " << frequency << " Hz";
        }
    }
}

// The note tells which round of the caller's loop failed. Channels are counted by the expected
// sound.
void ExpectSame(const std::vector<Samples>& expected, const std::vector<Samples>& actual, int note) {
    for (std::size_t channel = 0; channel < expected.size(); ++channel)
        EXPECT_TRUE(AreSame(expected[channel], actual[channel])) << note;
}

// A snapshot of all output values, in the order of their parameters.
template <class TDriven>
Samples GetOutputs(TDriven& driven) {
    driven.filter.UpdateOutputs();
    Samples values;
    for (int i = 0; i < driven.filter.GetOutputParamsValues().GetCount(); ++i)
        values.push_back(driven.filter.GetOutputParamsValues().GetValue(i));
    return values;
}

TYPED_TEST(Mixers, BlocksOfAnyLengthGiveTheSameBits) {
    std::vector<Samples> expected;
    Samples outputs;
    // 10000 samples are no multiple of 7, 64, 512 or 4096, so these lengths also leave a remainder
    // at the end. Length 1 comes first and is the reference for the others.
    for (int blockLength : {1, 7, 64, 512, 4096}) {
        TDriven<TypeParam> driven(48000);
        this->SetBands(driven, 7, 4);
        auto sound = MakeNoise(this->GetChannels(driven), 10000);
        driven.Process(sound, blockLength);
        if (expected.empty()) {
            expected = sound;
            outputs = GetOutputs(driven);
        }
        ExpectSame(expected, sound, blockLength);
        // The meters, too, must not depend on where blocks begin.
        EXPECT_EQ(outputs, GetOutputs(driven));
    }
}

// With strips that are mere gains every channel stands on its own.
TYPED_TEST(Mixers, GiveTheBitsOfThePlainCode) {
    TDriven<TypeParam> driven(48000);
    this->SetBands(driven, 7, 4);
    Plain::Multiband plain;
    for (int band = 0; band < 7; ++band) {
        // From -24 dB in the first band to -6 dB in the seventh, so that no two bands can be
        // exchanged unnoticed.
        const float gain = 3.0f * static_cast<float>(band) - 24;
        const std::string name = "B" + std::to_string(band + 1) + " Gain";
        if (std::is_same_v<TypeParam, CDualVarnixMixer>) {
            this->Set(driven, name + " Ch1", gain);
            this->Set(driven, name + " Ch2", gain);
        } else {
            this->Set(driven, name, gain);
        }
        plain.gains.push_back(Korvo::Math::FunctionsLibrary::FromdB(gain));
        // Seven bands have six crossovers.
        if (band == 6) break;
        const std::string crossover = std::to_string(band + 1) + "-" + std::to_string(band + 2);
        plain.crossovers.emplace_back();
        plain.crossovers.back().SetOrder(4);
        // Takes the angle per sample: 400 Hz at 48000 is about 0.0524. The frequency is read from
        // the mixer's own defaults, so both sides use the same value.
        plain.crossovers.back().Design(driven.values.GetValue(this->Find(driven, "Freq " + crossover)) *
                                       static_cast<float>(2 * M_PI / 48000));
    }
    auto sound = MakeNoise(this->GetChannels(driven), 20000), expected = sound;
    driven.Process(sound, 512);
    const Samples outputs = GetOutputs(driven);
    for (std::size_t channel = 0; channel < sound.size(); ++channel) {
        // A copy for each channel, because the filters in it remember the sound they have
        // processed.
        Plain::Multiband channelPlain = plain;
        Plain::Meter meter;
        for (float& sample : expected[channel]) {
            sample = channelPlain.Process(sample);
            meter.Process(sample);
        }
        // The output's meters come last: three for each channel, of which the last is the largest peak.
        const std::size_t largest = outputs.size() - 1 - 3 * (sound.size() - 1 - channel);
        // With two channels the index is the fourth value from the end for the first and the last
        // one for the second. The plain meter holds an amplitude, hence the conversion to
        // decibels.
        EXPECT_NEAR(20 * std::log10(meter.largest), outputs[largest], 0.01);
    }
    ExpectSame(expected, sound, 0);
}

// A host with one channel leaves the second port a single float for all samples; others interleave theirs.
TEST(StereoMixer, TakesStreamsOfAnyShape) {
    const int count = 3000;
    // The reference is noise beside a silent second channel, in the ordinary layout.
    auto expected = MakeNoise(2, count);
    expected[1].assign(count, 0.0f);
    std::vector<Samples> one = {expected[0]};
    Samples interleaved(2 * count);
    for (std::size_t i = 0; i < count; ++i)
        interleaved[2 * i] = one[0][i];

    // One mixer for each layout, all starting from the same state.
    TDriven<CStereoVarnixMixer> normal(48000), single(48000), woven(48000);
    normal.Process(expected, count);
    float port = 0;
    CAudioStream views[2];
    CAudioStreams streams(views, 2);
    views[0].SetBuffer(one[0].data(), count);
    // A step of 0: all samples of the second channel are this one float, so a mixer that ignored
    // the step would run past it.
    views[1].SetBuffer(&port, count, 0);
    single.filter.Process({&streams, &streams, count, nullptr});
    // Only the first channel can be compared, since the second had a single place for all its
    // samples.
    ExpectSame({expected[0]}, one, 0);
    // The same streams again, with both views now on the woven buffer: a step of 2, starting at 0
    // and 1. The odd places were left at zero, which is the silent second channel.
    for (int channel : {0, 1})
        views[channel].SetBuffer(interleaved.data(), 2 * count, 2, channel);
    woven.filter.Process({&streams, &streams, count, nullptr});
    for (std::size_t i = 0; i < count; ++i)
        ASSERT_EQ(expected[0][i], interleaved[2 * i]);
    EXPECT_EQ(GetOutputs(normal), GetOutputs(woven));
}

TYPED_TEST(Mixers, GoOnAfterWhatIsNoSound) {
    const float infinity = std::numeric_limits<float>::infinity();
    TDriven<TypeParam> first(48000), second(48000);
    // Both start from the same noise. Where one gets a bad sample the other gets 0, so equal
    // results mean that bad samples count as silence and leave no trace in filters or meters. 3e38
    // is a finite float, but its square no longer is.
    auto good = MakeNoise(this->GetChannels(first), 3000), bad = good;
    for (std::size_t channel = 0; channel < good.size(); ++channel)
        for (const auto& [index, sample] :
             {std::pair{3, std::nanf("")}, {700, infinity}, {1400, -infinity}, {1500, 3e38f}}) {
            bad[channel][static_cast<std::size_t>(index)] = sample;
            good[channel][static_cast<std::size_t>(index)] = 0;
        }
    first.Process(good, 128);
    second.Process(bad, 128);
    ExpectSame(good, bad, 0);
    EXPECT_EQ(GetOutputs(first), GetOutputs(second));
}

// The host changes the rate between blocks and gives all values again.
TYPED_TEST(Mixers, ANewSampleRateSoundsLikeAFreshStart) {
    TDriven<TypeParam> driven(44100), fresh(96000);
    auto noise = MakeNoise(this->GetChannels(driven), 10000);
    this->SetBands(driven, 7, 4);
    this->SetBands(fresh, 7, 4);
    // Copied before the noise is processed in place, so that both mixers get the same input at the
    // new rate.
    auto expected = noise, sound = noise;
    // Fills the filters with sound at the old rate. If anything of it survived the change, the
    // bits below would differ.
    driven.Process(noise, 500);
    bool applyDefaults = false;
    driven.filter.SetSampleRate(96000, applyDefaults);
    driven.Apply();
    driven.Process(sound, 500);
    fresh.Process(expected, 500);
    ExpectSame(expected, sound, 0);
}

// What the host adapter does with a control that moves: the filter hears of it once.
template <class TDriven>
void PlayChange(TDriven& driven, int index, float value, std::vector<Samples>& sound, int blockLength) {
    // A step holds a full set of values and not just the one that moved, hence the loop that
    // copies them all.
    CDynamicParamsVariations news(1, driven.values.GetCount());
    driven.values.SetValue(index, value);
    for (int i = 0; i < driven.values.GetCount(); ++i)
        news.GetStep(0).SetValue(i, driven.values.GetValue(i));
    const int count = static_cast<int>(sound[0].size());
    // The sound's length must be a multiple of blockLength, because the last block isn't
    // shortened. The callers use 4096 samples with 512 or 32, or eight whole blocks.
    for (int first = 0; first < count; first += blockLength) {
        CTestStreams streams(sound, first, blockLength);
        CTestStreams none(sound, first, 0);
        driven.filter.Process({&none, &none, 0, nullptr}); // hosts send such blocks too
        // The values go with the first block that has samples. The empty block before it carries
        // none.
        driven.filter.Process({&streams, &streams, blockLength, first == 0 ? &news : nullptr});
    }
}

// The second difference of a low tone is tiny, even under a fade; a click's is not.
TYPED_TEST(Mixers, NoSwitchAndNoJumpClicks) {
    TDriven<TypeParam> driven(48000);
    using Korvo::DataModel::Objects::EParamType;
    const IParamsInfos& infos = driven.filter.GetInputParamsInfos();
    const int count = 4096;
    int position = 0;
    // A period of 480 samples is 100 Hz. The position runs on from tone to tone, and its remainder
    // keeps the argument small enough for a float. The channels differ in phase.
    const auto makeTone = [&] {
        std::vector<Samples> tone(static_cast<std::size_t>(this->GetChannels(driven)), Samples(count));
        for (std::size_t i = 0; i < count; ++i, ++position)
            for (std::size_t channel = 0; channel < tone.size(); ++channel)
                tone[channel][i] =
                    0.5f * std::sin(static_cast<float>(2 * M_PI) * static_cast<float>(position % 480) / 480 +
                                    static_cast<float>(channel));
        return tone;
    };
    // Lets everything from the start die away before clicks are looked for.
    for (int i = 0; i < 10; ++i) {
        auto tone = makeTone();
        driven.Process(tone, 512);
    }
    for (int index = 0; index < infos.GetCount(); ++index) {
        const std::string name = infos.GetAt(index)->GetName();
        const bool isGain = name.find("Gain") != std::string::npos;
        const float old = driven.values.GetValue(index);
        const auto type = infos.GetAt(index)->GetType();
        // Gains drop to -24 dB; other floats go to half of their maximum, integers to their
        // maximum, and what is left is switched over. A float with a maximum of 100 thus jumps to
        // 50. The order matters, since gains may be floats too.
        const float jump = isGain                        ? -24.0f
                           : type == EParamType::Float   ? infos.GetAt(index)->GetMax() * 0.5f
                           : type == EParamType::Integer ? infos.GetAt(index)->GetMax()
                                                         : 1 - old;
        // There and back, in long and in short blocks. The old value comes last, so the next
        // parameter starts from the defaults again.
        for (const auto& [value, blockLength] : {std::pair{jump, 512}, {old, 512}, {jump, 32}, {old, 32}}) {
            auto tone = makeTone();
            PlayChange(driven, index, value, tone, blockLength);
            // For this tone the second difference is at most 0.5 * (2 * pi / 480)^2, about
            // 0.00009. The limit is more than forty times that, yet a jump of 0.01 in the sound
            // would exceed it.
            for (const Samples& channel : tone)
                for (std::size_t i = 2; i < channel.size(); ++i)
                    ASSERT_LT(std::fabs(channel[i] - 2 * channel[i - 1] + channel[i - 2]), 0.004f)
                        << name << " to " << value << ", sample " << i << " in blocks of " << blockLength;
        }
    }
}

// What filters hold of the sound doesn't fit another frequency or order.
TYPED_TEST(Mixers, NoMoveOfACrossoverMakesABurst) {
    for (const int blockLength : {64, 512})
        for (const int slope : {1, 4, 16})
            for (const float from : {20.0f, 500.0f, 2000.0f, 16000.0f, 21000.0f}) {
                // A new mixer for each combination, so that no burst is owed to an earlier one.
                TDriven<TypeParam> driven(44100);
                this->SetBands(driven, 4, slope);
                this->Set(driven, "Freq 3-4", from);
                const auto move = [&](const char* name, float to) {
                    // New noise of eight blocks for each move. The sound goes on while the filters
                    // still hold what they heard at the last frequency or slope.
                    auto sound = MakeNoise(this->GetChannels(driven), 8 * blockLength);
                    PlayChange(driven, this->Find(driven, name), to, sound, blockLength);
                    float peak = 0;
                    for (const Samples& channel : sound)
                        for (const float sample : channel)
                            peak = std::max(peak, std::fabs(sample));
                    EXPECT_LT(peak, 3) << name << " to " << to << ", slope " << slope << ", from " << from
                                       << " in " << blockLength;
                };
                // Jumps up and down, large and small, up to just below half the sample rate of
                // 44100. For 16000, 3.9 times the start would be 62400 and is held at 22000. The
                // last move returns to the start, where the slopes are then changed.
                for (const float to : {22000.0f, from, 3.9f * from, 22000.0f, 8000.0f, 21500.0f, from})
                    move("Freq 3-4", std::min(to, 22000.0f));
                for (const int to : {16, 1, 4})
                    move("Slope 3-4", static_cast<float>(to));
            }
}

TYPED_TEST(Mixers, BandsThatGoLeaveNothingBehind) {
    TDriven<TypeParam> driven(48000);
    this->SetBands(driven, 7, 4);
    auto sound = MakeNoise(this->GetChannels(driven), 1000);
    driven.Process(sound, 100);
    this->Set(driven, "Bands", 2);
    // One second of silence with two bands. It gives the peak of the seventh band the time to fall
    // to the bottom of its scale.
    std::vector<Samples> silence(sound.size(), Samples(48000));
    driven.Process(silence, 512);
    const auto expectNoPeak = [&] {
        const Samples outputs = GetOutputs(driven);
        for (int i = 0; i < driven.filter.GetOutputParamsInfos().GetCount(); ++i) {
            // Compares only the first seven characters, so that a channel's name may follow.
            if (std::strncmp(driven.filter.GetOutputParamsInfos().GetAt(i)->GetName(), "B7 Peak", 7) == 0) {
                EXPECT_EQ(-60, outputs[static_cast<std::size_t>(i)]);
            }
        }
    };
    expectNoPeak();
    // The seventh band comes back. Sound that its filters had kept from before would now be heard,
    // so the output must be exactly zero.
    this->Set(driven, "Bands", 7);
    silence.assign(sound.size(), Samples(1000));
    driven.Process(silence, 100);
    ExpectSame(std::vector<Samples>(sound.size(), Samples(1000)), silence, 0);
    expectNoPeak();
}

// Whatever is switched while it plays: bypassed, without its 6 dB less, or silent, also through the solo of a
// band that isn't in use.
TYPED_TEST(Mixers, TheMetersOfABandSayWhatPlays) {
    // Each of the four switches is one bit of the number: 1 for the bypass, 2 for the mute, 4 and
    // 8 for the solos. 5, for example, is bypass and solo of the first band.
    for (int switches = 0; switches < 16; ++switches) {
        TDriven<TypeParam> driven(48000);
        this->SetBands(driven, 1, 4);
        driven.values.SetValue(this->Find(driven, "B1 Bypass") + 3, -6); // the first gain
        driven.Apply();
        std::vector<Samples> sound(static_cast<std::size_t>(this->GetChannels(driven)),
                                   Samples(48000 * 2, 0.5f));
        // Only the first 4800 samples; the rest follows after the switches have changed, so they
        // change during sound.
        driven.Process(sound, 512, 0, 4800);
        int next = 1;
        for (const char* name : {"B1 Bypass", "B1 Mute", "B1 Solo", "B2 Solo"}) {
            driven.values.SetValue(this->Find(driven, name), switches & next ? 1 : 0);
            next *= 2;
        }
        driven.Apply();
        driven.Process(sound, 512, 4800);
        // The input is 0.5 throughout, about -6 dB with bypass and -12 dB with the gain. The
        // logarithm of silence is minus infinity, which is raised to the -60 that the meter shows.
        const float heard = std::max(-60.0f, 20 * std::log10(sound[0].back()));
        EXPECT_NEAR(heard, GetOutputs(driven)[0], 0.1) << switches;
    }
}

// A knob is turned while the host stands still.
TYPED_TEST(Mixers, WhatIsSetInSilenceIsInForceWithTheNextSound) {
    TDriven<TypeParam> driven(48000);
    this->SetBands(driven, 1, 4);
    std::vector<Samples> sound(static_cast<std::size_t>(this->GetChannels(driven)), Samples(1000, 1.0f));
    CTestStreams streams(sound);
    CDynamicParamsVariations variations(1, driven.values.GetCount());
    driven.values.SetValue(this->Find(driven, "B1 Mute"), 1);
    for (int i = 0; i < driven.values.GetCount(); ++i)
        variations.GetStep(0).SetValue(i, driven.values.GetValue(i));
    // The block has no input, but it carries the new values, and this is the only time they are
    // handed over.
    driven.filter.ProcessSilence({nullptr, &streams, 1000, &variations});
    // The streams wrote into this buffer, so it is filled with ones again.
    sound.assign(sound.size(), Samples(1000, 1.0f));
    driven.Process(sound, 100);
    EXPECT_EQ(0, sound[0].back());
}

// Neither steady ones nor those in which anything changes.
TYPED_TEST(Mixers, BlocksAllocateNothing) {
    for (const int blockLength : {64, 2048}) {
        TDriven<TypeParam> driven(48000);
        auto sound = MakeNoise(this->GetChannels(driven), blockLength);
        CTestStreams streams(sound);
        CDynamicParamsVariations news(1, driven.values.GetCount());
        // Looked up in advance: Find builds strings, which could allocate while the counter runs.
        const int changing[] = {0, this->Find(driven, "Bands"), this->Find(driven, "Freq 1-2"),
                                this->Find(driven, "B1 Mute")};
        CProcessBlock block = {&streams, &streams, blockLength, nullptr};
        // One call of each kind before counting starts, so that only the blocks after the first
        // are judged.
        driven.filter.Process(block);
        driven.filter.ProcessSilence(block);
        const AllocationCounter counter;
        for (int i = 0; i < 300; ++i) {
            // In each 32 blocks the first four change one parameter each and the others carry no
            // variations. The value is 1 in the first round, 2 in the second, and 1 again after 7.
            const int change = i % 32;
            if (change < 4) driven.values.SetValue(changing[change], static_cast<float>(1 + i / 32 % 7));
            for (int k = 0; k < driven.values.GetCount(); ++k)
                news.GetStep(0).SetValue(k, driven.values.GetValue(k));
            block.variations = change < 4 ? &news : nullptr;
            // Eighty blocks of sound, then twenty of silence. Some changes fall into the silent
            // ones, such as those of blocks 96 to 99, so both ways are covered with and without
            // news.
            if (i % 100 < 80)
                driven.filter.Process(block);
            else
                driven.filter.ProcessSilence(block);
        }
        EXPECT_EQ(0, counter.GetCount()) << blockLength;
    }
}

TYPED_TEST(Mixers, FallSilentOnceTheirMetersHaveFallen) {
    TDriven<TypeParam> driven(48000);
    auto sound = MakeNoise(this->GetChannels(driven), 4800);
    for (Samples& channel : sound)
        for (float& sample : channel)
            sample *= 100; // far above what the meters show
    driven.Process(sound, 480);
    CTestStreams streams(sound, 0, 480);
    int blocks = 0;
    // True means that something is still falling. The limit ends the loop if that never stops, and
    // the check below then fails.
    while (driven.filter.ProcessSilence({nullptr, &streams, 480, nullptr}) && blocks < 1000)
        ++blocks;
    EXPECT_LT(blocks, 600);                            // 6 s
    for (int i = 0; i < driven.values.GetCount(); ++i) // meters of single bands forget their largest peak
        if (std::strstr(driven.filter.GetInputParamsInfos().GetAt(i)->GetName(), "Reset"))
            driven.values.SetValue(i, 1);
    driven.Apply();
    // Exactly the lowest value for all outputs: nothing may be left halfway down when the mixer
    // says that it has finished.
    for (float value : GetOutputs(driven))
        EXPECT_EQ(-60, value);
}

// Parts fall silent at the same time: the longest tail counts, not their sum.
TEST(MixersTail, IsThatOfTheSlowestMeter) {
    // In samples: 5.5 seconds at 48000 for the first, 4.3 seconds for the stereo mixer.
    EXPECT_NEAR(72000 + 4 * 48000, TDriven<CVarnixMixer>(48000).filter.GetTailLength(), 10);
    EXPECT_EQ(72000 + 134400, TDriven<CStereoVarnixMixer>(48000).filter.GetTailLength());
}

TYPED_TEST(Mixers, CopiesSoundLikeAFreshMixer) {
    TDriven<TypeParam> driven(48000), fresh(48000);
    auto noise = MakeNoise(this->GetChannels(driven), 1000), copied = noise;
    // The caller owns the copy.
    const std::unique_ptr<IFilter> copy(driven.filter.Clone());
    bool applyDefaults = false;
    // A copy is given its rate and its values before the first block, as any new filter is;
    // TDriven has done this for the other one.
    copy->SetSampleRate(48000, applyDefaults);
    copy->SetInputParamsValues(driven.values);
    CTestStreams streams(copied);
    copy->Process({&streams, &streams, 1000, nullptr});
    fresh.Process(noise, 1000);
    ExpectSame(noise, copied, 0);
}

TYPED_TEST(Mixers, ShowTheirBandsInDecibels) {
    TDriven<TypeParam> driven(48000); // crossovers at 80, 400 and 2000 Hz
    // The curves begin with one sum for each channel; the bands follow and the spectrum is last.
    // The third band is thus curve 3 with one channel and curve 4 with two.
    const int sums = this->GetChannels(driven);
    const auto read = [&](int curve, float frequency) {
        // Before each reading, because curves change only here and not when a value is set.
        driven.filter.UpdateOutputs();
        return driven.filter.GetOutputCurves().GetValue(curve).Evaluate(frequency);
    };
    const auto readBand = [&](int band, float frequency) { return read(sums + band, frequency); };
    EXPECT_NEAR(0, read(0, 1000), 0.1);
    // 900 Hz is about the middle of the third band, which reaches from 400 to 2000 Hz; 100 Hz is
    // two octaves below it.
    EXPECT_NEAR(0, readBand(2, 900), 0.1);
    EXPECT_LT(readBand(2, 100), -40);
    // A band that is unused or silent is drawn at exactly -200.
    EXPECT_EQ(-200, readBand(5, 900)); // not in use
    IDirtyFlags& flags = driven.filter.GetOutputCurvesDirtyFlags();
    const auto clearFlags = [&] {
        for (int i = 0; i < flags.GetCount(); ++i)
            flags.GetAt(i)->ClearDirty();
    };
    // After the readings above, which may have marked curves themselves, so that the flags below
    // come from the new gain.
    clearFlags();

    // Products have either the first name or the two others. The search skips those that don't
    // exist, where Find would report a failure.
    for (const char* gain : {"B3 Gain", "B3 Gain Ch1", "B3 Gain Ch2"})
        for (int i = 0; i < driven.values.GetCount(); ++i)
            if (std::strcmp(driven.filter.GetInputParamsInfos().GetAt(i)->GetName(), gain) == 0)
                this->Set(driven, gain, 6);
    EXPECT_NEAR(6, readBand(2, 900), 0.1);
    EXPECT_NEAR(6, read(0, 900), 0.3);
    EXPECT_TRUE(flags.GetAt(0)->IsDirty());
    EXPECT_TRUE(flags.GetAt(sums + 2)->IsDirty());

    clearFlags();
    this->Set(driven, "B3 Bypass", 1);
    // The bypass takes the 6 dB away again.
    EXPECT_NEAR(0, readBand(2, 900), 0.1);
    EXPECT_TRUE(flags.GetAt(0)->IsDirty());
    this->Set(driven, "B2 Solo", 1);
    // The solo of the second band silences the third in spite of its bypass, and leaves little of
    // the sum at 10000 Hz.
    EXPECT_EQ(-200, readBand(2, 900));
    EXPECT_LT(read(0, 10000), -30);
}

TYPED_TEST(Mixers, WithoutAnalysisSpectraFallAndTheSoundStays) {
    TDriven<TypeParam> with(48000), without(48000);
    auto sound = MakeNoise(this->GetChannels(with), 5 * 48000), same = sound;
    with.Process(sound, 512);
    // The first 90 blocks run with the analysis on, so there is a spectrum that has to fall once
    // it is switched off.
    without.Process(same, 512, 0, 512 * 90);
    this->Set(without, "Analysis", 0);
    without.Process(same, 512, 512 * 90);
    ExpectSame(sound, same, 0);
    const int spectrum = with.filter.GetOutputCurves().GetCount() - 1;
    for (auto* driven : {&with, &without}) {
        driven->filter.UpdateOutputs();
        const float level = driven->filter.GetOutputCurves().GetValue(spectrum).Evaluate(5000);
        // Checks both in one line: the spectrum without analysis must be exactly -200, and the
        // other one must not be.
        EXPECT_EQ(driven == &without, level == -200) << level;
    }
}

// The whole chain works on middle and side; without any change it gives back what it got.
TEST(DualMixer, WorksOnMiddleAndSide) {
    TDriven<CDualVarnixMixer> driven(48000);
    driven.values.SetValue(0, 1); // "M/S"
    driven.values.SetValue(1, 1); // one band, which delays nothing
    driven.Apply();
    // The middle of 1 and 0.5 is 0.75 and the side 0.25; adding and subtracting them gives 1 and
    // 0.5 back.
    std::vector<Samples> sound = {Samples(1000, 1.0f), Samples(1000, 0.5f)};
    auto first = sound, second = sound;
    driven.Process(first, 100);
    EXPECT_NEAR(1, first[0].back(), 1e-6);
    EXPECT_NEAR(0.5, first[1].back(), 1e-6);
    // Without the side both channels carry the middle, 0.75. Only the last sample is compared,
    // when the mute has taken effect.
    driven.values.SetValue(89, 1); // "Mute Ch2" of the output: no side
    driven.Apply();
    driven.Process(second, 100);
    EXPECT_NEAR(0.75, second[0].back(), 1e-6);
    EXPECT_NEAR(0.75, second[1].back(), 1e-6);
}

TEST(DualMixer, StartsWithoutAFade) {
    TDriven<CDualVarnixMixer> driven(48000);
    driven.values.SetValue(1, 1);
    driven.Apply();
    std::vector<Samples> sound(2, Samples(1000, 1.0f));
    driven.Process(sound, 100);
    // Compared from the very first sample: a fade from silence or from other values would show
    // there.
    ExpectSame({Samples(1000, 1.0f), Samples(1000, 1.0f)}, sound, 0);
}

TEST(StereoMixer, ItsOutputCanOnlyNarrowThePair) {
    TDriven<CStereoVarnixMixer> driven(48000);
    constexpr int spread = 63;
    // The upper end is 0, so the pair can't be made wider than it came.
    EXPECT_EQ(0, driven.filter.GetInputParamsInfos().GetAt(spread)->GetMax());
    driven.values.SetValue(0, 1);
    driven.values.SetValue(spread, -100);
    driven.Apply();
    std::vector<Samples> sound = {Samples(10, 1.0f), Samples(10, 0.5f)};
    driven.Process(sound, 10);
    // At -100 both channels carry the mean of 1 and 0.5. It was set before the first block, so ten
    // samples are enough.
    EXPECT_NEAR(0.75, sound[0].back(), 1e-6);
    EXPECT_NEAR(0.75, sound[1].back(), 1e-6);
}

} // namespace
