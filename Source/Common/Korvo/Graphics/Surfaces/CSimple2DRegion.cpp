/*
 * Wraps a GDI region and answers in rectangles of position and size, where GDI has edges.
 * Intersections and copies go through CombineRgn, with temporary regions that delete their handles
 * when they go out of scope. The destructor leaves a handle alone when isOwned_ is false.
 */
#include "Korvo/Graphics/Surfaces/CSimple2DRegion.h"

using Korvo::Core::C2DPoint;
using Korvo::Core::C2DRectangle;

namespace Korvo::Graphics {

CSimple2DRegion::CSimple2DRegion(const C2DRectangle& rectangle)
    : region_(CreateRectRgn(rectangle.x, rectangle.y, rectangle.x + rectangle.width,
                            rectangle.y + rectangle.height)),
      isOwned_(true) {}

CSimple2DRegion::~CSimple2DRegion() {
    if (isOwned_) DeleteObject(region_);
}

C2DRectangle CSimple2DRegion::GetBoundingBox() const {
    RECT box = {};
    if (GetRgnBox(region_, &box) == RGN_ERROR) return {};
    return {box.left, box.top, box.right - box.left, box.bottom - box.top};
}

// A region that can't be read has a zero box and so counts as empty.
bool CSimple2DRegion::IsEmpty() const {
    const C2DRectangle box = GetBoundingBox();
    return box.width == 0 || box.height == 0;
}

CSimple2DRegion* CSimple2DRegion::Clone() const {
    // CombineRgn needs an existing destination, hence the empty region to copy into. The caller
    // owns the clone.
    CSimple2DRegion* const clone = new CSimple2DRegion(C2DRectangle());
    CombineRgn(clone->region_, region_, nullptr, RGN_COPY);
    return clone;
}

void CSimple2DRegion::IntersectRectangle(const C2DRectangle& rectangle) {
    const CSimple2DRegion other(rectangle);
    CombineRgn(region_, other.region_, region_, RGN_AND);
}

void CSimple2DRegion::Offset(const C2DPoint& offset) { OffsetRgn(region_, offset.x, offset.y); }

C2DRectangle CSimple2DRegion::GetIntersectionBox(const C2DRectangle& rectangle) const {
    // The result is collected in a temporary, so this region stays as it is.
    CSimple2DRegion part(rectangle);
    CombineRgn(part.region_, part.region_, region_, RGN_AND);
    return part.GetBoundingBox();
}

std::vector<C2DRectangle> CSimple2DRegion::GetRectangles() const {
    std::vector<C2DRectangle> rectangles;
    const DWORD size = GetRegionData(region_, 0, nullptr);
    // The size is in bytes, and the extra element makes up for rounding down: two rectangles need
    // 32 + 2 * 16 = 64 bytes, and 64 / 36 + 1 = 2 elements hold 72.
    std::vector<RGNDATA> data(size / sizeof(RGNDATA) + 1);
    if (!GetRegionData(region_, size, data.data())) return rectangles;
    const auto first = reinterpret_cast<const RECT*>(data.front().Buffer);
    for (DWORD i = 0; i < data.front().rdh.nCount; ++i) {
        const RECT& part = first[i];
        rectangles.emplace_back(part.left, part.top, part.right - part.left, part.bottom - part.top);
    }
    return rectangles;
}

// Wrapped without ownership, so the caller's region survives.
bool IsRegionEmpty(HRGN region) { return CSimple2DRegion(region, false).IsEmpty(); }

} // namespace Korvo::Graphics
