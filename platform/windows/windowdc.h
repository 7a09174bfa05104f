// How windows get something to draw on: the window manager owns the pixels of the screen and says which part
// of them a window may touch; the drawing part makes a device context of that.
#pragma once

#include "drawing/region.h"

#include <cstdint>
#include <memory>
#include <vector>

// 32-bit pixels 0xAARRGGBB, the top row first.
struct Picture {
    int width = 0;
    int height = 0;
    std::vector<uint32_t> pixels;
};

// A device context over a part of a picture, which it keeps: the window may end while it is being drawn on.
// `origin` is where the context's (0, 0) lies in the picture; `visible`, in the picture's coordinates, bounds
// everything that is drawn. Such a context shows no bitmap bits to GetCurrentObject and GetObjectA, and keeps
// the pixels opaque. `window` is what WindowFromDC answers.
__attribute__((visibility("default"))) HDC CreateWindowDC(HWND window, std::shared_ptr<Picture> target,
                                                          POINT origin, const Region& visible);

// Follows a window that moved, was covered or came into another picture: for contexts that live as long as
// their window.
__attribute__((visibility("default"))) void MoveWindowDC(HDC dc, std::shared_ptr<Picture> target,
                                                         POINT origin, const Region& visible);

__attribute__((visibility("default"))) void DeleteWindowDC(HDC dc);

// To be called when a window ends: its pixel format goes with it.
__attribute__((visibility("default"))) void ForgetWindowDrawing(HWND window);
