// One image: as it is, repeated over the object's size, or stretched to it.
#pragma once

#include "Korvo/Graphics/Drawers/C2DGraphicsBase.h"
#include "Korvo/Graphics/Drawers/CImageCatalog.h"
#include "Korvo/Graphics/Surfaces/CDIBBitmap.h"

namespace Korvo::Graphics {

class CImageGraphics : public C2DGraphicsBase {
public:
    enum EMode : int { ModePlain = 0, ModeTiled = 1, ModeStretched = 2 };

    // Whoever sets the image calls UpdateSize and repaints.
    void SetImage(const ISharedImage& image, const ISharedBitmap* mask);
    void SetAlphaImage(const ISharedImage& image, const ISharedBitmap* mask);
    void SetMode(int mode); // unknown ones are plain
    Core::C2DPoint GetImageSize() const { return catalog_.GetImageSize(0); }
    void UpdateSize() { SetSize(GetImageSize()); }

    void Draw(IDrawSurface& surface, const ISimple2DRegion* region) override;
    bool HitTest(const Core::C2DPoint& point) const override;
    bool IsTransparent() const override {
        return mode_ == ModeTiled || mode_ == ModeStretched ? IsBlended()
                                                            : catalog_.IsTransparentIn(GetSize(), 0);
    }

private:
    bool IsBlended() const { return catalog_.IsTransparent(0); }
    void DrawTiled(IDrawSurface& surface, const Core::C2DRectangle& area) const;
    void DrawStretched(IDrawSurface& surface, const Core::C2DRectangle& area);
    void UpdateStretched();

    CImageCatalog catalog_{1};
    int mode_ = ModePlain;
    CDIBBitmap stretched_{32, {}}; // the image in the object's size, made when it is drawn
    bool isStretchedOutdated_ = false;
};

} // namespace Korvo::Graphics
