// Prints a native widget into any draw surface, at the surface's origin: what lies beneath a transparent
// widget is painted that way. Below an opacity of 1 the print is blended.
#pragma once

#include "Korvo/Core/TReaction.h"
#include "Korvo/Graphics/I2DGraphics.h"
#include "Korvo/Graphics/Surfaces/CDIBBitmap.h"

#include <memory>

namespace Korvo::GUI {

class CWidgetBase;

class CWidgetDrawer : public virtual Graphics::I2DDrawer {
public:
    explicit CWidgetDrawer(CWidgetBase& widget); // which owns it

    void DrawChildren(bool withChildren) { withChildren_ = withChildren; } // off at first

    void Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion* region) override;
    bool HitTest(const Core::C2DPoint& point) const override;

private:
    void DrawBlended(Graphics::IDrawSurface& surface, const Core::C2DRectangle& part, uint8_t alpha);
    void Print(Graphics::IDrawSurface& surface);
    void FollowOpacity();

    CWidgetBase& widget_;
    bool withChildren_ = false;
    std::unique_ptr<Graphics::CDIBBitmap> bitmap_; // of a widget that is partly opaque
    Core::TReaction<CWidgetDrawer> followOpacity_;
};

} // namespace Korvo::GUI
