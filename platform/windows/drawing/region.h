// Regions: sets of pixels made of rectangles, in whatever coordinates their user takes. Plain values without
// handles, used by device contexts for their clips and by windows for their visible and invalid parts.
#pragma once

#include "windef.h"

#include <vector>

class __attribute__((visibility("default"))) Region {
public:
    Region() = default;
    explicit Region(const RECT& rectangle);

    bool IsEmpty() const { return rectangles_.empty(); }
    bool Contains(int x, int y) const;
    // The smallest rectangle around everything; all zeros when empty.
    RECT GetBounds() const;
    // Disjoint rectangles in rows from top to bottom, each row from left to right.
    const std::vector<RECT>& GetRectangles() const { return rectangles_; }

    void Offset(int dx, int dy);
    Region Intersect(const Region& other) const;
    Region Unite(const Region& other) const;
    Region Subtract(const Region& other) const;
    bool operator==(const Region& other) const;

private:
    std::vector<RECT> rectangles_;
};
