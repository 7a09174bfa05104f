/*
 * Small helpers that read a pixel, draw a part of an image on a surface, or draw a whole image
 * into a bitmap. The last ones make a surface for the one call and do nothing when the bitmap
 * gives none.
 */
#include "Korvo/Graphics/Surfaces/BitmapDrawing.h"

#include "Korvo/Graphics/IBitmap.h"
#include "Korvo/Graphics/IDrawSurface.h"

using Korvo::Core::C2DPoint;
using Korvo::Core::C2DRectangle;

namespace Korvo::Graphics {

CColor ReadBitmapPixel(const IBitmap& bitmap, const C2DPoint& point) {
    // The accessor takes only points inside the bitmap, so others end here.
    if (!C2DRectangle({}, bitmap.GetSize()).Contains(point)) return {};
    const std::unique_ptr<const IRGBPixelAccess> pixels = bitmap.GetPixelAccess();
    return pixels ? pixels->GetPixel(point) : CColor();
}

void DrawImagePart(const IImage& image, IDrawSurface& surface, const C2DRectangle& part,
                   const C2DPoint& destination) {
    // A part {-5, 0, 20, 10} of a 16 by 16 image becomes {0, 0, 15, 10}; the destination does not
    // move with the cut.
    const C2DRectangle source = C2DRectangle::Intersect(part, {{}, image.GetSize()});
    surface.DrawImage(image, source.GetCorner(), destination, source.GetSize());
}

void AlphaBlendImagePart(const IImage& image, IDrawSurface& surface, const C2DRectangle& part,
                         const C2DPoint& destination, uint8_t alpha) {
    const C2DRectangle source = C2DRectangle::Intersect(part, {{}, image.GetSize()});
    surface.AlphaBlendImage(image, source.GetCorner(), destination, source.GetSize(), alpha);
}

void DrawImageOnto(IBitmap& bitmap, const IImage& image, const C2DPoint& destination) {
    if (const std::unique_ptr<IDrawSurface> surface = bitmap.CreateDrawSurface()) {
        surface->DrawWholeImage(image, destination);
    }
}

void AlphaBlendImageOnto(IBitmap& bitmap, const IImage& image, const C2DPoint& destination) {
    if (const std::unique_ptr<IDrawSurface> surface = bitmap.CreateDrawSurface()) {
        // 255 leaves the blending to the image's own alpha.
        surface->AlphaBlendWholeImage(image, destination, 255);
    }
}

} // namespace Korvo::Graphics
