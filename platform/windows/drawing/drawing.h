// What all drawing calls share: the way from logical coordinates to the rows of pixels that may be drawn on.
#pragma once

#include "devicecontext.h"

namespace Gdi {

// Coordinates are limited to this: far outside every bitmap, and sums and products of them stay in range.
constexpr int64_t LIMIT = 1 << 27;

inline int Limit(int64_t coordinate) { return static_cast<int>(std::clamp(coordinate, -LIMIT, LIMIT)); }

// In device coordinates, with the corners in order.
inline RECT GetDeviceRectangle(const DrawingState& state, int64_t left, int64_t top, int64_t right,
                               int64_t bottom) {
    const POINT origin = state.origin;
    return {Limit(std::min(left, right) + origin.x), Limit(std::min(top, bottom) + origin.y),
            Limit(std::max(left, right) + origin.x), Limit(std::max(top, bottom) + origin.y)};
}

inline RECT Intersect(const RECT& a, const RECT& b) {
    return {std::max(a.left, b.left), std::max(a.top, b.top), std::min(a.right, b.right),
            std::min(a.bottom, b.bottom)};
}
inline bool IsEmpty(const RECT& rectangle) {
    return rectangle.left >= rectangle.right || rectangle.top >= rectangle.bottom;
}

// Calls `draw(part)` with each part of a rectangle that may be drawn on; device coordinates.
template <class Draw>
void ForEachPart(DeviceContext& context, const RECT& rectangle, Draw draw) {
    for (const RECT& allowed : context.GetDrawable().GetRectangles()) {
        const RECT part = Intersect(allowed, rectangle);
        if (!IsEmpty(part)) {
            draw(part);
        }
    }
}

// Writes a word 0xAARRGGBB everywhere in a rectangle; device coordinates.
void Fill(DeviceContext& context, const RECT& rectangle, uint32_t word);

} // namespace Gdi
