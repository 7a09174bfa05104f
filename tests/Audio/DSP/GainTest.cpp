/*
 * Tests a gain whose parameter is in decibels and which also publishes itself as a curve, from its
 * ramps inside a block to its state before a sample rate is set.
 */
#include "Korvo/Audio/DSP/Filters/CGain.h"
#include "TestFilters.h"

#include <gtest/gtest.h>

using namespace Korvo::Audio::DSP;

namespace {

float FromdB(double dB) { return static_cast<float>(std::pow(10.0, dB * 0.05)); }

// The steps describe the course of the gain within the block: its start, then its change per
// sample, then the change of that change. No steps leave the gain as it is. The input is all ones,
// so the output is the gain itself.
Samples Process(Filters::CGain& gain, std::initializer_list<float> steps, int count) {
    CDynamicParamsVariations variations(static_cast<int>(steps.size()), 1);
    int index = 0;
    for (float step : steps)
        variations.GetStep(index++).SetValue(0, step);
    std::vector<Samples> sound = {Samples(static_cast<std::size_t>(count), 1.0f)};
    CTestStreams streams(sound);
    gain.Process({&streams, &streams, count, &variations});
    return sound[0];
}

TEST(Gain, RampsInDecibels) {
    TDriven<Filters::CGain> test(48000);
    EXPECT_EQ(Samples(3, 1.0f), Process(test.filter, {}, 3));
    const Samples linear = Process(test.filter, {-6, 0.5f}, 5);
    for (int i = 0; i < 5; ++i)
        EXPECT_NEAR(FromdB(-6 + 0.5 * i), linear[static_cast<std::size_t>(i)], 1e-6);
    // Five samples at 0.5 dB each lead from -6 to -3.5, the value the next block starts with.
    EXPECT_NEAR(FromdB(-3.5), Process(test.filter, {}, 1)[0], 1e-6); // stays where the ramp ended

    // The third step is added to the slope before each move, so sample 4 lies at -6 + 2 + 1 = -3
    // dB. The fourth, 99, must have no effect.
    const Samples bent = Process(test.filter, {-6, 0.5f, 0.1f, 99}, 5);
    for (int i = 0; i < 5; ++i)
        EXPECT_NEAR(FromdB(-6 + 0.5 * i + 0.1 * i * (i + 1) / 2), bent[static_cast<std::size_t>(i)], 1e-6);
}

TEST(Gain, PublishesItsGainOnce) {
    TDriven<Filters::CGain> test(48000);
    test.values.SetValue(0, 6);
    test.Apply();
    test.filter.UpdateOutputs();
    auto& flag = *test.filter.GetOutputCurvesDirtyFlags().GetAt(0);
    EXPECT_TRUE(flag.IsDirty());
    EXPECT_FLOAT_EQ(FromdB(6), test.filter.GetOutputCurves().GetValue(0).Evaluate(1000));
    flag.ClearDirty();
    // Nothing has changed since the last update, so the flag has to stay clear.
    test.filter.UpdateOutputs();
    EXPECT_FALSE(flag.IsDirty());
}

TEST(Gain, IgnoresValuesBeforeItHasASampleRate) {
    Filters::CGain gain;
    CParamsValues values(1);
    // 20 dB would turn the 1 into 10.
    values.SetValue(0, 20);
    gain.SetInputParamsValues(values);
    EXPECT_EQ(Samples(1, 1.0f), Process(gain, {}, 1));
}

} // namespace
