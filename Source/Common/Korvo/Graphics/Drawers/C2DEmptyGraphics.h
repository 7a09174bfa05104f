// Draws nothing, but has a size and can be hit: what every invisible widget shows.
#pragma once

#include "Korvo/Graphics/Drawers/C2DGraphicsBase.h"

namespace Korvo::Graphics {

class C2DEmptyGraphics : public C2DGraphicsBase {
public:
    void SetHitTestable(bool hitTestable) { isHitTestable_ = hitTestable; }
    void SetTransparent(bool transparent) { isTransparent_ = transparent; }

    void Draw(IDrawSurface&, const ISimple2DRegion*) override {}
    bool HitTest(const Core::C2DPoint& point) const override {
        return isHitTestable_ && Core::C2DRectangle({}, GetSize()).Contains(point);
    }
    bool IsTransparent() const override { return isTransparent_; }

private:
    bool isHitTestable_ = true;
    bool isTransparent_ = true;
};

} // namespace Korvo::Graphics
