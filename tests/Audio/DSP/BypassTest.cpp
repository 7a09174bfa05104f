/*
 * Checks that switching a filter off and on, or moving between two signals, happens as a linear
 * fade without jumps. The bypass tests feed a constant 1 through a filter that triples it, so each
 * output sample shows the mix: 3 is the filter alone, 1 the bare input, 2 half of each. Fade
 * position and filter counters carry over from one block to the next, so the order and length of
 * the blocks matter.
 */
#include "Korvo/Audio/DSP/CCrossFader.h"
#include "Korvo/Audio/DSP/CFilterBypassManager.h"
#include "TestFilters.h"

#include <gtest/gtest.h>

using namespace Korvo::Audio::DSP;

namespace {

// A filter that turns 1 into 3 behind a switch.
struct Bypassed {
    TTestStrip<1> filter;
    CFilterBypassManager bypass;

    explicit Bypassed(double rate = 44100) {
        filter.factor = 3;
        bypass.SetSampleRate(rate);
        // 10 ms at 44100 Hz make a fade of 441 samples; the block lengths in the tests build on
        // this.
        bypass.UpdateFadeStep(10);
    }
    Samples Process(int count) {
        std::vector<Samples> sound = {Samples(static_cast<std::size_t>(count), 1.0f)};
        CTestStreams streams(sound);
        bypass.Process({&streams, &streams, count, nullptr}, filter);
        return sound[0];
    }
};

TEST(Bypass, FadesLinearlyAndTurnsBackOnTheWay) {
    Bypassed test;
    EXPECT_EQ(Samples(3, 3.0f), test.Process(3));
    test.bypass.SetBypass(true);
    // The last sample is 3 - 2 * 220 / 441, about 2.002.
    const Samples out = test.Process(221);
    EXPECT_EQ(3, out[0]);
    EXPECT_NEAR(2, out[220], 0.01); // half way after 5 ms
    test.bypass.SetBypass(false);
    // The way back starts from the middle and needs about 220 samples, so 300 finish it.
    const Samples back = test.Process(300);
    EXPECT_NEAR(out[220], back[0], 0.01);
    EXPECT_EQ(3, back[299]);
    EXPECT_FALSE(test.bypass.IsFading());
}

TEST(Bypass, AnOffFilterGetsSilenceAndItsInputPasses) {
    Bypassed test;
    test.bypass.SetBypass(true);
    // Longer than the 441 samples of the fade, so that the counts below start with the filter
    // fully off.
    test.Process(500);
    test.filter.processed = 0;
    EXPECT_EQ(Samples(2000, 1.0f), test.Process(2000));
    EXPECT_EQ(Samples(100, 1.0f), test.Process(100));
    EXPECT_EQ(2000, test.filter.processed); // its tail
    EXPECT_EQ(100, test.filter.silent);
}

// So that it has no past to catch up when it is heard again.
TEST(Bypass, AFilterThatIsFedGoesOnUnheard) {
    Bypassed test;
    test.bypass.FeedWhenOff();
    test.bypass.SwitchAtOnce(true);
    EXPECT_EQ(Samples(2000, 1.0f), test.Process(2000));
    EXPECT_EQ(2000, test.filter.processed);
    EXPECT_EQ(0, test.filter.silent);
}

TEST(Bypass, AnEmptyBlockLeavesAFadeAlone) {
    Bypassed test;
    test.bypass.SetBypass(true);
    test.Process(0);
    EXPECT_TRUE(test.bypass.IsFading());
    EXPECT_NEAR(3, test.Process(10)[9], 0.1);

    CCrossFader fader;
    fader.SetSampleRate(44100);
    fader.UpdateFadeStep();
    fader.SetOn(true);
    std::vector<Samples> none(1);
    CTestStreams streams(none);
    fader.Process(streams, streams, streams, 0);
    EXPECT_TRUE(fader.IsFading());
}

TEST(Bypass, WithoutASampleRateSwitchesAtOnce) {
    Bypassed test(0);
    test.bypass.SetBypass(true);
    EXPECT_EQ(Samples(2, 1.0f), test.Process(2));
}

TEST(Bypass, SilenceStaysSilentWhileAFilterRingsUnheard) {
    Bypassed test;
    test.bypass.SwitchAtOnce(true);
    // Old content in the output, which must be overwritten with zeros as there is no input.
    std::vector<Samples> sound = {Samples(10, 5.0f)};
    CTestStreams streams(sound);
    EXPECT_TRUE(test.bypass.ProcessSilence({nullptr, &streams, 10, nullptr}, test.filter));
    EXPECT_EQ(Samples(10, 0.0f), sound[0]);
}

TEST(CrossFader, GoesFromAToBIn10Milliseconds) {
    std::vector<Samples> a = {Samples(1000, 0.0f)}, b = {Samples(1000, 1.0f)}, out = {Samples(1000)};
    CTestStreams aStreams(a), bStreams(b), outputs(out);
    CCrossFader fader;
    fader.SetSampleRate(44100);
    fader.UpdateFadeStep();
    fader.Process(aStreams, bStreams, outputs, 1000);
    EXPECT_EQ(a, out);
    fader.SetOn(true);
    fader.Process(aStreams, bStreams, outputs, 1000);
    EXPECT_NEAR(100 / 441.0, out[0][100], 1e-5);
    // Samples 440 and 441 go unchecked, which leaves room for rounding at the end of the ramp.
    EXPECT_LT(out[0][439], 1);
    EXPECT_EQ(1, out[0][442]);
}

} // namespace
