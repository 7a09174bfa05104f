/*
 * Draws with GDI on one device context, which it owns until DetachDC. Lines go to a CPen, fills
 * use a brush kept here, pictures are copied from a temporary context, and texts pass through
 * OutputText, which takes a detour for 32-bit bitmaps. Origin, clip, font and text colours live in
 * the context itself, so they are read back from there and not stored a second time. SetDC drops
 * whatever was tied to the context before, and each RestoreState undoes the latest SaveState still
 * open.
 */
#include "Korvo/Graphics/Surfaces/CDrawSurface.h"

#include "Korvo/Graphics/FontMapping.h"
#include "Korvo/Graphics/IBitmap.h"
#include "Korvo/Graphics/IFont.h"
#include "Korvo/Graphics/Surfaces/CTextLayer.h"
#include "Korvo/Graphics/Surfaces/TextRotation.h"

#include <cstring>

using Korvo::Core::C2DFloatPoint;
using Korvo::Core::C2DPoint;
using Korvo::Core::C2DRectangle;

namespace Korvo::Graphics {

namespace {

// A bitmap selected into a context of its own, to be copied from.
class CSourceContext {
public:
    // Selecting fails for a null bitmap, which leaves previous_ null; Get() reports that as
    // nothing to copy.
    CSourceContext(HDC target, HBITMAP bitmap)
        : dc_(target ? CreateCompatibleDC(target) : nullptr), previous_(SelectObject(dc_, bitmap)) {}
    ~CSourceContext() {
        // Putting the old bitmap back frees the picture's bitmap, which can be selected into only
        // one context at a time.
        SelectObject(dc_, previous_);
        DeleteDC(dc_);
    }
    CSourceContext(const CSourceContext&) = delete;
    CSourceContext& operator=(const CSourceContext&) = delete;

