/*
 * Creates bitmaps whose pixels can be reached in memory, and changes such pixels. ConvertToDIB32
 * draws into a new bitmap from CreateDIBSectionBitmap, while PremultiplyAlpha works in place. Both
 * go through the pixels as whole 32-bit values with the alpha on top.
 */
#include "Korvo/Graphics/Surfaces/DIBSections.h"

#include "Korvo/Graphics/IDrawSurface.h"
#include "Korvo/Graphics/Surfaces/CDIBBitmap.h"
#include "Korvo/Graphics/Surfaces/CDIBPixels.h"

namespace Korvo::Graphics {

HBITMAP CreateDIBSectionBitmap(const Core::C2DPoint& size, int bitsPerPixel) {
    if (size.x < 1 || size.y < 1) return nullptr;
    // BITMAPINFO has room for one colour only; this has the same layout with a full table behind
    // the header.
    struct {
        BITMAPINFOHEADER header;
        RGBQUAD colors[256];
    } information = {};
    information.header.biSize = sizeof(BITMAPINFOHEADER);
    information.header.biWidth = size.x;
    // A positive height puts the bottom row first.
    information.header.biHeight = size.y;
    information.header.biPlanes = 1;
    information.header.biBitCount = static_cast<WORD>(bitsPerPixel);
    information.header.biCompression = BI_RGB;
    // Colour 0 is black already, as the structure starts zeroed.
    if (bitsPerPixel == 1) {
        information.colors[1] = {255, 255, 255, 0};
    } else if (bitsPerPixel == 8) {
        for (int i = 0; i < 256; ++i) {
            const BYTE grey = static_cast<BYTE>(i);
            information.colors[i] = {grey, grey, grey, 0};
        }
    }
    void* bits = nullptr;
    return CreateDIBSection(nullptr, reinterpret_cast<const BITMAPINFO*>(&information), DIB_RGB_COLORS, &bits,
                            nullptr, 0);
}

HBITMAP ConvertToDIB32(HBITMAP bitmap) {
    BITMAP description = {};
    // If this fails, the depth stays 0 and the handle goes back unchanged, null included.
    GetObjectA(bitmap, sizeof(description), &description);
    if (description.bmBitsPixel != 24) return bitmap;
    const HBITMAP converted = CreateDIBSectionBitmap({description.bmWidth, description.bmHeight}, 32);
    // The caller then still owns a usable bitmap, though one of 24 bits.
    if (!converted) return bitmap;
    const HDC source = CreateCompatibleDC(nullptr), target = CreateCompatibleDC(nullptr);
    const HGDIOBJ oldSource = SelectObject(source, bitmap), oldTarget = SelectObject(target, converted);
    BitBlt(target, 0, 0, description.bmWidth, description.bmHeight, source, 0, 0, SRCCOPY);
    // A bitmap can't be deleted while it is selected into a context, so both are taken out first.
    SelectObject(source, oldSource);
    SelectObject(target, oldTarget);
    DeleteDC(source);
    DeleteDC(target);
    DeleteObject(bitmap);
    // The source has no alpha to copy, so every pixel is made opaque here.
    for (uint32_t& pixel : CDIBPixels(converted))
        pixel |= 0xFF000000;
    return converted;
}

bool PremultiplyAlpha(HBITMAP bitmap) {
    bool isTransparent = false;
    for (uint32_t& pixel : CDIBPixels(bitmap)) {
        const uint32_t alpha = pixel >> 24;
        if (alpha == 255) continue;
        isTransparent = true;
        // Rounds down: a channel of 200 with alpha 128 becomes 25600 / 255 = 100. No channel ends
        // up above its alpha.
        const auto scale = [=](int shift) { return (pixel >> shift & 255) * alpha / 255 << shift; };
        pixel = alpha << 24 | scale(16) | scale(8) | scale(0);
    }
    return isTransparent;
}

} // namespace Korvo::Graphics
