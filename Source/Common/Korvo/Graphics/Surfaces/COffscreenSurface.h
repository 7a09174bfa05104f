// Draws with the system's calls into an offscreen's bitmap.
#pragma once

#include "Korvo/Graphics/Surfaces/CDrawSurface.h"

namespace Korvo::Graphics {

class COffscreenSurface : public CDrawSurface {
public:
    // The bitmap isn't owned.
    COffscreenSurface(HBITMAP bitmap, const IDrawSurface* compatible)
        : CDrawSurface(CreateCompatibleDC(compatible ? compatible->GetDC() : nullptr)) {
        SelectObject(GetDC(), bitmap);
    }
};

} // namespace Korvo::Graphics
