/*
 * Tests how long a leaf filter rings after its sound, when it takes parameters and defaults, and
 * after how many samples output data is due for a refresh.
 */
#include "Korvo/Audio/DSP/COutputDataSync.h"
#include "TestFilters.h"

#include <gtest/gtest.h>

using namespace Korvo::Audio::DSP;

namespace {

TEST(LeafFilter, RingsForItsTailAndThenStops) {
    TDriven<TTestStrip<1>> test(48000); // a tail of 1000 samples
    std::vector<Samples> sound = {Samples(256)};
    CTestStreams streams(sound);
    // With a tail of 1000 samples, three blocks of 256 cover 768 and the fourth reaches 1024, so
    // four calls report ringing. The call that returns false is not counted.
    const auto countRinging = [&] {
        int blocks = 0;
        while (test.filter.ProcessSilence({nullptr, &streams, 256, nullptr}))
            ++blocks;
        return blocks;
    };
    EXPECT_EQ(4, countRinging());
    EXPECT_EQ(256, test.filter.silent);
    EXPECT_EQ(0, countRinging());
    // New sound starts the whole tail again.
    test.filter.Process({&streams, &streams, 256, nullptr});
    EXPECT_EQ(4, countRinging());

    // Parameters still arrive.
    CDynamicParamsVariations variations(2, 1);
    variations.GetStep(0).SetValue(0, 2);
    EXPECT_FALSE(test.filter.ProcessSilence({nullptr, &streams, 256, &variations}));
    EXPECT_EQ(2, test.filter.factor);
    // Set to 0 as a marker: once the tail is over, a further silent block must leave it alone.
    test.filter.silent = 0;
    EXPECT_FALSE(test.filter.ProcessSilence({nullptr, nullptr, 256, nullptr}));
    EXPECT_EQ(0, test.filter.silent);
}

TEST(LeafFilter, AppliesDefaultsOnlyWhenAsked) {
    TTestStrip<1> filter;
    filter.factor = 5;
    bool applyDefaults = false;
    filter.SetSampleRate(48000, applyDefaults);
    EXPECT_EQ(5, filter.factor);
    applyDefaults = true;
    filter.SetSampleRate(48000, applyDefaults);
    EXPECT_EQ(1, filter.factor);
}

TEST(OutputDataSync, IsDueAtItsRateAndAfterAChangeOfTheSampleRate) {
    COutputDataSync sync;
    EXPECT_TRUE(sync.IsRefreshDue());
    sync.SetRefreshRate(50);
    sync.SetSampleRate(44100);
    EXPECT_TRUE(sync.IsRefreshDue());
    sync.ResetCounter();
    // 44100 / 50 makes 882 samples from one refresh to the next, so 881 are one short.
    sync.AddSamples(881);
    EXPECT_FALSE(sync.IsRefreshDue());
    sync.AddSamples(1);
    EXPECT_TRUE(sync.IsRefreshDue());
    // A rate of 0 means due at once, even straight after a reset.
    sync.SetRefreshRate(0);
    sync.ResetCounter();
    EXPECT_TRUE(sync.IsRefreshDue());
}

} // namespace
