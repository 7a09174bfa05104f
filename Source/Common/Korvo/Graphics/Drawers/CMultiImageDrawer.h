// Shows one image of several.
#pragma once

#include "Korvo/Graphics/Drawers/C2DGraphicsBase.h"
#include "Korvo/Graphics/Drawers/CImageCatalog.h"

namespace Korvo::Graphics {

class CMultiImageDrawer : public C2DGraphicsBase {
public:
    CImageCatalog& GetCatalog() { return catalog_; }
    const CImageCatalog& GetCatalog() const { return catalog_; }

    void SetIndex(int index);
    int GetIndex() const { return index_; }
    Core::C2DPoint GetMaxImageSize() const { return catalog_.GetMaxImageSize(); }
    void UpdateSize() { SetSize(GetMaxImageSize()); }

    void Draw(IDrawSurface& surface, const ISimple2DRegion* region) override;
    bool HitTest(const Core::C2DPoint& point) const override { return catalog_.HitTest(index_, point, {}); }
    bool IsTransparent() const override { return catalog_.IsTransparentIn(GetSize(), index_); }

private:
    CDynamicImageCatalog catalog_;
    int index_ = 0;
};

} // namespace Korvo::Graphics
