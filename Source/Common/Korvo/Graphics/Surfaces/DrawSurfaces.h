// Picks the right kind of surface for a device context.
#pragma once

#include "Korvo/Graphics/Surfaces/IAdaptedDrawSurface.h"

#include <memory>

namespace Korvo::Graphics {

// For contexts with a bitmap in memory selected, whose lines and points are drawn straight into its bits.
// Null for other contexts. The surface owns the context; before it deletes it, it selects `previous`, if
// given.
std::unique_ptr<IAdaptedDrawSurface> CreateDIBDrawSurface(HDC dc, HBITMAP previous = nullptr);

// For every context, which the surface owns unless it is detached; null without one.
std::unique_ptr<IAdaptedDrawSurface> CreateDrawSurface(HDC dc);

// A surface with a context of its own that draws into a bitmap in memory; null for other bitmaps.
std::unique_ptr<IAdaptedDrawSurface> CreateMemoryDrawSurface(HBITMAP bitmap, const IDrawSurface* compatible);

} // namespace Korvo::Graphics
