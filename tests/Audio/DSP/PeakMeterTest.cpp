/*
 * Feeds a peak meter constant levels and compares its decibel readings with values worked out by
 * hand. Most tests share a fixture with one mono meter at 48000 Hz: Set changes a parameter, Play
 * runs a level through in blocks of up to 512 samples, and Read refreshes the outputs before it
 * fetches one. The meter keeps its state between these calls, so the steps of a test build on one
 * another. The last test drives a meter of two channels directly.
 */
#include "Korvo/Audio/DSP/Filters/CPeakMeter.h"
#include "TestFilters.h"

#include <gtest/gtest.h>

using namespace Korvo::Audio::DSP;
using Filters::CPeakMeter;

namespace {

struct MonoMeter : CPeakMeter {
    MonoMeter() : CPeakMeter(CSettings()) {}
};

// The values are indices into the output parameters, in the order of the names that the last test
// lists. A second channel follows with the same four from index 4 on.
enum Output { Peak, PeakHold, PeakMax, Clipped };

struct PeakMeter : TDriven<MonoMeter>, testing::Test {
    PeakMeter() : TDriven<MonoMeter>(48000) {}

    void Set(CPeakMeter::Param param, float value) {
        values.SetValue(param, value);
        Apply();
    }
    void Play(float level, int count) {
        std::vector<Samples> sound = {Samples(static_cast<std::size_t>(count), level)};
        Process(sound, 512);
    }
    float Read(Output output) {
        filter.UpdateOutputs();
        return filter.GetOutputParamsValues().GetValue(output);
    }
};

TEST_F(PeakMeter, ReadsDecibelsWithinItsBounds) {
    EXPECT_EQ(-60, Read(Peak));
    Play(-0.5f, 10);
    for (Output output : {Peak, PeakHold, PeakMax})
        EXPECT_NEAR(-6.02, Read(output), 0.01);
    Play(2, 1);
    EXPECT_EQ(0, Read(Peak));
    EXPECT_NEAR(6.02, Read(PeakMax), 0.01);
    // 100 is 40 dB, far above the 10 at which the maximum stops; the current peak stops at 0
    // already.
    Play(100, 1);
    EXPECT_EQ(10, Read(PeakMax));
    // A NaN must not become the level. The peak still falls from 100, so it reads its upper bound.
    Play(std::nanf(""), 1);
    EXPECT_EQ(0, Read(Peak));
}

TEST_F(PeakMeter, HoldsAPeakAndLetsItFallSteadily) {
    Play(1, 1);
    Play(0, 72000 + 4800); // 1.5 s, and then 15 dB a second from the falling peak on
    EXPECT_NEAR(-1.5, Read(PeakHold), 0.05);
    EXPECT_EQ(-60, Read(Peak));
    // With a speed of 0 the held peak must stay, however long the silence that the loop below runs
    // through.
    Set(CPeakMeter::HoldResetSpeed, 0);
    const float held = Read(PeakHold);
    std::vector<Samples> silence = {Samples(480000)};
    CTestStreams streams(silence);
    while (filter.ProcessSilence({nullptr, &streams, 480000, nullptr})) {
    }
    EXPECT_NEAR(held, Read(PeakHold), 0.01);
}

TEST_F(PeakMeter, ResetsWhenASwitchMovesEitherWay) {
    for (float position : {1.0f, 0.0f}) {
        // A peak of exactly 1 isn't clipped yet; only what lies above it is.
        Play(1, 1);
        EXPECT_EQ(0, Read(Clipped));
        Play(1.0001f, 1);
        EXPECT_EQ(1, Read(Clipped));
        Play(0, 96000); // the memory would take a peak that still falls
        EXPECT_EQ(1, Read(Clipped));
        EXPECT_NEAR(0, Read(PeakMax), 0.01);
        Set(CPeakMeter::ClipReset, position);
        Set(CPeakMeter::MaxPeakReset, position);
        EXPECT_EQ(0, Read(Clipped));
        EXPECT_EQ(-60, Read(PeakMax));
    }
}

TEST_F(PeakMeter, KeepsItsMemoriesWhenTheSampleRateChanges) {
    Play(1.5f, 10);
    bool applyDefaults = false;
    // A new rate drops the running levels, while the maximum and the clip flag stay until they are
    // reset: 20 * log10(1.5) is 3.52.
    filter.SetSampleRate(96000, applyDefaults);
    EXPECT_EQ(-60, Read(Peak));
    EXPECT_EQ(-60, Read(PeakHold));
    EXPECT_NEAR(3.52, Read(PeakMax), 0.01);
    EXPECT_EQ(1, Read(Clipped));
}

TEST_F(PeakMeter, ItsTailEndsWithItsReadings) {
    const int hold = 72000, fall = 60 * 48000 / 15;
    EXPECT_NEAR(hold + fall, filter.GetTailLength(), 10);
    // At 0.1 dB a second the fall of 60 dB would take 600 s, but the tail ends at 10 s, which is
    // 480000 samples.
    Set(CPeakMeter::HoldResetSpeed, 0.1f);
    EXPECT_EQ(480000, filter.GetTailLength());
}

TEST(PeakMeterOfTwoChannels, NamesAndReadsEachOfThem) {
    CPeakMeter::CSettings settings;
    settings.channels = 2;
    CPeakMeter meter(settings);
    const char* const names[] = {"Peak(0)", "Peak Hold(0)", "Peak Max(0)", "Clipped(0)",
                                 "Peak(1)", "Peak Hold(1)", "Peak Max(1)", "Clipped(1)"};
    for (int i = 0; i < 8; ++i)
        EXPECT_STREQ(names[i], meter.GetOutputParamsInfos().GetAt(i)->GetName());
    // Streams with a stride: the channels lie interleaved.
    float interleaved[20];
    for (int i = 0; i < 20; ++i)
        interleaved[i] = i % 2 != 0 ? 0.01f : 0.1f;
    CAudioStream views[2];
    views[0].SetBuffer(interleaved, 20, 2);
    views[1].SetBuffer(interleaved, 20, 2, 1);
    CAudioStreams streams(views, 2);
    meter.Process({&streams, &streams, 10, nullptr});
    meter.UpdateOutputs();
    EXPECT_NEAR(-20, meter.GetOutputParamsValues().GetValue(0), 0.01);
    EXPECT_NEAR(-40, meter.GetOutputParamsValues().GetValue(4), 0.01);
}

} // namespace
