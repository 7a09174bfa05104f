/*
 * Checks how three lookup tables turn evenly spaced samples into a value: by the nearest sample,
 * along a straight line or along a spline. MakeTable sets the bounds before the samples, and the
 * tests then read inside, at and beyond those bounds, where the end samples hold. The last test
 * runs once for each table type and tries extreme bounds.
 */
#include "Korvo/Math/FunctionsLibrary.h"
#include "Korvo/Math/TCircularLUTFunction.h"
#include "Korvo/Math/TLookupTable.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>
#include <vector>

using namespace Korvo::Math;

namespace {

template <class TTable>
TTable MakeTable(const std::vector<float>& values, float min, float max) {
    TTable table;
    table.SetMin(min);
    table.SetMax(max);
    table.SetValues(values.data(), static_cast<int>(values.size()));
    return table;
}

TEST(LookupTable, InterpolatesByItsRule) {
    const auto nearest = MakeTable<CNearestTable>({0, 10, 20}, 0, 1);
    EXPECT_EQ(nearest.Evaluate(0.24f), 0);
    EXPECT_EQ(nearest.Evaluate(0.26f), 10);
    EXPECT_EQ(nearest.Evaluate(2), 20);
    EXPECT_EQ(nearest.Evaluate(-1), 0);

    const auto linear = MakeTable<CLinearTable>({0, 10, 20}, 0, 1);
    EXPECT_EQ(linear.Evaluate(0.75f), 15);
    EXPECT_EQ(linear.Evaluate(1), 20);

    const auto spline = MakeTable<CSplineTable>({0, 1, 2, 3}, 0, 3);
    for (int i = 0; i < 4; ++i)
        EXPECT_EQ(spline.Evaluate(static_cast<float>(i)), i);
    // A slope of 0 at the first sample and 1 at the second pull the midpoint down from 0.5 by 1/8.
    EXPECT_FLOAT_EQ(spline.Evaluate(0.5f), 0.375f); // flat at the ends
    EXPECT_FLOAT_EQ(spline.Evaluate(1.5f), 1.5f);
}

TEST(LookupTable, SplineNeverLeavesTheRangeOfItsNeighbours) {
    const auto peak = MakeTable<CSplineTable>({0, 1, 0, -5, -5.1f}, 0, 4);
    for (float x = 0; x < 4; x += 0.01f) {
        // Five samples over 0 to 4 lie one unit apart, so the whole part of x is the index of the
        // left neighbour, and x < 4 keeps index + 1 within the samples.
        const int index = static_cast<int>(x);
        const float a = peak.GetSamples()[index], b = peak.GetSamples()[index + 1];
        EXPECT_GE(peak.Evaluate(x), std::min(a, b) - 1e-5f) << x;
        EXPECT_LE(peak.Evaluate(x), std::max(a, b) + 1e-5f) << x;
    }
}

TEST(LookupTable, SamplesAFunction) {
    const CLinearTable table(2048, FunctionsLibrary::TodB, 0.001f, 1.0f);
    EXPECT_EQ(table.Evaluate(0.0f), -60.0f);
    EXPECT_EQ(table.Evaluate(1.0f), 0.0f);
    EXPECT_NEAR(table.Evaluate(0.5f), -6.0206f, 1e-4f);
}

// Stored curves can hold any bounds and no samples at all. The sanitizers watch the reads.
template <class TTable>
class LookupTableBounds : public testing::Test {};
using Tables = testing::Types<CNearestTable, CLinearTable, CSplineTable>;
TYPED_TEST_SUITE(LookupTableBounds, Tables);

TYPED_TEST(LookupTableBounds, EvaluationStaysInsideTheSamples) {
    const float infinity = std::numeric_limits<float>::infinity();
    const float odd[] = {std::nanf(""), infinity, -infinity, 3e38f, -3e38f, 0, 1, -1, 1e-40f};
    for (const std::vector<float>& values : {std::vector<float>{}, {7}, {7, 7, 7}}) {
        // Equal samples read as 7 whichever of them is picked, so the result can be checked even
        // for NaN, reversed or overflowing bounds such as 3e38 and -3e38. An empty table reads as
        // 0.
        for (const float min : odd)
            for (const float max : odd)
                for (const float x : odd)
                    EXPECT_EQ(MakeTable<TypeParam>(values, min, max).Evaluate(x), values.empty() ? 0 : 7);
    }
}

} // namespace
