// Drawing between bitmaps, images and surfaces.
#pragma once

#include "Korvo/Core/C2DRectangle.h"
#include "Korvo/Graphics/CColor.h"

#include <cstdint>
#include <memory>

namespace Korvo::Graphics {

class IBitmap;
class IDrawSurface;
class IImage;

// Black outside the bitmap, and when its pixels are out of reach.
CColor ReadBitmapPixel(const IBitmap& bitmap, const Core::C2DPoint& point);

// What the rectangle holds of the image, with its corner at the destination.
void DrawImagePart(const IImage& image, IDrawSurface& surface, const Core::C2DRectangle& part,
                   const Core::C2DPoint& destination);
void AlphaBlendImagePart(const IImage& image, IDrawSurface& surface, const Core::C2DRectangle& part,
                         const Core::C2DPoint& destination, uint8_t alpha);

// The whole image into a bitmap; nothing when its pixels are out of reach.
void DrawImageOnto(IBitmap& bitmap, const IImage& image, const Core::C2DPoint& destination);
void AlphaBlendImageOnto(IBitmap& bitmap, const IImage& image, const Core::C2DPoint& destination);

} // namespace Korvo::Graphics
