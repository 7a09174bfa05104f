/*
 * Derives new bitmaps from how opaque or bright other pictures are. Both functions first draw the
 * pictures onto 32-bit bitmaps of their own, then compute on the pixels there. The given images
 * are only read.
 */
#include "Korvo/Graphics/Surfaces/ImageMasks.h"

#include "Korvo/Graphics/IDrawSurface.h"
#include "Korvo/Graphics/Surfaces/BitmapDrawing.h"
#include "Korvo/Graphics/Surfaces/CDIBBitmap.h"
#include "Korvo/Graphics/Surfaces/CDIBPixels.h"

#include <algorithm>

namespace Korvo::Graphics {

std::unique_ptr<ISharedBitmap> CreateAlphaMaskBitmap(const IImage& image) {
    const Core::C2DPoint size = image.GetSize();
    CDIBBitmap alpha(32, size);
    AlphaBlendImageOnto(alpha, image, {});
    // Copies the alpha into all three colours, as an opaque grey: 0x80 becomes 0xFF808080.
    for (uint32_t& pixel : CDIBPixels(alpha.GetHandle()))
        pixel = 0xFF000000 | (pixel >> 24) * 0x010101;

    auto mask = std::make_unique<CDIBBitmap>(1, size);
    if (const std::unique_ptr<IDrawSurface> surface = mask->CreateDrawSurface()) {
        surface->DrawBitmap(alpha, {}, {}, size);
    }
    return mask;
}

std::unique_ptr<ISharedImage> CreateMaskedImage(const IImage& base, const IImage& mask) {
    CDIBBitmap colors(32, base.GetSize()), greys(32, base.GetSize());
    DrawImageOnto(colors, base, {});
    DrawImageOnto(greys, mask, {});
    const auto compose = [](uint32_t color, uint32_t grey) {
        // Green counts twice and the sum is divided by 4: white gives 1020 >> 2 = 255, pure green
        // 127, pure red 63.
        const uint32_t alpha = ((grey >> 16 & 255) + 2 * (grey >> 8 & 255) + (grey & 255)) >> 2;
        const auto scale = [=](int shift) { return (color >> shift & 255) * alpha / 255 << shift; };
        return alpha << 24 | scale(16) | scale(8) | scale(0);
    };
    const CDIBPixels target(colors.GetHandle()), source(greys.GetHandle());
    // Both bitmaps have the size of `base`, so one range serves for both. The result replaces the
    // colours in place.
    if (source.begin()) std::transform(target.begin(), target.end(), source.begin(), target.begin(), compose);
    return colors.CreateImage();
}

} // namespace Korvo::Graphics
