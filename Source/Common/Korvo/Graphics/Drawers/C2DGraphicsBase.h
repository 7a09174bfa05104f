// What all graphics objects share: a size, and events for changes of it and for what needs to be repainted.
// Setters of a graphics object do nothing for an equal value, and else call Invalidate.
#pragma once

#include "Korvo/Core/C2DRectangle.h"
#include "Korvo/Core/CEventProvider.h"
#include "Korvo/Core/TArgEventProvider.h"
#include "Korvo/Graphics/I2DGraphics.h"

namespace Korvo::Graphics {

class C2DGraphicsBase : public virtual I2DGraphics {
public:
    Core::C2DPoint GetSize() const override { return size_; }
    Core::IEventProvider& GetSizeChangedEvents() override { return sizeChanged_; }
    void SetSize(const Core::C2DPoint& size) override; // negative sizes become 0
    Core::TIArgEventProvider<const Core::C2DRectangle&>& GetRedrawEvents() override { return redraw_; }

    void Invalidate(); // all of it

protected:
    void InvalidatePart(const Core::C2DRectangle& part) { redraw_.Notify(part); }
    // What `Draw` has to paint: the region's box, or everything.
    Core::C2DRectangle GetArea(const ISimple2DRegion* region) const;

private:
    Core::C2DPoint size_;
    Core::CEventProvider sizeChanged_;
    Core::TArgEventProvider<const Core::C2DRectangle&> redraw_;
};

} // namespace Korvo::Graphics
