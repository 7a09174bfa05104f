// A frame from up to nine images: corners that keep their size, edges and a centre that repeat theirs. Set
// the size after the images: it lays them out, and a new image keeps the old places until then.
#pragma once

#include "Korvo/Graphics/Drawers/CImageGraphics.h"

namespace Korvo::DataModel::GUIWidgets {

class CImageGroupBoxGraphics : public Graphics::C2DGraphicsBase {
public:
    enum EPart : int {
        TopLeft,
        TopRight,
        BottomLeft,
        BottomRight,
        Top,
        Left,
        Right,
        Bottom,
        Centre,
        PartsCount
    };

    CImageGroupBoxGraphics();

    void SetPartImage(int part, const Graphics::ISharedImage& image, const Graphics::ISharedBitmap* mask);
    void SetPartAlphaImage(int part, const Graphics::ISharedImage& image,
                           const Graphics::ISharedBitmap* mask);

    void SetSize(const Core::C2DPoint& size) override;
    void Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion* region) override;
    bool HitTest(const Core::C2DPoint& point) const override;
    bool IsTransparent() const override;

private:
    Graphics::CImageGraphics parts_[PartsCount];
    Core::C2DRectangle areas_[PartsCount];
};

} // namespace Korvo::DataModel::GUIWidgets
