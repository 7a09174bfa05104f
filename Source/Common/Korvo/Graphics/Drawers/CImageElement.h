// One entry of an image catalog: an image, how it is drawn, and the mask that tells where it can be hit.
#pragma once

#include "Korvo/Core/C2DRectangle.h"
#include "Korvo/Graphics/IBitmap.h"

namespace Korvo::Graphics {

class CImageElement {
public:
    // Keeps shares of both. Without a mask the whole image can be hit.
    CImageElement(const ISharedImage& image, const ISharedBitmap* mask)
        : image_(image.CreateSharedCopy()), mask_(mask ? mask->CreateSharedCopy() : nullptr) {}
    virtual ~CImageElement() = default;

    // What the rectangle holds of the image, with its corner at the destination.
    virtual void DrawPart(IDrawSurface& surface, const Core::C2DRectangle& part,
                          const Core::C2DPoint& destination) const = 0;
    virtual void Draw(IDrawSurface& surface, const Core::C2DPoint& destination) const = 0;
    virtual bool IsTransparent() const = 0;

    const IImage& GetImage() const { return *image_; }
    bool HitTest(const Core::C2DPoint& point) const;

private:
    std::unique_ptr<ISharedImage> image_;
    std::unique_ptr<ISharedBitmap> mask_;
};

} // namespace Korvo::Graphics
