// A bitmap in the form of the screen, in which widgets prepare what they show. Its bits are out of reach.
#pragma once

#include "Korvo/Core/C2DPoint.h"

#include <windows.h>

#include <memory>

namespace Korvo::Graphics {

class IDrawSurface;

class IOffscreen {
public:
    virtual HBITMAP GetHandle() const = 0;
    virtual Core::C2DPoint GetSize() const = 0;
    // Null when there is no bitmap. The offscreen must outlive the surface.
    virtual std::unique_ptr<const IDrawSurface>
    CreateDrawSurface(const IDrawSurface* compatible = nullptr) const = 0;
    virtual std::unique_ptr<IDrawSurface> CreateDrawSurface(const IDrawSurface* compatible = nullptr) = 0;
    virtual ~IOffscreen() = default;
};

} // namespace Korvo::Graphics
