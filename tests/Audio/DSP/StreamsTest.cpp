#include "Korvo/Audio/DSP/CEmptyStreams.h"
#include "Korvo/Audio/DSP/StreamFunctions.h"
#include "TestFilters.h"

#include <gtest/gtest.h>

#include <limits>

using namespace Korvo::Audio::DSP;

namespace {

TEST(Streams, AreWalkedWithTheirOwnStrides) {
    Samples interleaved = {1, 10, 2, 20, 3, 30, 4, 40};
    CAudioStream left(interleaved.data(), 8, 2), right(interleaved.data(), 8, 2, 1);
    EXPECT_EQ(4, left.GetSamplesCount());
    CopyStream(left, right, 4);
    EXPECT_EQ((Samples{1, 1, 2, 2, 3, 3, 4, 4}), interleaved);

    float dummy = 7;
    CAudioStream constant(&dummy, 8, 0);
    EXPECT_EQ(8, constant.GetSamplesCount());
    CopyStream(constant, right, 4);
    EXPECT_EQ((Samples{1, 7, 2, 7, 3, 7, 4, 7}), interleaved);
    CopyStream(left, constant, 4); // every sample lands on the same float
    EXPECT_EQ(4, dummy);
}

TEST(Streams, CopyFillsOnlyWhatBothSidesHave) {
    std::vector<Samples> three = {{1, 2}, {3, 4}, {5, 6}}, two = {{0, 0}, {0, 0}};
    CTestStreams inputs(three), outputs(two);
    CopyStreams(inputs, outputs, 2);
    EXPECT_EQ((std::vector<Samples>{{1, 2}, {3, 4}}), two);
    CEmptyStreams silence(1, 2);
    CopyStreams(silence, outputs, 2);
    EXPECT_EQ((std::vector<Samples>{{0, 0}, {3, 4}}), two);
    CopyStreams(inputs, silence, 2); // silence can't be written
    EXPECT_TRUE(AreStreamsSilent(silence));
}

TEST(Streams, FadesEndExactlyAndTogether) {
    std::vector<Samples> dry = {{0, 0, 0, 0}, {1, 1, 1, 1}}, wet = {{1, 1, 1, 1}, {0, 0, 0, 0}};
    CTestStreams dryStreams(dry), wetStreams(wet);
    float position = 0.5f;
    EXPECT_FALSE(
        CrossFadeStreams(dryStreams, wetStreams, wetStreams, 4, position, 0.25f)); // into the wet streams
    EXPECT_EQ(1, position);
    EXPECT_EQ((std::vector<Samples>{{0.5f, 0.75f, 1, 1}, {0.5f, 0.25f, 0, 0}}), wet);

    position = 0.5f;
    EXPECT_TRUE(CrossFadeStreams(dryStreams, wetStreams, dryStreams, 4, position, 0.0f));
    EXPECT_EQ(0.5f, position);
}

TEST(Streams, SilenceEndsAtMinus200dB) {
    for (const auto& [samples, silent] : std::vector<std::pair<Samples, bool>>{
             {{0.9e-10f, -0.9e-10f}, true}, {{0, 0, -1.1e-10f}, false}, {{1e-10f}, true}, {{}, true}}) {
        std::vector<Samples> channels = {samples};
        EXPECT_EQ(silent, AreStreamsSilent(CTestStreams(channels)));
    }
}

TEST(Streams, OnlySoundGetsIntoFilters) {
    const float infinity = std::numeric_limits<float>::infinity();
    Samples samples = {1, infinity, -infinity, std::nanf(""), 3e38f, -2, 1e-40f};
    Samples copied(samples.size());
    CopySound(CAudioStream(samples.data(), 7), copied.data(), 7);
    EXPECT_EQ((Samples{1, 0, 0, 0, 0, -2, 1e-40f}), copied);
    CopySound(CAudioStream(), copied.data(), 7);
    EXPECT_EQ(Samples(7), copied);
}

TEST(ParamsVariations, DropStepsThatMoveNothing) {
    const struct {
        std::vector<std::vector<float>> steps;
        int left;
    } cases[] = {
        {{{1, 2}, {0, 0}, {0, 0}}, 1}, {{{1, 2}, {0, 0}, {0, 1e-9f}}, 3}, {{{0, 0}, {0, -0.0f}}, 1}, {{}, 0}};
    for (const auto& test : cases) {
        CDynamicParamsVariations variations(static_cast<int>(test.steps.size()), 2);
        for (std::size_t i = 0; i < test.steps.size(); ++i)
            for (int j = 0; j < 2; ++j)
                variations.GetStep(static_cast<int>(i))
                    .SetValue(j, test.steps[i][static_cast<std::size_t>(j)]);
        variations.TrimZeroSteps();
        EXPECT_EQ(test.left, variations.GetStepsCount());
    }
}

TEST(ParamsValues, AcceptAnyIndex) {
    CParamsValues values(3);
    values.SetValue(3, 1);
    values.SetValue(2, 5);
    EXPECT_EQ(5, values.GetValue(2));
    EXPECT_EQ(0, values.GetValue(5));
    EXPECT_EQ(0, values.GetValue(-1));
    EXPECT_EQ(5, CConstParamsValuesDeMux(values, 1, 2).GetValue(1));
}

} // namespace
