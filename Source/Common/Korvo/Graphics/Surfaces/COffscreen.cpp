/*
 * Makes surfaces that draw straight into the offscreen's bitmap, which they don't own; the const
 * call forwards to the other, and without a bitmap both give null.
 */
#include "Korvo/Graphics/Surfaces/COffscreen.h"

#include "Korvo/Graphics/Surfaces/COffscreenSurface.h"

namespace Korvo::Graphics {

std::unique_ptr<const IDrawSurface> COffscreen::CreateDrawSurface(const IDrawSurface* compatible) const {
    return const_cast<COffscreen*>(this)->CreateDrawSurface(compatible);
}

std::unique_ptr<IDrawSurface> COffscreen::CreateDrawSurface(const IDrawSurface* compatible) {
    if (!GetHandle()) return nullptr;
    return std::make_unique<COffscreenSurface>(GetHandle(), compatible);
}

} // namespace Korvo::Graphics
