/*
 * Tests a multiband filter that splits its input at crossovers, runs a strip on each band and adds
 * the bands up again. The reference is a plain version that works sample by sample, set up from
 * the same parameter values by MakePlain or by the test itself. Most comparisons ask for identical
 * samples, so order and precision of the arithmetic matter in the reference too. Other tests use
 * impulses, noise or a single band fed with a constant to look at flatness, stability, switches,
 * silence and memory. Filters keep their state from call to call, so the tests create a new one
 * where they need a fresh start.
 */
#include "PlainMultiband.h"
#include "TestFilters.h"
#include "tests/Support/AllocationCounter.h"

#include <gtest/gtest.h>

#include <limits>
#include <memory>

using namespace Korvo::Audio::DSP;

namespace {

using Algorithm::HighestOrder;

// One parameter per band, the factor of the test strip. The tests find their parameters through
// this layout.
const CMultibandLayout layout(1);

// Sets the plain multiband up like the real one.
Plain::Multiband MakePlain(const IConstParamsValues& values, double rate) {
    Plain::Multiband plain;
    const int bands = static_cast<int>(values.GetValue(layout.GetBands()));
    for (int i = 0; i < bands; ++i) {
        plain.gains.push_back(values.GetValue(layout.GetBandParams(i)));
        // The last band has no crossover above it.
        if (i == bands - 1) break;
        plain.crossovers.emplace_back();
        plain.crossovers.back().SetOrder(static_cast<int>(values.GetValue(layout.GetSlope(i))));
        // The angle per sample, 2 * pi * f / rate, about 0.0105 for 80 Hz at 48000. The factor is
        // rounded to float before it is multiplied; another order could change the last bit and
        // with it the comparison.
        plain.crossovers.back().Design(values.GetValue(layout.GetFrequency(i)) *
                                       static_cast<float>(2 * M_PI / rate));
    }
    return plain;
}

using Mono = TDriven<TTestMultiband<1>>;

float GetPeak(const Samples& samples) {
    float peak = 0;
    for (float sample : samples)
        peak = std::max(peak, std::fabs(sample));
    return peak;
}

// Slopes are the orders of the crossovers, one for each pair of neighbouring bands, so there must
// be at least bands - 1 of them.
struct Settings {
    int bands;
    std::vector<int> slopes;
};

// From a single band without a crossover to all seven, with equal and mixed, odd and even orders
// up to the highest.
const Settings settings[] = {
    {1, {}},
    {2, {4}},
    {3, {1, 1}},
    {4, {4, 4, 4}},
    {5, {2, 3, 7, HighestOrder}},
    {7, {2, 2, 2, 2, 2, 2}},
    {7, {8, 8, 8, 8, 8, 8}},
    {7, {1, HighestOrder, 2, HighestOrder - 1, 4, 5}},
};

// Writes only the crossovers in use; the others, and the frequencies, keep the values they had.
template <class T>
void Apply(T& driven, const Settings& settings) {
    driven.values.SetValue(layout.GetBands(), static_cast<float>(settings.bands));
    for (int i = 0; i < settings.bands - 1; ++i)
        driven.values.SetValue(layout.GetSlope(i),
                               static_cast<float>(settings.slopes[static_cast<std::size_t>(i)]));
    driven.Apply();
}

TEST(Multiband, GivesTheBitsOfThePlainCodeInBlocksOfAnyLength) {
    const auto noise = MakeNoise(2, 5000);
    for (const Settings& test : settings) {
        TDriven<TTestMultiband<2>> driven(48000);
        // A different factor for each band, from 0.5 up to 2 for the seventh, so that bands that
        // are mixed up cannot go unnoticed.
        for (int i = 0; i < test.bands; ++i)
            driven.values.SetValue(layout.GetBandParams(i), 0.5f + 0.25f * static_cast<float>(i));
        Apply(driven, test);
        auto expected = noise;
        for (Samples& channel : expected) {
            // The plain version handles one channel, so each channel needs its own state.
            Plain::Multiband plain = MakePlain(driven.values, 48000);
            for (float& sample : channel)
                sample = plain.Process(sample);
        }
        for (int blockLength : {1, 7, 64, 512, 4096}) {
            // A new filter for each block length, because the reference also started from rest.
            TDriven<TTestMultiband<2>> fresh(48000);
            fresh.values = driven.values;
            fresh.Apply();
            auto sound = noise;
            fresh.Process(sound, blockLength);
            for (std::size_t channel = 0; channel < 2; ++channel)
                EXPECT_TRUE(AreSame(expected[channel], sound[channel]))
                    << test.bands << " bands in blocks of " << blockLength;
        }
    }
}

// New orders and frequencies while sound goes on, and blocks so short that they run sample by sample: what
// one kind of block leaves has to reach the next.
TEST(Multiband, FollowsItsSettingsLikeThePlainCode) {
    Mono driven(48000);
    Apply(driven, {7, {4, 4, 4, 4, 4, 4}});
    Plain::Multiband plain = MakePlain(driven.values, 48000);
    // Rounded to float first, as in MakePlain, so that both sides design from the same angle.
    const float angleFactor = static_cast<float>(2 * M_PI / 48000);
    int block = 0;
    for (int length : {100, 512, 33, 5, 512, 64, 64, 4, 64, 160}) {
        CDynamicParamsVariations news(1, driven.values.GetCount());
        for (int k = 0; k < 6 && block < 5; ++k) {
            Plain::Multiband::Crossover& crossover = plain.crossovers[static_cast<std::size_t>(k)];
            const int order = 1 + (block * 5 + k * 3) % HighestOrder;
            const float frequency = 100.0f * static_cast<float>((k + 1) * (k + block + 1));
            driven.values.SetValue(layout.GetSlope(k), static_cast<float>(order));
            driven.values.SetValue(layout.GetFrequency(k), frequency);
            crossover.SetOrder(order);
            crossover.Design(frequency * angleFactor);
        }
        // A step holds a value for each parameter, so those that stay as they are have to be
        // filled in as well.
        for (int i = 0; i < driven.values.GetCount(); ++i)
            news.GetStep(0).SetValue(i, driven.values.GetValue(i));
        auto sound = MakeNoise(1, length, static_cast<unsigned>(block));
        Samples expected = sound[0];
        for (float& sample : expected)
            sample = plain.Process(sample);
        CTestStreams streams(sound);
        driven.filter.Process({&streams, &streams, length, block < 5 ? &news : nullptr});
        ASSERT_TRUE(AreSame(expected, sound[0])) << "block " << ++block;
    }
}

TEST(Multiband, SumsBackFlat) {
    for (double rate : {44100.0, 48000.0, 96000.0})
        for (const Settings& test : settings) {
            Mono driven(rate);
            Apply(driven, test);
            std::vector<Samples> sound = {Samples(32768)};
            // The spectrum of a single 1 is flat, so with factors of 1 the level of the output is
            // that of the filter itself and has to be 0 at each frequency.
            sound[0][0] = 1;
            driven.Process(sound, 1024);
            // Fifteen frequencies, from 20 Hz to about 14.4 kHz.
            for (double frequency = 20; frequency < 20000; frequency *= 1.6)
                EXPECT_NEAR(0, GetLevel(sound[0], frequency, rate), 0.01)
                    << test.bands << " bands, " << frequency << " Hz at " << rate;
        }
}

TEST(Multiband, StaysStableWhenACrossoverLiesAboveTheSpectrum) {
    Mono driven(32000);
    for (int i = 0; i < 6; ++i)
        driven.values.SetValue(layout.GetFrequency(i), 22000);
    Apply(driven, {7, {4, HighestOrder, 1, 2, 3, 4}});
    auto sound = MakeNoise(1, 20000);
    driven.Process(sound, 512);
    EXPECT_LT(GetPeak(sound[0]), 10);
}

TEST(Multiband, ForgetsWhatIsNoSound) {
    auto good = MakeNoise(1, 2000), bad = good;
    const float infinity = std::numeric_limits<float>::infinity();
    // 3e38 is still a finite float, but it too must act like a zero. The filters remember, so one
    // such sample let through would spoil all that follows, not just its own place.
    for (const auto& [index, sample] :
         {std::pair{3, std::nanf("")}, {700, infinity}, {1400, -infinity}, {1500, 3e38f}}) {
        bad[0][static_cast<std::size_t>(index)] = sample;
        good[0][static_cast<std::size_t>(index)] = 0;
    }
    Mono first(48000), second(48000);
    first.Process(good, 128);
    second.Process(bad, 128);
    EXPECT_TRUE(AreSame(good[0], bad[0]));
}

TEST(Multiband, DecaysToExactZero) {
    Mono driven(48000);
    std::vector<Samples> sound = {Samples(200000)};
    // Values this small sink below the normal range of a float while they decay. The second is so
    // small that it rounds to the smallest float there is.
    sound[0][0] = 1e-30f;
    sound[0][1] = 1e-45f;
    driven.Process(sound, 512);
    EXPECT_TRUE(AreSame(Samples(100), Samples(sound[0].end() - 100, sound[0].end())));
}

// A band of its own: what comes out is what the switches make of a constant.
struct OneBand : Mono {
    // With one band there is no crossover, so a constant 1 comes out as the factor of the strip.
    OneBand() : Mono(48000) { Set(layout.GetBands(), 1); }
    // Applies all values at once but leaves the sound state alone, so the next Run shows the way
    // from the old setting to the new one.
    void Set(int index, float value) {
        values.SetValue(index, value);
        Apply();
    }
    Samples Run(int count) {
        std::vector<Samples> sound = {Samples(static_cast<std::size_t>(count), 1.0f)};
        Process(sound, 64);
        return sound[0];
    }
};

float GetLargestStep(const Samples& samples) {
    float step = 0;
    for (std::size_t i = 1; i < samples.size(); ++i)
        step = std::max(step, std::fabs(samples[i] - samples[i - 1]));
    return step;
}

TEST(Multiband, SwitchesFadeWithoutABurst) {
    // A fade over 480 samples at 48000 moves by at most 1 / 480 a sample; the extra thousandth
    // allows for rounding.
    const float fade = 1.001f / 480; // 10 ms
    const struct {
        int index;
        float factor, before, after;
    } cases[] = {
        {layout.GetMute(0), 1, 1, 0},
        {layout.GetMute(0), 0.001f, 0.001f, 0}, // the band must not be heard without its strip
        {layout.GetSolo(3), 0.001f, 0.001f, 0},
        {layout.GetBypass(0), 0.25f, 0.25f, 1},
    };
    for (const auto& test : cases) {
        OneBand driven;
        driven.Set(layout.GetBandParams(0), test.factor);
        // On, off and on again, so that a fade back is followed by another one. Each run of 1000
        // samples outlasts the 480 of a fade, so its last sample is the final value.
        for (const auto& [value, end] :
             {std::pair{1.0f, test.after}, {0.0f, test.before}, {1.0f, test.after}}) {
            driven.Set(test.index, value);
            const Samples sound = driven.Run(1000);
            EXPECT_LE(GetLargestStep(sound), fade);
            // No overshoot: with the factor 0.001, a strip taken out before its band has faded
            // would let the 1 through, a thousand times too loud.
            EXPECT_LE(GetPeak(sound), std::max(test.before, test.after));
            EXPECT_EQ(end, sound.back());
        }
    }
}

TEST(Multiband, MuteBeatsSoloAndBypass) {
    OneBand driven;
    driven.Set(layout.GetSolo(0), 1);
    EXPECT_EQ(1, driven.Run(1000).back());
    driven.Set(layout.GetMute(0), 1);
    driven.Set(layout.GetBypass(0), 1);
    // The run is longer than a fade, so the last sample shows which of the three switches wins.
    EXPECT_EQ(0, driven.Run(1000).back());
    EXPECT_TRUE(driven.filter.IsBandMuted(1)); // by the solo of another
}

TEST(Multiband, SilenceEndsInSilenceAndGoesOnWithTheSwitches) {
    OneBand driven;
    driven.Run(512);
    std::vector<Samples> sound = {Samples(512, 1.0f)};
    CTestStreams streams(sound);
    const CProcessBlock block = {nullptr, &streams, 512, nullptr};
    EXPECT_EQ(driven.filter.GetTailLength(), 1000); // the strip's
    // Two blocks of 512 cover the tail of 1000 samples, so the third call is the first to report
    // silence.
    EXPECT_TRUE(driven.filter.ProcessSilence(block));
    EXPECT_TRUE(driven.filter.ProcessSilence(block));
    EXPECT_FALSE(driven.filter.ProcessSilence(block));
    const int processed = driven.filter.GetBandFilter(0).processed;
    driven.Set(layout.GetMute(0), 1);
    EXPECT_FALSE(driven.filter.ProcessSilence(block));
    // The tail is over, so the strip must not run again just because a switch has moved.
    EXPECT_EQ(processed, driven.filter.GetBandFilter(0).processed);
    // The buffer was filled with ones, so the filter has to write the zeros itself even when it
    // reports silence.
    EXPECT_EQ(Samples(512, 0.0f), sound[0]);
    // The mute came before the last silent block. That block's 512 samples are enough for the fade
    // of 480, so nothing may be left of it here; a fade that waited for sound would still be heard
    // in these 100 samples.
    EXPECT_EQ(0, GetPeak(driven.Run(100))); // the fade is over
}

// The host tells when its input ends, but the filters still ring.
TEST(Multiband, RingsOutInSilenceAsInZeros) {
    Mono told(48000), untold(48000);
    std::vector<Samples> sound = {Samples(48000)};
    for (std::size_t i = 0; i < 4800; ++i)
        sound[0][i] = 0.25f * std::sin(static_cast<float>(2 * M_PI) * static_cast<float>(i % 960) / 960);
    auto expected = sound;
    for (Mono* driven : {&told, &untold}) {
        driven->values.SetValue(layout.GetBandParams(0), 10);
        driven->Apply();
    }
    untold.Process(expected, 64);
    // Only the first 4800 samples, 75 whole blocks; the silent blocks below take over from there,
    // while the other filter gets real zeros.
    told.Process(sound, 64, 0, 4800);
    float difference = 0;
    for (int first = 4800; first < 48000; first += 64) {
        CTestStreams streams(sound, first, 64);
        told.filter.ProcessSilence({nullptr, &streams, 64, nullptr});
    }
    for (std::size_t i = 4800; i < 48000; ++i)
        difference = std::max(difference, std::fabs(sound[0][i] - expected[0][i]));
    // Small but not zero, so the two ways need not agree to the last bit.
    EXPECT_LT(difference, 1e-8f);
}

TEST(Multiband, AllocatesOnlyForALongerBlock) {
    TDriven<TTestMultiband<2>> driven(48000);
    auto sound = MakeNoise(2, 512);
    CTestStreams streams(sound);
    CDynamicParamsVariations variations(2, driven.values.GetCount());
    const CProcessBlock steady = {&streams, &streams, 512, nullptr},
                        moving = {&streams, &streams, 512, &variations};
    // The first block of this length may allocate; counting starts after it.
    driven.filter.Process(steady);
    const AllocationCounter counter;
    for (int block = 0; block < 100; ++block) {
        // Starts from the steady values each time, so a switch or frequency set in an earlier pass
        // does not linger in the step.
        for (int i = 0; i < driven.values.GetCount(); ++i)
            variations.GetStep(0).SetValue(i, driven.values.GetValue(i));
        variations.GetStep(0).SetValue(layout.GetBands(), static_cast<float>(1 + block % 7));
        variations.GetStep(0).SetValue(layout.GetBypass(1), static_cast<float>(block / 3 % 2));
        variations.GetStep(0).SetValue(layout.GetMute(2), static_cast<float>(block / 5 % 2));
        variations.GetStep(0).SetValue(layout.GetFrequency(block % 6), static_cast<float>(100 + block));
        // The second step is a change per sample, so the factor of the first band also moves
        // within the block.
        variations.GetStep(1).SetValue(layout.GetBandParams(0), 0.001f);
        // Even blocks bring the changes and odd ones run on without. Since 2 and 7 share no
        // factor, the even blocks still go through each number of bands from 1 to 7.
        driven.filter.Process(block % 2 != 0 ? steady : moving);
    }
    EXPECT_EQ(0, counter.GetCount());
}

TEST(Multiband, ACloneStandsOnItsOwn) {
    Mono driven(48000);
    const std::unique_ptr<IFilter> clone(driven.filter.Clone());
    // The clone gets values but no sample rate, so it must have taken the rate over from the
    // original.
    clone->SetInputParamsValues(driven.values);
    auto first = MakeNoise(1, 1000), second = first;
    driven.Process(first, 100);
    CTestStreams streams(second);
    // One block of 1000 against ten of 100: the length of the blocks may not show, nor may the
    // sound the original has already processed.
    clone->Process({&streams, &streams, 1000, nullptr});
    EXPECT_TRUE(AreSame(first[0], second[0]));
}

TEST(Multiband, PublishesTheMagnitudeOfEachBand) {
    Mono driven(48000);
    driven.filter.UpdateOutputs(); // 4 bands with crossovers at 80, 400 and 2000 Hz
    const auto level = [&](int band, float frequency) {
        return driven.filter.GetBandResponse(band).Evaluate(frequency);
    };
    // At a crossover both neighbours pass one half, which adds up to 1. These are plain factors,
    // not decibels.
    EXPECT_NEAR(0.5, level(0, 80), 1e-3);
    EXPECT_NEAR(0.5, level(1, 80), 1e-3);
    // 900 Hz lies near the middle between 400 and 2000 Hz on a logarithmic scale, where both
    // neighbours matter least.
    EXPECT_NEAR(1, level(2, 900), 0.01);
    EXPECT_NEAR(1, level(3, 10000), 0.01);
    // A tenth of the lower crossover of this band, far enough down that nothing is left.
    EXPECT_NEAR(0, level(3, 200), 1e-3);
}

} // namespace