    // Null when there is nothing to copy.
    HDC Get() const { return previous_ ? dc_ : nullptr; }

private:
    // Must be declared before previous_: members are initialised in this order, and previous_
    // selects into dc_.
    HDC dc_;
    HGDIOBJ previous_;
};

void Copy(HDC dc, HBITMAP bitmap, const C2DPoint& source, const C2DPoint& destination, const C2DPoint& size) {
    const CSourceContext context(dc, bitmap);
    BitBlt(dc, destination.x, destination.y, size.x, size.y, context.Get(), source.x, source.y, SRCCOPY);
}

// TPicture is an image or a bitmap.
template <class TPicture>
void Blend(HDC dc, const TPicture& picture, const C2DPoint& source, const C2DPoint& destination,
           const C2DPoint& size, uint8_t alpha) {
    // The system refuses to blend anything when a part of the source lies outside its bitmap.
    const C2DRectangle part = C2DRectangle::Intersect({source, size}, {{}, picture.GetSize()});
    // Nothing of the picture is asked for, so no context is made.
    if (part.IsEmpty()) return;
    const CSourceContext context(dc, picture.GetHandle());
    // Only 32-bit pictures have alpha in their pixels; the others are blended by the constant
    // alpha alone.
    const BYTE format = picture.GetBitsPerPixel() == 32 ? AC_SRC_ALPHA : 0;
    // The destination moves by as much as was cut off at the left and top. With source (-4, 0),
    // size 20 by 10 and a 16 by 16 picture, the part is {0, 0, 16, 10} and lands 4 pixels further
    // right, unscaled because both sizes are the same.
    AlphaBlend(dc, destination.x + part.x - source.x, destination.y + part.y - source.y, part.width,
               part.height, context.Get(), part.x, part.y, part.width, part.height,
               {AC_SRC_OVER, 0, alpha, format});
}

void Stretch(HDC dc, HBITMAP bitmap, const C2DRectangle& source, const C2DRectangle& destination) {
    const CSourceContext context(dc, bitmap);
    // HALFTONE averages source pixels where the default mode would drop them when shrinking. The
    // old mode is put back below, as it belongs to the context and not to this call.
    const int mode = SetStretchBltMode(dc, HALFTONE);
    StretchBlt(dc, destination.x, destination.y, destination.width, destination.height, context.Get(),
               source.x, source.y, source.width, source.height, SRCCOPY);
    SetStretchBltMode(dc, mode);
}

// Right and bottom lie just outside the area: {10, 20, 30, 40} becomes 10, 20, 40, 60.
RECT GetSystemRectangle(const C2DRectangle& rectangle) {
    return {rectangle.x, rectangle.y, rectangle.x + rectangle.width, rectangle.y + rectangle.height};
}

// Left and top need no bit, being the system's default. The system heeds the vertical bits only
// together with DT_SINGLELINE.
UINT GetSystemFormat(const CTextFormat& format) {
    UINT bits = DT_NOPREFIX; // "&" is a letter like any other
    if (format.flags & CTextFormat::SingleLine) bits |= DT_SINGLELINE;
    if (format.flags & CTextFormat::WordBreak) bits |= DT_WORDBREAK;
    if (format.horizontalAlign == Core::Align::HAlignCenter) bits |= DT_CENTER;
    if (format.horizontalAlign == Core::Align::HAlignRight) bits |= DT_RIGHT;
    if (format.verticalAlign == Core::Align::VAlignCenter) bits |= DT_VCENTER;
    if (format.verticalAlign == Core::Align::VAlignBottom) bits |= DT_BOTTOM;
    return bits;
}

int GetLength(const char* text) { return static_cast<int>(std::strlen(text)); }

} // namespace

// Takes the context over. The pen goes first, while the old context still exists for it to be
// deselected from. Saved states are numbers that mean something only in the old context, so they
// are forgotten too.
void CDrawSurface::SetDC(HDC dc) {
    pen_.reset();
    if (background_) DeleteObject(background_);
    background_ = nullptr;
    savedStates_.clear();
    // Contexts got from a window are released to it, those in memory are deleted; window_ still
    // tells which kind the old one was.
    if (dc_) window_ ? ReleaseDC(window_, dc_) : DeleteDC(dc_);
    dc_ = dc;
    window_ = WindowFromDC(dc);
}

HDC CDrawSurface::DetachDC() {
    pen_.reset(); // deselects its pen
    const HDC dc = dc_;
    // Cleared first, so that SetDC tidies up the rest without releasing the context that is handed
    // out.
    dc_ = nullptr;
    SetDC(nullptr);
    return dc;
}

// Lines take their colour from the pen and texts theirs from the context, so both are set.
void CDrawSurface::SetColor(const CColor& color) {
    GetPen().SetColor(color);
    SetTextColor(dc_, color.GetColorRef());
}

void CDrawSurface::SetLineStyle(int style) { GetPen().SetStyle(style); }

void CDrawSurface::DrawLine(const C2DFloatPoint& from, const C2DFloatPoint& to) {
    GetPen().DrawLine(from, to);
}
void CDrawSurface::DrawLine(const C2DPoint& from, const C2DPoint& to) { GetPen().DrawLine(from, to); }
void CDrawSurface::DrawPolyline(const C2DFloatPoint* points, int count) {
    GetPen().DrawPolyline(points, count);
}
void CDrawSurface::DrawPolyline(const C2DPoint* points, int count) { GetPen().DrawPolyline(points, count); }
void CDrawSurface::DrawPoint(const C2DFloatPoint& point) { GetPen().DrawPoint(point); }
void CDrawSurface::DrawPoint(const C2DPoint& point) { GetPen().DrawPoint(point); }
void CDrawSurface::DrawPoints(const C2DFloatPoint* points, int count) { GetPen().DrawPoints(points, count); }
void CDrawSurface::DrawPoints(const C2DPoint* points, int count) { GetPen().DrawPoints(points, count); }
void CDrawSurface::DrawRectangle(const C2DRectangle& rectangle) { GetPen().DrawRectangle(rectangle); }

// The brush for fills is kept in this object and the colour behind texts in the context.
// RestoreState therefore brings back only the latter.
void CDrawSurface::SetBackgroundColor(const CColor& color) {
    if (background_) DeleteObject(background_);
    const LOGBRUSH description = {BS_SOLID, color.GetColorRef(), 0};
    background_ = CreateBrushIndirect(&description);
    SetBkColor(dc_, color.GetColorRef());
}

void CDrawSurface::FillRectangle(const C2DRectangle& rectangle) {
    const RECT area = GetSystemRectangle(rectangle);
    FillRect(dc_, &area, background_);
}

void CDrawSurface::DrawImage(const IImage& image, const C2DPoint& source, const C2DPoint& destination,
                             const C2DPoint& size) {
    Copy(dc_, image.GetHandle(), source, destination, size);
}

void CDrawSurface::AlphaBlendImage(const IImage& image, const C2DPoint& source, const C2DPoint& destination,
                                   const C2DPoint& size, uint8_t alpha) {
    Blend(dc_, image, source, destination, size, alpha);
}

void CDrawSurface::StretchImage(const IImage& image, const C2DRectangle& source,
                                const C2DRectangle& destination) {
    Stretch(dc_, image.GetHandle(), source, destination);
}

void CDrawSurface::DrawBitmap(const IBitmap& bitmap, const C2DPoint& source, const C2DPoint& destination,
                              const C2DPoint& size) {
    Copy(dc_, bitmap.GetHandle(), source, destination, size);
}

void CDrawSurface::AlphaBlendBitmap(const IBitmap& bitmap, const C2DPoint& source,
                                    const C2DPoint& destination, const C2DPoint& size, uint8_t alpha) {
    Blend(dc_, bitmap, source, destination, size, alpha);
}

void CDrawSurface::StretchBitmap(const IBitmap& bitmap, const C2DRectangle& source,
                                 const C2DRectangle& destination) {
    Stretch(dc_, bitmap.GetHandle(), source, destination);
}

void CDrawSurface::DrawWholeImage(const IImage& image, const C2DPoint& destination) {
    // Goes through the virtual DrawImage, so a derived surface that overrides it changes this as
    // well.
    DrawImage(image, {}, destination, image.GetSize());
}

void CDrawSurface::AlphaBlendWholeImage(const IImage& image, const C2DPoint& destination, uint8_t alpha) {
    AlphaBlendImage(image, {}, destination, image.GetSize(), alpha);
}

void CDrawSurface::StretchWholeImage(const IImage& image, const C2DRectangle& destination) {
    StretchImage(image, {{}, image.GetSize()}, destination);
}

void CDrawSurface::CopyFromSurface(const IDrawSurface& surface, const C2DPoint& source,
                                   const C2DPoint& destination, const C2DPoint& size) {
    // Each position counts from the origin of its own surface.
    BitBlt(dc_, destination.x, destination.y, size.x, size.y, surface.GetDC(), source.x, source.y, SRCCOPY);
}

void CDrawSurface::DrawText(const char* text, const C2DPoint& corner) {
    if (!text) return;
    const C2DPoint extent = GetPlainTextExtent(text);
    const float angle = GetCurrentFont().GetAngle();
    // Slanted letters and smooth edges reach out of the text's box a little.
    const int margin = extent.y / 4 + 2;
    // TextOutA turns the text about its starting corner, which need not be the corner of the box
    // around the turned text. Subtracting its place in the box gives the box's position. A text 16
    // high has a margin of 6, so the area is 12 wider and higher than the box.
    const C2DPoint box = GetRotatedExtent(extent, angle), cornerInBox = GetRotatedCorner(extent, angle);
    const C2DRectangle area = {corner.x - cornerInBox.x - margin, corner.y - cornerInBox.y - margin,
                               box.x + 2 * margin, box.y + 2 * margin};
    OutputText(area, [&](HDC dc) { TextOutA(dc, corner.x, corner.y, text, GetLength(text)); });
}

void CDrawSurface::DrawTextInRect(const char* text, const C2DRectangle& rectangle,
                                  const CTextFormat& format) {
    if (!text) return;
    const float angle = GetCurrentFont().GetAngle();
    if (angle == 0) {
        OutputText(rectangle, [&](HDC dc) {
            RECT area = GetSystemRectangle(rectangle);
            DrawTextA(dc, text, -1, &area, GetSystemFormat(format));
        });
        return;
    }
    // Turned text is drawn as one line without regard to the format, shifted so that the box
    // around it starts at the rectangle's corner.
    C2DPoint corner = GetRotatedCorner(GetPlainTextExtent(text), angle);
    corner += rectangle.GetCorner();
    OutputText(rectangle, [&](HDC dc) { TextOutA(dc, corner.x, corner.y, text, GetLength(text)); });
}

// GDI's text calls do not keep up the alpha byte, so on 32-bit bitmaps the text goes through a
// CTextLayer. The callback has to draw into the context it is handed, which need not be dc_.
void CDrawSurface::OutputText(const C2DRectangle& area, const std::function<void(HDC)>& draw) {
    IBitmap* const bitmap = GetBitmap();
    if (bitmap && bitmap->GetBitsPerPixel() == 32) {
        CTextLayer(*this, *bitmap).Draw(area, draw);
    } else {
        draw(dc_);
    }
}

void CDrawSurface::SetFont(const IFont& font) { SelectObject(dc_, font.GetHandle()); }

void CDrawSurface::SetTransparentTextBackground(bool transparent) {
    SetBkMode(dc_, transparent ? TRANSPARENT : OPAQUE);
}

C2DPoint CDrawSurface::GetTextExtent(const char* text) {
    if (!text) return {};
    // The upright box around the turned text, not the length of its line.
    return GetRotatedExtent(GetPlainTextExtent(text), GetCurrentFont().GetAngle());
}

C2DPoint CDrawSurface::GetTextExtentInRect(const char* text, const CTextFormat& format, int widthLimit) {
    if (!text || !dc_) return {};
    // The limit has no effect here: such texts stay on one line, as turned ones do in
    // DrawTextInRect.
    if (format.flags & CTextFormat::SingleLine || GetCurrentFont().GetAngle() != 0)
        return GetTextExtent(text);
    RECT area = {0, 0, widthLimit, 0};
    // DT_CALCRECT draws nothing and writes the needed size into the rectangle. As that starts at
    // 0, right and bottom are width and height.
    DrawTextA(dc_, text, -1, &area, GetSystemFormat(format) | DT_CALCRECT);
    return {area.right, area.bottom};
}

void CDrawSurface::OffsetOrigin(const C2DPoint& offset) {
    // Offsets add up: (10, 10) and then (5, 0) move the origin by (15, 10).
    OffsetViewportOrgEx(dc_, offset.x, offset.y, nullptr);
}

C2DPoint CDrawSurface::GetOrigin() const {
    POINT origin = {};
    GetViewportOrgEx(dc_, &origin);
    return {origin.x, origin.y};
}

C2DRectangle CDrawSurface::GetClipRect() const {
    RECT box = {};
    // The box is relative to the current origin: a clip from 10 to 50 on the device, seen from an
    // origin at 10, starts at 0 and is 40 wide.
    GetClipBox(dc_, &box);
    return {box.left, box.top, box.right - box.left, box.bottom - box.top};
}

// The clip can only shrink this way; RestoreState brings a wider one back. The call below needs
// its "::" because this method hides the system's function of that name.
void CDrawSurface::IntersectClipRect(const C2DRectangle& rectangle) {
    const RECT area = GetSystemRectangle(rectangle);
    ::IntersectClipRect(dc_, area.left, area.top, area.right, area.bottom);
}

void CDrawSurface::SaveState() {
    if (pen_) pen_->SaveState();
    // SaveDC returns the number of the saved state, which RestoreState hands back to name exactly
    // this one.
    savedStates_.push_back(SaveDC(dc_));
}

void CDrawSurface::RestoreState() {
    // A restore without a save changes nothing.
    if (savedStates_.empty()) return;
    RestoreDC(dc_, savedStates_.back());
    savedStates_.pop_back();
    if (pen_) pen_->RestoreState();
}

CPen& CDrawSurface::GetPen() {
    // Made at the first colour, style or line, so surfaces that only copy pictures do without. It
    // is bound to dc_, which is why SetDC has to drop it.
    if (!pen_) pen_ = std::make_unique<CPen>(dc_);
    return *pen_;
}

// Read from the context each time, since RestoreDC can change the font without notice to this
// object. The next call overwrites the result.
const IFontDescription& CDrawSurface::GetCurrentFont() {
    ReadFontDescription(static_cast<HFONT>(GetCurrentObject(dc_, OBJ_FONT)), font_);
    return font_;
}

// Measured as if the text ran horizontally, whatever the font's angle; callers turn the result
// themselves.
C2DPoint CDrawSurface::GetPlainTextExtent(const char* text) const {
    SIZE extent = {};
    GetTextExtentPoint32A(dc_, text, GetLength(text), &extent);
    return {extent.cx, extent.cy};
}

} // namespace Korvo::Graphics
