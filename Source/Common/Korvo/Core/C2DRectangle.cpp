#include "Korvo/Core/C2DRectangle.h"

#include <algorithm>

namespace Korvo::Core {

namespace {

struct SSpan {
    int start;
    int length;
};

bool Covers(const SSpan& a, const SSpan& b) {
    return a.start <= b.start && a.start + a.length >= b.start + b.length;
}

SSpan Exclude(const SSpan& from, const SSpan& other) {
    const int fromEnd = from.start + from.length;
    const int otherEnd = other.start + other.length;
    if (from.start < other.start) {
        const bool isEndCovered = otherEnd >= fromEnd && fromEnd > other.start;
        return isEndCovered ? SSpan{from.start, other.start - from.start} : from;
    }
    return otherEnd > from.start ? SSpan{otherEnd, fromEnd - otherEnd} : from;
}

} // namespace

C2DRectangle C2DRectangle::FromCorners(const C2DPoint& first, const C2DPoint& last) {
    return {first.x, first.y, last.x - first.x + 1, last.y - first.y + 1};
}

bool C2DRectangle::Contains(const C2DPoint& point) const {
    return point.x >= x && point.x < 0LL + x + width && point.y >= y && point.y < 0LL + y + height;
}

bool C2DRectangle::operator==(const C2DRectangle& other) const {
    return x == other.x && y == other.y && width == other.width && height == other.height;
}

C2DRectangle C2DRectangle::Intersect(const C2DRectangle& a, const C2DRectangle& b) {
    // Sums of corners and sizes may not fit into an int.
    const int left = std::max(a.x, b.x);
    const int top = std::max(a.y, b.y);
    const long long right = std::min(0LL + a.x + a.width, 0LL + b.x + b.width);
    const long long bottom = std::min(0LL + a.y + a.height, 0LL + b.y + b.height);
    return {left, top, static_cast<int>(std::max(right - left, 0LL)),
            static_cast<int>(std::max(bottom - top, 0LL))};
}

void C2DRectangle::Normalize() {
    if (width < 0) {
        x += width;
        width = -width;
    }
    if (height < 0) {
        y += height;
        height = -height;
    }
}

void C2DRectangle::Exclude(const C2DRectangle& other) {
    const SSpan columns = {x, width}, rows = {y, height};
    const SSpan otherColumns = {other.x, other.width}, otherRows = {other.y, other.height};
    if (Covers(otherColumns, columns)) {
        const SSpan rest = Core::Exclude(rows, otherRows);
        y = rest.start;
        height = rest.length;
    } else if (Covers(otherRows, rows)) {
        const SSpan rest = Core::Exclude(columns, otherColumns);
        x = rest.start;
        width = rest.length;
    }
}

} // namespace Korvo::Core
