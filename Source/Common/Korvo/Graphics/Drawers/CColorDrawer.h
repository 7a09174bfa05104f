// A filled colour.
#pragma once

#include "Korvo/Graphics/CColor.h"
#include "Korvo/Graphics/Drawers/C2DGraphicsBase.h"

namespace Korvo::Graphics {

class CColorDrawer : public C2DGraphicsBase {
public:
    // `isHit` is what every hit test answers.
    CColorDrawer(const CColor& color, bool isHit) : color_(color), isHit_(isHit) {}

    void SetColor(const CColor& color);

    void Draw(IDrawSurface& surface, const ISimple2DRegion* region) override;
    bool HitTest(const Core::C2DPoint&) const override { return isHit_; }
    bool IsTransparent() const override { return false; }

private:
    CColor color_;
    const bool isHit_;
};

} // namespace Korvo::Graphics
