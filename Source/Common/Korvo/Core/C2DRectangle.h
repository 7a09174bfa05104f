// Rectangles of pixels, for drawing and layout. The right and bottom edges are outside.
#pragma once

#include "Korvo/Core/C2DPoint.h"

namespace Korvo::Core {

struct C2DRectangle {
    constexpr C2DRectangle() = default;
    constexpr C2DRectangle(int xValue, int yValue, int widthValue, int heightValue)
        : x(xValue), y(yValue), width(widthValue), height(heightValue) {}
    constexpr C2DRectangle(const C2DPoint& corner, const C2DPoint& size)
        : C2DRectangle(corner.x, corner.y, size.x, size.y) {}
    // Both corners are inside.
    static C2DRectangle FromCorners(const C2DPoint& first, const C2DPoint& last);

    C2DPoint GetCorner() const { return {x, y}; }
    C2DPoint GetSize() const { return {width, height}; }
    bool IsEmpty() const { return width <= 0 || height <= 0; }
    bool Contains(const C2DPoint& point) const;
    bool operator==(const C2DRectangle& other) const;
    bool operator!=(const C2DRectangle& other) const { return !(*this == other); }

    // What both cover. A size that would be negative becomes 0.
    static C2DRectangle Intersect(const C2DRectangle& a, const C2DRectangle& b);
    // Turns negative sizes into positive ones of the same area.
    void Normalize();
    // Takes away what `other` covers when the rest is a rectangle, as it is when `other` covers this one over
    // its whole width or height. Wholly covered, the height becomes zero or negative.
    void Exclude(const C2DRectangle& other);

    int x = 0;
    int y = 0;
    int width = 0;
    int height = 0;
};

} // namespace Korvo::Core
