// The small shapes that frames, menus and controls are drawn with.
#pragma once

#include "winuser.h"

#include <vector>

namespace Shapes {

void Fill(HDC dc, const RECT& area, COLORREF colour);
// Inside the area's edges.
void Outline(HDC dc, const RECT& area, int width, COLORREF colour);
// From point to point, one pixel wide.
void DrawLines(HDC dc, std::vector<POINT> points, POINT offset, COLORREF colour);
void DrawTick(HDC dc, POINT centre, COLORREF colour);
// A solid triangle that points to (dx, dy), one of which is 0 and the other 1 or -1.
void DrawArrow(HDC dc, POINT tip, int dx, int dy, COLORREF colour);
// The open arrow of drop-down lists.
void DrawChevron(HDC dc, POINT centre, COLORREF colour);
// A dotted line just inside the area: here the keyboard has its effect.
void DrawFocus(HDC dc, const RECT& area);

} // namespace Shapes
