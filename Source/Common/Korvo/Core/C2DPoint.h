// Points on the screen and in pictures, in pixels from the top left corner. Points serve as sizes too: x is
// the width, y the height.
#pragma once

namespace Korvo::Core {

struct C2DPoint {
    constexpr C2DPoint() = default;
    constexpr C2DPoint(int xValue, int yValue) : x(xValue), y(yValue) {}

    void Negate() {
        x = -x;
        y = -y;
    }
    C2DPoint& operator+=(const C2DPoint& other) {
        x += other.x;
        y += other.y;
        return *this;
    }
    bool operator==(const C2DPoint& other) const { return x == other.x && y == other.y; }
    bool operator!=(const C2DPoint& other) const { return !(*this == other); }

    int x = 0;
    int y = 0;
};

// For lines and points that lie between pixels.
struct C2DFloatPoint {
    constexpr C2DFloatPoint() = default;
    constexpr C2DFloatPoint(float xValue, float yValue) : x(xValue), y(yValue) {}

    float x = 0;
    float y = 0;
};

} // namespace Korvo::Core
