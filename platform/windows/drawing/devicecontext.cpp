// Device contexts: their making and end, what is selected in them, and their saved states.
#include "drawing.h"
#include "stockobjects.h"

using namespace Gdi;

// Pen, brush and font are there from the start, so other code uses them without a test. The bitmap
// or picture is left to the creating function and must be set before GetSurface is called.
DeviceContext::DeviceContext() : Object(KIND) {
    state.pen = Find<Pen>(GetStockObject(BLACK_PEN));
    state.brush = Find<Brush>(GetStockObject(WHITE_BRUSH));
    state.font = Find<Font>(GetStockObject(DEFAULT_GUI_FONT));
}

// A memory context draws on its bitmap, whose pixels start at the device origin. A window context
// draws on a picture shared with others, described afresh in `picturePixels_` at each call. The
// result points into the bitmap or this context, so it should not be kept beyond them or across a
// change of the picture's size.
DeviceContext::Surface DeviceContext::GetSurface() {
    if (!picture) {
        return {&state.bitmap->pixels, {0, 0}};
    }
    picture->changes.Add(); // who asks for the pixels is mostly about to draw on them
    // The picture may have been given another size since.
    picturePixels_.top = reinterpret_cast<BYTE*>(picture->pixels.data());
    picturePixels_.stride = ptrdiff_t(picture->width) * 4;
    picturePixels_.width = picture->width;
    picturePixels_.height = picture->height;
    picturePixels_.depth = 32;
    picturePixels_.keepsOpaque = true;
    return {&picturePixels_, pictureOrigin};
}

const Region& DeviceContext::GetDrawable() {
    const Surface surface = GetSurface();
    const int width = surface.pixels->width, height = surface.pixels->height;
    // The size is compared as well because a picture can be resized without a call of
    // InvalidateDrawable.
    if (!isDrawableKnown_ || width != drawableWidth_ || height != drawableHeight_) {
        drawableWidth_ = width;
        drawableHeight_ = height;
        drawable_ = Region(RECT{0, 0, width, height});
        if (picture) {
            // The visible region is in coordinates of the picture, the clip in device coordinates,
            // so the shift has to come between the two intersections. With `pictureOrigin` (10,
            // 20) the picture's pixel (10, 20) becomes (0, 0).
            drawable_ = drawable_.Intersect(visible);
            drawable_.Offset(-pictureOrigin.x, -pictureOrigin.y);
        }
        if (state.clip) {
            drawable_ = drawable_.Intersect(*state.clip);
        }
        isDrawableKnown_ = true;
    }
    return drawable_;
}

HDC CreateCompatibleDC(HDC dc) {
    // The given context is just checked, and null will do. Nothing is taken over from it: the new
    // one starts with the stock bitmap and default state.
    if (dc && !Find<DeviceContext>(dc)) {
        return nullptr;
    }
    auto context = std::make_shared<DeviceContext>();
    context->state.bitmap = GetStockBitmap();
    return static_cast<HDC>(Register(std::move(context)));
}

BOOL DeleteDC(HDC dc) {
    // Whoever handed out the context of a window takes it back.
    const auto context = Find<DeviceContext>(dc);
    return context && !context->window && Delete(dc);
}

HDC CreateWindowDC(HWND window, std::shared_ptr<Picture> target, POINT origin, const Region& visible) {
    auto context = std::make_shared<DeviceContext>();
    context->window = window;
    context->picture = std::move(target);
    context->pictureOrigin = origin;
    context->visible = visible;
    return static_cast<HDC>(Register(std::move(context)));
}

void MoveWindowDC(HDC dc, std::shared_ptr<Picture> target, POINT origin, const Region& visible) {
    // Selected objects, colours, clip and saved states survive the move. The clip is relative to
    // the device origin, so it travels with the window.
    if (const auto context = Find<DeviceContext>(dc)) {
        context->picture = std::move(target);
        context->pictureOrigin = origin;
        context->visible = visible;
        context->InvalidateDrawable();
    }
}

void DeleteWindowDC(HDC dc) {
    // Unlike DeleteDC this does not refuse contexts that belong to a window.
    if (Find<DeviceContext>(dc)) {
        Delete(dc);
    }
}

HWND WindowFromDC(HDC dc) {
    const auto context = Find<DeviceContext>(dc);
    return context ? context->window : nullptr;
}

HGDIOBJ GetCurrentObject(HDC dc, UINT kind) {
    const auto context = Find<DeviceContext>(dc);
    if (!context) {
        return nullptr;
    }
    switch (kind) {
    case OBJ_PEN:
        return context->state.pen->handle;
    case OBJ_FONT:
        return context->state.font->handle;
    case OBJ_BITMAP:
        // Window contexts have no bitmap, while the constructor has provided pen and font.
        return context->state.bitmap ? context->state.bitmap->handle : nullptr;
    default:
        return nullptr;
    }
}

