// The picture that a widget prepares before it shows it, and which part of that is out of date. A paint draws
// only what is, and copies the rest.
#pragma once

#include "Korvo/Graphics/IBitmap.h"
#include "Korvo/Graphics/IDrawSurface.h"
#include "Korvo/Graphics/IOffscreen.h"
#include "Korvo/Graphics/Surfaces/CSimple2DRegion.h"

#include <functional>
#include <memory>

namespace Korvo::GUI {

class CWidgetBuffer {
public:
    using DrawPart = std::function<void(Graphics::IDrawSurface&, const Graphics::CSimple2DRegion&)>;

    void SetType(int type); // EOffscreenType; none at first
    bool IsUsed() const;

    void Invalidate(const Core::C2DRectangle& rectangle);
    void ForgetInvalid() { stale_.reset(); }

    // Shows the region on a surface, whose size in the widget's client area is given. `draw` is called for
    // what is out of date; its surface is clipped.
    void Show(Graphics::IDrawSurface& surface, const Core::C2DPoint& size,
              const Graphics::CSimple2DRegion& region, const DrawPart& draw);

private:
    std::unique_ptr<Graphics::IDrawSurface> Prepare(const Graphics::IDrawSurface& target,
                                                    const Core::C2DPoint& size);
    std::unique_ptr<Graphics::CSimple2DRegion> TakeStale(const Graphics::CSimple2DRegion& region);

    int type_ = 0;
    std::unique_ptr<Graphics::IBitmap> bitmap_;        // of the device-independent type
    std::unique_ptr<Graphics::IOffscreen> offscreen_;  // of the device-dependent type
    std::unique_ptr<Graphics::CSimple2DRegion> stale_; // null for nothing
};

// Limits drawing to a region, which is in the surface's coordinates.
void ClipSurface(Graphics::IDrawSurface& surface, const Graphics::CSimple2DRegion& region);

} // namespace Korvo::GUI
