// Cuts lines to a rectangle, in whole numbers or in floats.
#pragma once

namespace Korvo::Graphics {

template <class T>
struct TLine {
    T x1, y1, x2, y2;
};

// The edges are inside.
template <class T>
struct TClipBounds {
    T left, top, right, bottom;
};

// False when nothing of the line is inside. The bounds must not be empty, nor any number infinite.
template <class T>
bool ClipLine(TLine<T>& line, const TClipBounds<T>& bounds) {
    enum { BELOW = 1, ABOVE = 2, RIGHT = 4, LEFT = 8 };
    const auto getCode = [&bounds](T x, T y) {
        return (y > bounds.bottom ? BELOW
                : y < bounds.top  ? ABOVE
                                  : 0) |
               (x > bounds.right  ? RIGHT
                : x < bounds.left ? LEFT
                                  : 0);
    };
    // Four moves are enough, but for floats that are rounded across a corner again and again.
    for (int move = 0; move < 8; ++move) {
        const int first = getCode(line.x1, line.y1), second = getCode(line.x2, line.y2);
        if (!(first | second)) return true;
        if (first & second) return false;
        const int code = first ? first : second;
        T x, y;
        if (code & (BELOW | ABOVE)) {
            y = code & BELOW ? bounds.bottom : bounds.top;
            x = line.x1 + (y - line.y1) * (line.x2 - line.x1) / (line.y2 - line.y1);
        } else {
            x = code & RIGHT ? bounds.right : bounds.left;
            y = line.y1 + (x - line.x1) * (line.y2 - line.y1) / (line.x2 - line.x1);
        }
        (first ? line.x1 : line.x2) = x;
        (first ? line.y1 : line.y2) = y;
    }
    return false;
}

} // namespace Korvo::Graphics
