/*
 * Wraps device contexts in surfaces that suit the bitmap selected into them. CreateDIBDrawSurface
 * makes the choice by colour depth. CreateDrawSurface falls back to a general surface when that
 * gives null, whereas CreateMemoryDrawSurface, which makes its own context, gives up.
 */
#include "Korvo/Graphics/Surfaces/DrawSurfaces.h"

#include "Korvo/Graphics/Surfaces/TDIBSurface.h"

namespace Korvo::Graphics {

std::unique_ptr<IAdaptedDrawSurface> CreateDIBDrawSurface(HDC dc, HBITMAP previous) {
    const HBITMAP bitmap = static_cast<HBITMAP>(GetCurrentObject(dc, OBJ_BITMAP));
    BITMAP description = {};
    GetObjectA(bitmap, sizeof(description), &description);
    // Bitmaps that the system keeps to itself report no address for their bits.
    if (!description.bmBits) return nullptr;
    switch (description.bmBitsPixel) {
    case 8:
        return std::make_unique<TDIBSurface<CDIB8MonoIterator>>(bitmap, dc, previous);
    case 16:
        return std::make_unique<TDIBSurface<CDIB16BGRIterator>>(bitmap, dc, previous);
    case 24:
        return std::make_unique<TDIBSurface<CDIB24BGRIterator>>(bitmap, dc, previous);
    case 32:
        return std::make_unique<TDIBSurface<CDIB32BGRIterator>>(bitmap, dc, previous);
    default:
        // Other depths, such as 1 bit, have no pixel form in DIBIterators.h.
        return std::make_unique<CBitmapSurface>(bitmap, dc, previous);
    }
}

std::unique_ptr<IAdaptedDrawSurface> CreateDrawSurface(HDC dc) {
    if (!dc) return nullptr;
    if (std::unique_ptr<IAdaptedDrawSurface> surface = CreateDIBDrawSurface(dc)) return surface;
    return std::make_unique<CDrawSurface>(dc);
}

std::unique_ptr<IAdaptedDrawSurface> CreateMemoryDrawSurface(HBITMAP bitmap, const IDrawSurface* compatible) {
    const HDC dc = CreateCompatibleDC(compatible ? compatible->GetDC() : nullptr);
    // Null when the bitmap can't be selected, for example because another context has it.
    const HBITMAP previous = static_cast<HBITMAP>(SelectObject(dc, bitmap));
    std::unique_ptr<IAdaptedDrawSurface> surface = previous ? CreateDIBDrawSurface(dc, previous) : nullptr;
    if (!surface) {
        // No surface took the context over, so it is cleaned up here, after letting go of the
        // bitmap.
        SelectObject(dc, previous);
        DeleteDC(dc);
    }
    return surface;
}

} // namespace Korvo::Graphics
