#include "shapes.h"

using namespace Shapes;

void Shapes::Fill(HDC dc, const RECT& area, COLORREF colour) {
    const HBRUSH brush = CreateSolidBrush(colour);
    FillRect(dc, &area, brush);
    DeleteObject(brush);
}

void Shapes::Outline(HDC dc, const RECT& area, int width, COLORREF colour) {
    Fill(dc, {area.left, area.top, area.right, area.top + width}, colour);
    Fill(dc, {area.left, area.bottom - width, area.right, area.bottom}, colour);
    Fill(dc, {area.left, area.top + width, area.left + width, area.bottom - width}, colour);
    Fill(dc, {area.right - width, area.top + width, area.right, area.bottom - width}, colour);
}

void Shapes::DrawLines(HDC dc, std::vector<POINT> points, POINT offset, COLORREF colour) {
    const LOGPEN description = {PS_SOLID, {1, 0}, colour};
    const HPEN pen = CreatePenIndirect(&description);
    const HGDIOBJ previous = SelectObject(dc, pen);
    for (POINT& point : points) {
        point = {point.x + offset.x, point.y + offset.y};
    }
    Polyline(dc, points.data(), static_cast<int>(points.size()));
    SelectObject(dc, previous);
    DeleteObject(pen);
}

void Shapes::DrawTick(HDC dc, POINT centre, COLORREF colour) {
    for (const int y : {0, 1}) {
        DrawLines(dc, {{-4, y - 1}, {-1, y + 2}, {5, y - 4}}, centre, colour);
    }
}

void Shapes::DrawArrow(HDC dc, POINT tip, int dx, int dy, COLORREF colour) {
    // Rows or columns that grow away from the tip.
    for (int i = 0; i < 4; ++i) {
        const POINT middle = {-dx * i, -dy * i};
        const int across = dx ? 0 : i, along = dx ? i : 0;
        DrawLines(dc,
                  {{middle.x - across, middle.y - along}, {middle.x + across + !dx, middle.y + along + !!dx}},
                  tip, colour);
    }
}

void Shapes::DrawChevron(HDC dc, POINT centre, COLORREF colour) {
    for (const int y : {0, 1}) {
        DrawLines(dc, {{-4, y - 2}, {0, y + 2}, {5, y - 3}}, centre, colour);
    }
}

void Shapes::DrawFocus(HDC dc, const RECT& area) {
    const COLORREF colour = GetSysColor(COLOR_3DDKSHADOW);
    for (int x = area.left; x < area.right; x += 2) {
        SetPixel(dc, x, area.top, colour);
        SetPixel(dc, x, area.bottom - 1, colour);
    }
    for (int y = area.top; y < area.bottom; y += 2) {
        SetPixel(dc, area.left, y, colour);
        SetPixel(dc, area.right - 1, y, colour);
    }
}
