// A surface made over a device context that belongs to somebody else, who takes it back when the drawing is
// done: a surface that still has its context releases it.
#pragma once

#include "Korvo/Graphics/IDrawSurface.h"

namespace Korvo::Graphics {

class IAdaptedDrawSurface : public virtual IDrawSurface {
public:
    virtual HDC DetachDC() = 0;
};

} // namespace Korvo::Graphics
