// The state behind an HDC. Used by one thread at a time.
#pragma once

#include "gdiobjects.h"
#include "windowdc.h"

#include <optional>
#include <utility>

namespace Gdi {

// What SaveDC keeps.
struct DrawingState {
    std::shared_ptr<Pen> pen;
    std::shared_ptr<Brush> brush;
    std::shared_ptr<Font> font;
    std::shared_ptr<Bitmap> bitmap; // none on windows
    COLORREF textColour = RGB(0, 0, 0);
    COLORREF backgroundColour = RGB(255, 255, 255);
    int backgroundMode = OPAQUE;
    int stretchMode = BLACKONWHITE;
    POINT origin = {0, 0};      // of the logical coordinates, in device coordinates
    POINT position = {0, 0};    // where the next LineTo starts, in logical coordinates
    int dashPosition = 0;       // how far the pattern of the pen has gone
    std::optional<Region> clip; // in device coordinates
};

struct DeviceContext : Object {
    static constexpr Kind KIND = Kind::DeviceContext;
    DeviceContext();

    bool IsOnWindow() const { return picture != nullptr; }
    // Everything that can be drawn on, in device coordinates: never beyond the pixels that there are.
    const Region& GetDrawable();
    // To be called after a change of the clip, the bitmap or the place on the screen.
    void InvalidateDrawable() { isDrawableKnown_ = false; }
    // Its (0, 0) is that of the device coordinates.
    struct Surface {
        const Pixels* pixels;
        POINT origin; // of the device coordinates in the pixels
    };
    Surface GetSurface();

    DrawingState state;
    std::vector<DrawingState> saved;

    // Window contexts only; see CreateWindowDC.
    HWND window = nullptr;
    std::shared_ptr<Picture> picture;
    POINT pictureOrigin = {0, 0};
    Region visible;

private:
    Pixels picturePixels_;
    Region drawable_;
    int drawableWidth_ = 0, drawableHeight_ = 0; // of the pixels that it was made for
    bool isDrawableKnown_ = false;
};

} // namespace Gdi
