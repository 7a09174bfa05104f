#include "Korvo/Core/C2DRectangle.h"

#include <gtest/gtest.h>

#include <climits>

using namespace Korvo::Core;

namespace Korvo::Core {
void PrintTo(const C2DRectangle& rectangle, std::ostream* stream) {
    *stream << rectangle.x << ", " << rectangle.y << ", " << rectangle.width << " x " << rectangle.height;
}
} // namespace Korvo::Core

TEST(Geometry, RectanglesHoldTheirLeftAndUpperEdges) {
    const C2DRectangle rectangle(10, 20, 5, 3);
    EXPECT_TRUE(rectangle.Contains({10, 20}));
    EXPECT_TRUE(rectangle.Contains({14, 22}));
    EXPECT_FALSE(rectangle.Contains({15, 20}));
    EXPECT_FALSE(rectangle.Contains({10, 23}));
    EXPECT_FALSE(rectangle.Contains({9, 20}));
    EXPECT_EQ(C2DRectangle::FromCorners({2, 3}, {2, 3}), C2DRectangle(2, 3, 1, 1));

    C2DRectangle turned(10, 10, -4, -6);
    turned.Normalize();
    EXPECT_EQ(turned, C2DRectangle(6, 4, 4, 6));
}

TEST(Geometry, Intersections) {
    const C2DRectangle a(0, 0, 10, 10);
    EXPECT_EQ(C2DRectangle::Intersect(a, {5, -5, 20, 8}), C2DRectangle(5, 0, 5, 3));
    EXPECT_EQ(C2DRectangle::Intersect(a, {20, 5, 5, 5}), C2DRectangle(20, 5, 0, 5));
    EXPECT_EQ(C2DRectangle::Intersect(a, {5, 5, INT_MAX, INT_MAX}), C2DRectangle(5, 5, 5, 5));
}

TEST(Geometry, ExcludesWhatLeavesARectangle) {
    const C2DRectangle from(0, 0, 100, 50);
    const struct {
        const char* name;
        C2DRectangle other, rest;
    } cases[] = {
        {"right end", {60, -10, 100, 80}, {0, 0, 60, 50}},
        {"left end", {-10, 0, 30, 50}, {20, 0, 80, 50}},
        {"upper end", {0, -5, 100, 15}, {0, 10, 100, 40}},
        {"lower end", {-1, 40, 200, 10}, {0, 0, 100, 40}},
        {"band across the middle", {40, 0, 10, 50}, from},
        {"corner", {60, 30, 100, 100}, from},
        {"inside", {10, 10, 10, 10}, from},
        {"beside it", {200, 0, 10, 50}, from},
        {"everything", {-1, -1, 200, 61}, {0, 60, 100, -10}},
    };
    for (const auto& [name, other, rest] : cases) {
        C2DRectangle rectangle = from;
        rectangle.Exclude(other);
        EXPECT_EQ(rectangle, rest) << name;
    }
}
