// The images of a skinned widget, by the number of their state. Places may be empty: they draw nothing, can't
// be hit and count as transparent, as do numbers beyond the catalog.
#pragma once

#include "Korvo/Graphics/Drawers/CImageElement.h"

#include <memory>
#include <vector>

namespace Korvo::Graphics {

class CImageCatalog {
public:
    explicit CImageCatalog(int count) { SetCount(count); }
    virtual ~CImageCatalog() = default;

    void SetCount(int count); // new places are empty
    int GetCount() const { return static_cast<int>(elements_.size()); }

    // The catalog keeps shares of image and mask, and draws the image by copying or by blending. Nothing
    // happens beyond the catalog.
    void SetImage(int index, const ISharedImage& image, const ISharedBitmap* mask);
    void SetAlphaImage(int index, const ISharedImage& image, const ISharedBitmap* mask);

    const IImage* GetImage(int index) const;
    Core::C2DPoint GetImageSize(int index) const;
    Core::C2DPoint GetMaxImageSize() const; // the largest width and the largest height
    bool IsSameImage(int first, int second) const;
    bool IsTransparent(int index) const;
    // Also when the image leaves a part of an area of that size free.
    bool IsTransparentIn(const Core::C2DPoint& size, int index) const;
    void DrawPart(int index, IDrawSurface& surface, const Core::C2DRectangle& part,
                  const Core::C2DPoint& destination) const;
    bool HitTest(int index, const Core::C2DPoint& point, const Core::C2DPoint& origin) const;

private:
    const CImageElement* GetElement(int index) const;

    std::vector<std::unique_ptr<CImageElement>> elements_;
};

// For widgets that learn later how many images they have.
class CDynamicImageCatalog : public CImageCatalog {
public:
    CDynamicImageCatalog() : CImageCatalog(0) {}
};

} // namespace Korvo::Graphics
