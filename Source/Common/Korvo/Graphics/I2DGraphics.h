// Things with a size that draw themselves: what every widget shows, and the pictures of actions.
#pragma once

#include "Korvo/Core/IEventProvider.h"

namespace Korvo::Core {
struct C2DPoint;
struct C2DRectangle;
} // namespace Korvo::Core

namespace Korvo::Graphics {

class IDrawSurface;
class ISimple2DRegion;

class I2DDrawer {
public:
    // The region, when there is one, is the part that needs painting. Coordinates start at the object's own
    // corner.
    virtual void Draw(IDrawSurface& surface, const ISimple2DRegion* region) = 0;
    virtual bool HitTest(const Core::C2DPoint& point) const = 0;
    virtual ~I2DDrawer() = default;
};

class IConst2DSize {
public:
    virtual Core::C2DPoint GetSize() const = 0;
    virtual Core::IEventProvider& GetSizeChangedEvents() = 0;
    virtual ~IConst2DSize() = default;
};

class I2DSize : public virtual IConst2DSize {
public:
    virtual void SetSize(const Core::C2DPoint& size) = 0;
};

class I2DGraphics : public virtual I2DDrawer, public virtual I2DSize {
public:
    virtual Core::TIArgEventProvider<const Core::C2DRectangle&>& GetRedrawEvents() = 0;
    virtual bool IsTransparent() const = 0; // whether what lies behind has to be painted first
};

} // namespace Korvo::Graphics
