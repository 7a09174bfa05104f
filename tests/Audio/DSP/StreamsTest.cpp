/*
 * Exercises the small tools that carry sound and parameters between filters. The first tests copy,
 * fade and judge streams, mostly over short vectors whose results can be compared exactly. Then
 * come parameter values and their variations, where step 0 holds values and the later steps hold
 * changes. The last two follow objects with a memory, a store of past sound and a ramp, through a
 * sequence of calls in which every step starts from the state the previous one left.
 */
#include "Korvo/Audio/DSP/CEmptyStreams.h"
#include "Korvo/Audio/DSP/CParamsRamp.h"
#include "Korvo/Audio/DSP/CPastSound.h"
#include "Korvo/Audio/DSP/StreamFunctions.h"
#include "TestFilters.h"

#include <gtest/gtest.h>

#include <limits>

using namespace Korvo::Audio::DSP;

namespace {

TEST(Streams, AreWalkedWithTheirOwnStrides) {
    Samples interleaved = {1, 10, 2, 20, 3, 30, 4, 40};
    // Both streams lie over the same eight floats, and the right one starts one float later. The
    // copy may change only the odd places.
    CAudioStream left(interleaved.data(), 8, 2), right(interleaved.data(), 8, 2, 1);
    EXPECT_EQ(4, left.GetSamplesCount());
    CopyStream(left, right, 4);
    EXPECT_EQ((Samples{1, 1, 2, 2, 3, 3, 4, 4}), interleaved);

    float dummy = 7;
    // A stride of 0 stays on one float, so the count is the given length and not a quotient of the
    // two.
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
    // One silent channel clears only the first output; the second keeps what it had.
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
    // The position moves by 0.25 a sample and stops at 1, so the wet share is 0.5, 0.75, 1, 1.
    // Both channels have to use these same positions. Writing into the wet streams works because
    // each sample is mixed before it is replaced.
    EXPECT_FALSE(
        CrossFadeStreams(dryStreams, wetStreams, wetStreams, 4, position, 0.25f)); // into the wet streams
    EXPECT_EQ(1, position);
    EXPECT_EQ((std::vector<Samples>{{0.5f, 0.75f, 1, 1}, {0.5f, 0.25f, 0, 0}}), wet);

    position = 0.5f;
    // With a step of 0 the fade stays between its ends, and the result is true; it was false
    // above, where the position reached 1.
    EXPECT_TRUE(CrossFadeStreams(dryStreams, wetStreams, dryStreams, 4, position, 0.0f));
    EXPECT_EQ(0.5f, position);
}

TEST(Streams, SilenceEndsAtMinus200dB) {
    // -200 dB is an amplitude of 1e-10. The limit itself still counts as silence, and so does a
    // stream without samples.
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
    // Infinities, NaN and the huge but finite 3e38 become 0, while the subnormal 1e-40 passes
    // unchanged.
    EXPECT_EQ((Samples{1, 0, 0, 0, 0, -2, 1e-40f}), copied);
    // A stream without samples has to overwrite the old contents with zeros.
    CopySound(CAudioStream(), copied.data(), 7);
    EXPECT_EQ(Samples(7), copied);
}

TEST(ParamsVariations, DropStepsThatMoveNothing) {
    const struct {
        std::vector<std::vector<float>> steps;
        int left;
    } cases[] = {
        {{{1, 2}, {0, 0}, {0, 0}}, 1}, {{{1, 2}, {0, 0}, {0, 1e-9f}}, 3}, {{{0, 0}, {0, -0.0f}}, 1}, {{}, 0}};
    // The first step always stays, even if it is zero. A tiny change in the last step also keeps
    // the zero step before it, and a negative zero counts as no change.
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
    // Index 3 is one past the end; the write is ignored and must not disturb the values beside it.
    values.SetValue(3, 1);
    values.SetValue(2, 5);
    EXPECT_EQ(5, values.GetValue(2));
    EXPECT_EQ(0, values.GetValue(5));
    EXPECT_EQ(0, values.GetValue(-1));
    // The view starts at index 1, so its value 1 is value 2 underneath.
    EXPECT_EQ(5, CConstParamsValuesDeMux(values, 1, 2).GetValue(1));
}

// Filters run through it as it came, whatever the blocks were.
TEST(PastSound, IsReplayedFromItsBeginning) {
    CPastSound past;
    past.SetLength(1, 100);
    std::vector<Samples> sound = {Samples(400)}, replayed = {Samples(30)};
    // Sample i holds i + 1, so the last value of a replay tells how many samples of the sound lie
    // up to that point.
    for (std::size_t i = 0; i < sound[0].size(); ++i)
        sound[0][i] = static_cast<float>(i + 1);
    int position = 0;
    const auto add = [&](int count) {
        past.Add(CTestStreams(sound, position, count), count);
        position += count;
    };
    const auto replay = [&] {
        CTestStreams streams(replayed);
        past.Replay(streams, 30);
        return replayed[0].back();
    };
    add(40);
    past.Rewind(60); // there were only 40 samples
    EXPECT_EQ(30, replay());
    EXPECT_EQ(1, replayed[0][0]);
    add(30);
    // 10 samples were left after the first replay, and 30 came in since.
    EXPECT_EQ(40, past.GetBehind());
    EXPECT_EQ(60, replay());
    for (int length : {1, 250, 7}) { // more than there is room for
        add(length);
        past.Rewind(60);
        // Of the 60 samples rewound, the first replay takes 30 and the second the other 30, which
        // brings it up to the present.
        EXPECT_EQ(position - 30, replay());
        // Here the replay starts in the middle of the sound and has to fade in; at its true
        // beginning above, the first sample came through as 1.
        EXPECT_EQ(0, replayed[0][0]); // softly
        EXPECT_EQ(position, replay());
        EXPECT_EQ(0, past.GetBehind());
    }
    past.Rewind(200); // all there is, but not all there was
    // Only the last 100 samples are kept. 30 of them are replayed, which leaves 70.
    EXPECT_EQ(position - 70, replay());
    EXPECT_EQ(0, replayed[0][0]);
    CAudioStream none;
    past.Add(CAudioStreamToStreams(&none, false), 130); // a stream without samples
    past.Rewind(30);
    EXPECT_EQ(0, replay());
    past.AddSilence(100);
    EXPECT_TRUE(past.IsSilent());
}

// Jumps take 10 ms in any blocks; a gain that is automated in every block isn't late.
TEST(ParamsRamp, TakesJumpsSlowlyAndSmallStepsWithinABlock) {
    CParamsInfos infos(2);
    using Korvo::DataModel::Objects::CParamInfo;
    using Korvo::DataModel::Objects::EParamType;
    infos.GetVector()[0] = CParamInfo("Gain", EParamType::Float, -60, 60, 0, "", "");
    infos.GetVector()[1] = CParamInfo("Count", EParamType::Integer, 0, 9, 0, "", "");
    CParamsRamp ramp;
    ramp.Start(infos, 48000);
    EXPECT_EQ(nullptr, ramp.Advance(32));
    CParamsValues values(2);
    values.SetValue(0, 12);
    values.SetValue(1, 5);
    ramp.GlideTo(values);
    for (int block = 0; block < 15; ++block) { // 480 samples
        const IParamsVariations* moves = ramp.Advance(32);
        ASSERT_EQ(2, moves->GetStepsCount());
        // Step 0 is the value at the start of the block: at block 3 it is 12 * 3 / 15 = 2.4. Step
        // 1 is the change for each sample, 12 / 480 = 0.025.
        EXPECT_NEAR(12 * block / 15.0, moves->GetStep(0).GetValue(0), 1e-4);
        EXPECT_NEAR(12 / 480.0, moves->GetStep(1).GetValue(0), 1e-6);
        // An integer has no values in between, so it jumps at once.
        EXPECT_EQ(5, moves->GetStep(0).GetValue(1));
    }
    // One more block reports the exact target without the rounding of the ramp; after it there is
    // nothing to report.
    EXPECT_EQ(12, ramp.Advance(32)->GetStep(0).GetValue(0));
    EXPECT_EQ(nullptr, ramp.Advance(32));
    for (int block = 1; block < 10; ++block) {
        values.SetValue(0, 12 - 0.1f * static_cast<float>(block));
        ramp.GlideTo(values);
        // A step of 0.1 is small enough to be finished within the 32 samples of its own block.
        EXPECT_NEAR(-0.1 / 32, ramp.Advance(32)->GetStep(1).GetValue(0), 1e-6);
    }
}

} // namespace
