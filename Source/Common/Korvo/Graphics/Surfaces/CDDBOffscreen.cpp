/*
 * Creates the bitmap to match the given surface or, without one, the screen, whose context is only
 * borrowed.
 */
#include "Korvo/Graphics/Surfaces/CDDBOffscreen.h"

#include "Korvo/Graphics/IDrawSurface.h"

namespace Korvo::Graphics {

CDDBOffscreen::CDDBOffscreen(const Core::C2DPoint& size, const IDrawSurface* compatible) {
    // For a size of 0 the system would supply a monochrome bitmap of one pixel.
    if (size.x == 0 || size.y == 0) return;
    if (compatible) {
        SetHandle(CreateCompatibleBitmap(compatible->GetDC(), size.x, size.y));
        return;
    }
    const HDC screen = GetDC(nullptr);
    SetHandle(CreateCompatibleBitmap(screen, size.x, size.y));
    ReleaseDC(nullptr, screen);
}

} // namespace Korvo::Graphics
