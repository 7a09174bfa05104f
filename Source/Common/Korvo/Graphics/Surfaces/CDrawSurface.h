// Draws with the system's calls on a device context, which it owns and releases unless it is detached.
// Widgets get one from CreateDrawSurface; the other surfaces build on this one.
#pragma once

#include "Korvo/Graphics/CFontDescription.h"
#include "Korvo/Graphics/Surfaces/CPen.h"
#include "Korvo/Graphics/Surfaces/IAdaptedDrawSurface.h"

#include <functional>
#include <memory>

namespace Korvo::Graphics {

class CDrawSurface : public virtual IAdaptedDrawSurface {
public:
    explicit CDrawSurface(HDC dc = nullptr) { SetDC(dc); }
    ~CDrawSurface() override { SetDC(nullptr); }
    CDrawSurface(const CDrawSurface&) = delete;
    CDrawSurface& operator=(const CDrawSurface&) = delete;

    void SetDC(HDC dc); // releases the old one
    HDC DetachDC() override;
    HDC GetDC() const override { return dc_; }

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
    void DrawRectangle(const Core::C2DRectangle& rectangle) override;
    void SetBackgroundColor(const CColor& color) override;
    void FillRectangle(const Core::C2DRectangle& rectangle) override;

    void DrawImage(const IImage& image, const Core::C2DPoint& source, const Core::C2DPoint& destination,
                   const Core::C2DPoint& size) override;
    void AlphaBlendImage(const IImage& image, const Core::C2DPoint& source, const Core::C2DPoint& destination,
                         const Core::C2DPoint& size, uint8_t alpha) override;
    void StretchImage(const IImage& image, const Core::C2DRectangle& source,
                      const Core::C2DRectangle& destination) override;
    void DrawBitmap(const IBitmap& bitmap, const Core::C2DPoint& source, const Core::C2DPoint& destination,
                    const Core::C2DPoint& size) override;
    void AlphaBlendBitmap(const IBitmap& bitmap, const Core::C2DPoint& source,
                          const Core::C2DPoint& destination, const Core::C2DPoint& size,
                          uint8_t alpha) override;
    void StretchBitmap(const IBitmap& bitmap, const Core::C2DRectangle& source,
                       const Core::C2DRectangle& destination) override;
    void DrawWholeImage(const IImage& image, const Core::C2DPoint& destination) override;
    void AlphaBlendWholeImage(const IImage& image, const Core::C2DPoint& destination, uint8_t alpha) override;
    void StretchWholeImage(const IImage& image, const Core::C2DRectangle& destination) override;
    void CopyFromSurface(const IDrawSurface& surface, const Core::C2DPoint& source,
                         const Core::C2DPoint& destination, const Core::C2DPoint& size) override;

    void DrawText(const char* text, const Core::C2DPoint& corner) override;
    void DrawTextInRect(const char* text, const Core::C2DRectangle& rectangle,
                        const CTextFormat& format) override;
    void SetFont(const IFont& font) override;
    void SetTransparentTextBackground(bool transparent) override;
    Core::C2DPoint GetTextExtent(const char* text) override;
    Core::C2DPoint GetTextExtentInRect(const char* text, const CTextFormat& format, int widthLimit) override;

    void OffsetOrigin(const Core::C2DPoint& offset) override;
    Core::C2DPoint GetOrigin() const override;
    Core::C2DRectangle GetClipRect() const override;
    void IntersectClipRect(const Core::C2DRectangle& rectangle) override;
    void SaveState() override;
    void RestoreState() override; // nothing without a save

    const IBitmap* GetBitmap() const override { return const_cast<CDrawSurface*>(this)->GetBitmap(); }
    IBitmap* GetBitmap() override { return nullptr; }

protected:
    // The colour that lines are drawn in; black when there never was a pen.
    CColor GetPenColor() const { return pen_ ? pen_->GetColor() : CColor(); }
    bool IsPenSolid() const { return !pen_ || pen_->IsSolid(); }

private:
    CPen& GetPen();
    const IFontDescription& GetCurrentFont();
    Core::C2DPoint GetPlainTextExtent(const char* text) const; // without the font's rotation
    // Runs `draw` on a context whose picture ends up in `area`, with the same coordinates as this surface's.
    void OutputText(const Core::C2DRectangle& area, const std::function<void(HDC)>& draw);

    HDC dc_ = nullptr;
    HWND window_ = nullptr; // that the context goes back to; null for contexts in memory
    CFontDescription font_; // of the context's font, when last asked for
    HBRUSH background_ = nullptr;
    std::vector<int> savedStates_;
    std::unique_ptr<CPen> pen_; // from its first use on
};

} // namespace Korvo::Graphics
