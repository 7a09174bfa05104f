// Clips of device contexts, and region handles.
#include "drawing.h"
#include "gdihandles.h"

#include <cstring>

using namespace Gdi;

namespace {

int GetComplexity(const Region& region) {
    const size_t count = region.GetRectangles().size();
    return count == 0 ? NULLREGION : count == 1 ? SIMPLEREGION : COMPLEXREGION;
}

void LimitClip(DeviceContext& context, const Region& region) {
    std::optional<Region>& clip = context.state.clip;
    // No clip means no limit, so the first region becomes the clip as it is. After that the clip
    // can shrink but not grow.
    clip = clip ? clip->Intersect(region) : region;
    context.InvalidateDrawable();
}

} // namespace

int IntersectClipRect(HDC dc, int left, int top, int right, int bottom) {
    const auto context = Find<DeviceContext>(dc);
    if (!context) {
        return RGN_ERROR;
    }
    // The clip is kept in device coordinates, so moving the origin later does not move it.
    LimitClip(*context, Region(GetDeviceRectangle(context->state, left, top, right, bottom)));
    return GetComplexity(context->GetDrawable());
}

int GetClipBox(HDC dc, LPRECT box) {
    const auto context = Find<DeviceContext>(dc);
    if (!context || !box) {
        return RGN_ERROR;
    }
    const Region& drawable = context->GetDrawable();
    *box = {0, 0, 0, 0};
    // An empty region leaves the box at zeros. Otherwise the origin is subtracted, because callers
    // expect logical coordinates.
    if (!drawable.IsEmpty()) {
        const POINT origin = context->state.origin;
        const RECT bounds = drawable.GetBounds();
        *box = {bounds.left - origin.x, bounds.top - origin.y, bounds.right - origin.x,
                bounds.bottom - origin.y};
    }
    return GetComplexity(drawable);
}

int GetClipRgn(HDC dc, HRGN region) {
    const auto context = Find<DeviceContext>(dc);
    const auto target = Find<RegionObject>(region);
    if (!context || !target) {
        return -1;
    }
    // Without a clip the caller's region stays untouched, and 0 tells this apart from a clip that
    // is empty, which gives 1.
    if (!context->state.clip) {
        return 0;
    }
    // Handed over in device coordinates, unlike the box from GetClipBox, and without the limits of
    // the window or bitmap.
    target->region = *context->state.clip;
    return 1;
}

int SelectClipRgn(HDC dc, HRGN region) { return ExtSelectClipRgn(dc, region, RGN_COPY); }

int ExtSelectClipRgn(HDC dc, HRGN region, int mode) {
    const auto context = Find<DeviceContext>(dc);
    const auto source = Find<RegionObject>(region);
    // A null region is accepted with RGN_COPY alone, where it removes the clip. A handle that is
    // not null but finds no region is an error in either mode.
    if (!context || (region && !source) || (mode != RGN_COPY && (mode != RGN_AND || !source))) {
        return RGN_ERROR;
    }
    if (mode == RGN_COPY) {
        // Dropping the old clip first makes LimitClip take the new region whole; with RGN_AND the
        // old one stays and is intersected.
        context->state.clip.reset();
    }
    if (source) {
        LimitClip(*context, source->region);
    }
    // LimitClip has not run when the clip was merely removed, so the cached region must be
    // discarded here.
    context->InvalidateDrawable();
    return GetComplexity(context->GetDrawable());
}

HRGN CreateRectRgn(int left, int top, int right, int bottom) {
    // A default state has its origin at (0, 0), so the coordinates are not shifted.
    const RECT rectangle = GetDeviceRectangle({}, left, top, right, bottom);
    return static_cast<HRGN>(Register(std::make_shared<RegionObject>(Region(rectangle))));
}

int CombineRgn(HRGN destination, HRGN first, HRGN second, int mode) {
    const auto target = Find<RegionObject>(destination);
    const auto a = Find<RegionObject>(first);
    const auto b = Find<RegionObject>(second);
    // RGN_COPY reads the first region alone, so the second handle may be null there.
    if (!target || !a || (!b && mode != RGN_COPY)) {
        return RGN_ERROR;
    }
    switch (mode) {
    case RGN_AND:
        target->region = a->region.Intersect(b->region);
        break;
    case RGN_OR:
        target->region = a->region.Unite(b->region);
        break;
    case RGN_DIFF:
        // The one mode in which the order of the sources counts: the second is taken out of the
        // first.
        target->region = a->region.Subtract(b->region);
        break;
    case RGN_COPY:
        target->region = Region(a->region);
        break;
    default:
        return RGN_ERROR;
    }
    return GetComplexity(target->region);
}

int OffsetRgn(HRGN handle, int dx, int dy) {
    const auto object = Find<RegionObject>(handle);
    if (!object) {
        return RGN_ERROR;
    }
    object->region.Offset(Limit(dx), Limit(dy));
    return GetComplexity(object->region);
}

int GetRgnBox(HRGN handle, LPRECT box) {
    const auto object = Find<RegionObject>(handle);
    if (!object || !box) {
        return RGN_ERROR;
    }
    *box = object->region.GetBounds();
    return GetComplexity(object->region);
}

// Meant to be called twice: with null `data` it returns the bytes needed, whatever `size` says,
// then it fills a buffer of that size. Two rectangles need 32 + 2 * 16 = 64 bytes.
DWORD GetRegionData(HRGN handle, DWORD size, RGNDATA* data) {
    const auto object = Find<RegionObject>(handle);
    if (!object) {
        return 0;
    }
    const std::vector<RECT>& rectangles = object->region.GetRectangles();
    const DWORD rectangleBytes = static_cast<DWORD>(rectangles.size() * sizeof(RECT));
    const DWORD needed = static_cast<DWORD>(sizeof(RGNDATAHEADER)) + rectangleBytes;
    if (!data) {
        return needed;
    }
    // A buffer that is too small gets nothing, not even the header.
    if (size < needed) {
        return 0;
    }
    data->rdh = {sizeof(RGNDATAHEADER), RDH_RECTANGLES, static_cast<DWORD>(rectangles.size()), rectangleBytes,
                 object->region.GetBounds()};
    // An empty vector may give a null pointer, which memcpy must not get even for zero bytes.
    if (rectangleBytes) {
        std::memcpy(reinterpret_cast<BYTE*>(data) + sizeof(RGNDATAHEADER), rectangles.data(), rectangleBytes);
    }
    return needed;
}
