// The outline of a rectangle: white at first.
#pragma once

#include "Korvo/Graphics/CColor.h"
#include "Korvo/Graphics/Drawers/C2DGraphicsBase.h"

namespace Korvo::Graphics {

class C2DRectangleGraphics : public C2DGraphicsBase {
public:
    void SetColor(const CColor& color);

    void Draw(IDrawSurface& surface, const ISimple2DRegion* region) override;
    bool HitTest(const Core::C2DPoint&) const override { return false; }
    bool IsTransparent() const override { return true; }

private:
    CColor color_{255, 255, 255};
};

} // namespace Korvo::Graphics
