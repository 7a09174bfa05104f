// Shows one frame of a film strip: an image that holds the frames of a movement, such as the turning of a
// knob, side by side. There is a strip for each state.
#pragma once

#include "Korvo/Graphics/Drawers/C2DGraphicsBase.h"
#include "Korvo/Graphics/Drawers/CImageCatalog.h"

namespace Korvo::Graphics {

class CMultiFilmStripDrawer : public C2DGraphicsBase {
public:
    CImageCatalog& GetCatalog() { return catalog_; }
    const CImageCatalog& GetCatalog() const { return catalog_; }

    // Both are settings of the images: whoever changes them calls UpdateSize and repaints.
    void SetFrameCount(int count); // the same for all strips; at least 1
    int GetFrameCount() const { return frameCount_; }
    void SetVertical(bool vertical) { isVertical_ = vertical; } // from top to bottom, else from left to right
    bool IsVertical() const { return isVertical_; }
    void UpdateSize(); // to that of the largest frame

    void SetStrip(int strip);
    void SetFrame(int frame);

    void Draw(IDrawSurface& surface, const ISimple2DRegion* region) override;
    bool HitTest(const Core::C2DPoint& point) const override;
    bool IsTransparent() const override;

private:
    Core::C2DPoint GetFrameSize(Core::C2DPoint strip) const;
    Core::C2DPoint GetFrameCorner() const; // in the strip

    CDynamicImageCatalog catalog_;
    int frameCount_ = 1;
    bool isVertical_ = true;
    int strip_ = 0;
    int frame_ = 0;
};

} // namespace Korvo::Graphics
