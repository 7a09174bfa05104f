// Draws lines and points straight into the bits of a bitmap in memory, which makes smooth curves quick;
// everything else is drawn by the system: dashed lines too, but smooth ones take no notice of the line style.
// Solid lines include both ends. One for each form of pixels in DIBIterators.h; CreateDIBDrawSurface picks
// it.
#pragma once

#include "Korvo/Graphics/Surfaces/CBitmapSurface.h"
#include "Korvo/Graphics/Surfaces/DIBIterators.h"

namespace Korvo::Graphics {

template <class TIterator>
class TDIBSurface : public CBitmapSurface {
public:
    TDIBSurface(HBITMAP bitmap, HDC dc, HBITMAP previous = nullptr);

    void SetColor(const CColor& color) override;
    void SetLineStyle(int style) override;
    void DrawLine(const Core::C2DFloatPoint& from, const Core::C2DFloatPoint& to) override;
    void DrawLine(const Core::C2DPoint& from, const Core::C2DPoint& to) override;
    void DrawPolyline(const Core::C2DFloatPoint* points, int count) override;
    void DrawPolyline(const Core::C2DPoint* points, int count) override;
    void DrawPoint(const Core::C2DFloatPoint& point) override;
    void DrawPoint(const Core::C2DPoint& point) override;
    void DrawPoints(const Core::C2DFloatPoint* points, int count) override;
    void DrawPoints(const Core::C2DPoint* points, int count) override;
    void RestoreState() override;
    HDC DetachDC() override;

private:
    class CPixels;
    // Runs `draw` with a rasteriser for the current origin and clip; not without bits.
    template <class TDraw>
    void Rasterise(const TDraw& draw) const;

    uint8_t* bits_ = nullptr; // null for bitmaps outside of memory, and once the context is detached
    Core::C2DPoint size_;
    CColor color_;
    bool isSolid_ = true;
};

extern template class TDIBSurface<CDIB32BGRIterator>;
extern template class TDIBSurface<CDIB24BGRIterator>;
extern template class TDIBSurface<CDIB16BGRIterator>;
extern template class TDIBSurface<CDIB8MonoIterator>;

} // namespace Korvo::Graphics
