#include "scrollbars.h"

void DrawScrollBar(HWND, int, HDC) {}

void TrackScrollBar(HWND, int, POINT) {}

void ForgetScrollBars(HWND) {}
