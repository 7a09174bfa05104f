#include "region.h"
#include "drawing.h"

#include <algorithm>
#include <cstring>

namespace {

// A stretch of x coordinates; the end is outside.
struct Span {
    LONG left, right;
    bool operator==(const Span& other) const { return left == other.left && right == other.right; }
};
using Spans = std::vector<Span>;
using Rectangles = std::vector<RECT>;

// The rectangles that cover the row `y`, from `position` on, which moves forward with y.
Spans GetSpans(const Rectangles& rectangles, size_t& position, LONG y) {
    while (position < rectangles.size() && rectangles[position].bottom <= y) {
        ++position;
    }
    Spans spans;
    for (size_t i = position; i < rectangles.size() && rectangles[i].top <= y; ++i) {
        spans.push_back({rectangles[i].left, rectangles[i].right});
    }
    return spans;
}

// Walks along both rows and keeps the stretches for which `keep` holds.
template <class Keep>
Spans CombineSpans(const Spans& first, const Spans& second, Keep keep) {
    std::vector<LONG> edges;
    for (const Spans* spans : {&first, &second}) {
        for (const Span& span : *spans) {
            edges.push_back(span.left);
            edges.push_back(span.right);
        }
    }
    std::sort(edges.begin(), edges.end());
    edges.erase(std::unique(edges.begin(), edges.end()), edges.end());

    Spans result;
    size_t i = 0, j = 0;
    for (size_t edge = 0; edge + 1 < edges.size(); ++edge) {
        const LONG left = edges[edge];
        while (i < first.size() && first[i].right <= left) {
            ++i;
        }
        while (j < second.size() && second[j].right <= left) {
            ++j;
        }
        if (!keep(i < first.size() && first[i].left <= left, j < second.size() && second[j].left <= left)) {
            continue;
        }
        if (!result.empty() && result.back().right == left) {
            result.back().right = edges[edge + 1];
        } else {
            result.push_back({left, edges[edge + 1]});
        }
    }
    return result;
}

template <class Keep>
Rectangles Combine(const Rectangles& first, const Rectangles& second, Keep keep) {
    std::vector<LONG> edges;
    for (const Rectangles* rectangles : {&first, &second}) {
        for (const RECT& rectangle : *rectangles) {
            edges.push_back(rectangle.top);
            edges.push_back(rectangle.bottom);
        }
    }
    std::sort(edges.begin(), edges.end());
    edges.erase(std::unique(edges.begin(), edges.end()), edges.end());

    Rectangles result;
    Spans above;        // of the row of rectangles that was written last
    size_t aboveAt = 0; // where that row starts in the result
    LONG aboveEnd = 0;
    size_t i = 0, j = 0;
    for (size_t edge = 0; edge + 1 < edges.size(); ++edge) {
        const LONG top = edges[edge], bottom = edges[edge + 1];
        Spans spans = CombineSpans(GetSpans(first, i, top), GetSpans(second, j, top), keep);
        if (spans.empty()) {
            continue;
        }
        // Equal rows that touch become one, so that equal regions have equal rectangles.
        if (spans == above && aboveEnd == top) {
            for (size_t k = aboveAt; k < result.size(); ++k) {
                result[k].bottom = bottom;
            }
        } else {
            aboveAt = result.size();
            for (const Span& span : spans) {
                result.push_back({span.left, top, span.right, bottom});
            }
            above = std::move(spans);
        }
        aboveEnd = bottom;
    }
    return result;
}

bool Covers(const RECT& outer, const RECT& inner) {
    return outer.left <= inner.left && outer.top <= inner.top && outer.right >= inner.right &&
           outer.bottom >= inner.bottom;
}

// Whether a single rectangle of another region has all of it.
bool IsWithinOne(const Region& region, const Region& other) {
    const Rectangles& rectangles = other.GetRectangles();
    return region.IsEmpty() ||
           std::any_of(rectangles.begin(), rectangles.end(),
                       [&, bounds = region.GetBounds()](const RECT& r) { return Covers(r, bounds); });
}

} // namespace

Region::Region(const RECT& rectangle) {
    if (rectangle.left < rectangle.right && rectangle.top < rectangle.bottom) {
        rectangles_.push_back(rectangle);
    }
}

bool Region::Contains(int x, int y) const {
    return std::any_of(rectangles_.begin(), rectangles_.end(), [=](const RECT& r) {
        return x >= r.left && x < r.right && y >= r.top && y < r.bottom;
    });
}

RECT Region::GetBounds() const {
    if (rectangles_.empty()) {
        return {0, 0, 0, 0};
    }
    RECT bounds = rectangles_.front();
    bounds.bottom = rectangles_.back().bottom;
    for (const RECT& rectangle : rectangles_) {
        bounds.left = std::min(bounds.left, rectangle.left);
        bounds.right = std::max(bounds.right, rectangle.right);
    }
    return bounds;
}

void Region::Offset(int dx, int dy) {
    for (RECT& rectangle : rectangles_) {
        rectangle.left += dx;
        rectangle.right += dx;
        rectangle.top += dy;
        rectangle.bottom += dy;
    }
}

Region Region::Intersect(const Region& other) const {
    // Most clips are a single rectangle, and leave all of a region or at most one of its rectangles.
    if (rectangles_.size() == 1 || other.rectangles_.size() == 1) {
        const RECT clip = (rectangles_.size() == 1 ? *this : other).GetBounds();
        const Region& region = rectangles_.size() == 1 ? other : *this;
        if (Covers(clip, region.GetBounds())) {
            return region;
        }
        Region clipped;
        for (const RECT& part : region.rectangles_) {
            const RECT left = Gdi::Intersect(part, clip);
            if (!Gdi::IsEmpty(left)) {
                clipped.rectangles_.push_back(left);
            }
        }
        if (clipped.rectangles_.size() < 2) {
            return clipped;
        }
    }
    Region result;
    result.rectangles_ = Combine(rectangles_, other.rectangles_, [](bool a, bool b) { return a && b; });
    return result;
}

Region Region::Unite(const Region& other) const {
    // What is invalid already becomes so again and again.
    if (IsWithinOne(other, *this)) {
        return *this;
    }
    if (IsWithinOne(*this, other)) {
        return other;
    }
    Region result;
    result.rectangles_ = Combine(rectangles_, other.rectangles_, [](bool a, bool b) { return a || b; });
    return result;
}

Region Region::Subtract(const Region& other) const {
    Region result;
    result.rectangles_ = Combine(rectangles_, other.rectangles_, [](bool a, bool b) { return a && !b; });
    return result;
}

bool Region::operator==(const Region& other) const {
    return std::equal(rectangles_.begin(), rectangles_.end(), other.rectangles_.begin(),
                      other.rectangles_.end(),
                      [](const RECT& a, const RECT& b) { return std::memcmp(&a, &b, sizeof(RECT)) == 0; });
}
