/*
 * Plays short sounds through the mixer's strips and the M/S filters and compares samples, meters
 * and curves with figures worked out by hand. Most tests write values into a driver, apply them,
 * process samples in place and then look at the result. Meters and curves need one step more:
 * UpdateOutputs has to run before they are read.
 */
#include "Korvo/Audio/DSP/Filters/CMSDecoder.h"
#include "Korvo/Audio/DSP/Filters/CMSEncoder.h"
#include "mixer/CDualMixerChannel.h"
#include "mixer/CMixerChannel.h"
#include "mixer/CStereoMixerChannel.h"
#include "tests/Audio/DSP/PlainMeter.h"
#include "tests/Audio/DSP/TestFilters.h"

#include <gtest/gtest.h>

#include <memory>

using namespace PluginsFilters;
using namespace Korvo::Audio::DSP;

namespace {

using Values = std::vector<float>;

template <class T>
void Set(TDriven<T>& driven, const Values& values) {
    for (std::size_t i = 0; i < values.size(); ++i)
        driven.values.SetValue(static_cast<int>(i), values[i]);
    driven.Apply();
}

// One frame through a filter of two channels.
void ExpectFrame(IFilter& filter, Values frame, const Values& expected) {
    // Input and output are the same streams, so a filter has to read both channels before it
    // writes either. With both pans in the centre, 1 and 0.5 give 1.5 twice; reading the left back
    // after writing it would make the right 2.
    CAudioStream views[2];
    for (int i = 0; i < 2; ++i)
        views[i].SetBuffer(&frame[static_cast<std::size_t>(i)], 1);
    CAudioStreams streams(views, 2);
    filter.Process({&streams, &streams, 1, nullptr});
    EXPECT_NEAR(expected[0], frame[0], 1e-6);
    EXPECT_NEAR(expected[1], frame[1], 1e-6);
}

// The quieter side at a pan of 50: shares of 0.75 and 0.25, divided by the larger one, are 1 and
// 1/3.
constexpr float third = 1.0f / 3;

// The values are two gains in dB, two pans and two mutes, which work by degrees: 0.25 leaves 0.75.
// The last value stays 0 here. At -60 and 20 dB, 1 becomes 0.001 and 0.5 becomes 5.
TEST(DualStrip, PansAndMutesEachChannel) {
    const struct {
        Values values, expected; // for 1 and 0.5
    } cases[] = {
        {{0, 0, -100, 100, 0, 0, 0}, {1, 0.5f}},
        {{0, 0, 0, 0, 0, 0, 0}, {1.5f, 1.5f}},
        {{0, 0, 100, 100, 0, 0, 0}, {0, 1.5f}},
        {{0, 0, -50, 100, 0, 0, 0}, {1, third + 0.5f}},
        {{0, 0, -100, 100, 0.25f, 0, 0}, {0.75f, 0.5f}},
        {{-60, 20, -100, 100, 0, 0, 0}, {0.001f, 5}},
        {{0, 0, -100, 100, 1, 1, 0}, {0, 0}},
    };
    TDriven<CDualMixerChannel> driven(48000);
    for (const auto& test : cases) {
        Set(driven, test.values);
        ExpectFrame(driven.filter, {1, 0.5f}, test.expected);
    }
}

// Gain, spread and pan come first. A spread of -100 leaves the mean, 0.75, on both sides; 100
// leaves half the difference, 0.25 and -0.25. The last case fixes the order: spread gives -0.25 on
// the right, pan then silences the left, and 20 dB make it -2.5. Panning first would turn the sign
// round.
TEST(StereoStrip, SpreadsAndPansThePair) {
    const struct {
        Values values, expected; // for 1 and 0.5
    } cases[] = {
        {{0, 0, 0, 0}, {1, 0.5f}},   {{0, -100, 0, 0}, {0.75f, 0.75f}},   {{0, 100, 0, 0}, {0.25f, -0.25f}},
        {{0, 0, 100, 0}, {0, 0.5f}}, {{0, 0, -50, 0}, {1, 0.5f * third}}, {{20, 100, 100, 0}, {0, -2.5f}},
    };
    TDriven<CStereoMixerChannel> driven(48000);
    for (const auto& test : cases) {
        Set(driven, test.values);
        ExpectFrame(driven.filter, {1, 0.5f}, test.expected);
    }
}

// The side is half of right minus left. As the encoder has halved already, the decoder only adds
// and subtracts: 0.5 - -0.5 = 1 and 0.5 + -0.5 = 0.
TEST(MSFilters, TurnChannelsIntoMiddleAndSideAndBack) {
    Filters::CMSEncoder encoder;
    Filters::CMSDecoder decoder;
    ExpectFrame(encoder, {1, 1}, {1, 0});
    ExpectFrame(encoder, {1, 0}, {0.5f, -0.5f});
    ExpectFrame(decoder, {0.5f, -0.5f}, {1, 0});
}

// Copies stand at the defaults, and so does a strip without any values.
TEST(Strips, StartWithTheSoundUnchanged) {
    CDualMixerChannel dual;
    ExpectFrame(dual, {1, 0.5f}, {1, 0.5f});
    TDriven<CDualMixerChannel> driven(48000);
    // These values would make both channels about 5.97, so a copy that took them over would fail.
    Set(driven, {12, 12, 0, 0, 0, 0, 0});
    const std::unique_ptr<IFilter> copy(driven.filter.Clone());
    ExpectFrame(*copy, {1, 0.5f}, {1, 0.5f});
}

// The same formulas as in a steady strip, made anew for every sample.
TEST(Strips, RampsStayNormalisedAtEverySample) {
    const int count = 100;
    const auto ramp = [&](auto& driven, const Values& from, const Values& to) {
        CDynamicParamsVariations variations(2, static_cast<int>(from.size()));
        for (int i = 0; i < static_cast<int>(from.size()); ++i) {
            const std::size_t value = static_cast<std::size_t>(i);
            // Step 0 holds the value at the first sample, step 1 what each further sample adds.
            // The target itself is never reached: sample 99 is one step short of it.
            variations.GetStep(0).SetValue(i, from[value]);
            variations.GetStep(1).SetValue(i, (to[value] - from[value]) / count);
        }
        std::vector<Samples> moving = {Samples(count, 1), Samples(count, 0.5f)};
        CTestStreams streams(moving);
        driven.filter.Process({&streams, &streams, count, &variations});
        for (int sample = 0; sample < count; ++sample) {
            Values values;
            for (std::size_t i = 0; i < from.size(); ++i)
                values.push_back(from[i] + (to[i] - from[i]) * static_cast<float>(sample) / count);
            Set(driven, values);
            std::vector<Samples> steady = {Samples(1, 1), Samples(1, 0.5f)};
            driven.Process(steady, 1);
            for (std::size_t channel = 0; channel < 2; ++channel)
                ASSERT_NEAR(steady[channel][0], moving[channel][static_cast<std::size_t>(sample)], 2e-5)
                    << sample;
        }
    };
    TDriven<CStereoMixerChannel> stereo(48000);
    ramp(stereo, {0, -100, -100, 0}, {6, 100, 50, 0});
    TDriven<CDualMixerChannel> dual(48000);
    // At sample 50 the first pan is 0, where both sides get the full gain of 1. Blending the gains
    // of the two ends instead would give 0.5 each.
    ramp(dual, {0, 6, -100, 100, 0, 1, 0}, {-6, 0, 100, 0, 1, 0, 0});
}

TEST(Strips, TheResponseOfARampToSilenceIsANumber) {
    TDriven<CDualMixerChannel> driven(48000);
    CDynamicParamsVariations variations(2, 7);
    for (int i = 0; i < 7; ++i)
        variations.GetStep(0).SetValue(i, driven.values.GetValue(i));
    variations.GetStep(1).SetValue(4, 1.0f / 999); // one sample too far
    std::vector<Samples> sound(2, Samples(1000, 1.0f));
    CTestStreams streams(sound);
    driven.filter.Process({&streams, &streams, 1000, &variations});
    driven.filter.UpdateOutputs();
    // After 1000 steps the mute stands at 1000/999, which would leave a gain just below zero. NaN
    // equals nothing, so this comparison rejects it too.
    EXPECT_EQ(0, driven.filter.GetOutputCurves().GetValue(0).Evaluate(1000));
}

TEST(Strips, PublishTheirGainsAsCurves) {
    TDriven<CStereoMixerChannel> driven(48000);
    Set(driven, {20, 100, -50, 0});
    driven.filter.UpdateOutputs();
    // Overall, left and right gain as plain factors: 20 dB are 10, and the pan leaves a third of
    // that on the right. The spread doesn't show.
    const float expected[] = {10, 10, 10 * third};
    for (int i = 0; i < 3; ++i) {
        EXPECT_NEAR(expected[i], driven.filter.GetOutputCurves().GetValue(i).Evaluate(1000), 1e-5);
        EXPECT_TRUE(driven.filter.GetOutputCurvesDirtyFlags().GetAt(i)->IsDirty());
        driven.filter.GetOutputCurvesDirtyFlags().GetAt(i)->ClearDirty();
    }
    // Nothing has changed since the flags were cleared, so this update must not raise the first
    // one again.
    driven.filter.UpdateOutputs();
    EXPECT_FALSE(driven.filter.GetOutputCurvesDirtyFlags().GetAt(0)->IsDirty());
}

struct MonoStrip : TDriven<CMixerChannel>, testing::Test {
    MonoStrip() : TDriven<CMixerChannel>(48000) {}