HGDIOBJ SelectObject(HDC dc, HGDIOBJ handle) {
    const auto context = Find<DeviceContext>(dc);
    const auto object = FindObject(handle);
    if (!context || !object) {
        return nullptr;
    }
    // The previous handle may have been deleted; then it dies here.
    const auto exchange = [&object](auto& selected) {
        // Read before the assignment, which may release the last reference to the old object. The
        // cast below relies on the switch having matched the object's kind to the member.
        const HGDIOBJ previous = selected->handle;
        selected = std::static_pointer_cast<std::decay_t<decltype(*selected)>>(object);
        return previous;
    };
    switch (object->kind) {
    case Kind::Pen:
        return exchange(context->state.pen);
    case Kind::Brush:
        return exchange(context->state.brush);
    case Kind::Font:
        return exchange(context->state.font);
    case Kind::Bitmap:
        // There is no bitmap to exchange on a window, and `exchange` would follow a null pointer.
        if (context->IsOnWindow()) {
            return nullptr;
        }
        context->InvalidateDrawable();
        return exchange(context->state.bitmap);
    default:
        return nullptr;
    }
}

int SaveDC(HDC dc) {
    const auto context = Find<DeviceContext>(dc);
    if (!context) {
        return 0;
    }
    // The copy shares ownership of the selected objects, so they live on while the state is saved.
    // Levels count from 1, which leaves 0 for failure.
    context->saved.push_back(context->state);
    return static_cast<int>(context->saved.size());
}

BOOL RestoreDC(HDC dc, int level) {
    const auto context = Find<DeviceContext>(dc);
    if (!context) {
        return FALSE;
    }
    const int levels = static_cast<int>(context->saved.size());
    if (level < 0) {
        // Negative levels count back from the latest: with three saved states -1 means 3 and -3
        // means 1, while -4 becomes 0 and is refused.
        level += levels + 1;
    }
    if (level < 1 || level > levels) {
        return FALSE;
    }
    // The restored level is used up together with those above it: going back to level 2 of 3
    // leaves one saved state.
    context->state = std::move(context->saved[level - 1]);
    context->saved.resize(level - 1);
    // Both the clip and the bitmap may differ now.
    context->InvalidateDrawable();
    return TRUE;
}

BOOL OffsetViewportOrgEx(HDC dc, int dx, int dy, LPPOINT previous) {
    const auto context = Find<DeviceContext>(dc);
    if (!context) {
        return FALSE;
    }
    POINT& origin = context->state.origin;
    if (previous) {
        *previous = origin;
    }
    // The sums are made in 64 bits so that they can't overflow. The cached drawable region stays
    // valid, since it is in device coordinates and does not depend on this origin.
    origin = {Limit(int64_t(origin.x) + dx), Limit(int64_t(origin.y) + dy)};
    return TRUE;
}

BOOL GetViewportOrgEx(HDC dc, LPPOINT origin) {
    const auto context = Find<DeviceContext>(dc);
    if (!context) {
        return FALSE;
    }
    *origin = context->state.origin;
    return TRUE;
}

int SetStretchBltMode(HDC dc, int mode) {
    const auto context = Find<DeviceContext>(dc);
    // Modes start at 1, so 0 can stand for failure; the old mode is then kept. HALFTONE is the one
    // that makes scaled transfers average their source pixels.
    return context && mode >= BLACKONWHITE && mode <= HALFTONE
               ? std::exchange(context->state.stretchMode, mode)
               : 0;
}

COLORREF SetTextColor(HDC dc, COLORREF colour) {
    const auto context = Find<DeviceContext>(dc);
    // Clearing the top byte keeps a stored colour from ever equalling CLR_INVALID: 0x02112233 is
    // kept as 0x112233.
    return context ? std::exchange(context->state.textColour, colour & 0xFFFFFF) : CLR_INVALID;
}

COLORREF GetTextColor(HDC dc) {
    const auto context = Find<DeviceContext>(dc);
    return context ? context->state.textColour : CLR_INVALID;
}

COLORREF SetBkColor(HDC dc, COLORREF colour) {
    const auto context = Find<DeviceContext>(dc);
    // Lines with a dashed pen use this colour too, for their gaps when the background mode is
    // OPAQUE.
    return context ? std::exchange(context->state.backgroundColour, colour & 0xFFFFFF) : CLR_INVALID;
}

COLORREF GetBkColor(HDC dc) {
    const auto context = Find<DeviceContext>(dc);
    return context ? context->state.backgroundColour : CLR_INVALID;
}

int SetBkMode(HDC dc, int mode) {
    const auto context = Find<DeviceContext>(dc);
    // Any other mode is refused with 0, which is neither of the two valid values.
    return context && (mode == TRANSPARENT || mode == OPAQUE)
               ? std::exchange(context->state.backgroundMode, mode)
               : 0;
}

int GetBkMode(HDC dc) {
    const auto context = Find<DeviceContext>(dc);
    return context ? context->state.backgroundMode : 0;
}
