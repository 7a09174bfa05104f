// The drawing target: everything that is shown goes through one. A surface lives for one paint or one
// measurement, on the thread of the window it draws for.
//
//     const CSavedDrawState saved(surface);
//     surface.OffsetOrigin({10, 10});
//     surface.SetColor({255, 0, 0});
//     surface.DrawLine(C2DPoint(0, 0), C2DPoint(20, 5));
//
// Float coordinates draw smooth lines and points between pixels. Texts end with a 0 and are in the system's
// 8-bit characters; null draws nothing. A surface without a device context draws nothing.
#pragma once

#include "Korvo/Core/C2DPoint.h"
#include "Korvo/Core/C2DRectangle.h"
#include "Korvo/Graphics/CColor.h"
#include "Korvo/Graphics/CTextFormat.h"

#include <windows.h>

namespace Korvo::Graphics {

class IBitmap;
class IFont;
class IImage;

class IDrawSurface {
public:
    virtual HDC GetDC() const = 0;

    virtual void SetColor(const CColor& color) = 0; // of lines, points, outlines and texts
    virtual void SetLineStyle(int style) = 0;       // 0 solid, 1 dash, 2 dot, 3 dash-dot, 4 dash-dot-dot
    virtual void DrawLine(const Core::C2DFloatPoint& from, const Core::C2DFloatPoint& to) = 0;
    virtual void DrawLine(const Core::C2DPoint& from, const Core::C2DPoint& to) = 0;
    virtual void DrawPolyline(const Core::C2DFloatPoint* points, int count) = 0;
    virtual void DrawPolyline(const Core::C2DPoint* points, int count) = 0;
    virtual void DrawPoint(const Core::C2DFloatPoint& point) = 0;
    virtual void DrawPoint(const Core::C2DPoint& point) = 0;
    virtual void DrawPoints(const Core::C2DFloatPoint* points, int count) = 0;
    virtual void DrawPoints(const Core::C2DPoint* points, int count) = 0;
    virtual void DrawRectangle(const Core::C2DRectangle& rectangle) = 0; // the outline
    virtual void SetBackgroundColor(const CColor& color) = 0; // of filled rectangles and behind texts
    virtual void FillRectangle(const Core::C2DRectangle& rectangle) = 0; // needs a background colour

    // Copies replace what was there. Alpha blends take the pixels' own alpha, if they have any, times
    // `alpha`.
    virtual void DrawImage(const IImage& image, const Core::C2DPoint& source,
                           const Core::C2DPoint& destination, const Core::C2DPoint& size) = 0;
    virtual void AlphaBlendImage(const IImage& image, const Core::C2DPoint& source,
                                 const Core::C2DPoint& destination, const Core::C2DPoint& size,
                                 uint8_t alpha) = 0;
    virtual void StretchImage(const IImage& image, const Core::C2DRectangle& source,
                              const Core::C2DRectangle& destination) = 0;
    virtual void DrawBitmap(const IBitmap& bitmap, const Core::C2DPoint& source,
                            const Core::C2DPoint& destination, const Core::C2DPoint& size) = 0;
    virtual void AlphaBlendBitmap(const IBitmap& bitmap, const Core::C2DPoint& source,
                                  const Core::C2DPoint& destination, const Core::C2DPoint& size,
                                  uint8_t alpha) = 0;
    virtual void StretchBitmap(const IBitmap& bitmap, const Core::C2DRectangle& source,
                               const Core::C2DRectangle& destination) = 0;
    virtual void DrawWholeImage(const IImage& image, const Core::C2DPoint& destination) = 0;
    virtual void AlphaBlendWholeImage(const IImage& image, const Core::C2DPoint& destination,
                                      uint8_t alpha) = 0;
    virtual void StretchWholeImage(const IImage& image, const Core::C2DRectangle& destination) = 0;
    virtual void CopyFromSurface(const IDrawSurface& surface, const Core::C2DPoint& source,
                                 const Core::C2DPoint& destination, const Core::C2DPoint& size) = 0;

    virtual void DrawText(const char* text, const Core::C2DPoint& corner) = 0;
    virtual void DrawTextInRect(const char* text, const Core::C2DRectangle& rectangle,
                                const CTextFormat& format) = 0;
    virtual void SetFont(const IFont& font) = 0; // the font must stay as it is while the surface uses it
    virtual void SetTransparentTextBackground(bool transparent) = 0;
    virtual Core::C2DPoint GetTextExtent(const char* text) = 0;
    virtual Core::C2DPoint GetTextExtentInRect(const char* text, const CTextFormat& format,
                                               int widthLimit) = 0;

    virtual void OffsetOrigin(const Core::C2DPoint& offset) = 0;
    virtual Core::C2DPoint GetOrigin() const = 0;
    virtual Core::C2DRectangle GetClipRect() const = 0;
    virtual void IntersectClipRect(const Core::C2DRectangle& rectangle) = 0;
    // Origin, clip, pen, font and the colours of texts, but not the fill colour. Saves may be nested.
    virtual void SaveState() = 0;
    virtual void RestoreState() = 0;

    // What the surface draws into; null when the pixels are out of reach, as those of windows are.
    virtual const IBitmap* GetBitmap() const = 0;
    virtual IBitmap* GetBitmap() = 0;

    virtual ~IDrawSurface() = default;
};

// Whatever happens to the surface's state meanwhile, it is the old one again when this object goes.
class CSavedDrawState {
public:
    explicit CSavedDrawState(IDrawSurface& surface) : surface_(surface) { surface_.SaveState(); }
    ~CSavedDrawState() { surface_.RestoreState(); }
    CSavedDrawState(const CSavedDrawState&) = delete;

private:
    IDrawSurface& surface_;
};

} // namespace Korvo::Graphics
