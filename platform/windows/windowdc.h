// How windows get something to draw on: the window manager owns the pixels of the screen and says which part
// of them a window may touch; the drawing part makes a device context of that.
#pragma once

#include "drawing/region.h"

#include <atomic>
#include <cstdint>
#include <memory>
#include <vector>

// Counts what happens to a picture, so that nobody has to look at its pixels to see whether they are new. Any
// thread may ask.
class ChangeCount {
public:
    ChangeCount() = default;
    ChangeCount(const ChangeCount& other) : count_(other.Get()) {}
    ChangeCount& operator=(const ChangeCount& other) {
        count_ = other.Get();
        return *this;
    }
    uint64_t Get() const { return count_; }
    void Add() { ++count_; }

private:
    std::atomic<uint64_t> count_{0};
};

// 32-bit pixels 0xAARRGGBB, the top row first.
struct Picture {
    int width = 0;
    int height = 0;
    std::vector<uint32_t> pixels;
    ChangeCount changes = {}; // of those that are drawn on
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