    void Play(float level, int count) {
        std::vector<Samples> sound = {Samples(static_cast<std::size_t>(count), level)};
        Process(sound, 512);
    }
    void ExpectMeters(float peak, float hold, float max) {
        filter.UpdateOutputs();
        const IConstParamsValues& outputs = filter.GetOutputParamsValues();
        EXPECT_NEAR(peak, outputs.GetValue(0), 0.2); // the table is a little off at the low end
        EXPECT_NEAR(hold, outputs.GetValue(1), 0.2);
        EXPECT_NEAR(max, outputs.GetValue(2), 0.2);
    }
};

TEST_F(MonoStrip, MetersWhatComesOut) {
    ExpectMeters(-60, -60, -60);
    Set(*this, {-20, 0});
    Play(5, 1);
    ExpectMeters(-6, -6, -6);
    Play(0, 28800);
    ExpectMeters(-26, -6, -6); // 20 dB in 0.6 s
    Play(0, 72000 - 28800 + 38400);
    ExpectMeters(-60, -26, -6); // held for 1.5 s, then 20 dB in 0.8 s
    // The reset clears only the maximum, and without any sound. It acts once: the value stays at 1
    // below, yet the maximum climbs again.
    Set(*this, {0, 1});
    ExpectMeters(-60, -26, -60);
    Play(2, 1);
    ExpectMeters(0, 0, 6);
    // This is 40 dB, but the maximum stops at 10 and the other two at 0.
    Play(100, 1);
    ExpectMeters(0, 0, 10);
    Play(std::nanf(""), 1);
    ExpectMeters(0, 0, 10);
    // The slowest meter sets the tail: 72000 samples of hold, then 70 dB from 10 down to -60 at 20
    // dB in 38400 samples, which is 134400.
    EXPECT_EQ(206400, filter.GetTailLength());
}

TEST_F(MonoStrip, IgnoresValuesThatArentItsOwn) {
    CParamsValues three(3);
    // Had the strip taken this gain, the sample would come out as 10.
    three.SetValue(0, 20);
    filter.SetInputParamsValues(three);
    std::vector<Samples> sound = {Samples(1, 1.0f)};
    Process(sound, 1);
    EXPECT_EQ(1, sound[0][0]);
}

} // namespace
