// Draws text on a 32-bit surface. The system's text output clears the alpha of the pixels it touches, so the
// text is drawn twice beside the surface: over a copy of its pixels, for the colours, and in white on black,
// for the coverage that their alpha comes from.
#pragma once

#include "Korvo/Core/C2DRectangle.h"
#include "Korvo/Graphics/Surfaces/CDIBBitmap.h"

#include <functional>

namespace Korvo::Graphics {

class CTextLayer {
public:
    // `target` is what the surface draws into.
    CTextLayer(const IDrawSurface& surface, IBitmap& target) : surface_(surface), target_(target) {}

    // `area` is what the text may touch, in the surface's coordinates, as are those that `draw` uses. It runs
    // twice, or not at all when nothing of the area is to be seen.
    void Draw(const Core::C2DRectangle& area, const std::function<void(HDC)>& draw);

private:
    // Finds the part that is seen and copies it; false when there is none.
    bool Begin(const Core::C2DRectangle& area);
    void CopyClip(HDC layer) const;
    void Prepare(HDC layer) const;
    void Compose() const;
    uint32_t* GetTargetRow(int row) const { return top_ - static_cast<ptrdiff_t>(row) * stride_; }

    const IDrawSurface& surface_;
    IBitmap& target_;
    Core::C2DRectangle part_; // in pixels of the target
    uint32_t* top_ = nullptr; // the part's first pixel in the target; the rows below it come before it
    int stride_ = 0;
    CDIBBitmap colors_{32, {}};
    CDIBBitmap coverage_{24, {}};
};

} // namespace Korvo::Graphics
