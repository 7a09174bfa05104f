// The frames of windows: how thick they are, how they look, and what a press on them does.
#pragma once

#include "windowmanager.h"

namespace Windowing {

// The client area that the frame and the scroll bars leave of a window.
RECT GetClientInside(const RECT& window, DWORD style, DWORD extendedStyle);

// What of the window lies at a point of the screen; HTCLIENT and the like.
int HitTestFrame(HWND window, POINT point);

// The left button went down on the frame: moving, sizing, scrolling or closing until it is up again.
void PressFrame(HWND window, int hit, POINT point);

// Draws frame, caption and scroll bars on a context whose (0, 0) is the window's top left corner.
void DrawFrame(HWND window, HDC dc);

// Asks a window for the brush of the inner line of its WS_EX_CLIENTEDGE; wParam is the context. Without an
// answer the line has the colour of windows.
constexpr UINT WM_EDGEBRUSH = WM_APP - 1;

} // namespace Windowing
