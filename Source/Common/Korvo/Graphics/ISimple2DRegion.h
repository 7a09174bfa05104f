// The part of a picture that needs painting.
#pragma once

#include "Korvo/Core/C2DRectangle.h"

namespace Korvo::Graphics {

class ISimple2DRegion {
public:
    virtual Core::C2DRectangle GetBoundingBox() const = 0;
    virtual bool IsEmpty() const = 0;
    virtual ISimple2DRegion* Clone() const = 0; // owned by the caller
    virtual void IntersectRectangle(const Core::C2DRectangle& rectangle) = 0;
    virtual void Offset(const Core::C2DPoint& offset) = 0;
    // The bounding box of what lies inside the rectangle.
    virtual Core::C2DRectangle GetIntersectionBox(const Core::C2DRectangle& rectangle) const = 0;
    virtual ~ISimple2DRegion() = default;
};

} // namespace Korvo::Graphics
