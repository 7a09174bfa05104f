/*
 * Fills ring buffers with timed values or curves and reads them back by an offset from the newest
 * entry: 0 is now, negative offsets go into the past. Storage has to be set with SetCapacity
 * before anything can be added, and times must increase. Reads blend between neighbouring entries,
 * and those that reach back to the oldest entry or beyond give the default. Further tests store
 * the ring and change its fields to see that a contradictory one is refused.
 */
#include "Korvo/Math/CConstantFunction.h"
#include "Korvo/Math/CSweptCurvesFunction.h"
#include "Korvo/Math/CSweptValues.h"
#include "Korvo/Math/TFunction.h"
#include "Korvo/Serialization/CMemDataObject.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <memory>

using namespace Korvo::Math;
using Korvo::Serialization::CMemDataObject;

namespace {

// Point i has the time i and the value 10 * (i + 1), so the newest of three points is 30 at time
// 2.
CSweptValues MakeHistory(unsigned capacity, int count) {
    CSweptValues history;
    history.SetCapacity(capacity);
    for (int i = 0; i < count; ++i)
        EXPECT_TRUE(history.AddValue(static_cast<float>(i), 10.0f * static_cast<float>(i + 1)));
    return history;
}

TEST(SweptValues, ReadsBackInTime) {
    // The default starts at the oldest point itself: offset -2 hits time 0 exactly and gives -7,
    // not 10. Offsets ahead of the newest point hold its value.
    CSweptValues history = MakeHistory(4, 3);
    history.SetDefaultValue(-7);
    const struct {
        float offset;
        float value;
    } cases[] = {{1, 30}, {0, 30}, {-0.5f, 25}, {-1, 20}, {-1.5f, 15}, {-2, -7}, {-5, -7}, {-1e30f, -7}};
    for (const auto& test : cases)
        EXPECT_EQ(history.Evaluate(test.offset), test.value) << test.offset;
    // A time equal to the newest one is refused, and so is NaN; neither changes the history.
    EXPECT_FALSE(history.AddValue(2, 99));
    EXPECT_FALSE(history.AddValue(std::nanf(""), 99));
    EXPECT_EQ(history.Evaluate(0), 30);

    CSweptValues single = MakeHistory(4, 1);
    EXPECT_EQ(single.Evaluate(0), 10);
    EXPECT_EQ(single.Evaluate(-1e-6f), 0);
}

TEST(SweptValues, KeepsAsManyPointsAsTheNextPowerOfTwo) {
    const struct {
        unsigned requested;
        int kept;
    } cases[] = {{0, 1}, {1, 2}, {3, 4}, {8, 8}, {9, 16}};
    for (const auto& test : cases) {
        const CSweptValues history = MakeHistory(test.requested, 50);
        const float oldest = static_cast<float>(test.kept - 1);
        EXPECT_EQ(history.Evaluate(-oldest - 0.01f), 0) << test.requested;
        // Half a step after the oldest point kept. With 8 points that is offset -6.5 from 500,
        // which makes 435. With one point the offset is +0.5, ahead of the newest, so the value is
        // capped at 500.
        EXPECT_EQ(history.Evaluate(-oldest + 0.5f), std::min(500.0f, 505 - 10 * oldest)) << test.requested;
    }
}

TEST(SweptValues, CapacityIsBounded) {
    CSweptValues history;
    EXPECT_FALSE(history.AddValue(0, 1)); // no storage yet
    // As unsigned this is close to 2^32, where the next power of two no longer fits in 32 bits.
    // The capacity must be limited and still leave room for a point.
    history.SetCapacity(static_cast<unsigned>(-200));
    EXPECT_TRUE(history.AddValue(0, 1));
}

// Unevenly spaced points send the search away from its estimate, both ways.
TEST(SweptValues, FindsUnevenlySpacedPoints) {
    CSweptValues history;
    history.SetCapacity(64);
    for (int i = 0; i < 100; ++i)
        history.AddValue(static_cast<float>(i * i), static_cast<float>(i * i));
    // The ring keeps the points 36 to 99, so there are 63 gaps to try, from 73 to 197 wide. Values
    // equal times, so a correct blend returns the time asked for.
    for (int i = 0; i < 63; ++i) {
        const float time = static_cast<float>((99 - i) * (99 - i)) - 0.5f;
        EXPECT_NEAR(history.Evaluate(time - 99 * 99), time, 1e-2f) << i;
    }
}

TEST(SweptValues, ShiftingTheOriginKeepsTheHistoryAndItsGrain) {
    CSweptValues history;
    history.SetCapacity(8);
    const float hours = 40 * 3600; // floats are 1/64 s apart here
    for (int i = 0; i < 4; ++i)
        history.AddValue(hours + static_cast<float>(i), static_cast<float>(i));
    // The step of 0.005 is less than half the float spacing here, so the time rounds to that of
    // the newest point and is refused. After the shift the same time is distinct and fits.
    EXPECT_FALSE(history.AddValue(hours + 3.005f, 4));
    history.ShiftOrigin(hours);
    EXPECT_EQ(history.Evaluate(-1.5f), 1.5f);
    EXPECT_TRUE(history.AddValue(3.005f, 4));
}

TEST(SweptValues, IsStoredWithItsWholeRing) {
    // Six points in a ring of four: the oldest two are overwritten and the write position has
    // wrapped, so storing must keep the position as well as the points.
    CSweptValues history = MakeHistory(4, 6);
    history.SetDefaultValue(3);
    history.SetDuration(10);
    CMemDataObject stored;
    ASSERT_TRUE(history.Serialize(stored));
    CSweptValues copy;
    ASSERT_TRUE(copy.DeSerialize(stored));
    EXPECT_EQ(copy.GetDuration(), 10);
    for (float offset = -5; offset < 1; offset += 0.25f)
        EXPECT_EQ(copy.Evaluate(offset), history.Evaluate(offset)) << offset;
    EXPECT_TRUE(copy.AddValue(6, 70));
    EXPECT_EQ(copy.Evaluate(-2.5f), 45);
}

TEST(SweptValues, RefusesARingThatDoesNotFit) {
    // A ring of four has the mask 3. Most rows put one field out of range; the last two contradict
    // the other field, with no points despite a current index, and index -1 despite points.
    const struct {
        const char* key;
        int value;
    } cases[] = {{"mask", 7},        {"mask", -1},        {"currentIndex", 4}, {"currentIndex", -2},
                 {"pointsCount", 5}, {"pointsCount", -1}, {"pointsCount", 0},  {"currentIndex", -1}};
    for (const auto& test : cases) {
        CMemDataObject stored;
        MakeHistory(4, 6).Serialize(stored);
        stored.WriteInt(test.key, test.value);
        CSweptValues history = MakeHistory(4, 3);
        EXPECT_FALSE(history.DeSerialize(stored)) << test.key << test.value;
        EXPECT_EQ(history.Evaluate(0), 0);
        // The time is later than any before, so the refusal shows that the failed read left no
        // storage behind.
        EXPECT_FALSE(history.AddValue(100, 1));
    }
}

TEST(SweptCurves, BlendsBetweenItsCurves) {
    CSweptCurvesFunction surface;
    surface.SetCapacity(2);
    // The curves are temporaries that are gone after each statement, so the surface has to keep
    // copies.
    surface.SetDefaultCurve(CConstantFunction(-1));
    EXPECT_TRUE(surface.AddCurve(0, CConstantFunction(100)));
    EXPECT_TRUE(surface.AddCurve(1, CConstantFunction(0)));
    EXPECT_TRUE(surface.AddCurve(2, TFunction<FunctionsLibrary::Identity>::Instance()));
    EXPECT_FALSE(surface.AddCurve(2, CConstantFunction(0)));

    CMemDataObject stored;
    ASSERT_TRUE(surface.Serialize(stored));
    CSweptCurvesFunction read;
    ASSERT_TRUE(read.DeSerialize(stored));
    const std::unique_ptr<IBinaryFunction> clone(surface.Clone());
    for (const IBinaryFunction* function :
         {static_cast<const IBinaryFunction*>(&surface), static_cast<const IBinaryFunction*>(&read),
          static_cast<const IBinaryFunction*>(clone.get())}) {
        EXPECT_EQ(function->Evaluate(0, 8), 8);
        // With two places the curve of 100 has dropped out. A quarter of the way back from x to 0
        // gives 0.75 * 8 = 6, and offset -1 reaches the oldest curve and so the default.
        EXPECT_EQ(function->Evaluate(-0.25f, 8), 6);
        EXPECT_EQ(function->Evaluate(-1, 8), -1);
    }

    stored.WriteInt("pointsCount", 3);
    EXPECT_FALSE(read.DeSerialize(stored));
    // The failed read drops the default curve too, so the result is 0 and not -1.
    EXPECT_EQ(read.Evaluate(0, 8), 0);
}

} // namespace
