// A region over one of the system's.
#pragma once

#include "Korvo/Graphics/ISimple2DRegion.h"

#include <windows.h>

#include <vector>

namespace Korvo::Graphics {

class CSimple2DRegion : public virtual ISimple2DRegion {
public:
    explicit CSimple2DRegion(const Core::C2DRectangle& rectangle);
    // Deletes the region with itself when it owns it.
    CSimple2DRegion(HRGN region, bool isOwned) : region_(region), isOwned_(isOwned) {}
    ~CSimple2DRegion() override;
    CSimple2DRegion(const CSimple2DRegion&) = delete;
    CSimple2DRegion& operator=(const CSimple2DRegion&) = delete;

    HRGN GetHandle() const { return region_; }
    Core::C2DRectangle GetBoundingBox() const override;
    bool IsEmpty() const override;
    CSimple2DRegion* Clone() const override;
    void IntersectRectangle(const Core::C2DRectangle& rectangle) override;
    void Offset(const Core::C2DPoint& offset) override;
    Core::C2DRectangle GetIntersectionBox(const Core::C2DRectangle& rectangle) const override;
    std::vector<Core::C2DRectangle> GetRectangles() const; // that it consists of

private:
    HRGN region_;
    bool isOwned_;
};

// True for handles that aren't regions too.
bool IsRegionEmpty(HRGN region);

} // namespace Korvo::Graphics
