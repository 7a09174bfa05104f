#include "Korvo/Core/CCharString.h"
#include "Korvo/Core/TDynamicVector.h"

#include <gtest/gtest.h>

#include <new>

using namespace Korvo::Core;

TEST(GrowthStrategies, DecideTheCapacity) {
    const struct {
        int capacity, size, exponential, byStep;
    } cases[] = {{0, 1, 4, 1},     {4, 5, 8, 5},           {8, 9, 12, 9},    {12, 13, 20, 13},
                 {20, 21, 32, 21}, {32, 33, 48, 33},       {20, 13, 20, 13}, {20, 12, 12, 12},
                 {20, 0, 0, 0},    {1, 3, 4, 3},           {3, 2, 3, 3},     {3, 1, 4, 1},
                 {20, 19, 20, 20}, {100, 1000, 1000, 1000}};
    for (const auto& c : cases) {
        EXPECT_EQ(CExpGrowthStrategy().GetCapacityFor(c.size, c.capacity), c.exponential) << &c - cases;
        EXPECT_EQ(CStepGrowthStrategy().GetCapacityFor(c.size, c.capacity), c.byStep) << &c - cases;
    }
}

TEST(DynamicVector, KeepsItsElementsAndGivesMemoryBackOnlyWhenAsked) {
    TDynamicVector<CCharString> vector(3);
    vector[1] = "kept";
    vector.SetSize(10, false);
    EXPECT_EQ(vector[1], "kept");
    vector.SetSize(2, false);
    EXPECT_EQ(vector.GetCapacity(), 10);
    vector.SetSize(2, true);
    EXPECT_EQ(vector.GetCapacity(), 2);
    EXPECT_EQ(vector[1], "kept");
    Append(vector, vector[1]);
    EXPECT_EQ(vector[2], "kept");
    vector.SetSize(0, true);
    EXPECT_EQ(vector.GetData(), nullptr);
}

namespace {
struct SGreedy {
    static inline bool refuses = false;
    SGreedy() {
        if (refuses) throw std::bad_alloc();
    }
    int number = 7;
};
} // namespace

TEST(DynamicVector, IsWholeAfterMemoryRanOut) {
    TDynamicVector<SGreedy> vector(2);
    SGreedy::refuses = true;
    EXPECT_THROW(vector.SetSize(100, false), std::bad_alloc);
    SGreedy::refuses = false;
    EXPECT_EQ(vector.GetSize(), 2);
    EXPECT_EQ(vector.GetCapacity(), 2);
    EXPECT_EQ(vector[1].number, 7);
}
