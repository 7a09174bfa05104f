// The scroll bars in the frames of windows. The window manager leaves room for them while the window has
// WS_HSCROLL or WS_VSCROLL, says where they lie, and asks for the rest here.
#pragma once

#include "winuser.h"

// Where the bar (SB_HORZ or SB_VERT) lies, from the window's top left corner; empty when it doesn't show.
RECT GetScrollBarPlace(HWND window, int bar);

// Draws the bar on a context whose (0, 0) is the window's top left corner.
void DrawScrollBar(HWND window, int bar, HDC dc);

// Where a request of WM_HSCROLL or WM_VSCROLL leads to. May lie outside the range, which SetScrollInfo mends.
int GetRequestedPosition(HWND window, int bar, int request);

// The left button went down on the bar at a point of the screen. Returns when it is up again.
void TrackScrollBar(HWND window, int bar, POINT point);
