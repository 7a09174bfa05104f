/*
 * Draws whole-coordinate shapes with GDI and fractional ones through a rasteriser that reads and
 * writes single pixels of the context. A change of colour or style derives a new pen from the
 * selected one and selects it. The newest pen made here is in pen_, and saved_ has those that
 * saved context states may still need; a pen is deleted once it is in neither. SaveState and
 * RestoreState must therefore be paired with the context's own saves and restores.
 */
#include "Korvo/Graphics/Surfaces/CPen.h"

#include "Korvo/Graphics/Surfaces/DIBIterators.h"
#include "Korvo/Graphics/Surfaces/TRasteriser.h"

namespace Korvo::Graphics {

namespace {

// The pixels that a device context shows.
class CContextPixels {
public:
    CContextPixels(HDC dc, const Core::C2DPoint& origin, const CColor& color)
        : dc_(dc), origin_(origin), color_(color) {}

    // The rasteriser counts in device pixels while SetPixel takes logical ones, so the viewport
    // origin comes off: with an origin of 10, x = 15 is written at 5.
    void Write(int x, int y) const { SetPixel(dc_, x - origin_.x, y - origin_.y, color_.GetColorRef()); }

    void Blend(int x, int y, int weight) const {
        if (weight == 0) return;
        const COLORREF pixel = GetPixel(dc_, x - origin_.x, y - origin_.y);
        // Outside the clip region there is no pixel to mix with.
        if (pixel == CLR_INVALID) return;
        const CColor below = CColor::FromColorRef(pixel);
        SetPixel(dc_, x - origin_.x, y - origin_.y,
                 RGB(BlendChannel(below.red, color_.red, weight),
                     BlendChannel(below.green, color_.green, weight),
                     BlendChannel(below.blue, color_.blue, weight)));
    }

private:
    HDC dc_;
    Core::C2DPoint origin_;
    CColor color_;
};

TRasteriser<CContextPixels> CreateRasteriser(HDC dc, const CColor& color) {
    POINT origin = {};
    RECT clip = {};
    GetViewportOrgEx(dc, &origin);
    GetClipBox(dc, &clip);
    // GetClipBox answers in logical coordinates; adding the origin turns them into the
    // rasteriser's device pixels.
    return {CContextPixels(dc, {origin.x, origin.y}, color),
            {origin.x, origin.y},
            {clip.left + origin.x, clip.top + origin.y, clip.right - clip.left, clip.bottom - clip.top}};
}

} // namespace

CPen::CPen(HDC dc) : dc_(dc), replaced_(GetCurrentObject(dc, OBJ_PEN)) {}

CPen::~CPen() {
    // A selected pen can't be deleted, so the old one goes back first. The loop then deletes the
    // saved pens, and the last call, with nothing saved, the one that remains.
    if (pen_ && GetCurrentObject(dc_, OBJ_PEN) == pen_) SelectObject(dc_, replaced_);
    while (!saved_.empty())
        RestoreState();
    RestoreState();
}

void CPen::DrawLine(const Core::C2DFloatPoint& from, const Core::C2DFloatPoint& to) {
    CreateRasteriser(dc_, GetColor()).DrawLine(from, to);
}

void CPen::DrawLine(const Core::C2DPoint& from, const Core::C2DPoint& to) {
    MoveToEx(dc_, from.x, from.y, nullptr);
    LineTo(dc_, to.x, to.y);
}

void CPen::DrawPolyline(const Core::C2DFloatPoint* points, int count) {
    CreateRasteriser(dc_, GetColor()).DrawPolyline(points, count);
}

void CPen::DrawPolyline(const Core::C2DPoint* points, int count) {
    std::vector<POINT> systemPoints;
    for (int i = 0; i < count; ++i)
        systemPoints.push_back({points[i].x, points[i].y});
    Polyline(dc_, systemPoints.data(), count);
}

void CPen::DrawPoint(const Core::C2DFloatPoint& point) { CreateRasteriser(dc_, GetColor()).DrawPoint(point); }

// LineTo leaves out the end point, so a line from (3, 4) to (3, 5) paints just (3, 4).
void CPen::DrawPoint(const Core::C2DPoint& point) { DrawLine(point, Core::C2DPoint(point.x, point.y + 1)); }

void CPen::DrawPoints(const Core::C2DFloatPoint* points, int count) {
    CreateRasteriser(dc_, GetColor()).DrawPoints(points, count);
}

void CPen::DrawPoints(const Core::C2DPoint* points, int count) {
    for (int i = 0; i < count; ++i)
        DrawPoint(points[i]);
}

void CPen::DrawRectangle(const Core::C2DRectangle& rectangle) {
    const HGDIOBJ brush = SelectObject(dc_, GetStockObject(NULL_BRUSH));
    Rectangle(dc_, rectangle.x, rectangle.y, rectangle.x + rectangle.width, rectangle.y + rectangle.height);
    SelectObject(dc_, brush);
}

CColor CPen::GetColor() const { return CColor::FromColorRef(GetDescription().lopnColor); }

void CPen::SetColor(const CColor& color) {
    LOGPEN description = GetDescription();
    if (description.lopnColor == color.GetColorRef()) return;
    description.lopnColor = color.GetColorRef();
    Select(description);
}

void CPen::SetStyle(int style) {
    LOGPEN description = GetDescription();
    const UINT known = style >= 0 && style <= 4 ? static_cast<UINT>(style) : PS_SOLID;
    if (description.lopnStyle == known) return;
    description.lopnStyle = known;
    Select(description);
}

void CPen::SaveState() { saved_.push_back(pen_); }

// Call this after the context has its earlier state back, as until then the pen to delete is still
// selected. Two saves with no change between them hold the same pen, which the comparison keeps
// for the second restore.
void CPen::RestoreState() {
    HPEN restored = nullptr;
    if (!saved_.empty()) {
        restored = saved_.back();
        saved_.pop_back();
    }
    if (pen_ && pen_ != restored) DeleteObject(pen_);
    pen_ = restored;
}

LOGPEN CPen::GetDescription() const {
    // These values remain when no pen can be read, which gives solid black.
    LOGPEN description = {PS_SOLID, {1, 0}, 0};
    GetObjectA(GetCurrentObject(dc_, OBJ_PEN), sizeof(description), &description);
    if (description.lopnStyle > PS_DASHDOTDOT) description.lopnStyle = PS_SOLID;
    return description;
}

void CPen::Select(const LOGPEN& description) {
    // GDI draws dashes and dots with pens of width 1, so the width isn't carried over.
    const LOGPEN thin = {description.lopnStyle, {1, 0}, description.lopnColor};
    const HPEN pen = CreatePenIndirect(&thin);
    if (!SelectObject(dc_, pen)) {
        DeleteObject(pen);
        return;
    }
    // The old pen goes after the new one is selected, unless a saved state holds it. With A saved,
    // a change to B keeps A, a further change to C deletes B, and RestoreState deletes C and
    // returns to A.
    if (pen_ && (saved_.empty() || saved_.back() != pen_)) DeleteObject(pen_);
    pen_ = pen;
}

} // namespace Korvo::Graphics
