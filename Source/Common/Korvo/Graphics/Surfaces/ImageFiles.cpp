/*
 * Loads pictures by path, with .png files going to the PNG reader and others to the system. What
 * the system loads in 32 bits gets either premultiplied colours or full opacity, and 24 bits are
 * converted. Lower depths pass through unchanged.
 */
#include "Korvo/Graphics/Surfaces/ImageFiles.h"

#include "Korvo/Core/CCharString.h"
#include "Korvo/Graphics/Surfaces/CDIBPixels.h"
#include "Korvo/Graphics/Surfaces/DIBSections.h"

#include <algorithm>
#include <memory>

namespace Korvo::Graphics {

HBITMAP LoadImageByPath(const char* path, bool& hasAlpha) {
    hasAlpha = false;
    if (!path || !*path) return nullptr;
    Core::CCharString extension;
    extension.Attach(Core::CCharString(path).GetExtension());
    // Makes ".PNG" match too.
    extension.MakeLower();
    return extension == ".png" ? LoadPNGFile(path, hasAlpha) : LoadSystemImageFile(path, hasAlpha);
}

HBITMAP LoadSystemImageFile(const char* path, bool& hasAlpha) {
    hasAlpha = false;
    if (!path || !*path) return nullptr;
    const HBITMAP bitmap = static_cast<HBITMAP>(LoadImageA(
        nullptr, path, IMAGE_BITMAP, 0, 0, LR_LOADFROMFILE | LR_CREATEDIBSECTION | LR_DEFAULTSIZE));
    // After a failed load this stays zeroed, so the size check passes and ConvertToDIB32 hands the
    // null back.
    BITMAP description = {};
    GetObjectA(bitmap, sizeof(description), &description);
    // 1LL makes the product 64 bits wide; 65536 by 65536 wouldn't fit an int.
    if (1LL * description.bmWidth * description.bmHeight > MaximumImagePixels) {
        DeleteObject(bitmap);
        return nullptr;
    }
    if (description.bmBitsPixel != 32) return ConvertToDIB32(bitmap);

    // Most programs leave the fourth byte 0 and mean an opaque picture.
    const CDIBPixels pixels(bitmap);
    hasAlpha = std::any_of(pixels.begin(), pixels.end(), [](uint32_t pixel) { return pixel >> 24 != 0; });
    if (hasAlpha) {
        PremultiplyAlpha(bitmap);
    } else {
        for (uint32_t& pixel : pixels)
            pixel |= 0xFF000000;
    }
    return bitmap;
}

} // namespace Korvo::Graphics
